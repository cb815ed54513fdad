import { Component, computed, input } from '@angular/core';
import { iconFor } from '#core/icons/icon-for';
import { IconComponent } from '#core/icons/icon.component';

@Component({
  selector: 'app-discipline-disc',
  imports: [IconComponent],
  template: '<svg [appIcon]="icon()" />',
  host: { class: 'disc', '[class]': 'discipline()' },
})
export class DisciplineDiscComponent {
  readonly discipline = input.required<string>();

  protected readonly icon = computed(() => iconFor(this.discipline()));
}
