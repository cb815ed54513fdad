import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { IconName } from '#core/icons/icon-names';
import { IconComponent } from '#core/icons/icon.component';
import { DecimalMarkPipe } from '#core/language/decimal-mark.pipe';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { KorvidTimePipe } from '#library/pipes/korvid-time.pipe';
import { UNITS } from '../environment';

export interface Fact {
  icon: IconName;
  text: string;
  /** A text before the icon, such as "400". */
  lead?: string;
  /** The message key for the icon's tooltip. */
  title?: string;
  /** Whether `text` contains a number that may have decimals. It is then shown with the language's decimal mark. */
  isMeasured?: boolean;
}

const pipe = new KorvidTimePipe();
export const minutesOf = (time?: string | number) => pipe.transform(time, 'mm:ss');
export const hoursOf = (time?: string | number) => pipe.transform(time, 'hh:mm:ss');

/** Returns a list with the fact, or an empty list if `value` isn't set. */
export const factIf = (value: unknown, icon: IconName, text: string): Fact[] => (value ? [{ icon, text }] : []);

export const indoorFact = (isIndoor: boolean, text = ''): Fact =>
  isIndoor
    ? { icon: 'home', title: 'lib.assessmentRow.indoorSession', text }
    : { icon: 'road', title: 'lib.assessmentRow.outdoorSession', text };

export function conditionFacts(
  { temperature, humidity, elevation }: Partial<Record<'temperature' | 'humidity' | 'elevation', number | string>>,
  system: MeasurementSystem,
): Fact[] {
  return [
    {
      icon: 'temperature',
      title: 'weather.temperature',
      text: `${temperature ?? ''}° ${UNITS[system].degrees}`,
      isMeasured: true,
    },
    { icon: 'droplet', title: 'weather.humidity', text: `${humidity ?? ''}%`, isMeasured: true },
    {
      icon: 'mountain',
      title: 'weather.elevation',
      text: `${elevation ?? ''} ${UNITS[system].height}`,
      isMeasured: true,
    },
  ];
}

export const swimTestFacts = (time400?: string | number, time200?: string | number): Fact[] => [
  { lead: '400', icon: 'stopwatch', text: minutesOf(time400) },
  { lead: '200', icon: 'stopwatch', text: minutesOf(time200) },
];

/** A group of related values, each with its icon. */
@Component({
  selector: 'app-facts',
  imports: [DecimalMarkPipe, IconComponent, TranslatePipe],
  template: `
    @for (fact of facts(); track $index) {
      @let title = fact.title && (fact.title | translate);
      <span class="fact" [attr.title]="title">
        {{ fact.lead }}
        <svg class="icon-sm" [appIcon]="fact.icon" />
        @if (title) {
          <span class="visually-hidden">{{ title }}</span>
        }
        {{ fact.isMeasured ? (fact.text | decimalMark) : fact.text }}
      </span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--s1) var(--s4);
    }
    .fact {
      position: relative;
      display: inline-flex;
      align-items: center;
      gap: var(--s1);
    }
    .fact > svg {
      flex: none;
      margin: 0;
    }
  `,
})
export class FactsComponent {
  readonly facts = input.required<Fact[]>();
}
