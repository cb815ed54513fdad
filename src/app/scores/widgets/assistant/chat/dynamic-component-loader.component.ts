import {
  Component,
  input,
  inputBinding,
  type OnInit,
  output,
  outputBinding,
  reflectComponentType,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import type { AssistantControl, StepReport } from '../assistant-control';

/**
 * Shows the component of a step and emits its report. Passes only those of the step's inputs that the component
 * declares.
 */
@Component({
  selector: 'lib-dynamic-component-loader',
  template: '<ng-container #place />',
  styles: ':host { display: block; }',
})
export class DynamicComponentLoaderComponent implements OnInit {
  private readonly place = viewChild.required('place', { read: ViewContainerRef });

  readonly control = input.required<AssistantControl>();
  readonly valueSelected = output<StepReport>();

  ngOnInit(): void {
    const { component, inputs, uniqueName } = this.control();
    const item = component && reflectComponentType(component);
    if (!item) return;

    const bindings = Object.entries({ ...inputs, uniqueName })
      .filter(([name]) => item.inputs.some(({ templateName }) => templateName === name))
      .map(([name, value]) => inputBinding(name, () => value));
    if (item.outputs.some(({ templateName }) => templateName === 'valueSelected'))
      bindings.push(outputBinding<StepReport>('valueSelected', (report) => this.valueSelected.emit(report)));
    this.place().createComponent(item.type, { bindings });
  }
}
