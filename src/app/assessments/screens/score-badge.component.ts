import { Component, computed, input } from '@angular/core';
import { iconFor } from '#core/icons/icon-for';
import { IconComponent } from '#core/icons/icon.component';
import type { AssessedDiscipline } from '../assessment.records';

/** A score in a ring of its discipline's colour. Under the pointer, the discipline's icon replaces the score. */
@Component({
  selector: 'app-score-badge',
  imports: [IconComponent],
  template: `<span><ng-content /></span><svg [appIcon]="icon()" />`,
  styles: `
    :host {
      background: var(--surface);
    }
    :host > svg {
      display: none;
      position: absolute;
      inset: 20%;
      width: 60%;
      height: 60%;
      transform: none;
      stroke-width: 2;
    }
    @media (hover: hover) {
      :host(:hover) > span {
        opacity: 0;
      }
      :host(:hover) > svg {
        display: block;
      }
    }
  `,
  host: { class: 'ring ring-sm korvid-score', '[class]': 'discipline()' },
})
export class ScoreBadgeComponent {
  readonly discipline = input.required<AssessedDiscipline>();

  protected readonly icon = computed(() => iconFor(this.discipline()));
}
