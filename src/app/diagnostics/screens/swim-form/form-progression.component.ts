import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FORM_TITLES } from '../../swim-form/form-types';
import type { SwimFormTypeId } from '../../swim-form/swim-form.records';

/** Where each type of swim form is drawn, in percent from the left and from the top. */
const PLACES: [SwimFormTypeId, number, number][] = [
  ['lightweight', 16, 20],
  ['tarzan', 16, 80],
  ['overglider', 50, 20],
  ['overkicker', 50, 80],
  ['swinger', 84, 80],
  ['classic', 84, 20],
];

/** The ways in which one type of swim form usually develops into another. */
@Component({
  selector: 'app-form-progression',
  imports: [TranslatePipe],
  template: `
    <div class="drawing">
      <svg viewBox="0 0 100 100" preserveAspectRatio="none">
        <path d="M16 20H84M16 80H84M16 20C33 20 33 80 50 80M16 80C33 80 33 20 50 20M50 80C67 80 67 20 84 20" />
      </svg>
      @for (place of places; track place) {
        <span class="chip" [class.is-done]="place[0] === marked()" [style.left.%]="place[1]" [style.top.%]="place[2]">{{
          titles[place[0]]
        }}</span>
      }
    </div>
    <div class="stages label">
      @for (stage of ['learning', 'improving', 'accomplished']; track stage) {
        <span>{{ 'diagnotics.swimform.stages.' + stage | translate }}</span>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    .drawing {
      position: relative;
      height: clamp(130px, 14vw, 190px);
    }
    svg {
      width: 100%;
      height: 100%;
    }
    path {
      fill: none;
      stroke: var(--c);
      stroke-width: 3px;
      vector-effect: non-scaling-stroke;
    }
    .chip {
      position: absolute;
      translate: -50% -50%;
      white-space: nowrap;
    }
    .is-done {
      font-weight: 650;
    }
    .stages {
      display: grid;
      grid-template-columns: 32fr 36fr 32fr;
      padding-top: var(--s2);
      border-top: 1px solid var(--control-line);
      text-align: center;
    }
    @media (max-width: 575px) {
      .chip {
        padding-inline: var(--s2);
        font: var(--type-label);
      }
    }
  `,
  host: { class: 'swim', 'aria-hidden': 'true' },
})
export class FormProgressionComponent {
  readonly marked = input<SwimFormTypeId>();

  protected readonly places = PLACES;
  protected readonly titles = FORM_TITLES;
}
