import { Component, computed, inject, input, output } from '@angular/core';
import { TranslationService } from '#core/language/translation.service';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import type { AssessedDiscipline } from '../assessment.records';

@Component({
  selector: 'app-discipline-switch',
  imports: [HorizontalSwitchComponent],
  template: `
    <lib-horizontal-switch
      class="may-be-uneven"
      [options]="options()"
      [selectedOption]="selected()"
      (selectedOptionChange)="pick.emit($event)"
    />
  `,
  styles: ':host { display: block; container-type: inline-size; width: 100%; max-width: 360px; margin-inline: auto; }',
})
export class DisciplineSwitchComponent {
  readonly selected = input.required<AssessedDiscipline>();
  readonly pick = output<AssessedDiscipline>();

  private readonly translation = inject(TranslationService);

  protected readonly options = computed(() =>
    (['swim', 'bike', 'run'] as const).map((value) => ({
      value,
      displayValue: this.translation.instant(`sessionType.${value}`),
    })),
  );
}
