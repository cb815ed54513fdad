import { Component, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { concatMap, from, ignoreElements, type Observable, startWith, timer } from 'rxjs';
import { IconComponent } from '#core/icons/icon.component';
import type { MemberFeaturePerk } from '../../perk.records';
import { getPerkSrc } from '../../perk-rules';

const START_DELAY_MS = 1500;

/** The steps of each perk's animation. `lasts` is in milliseconds. */
const PHASES = [
  { look: 'is-turned', top: 'lock', lasts: 500 },
  { look: 'is-turned', top: 'unlock', lasts: 500 },
  { look: 'is-turned', top: 'perk', lasts: 500 },
  { look: '', top: 'perk', lasts: 500 },
  { look: 'is-dealt', top: 'perk', lasts: 100 },
  { look: 'is-dealt', top: 'lock', lasts: 500 },
];

type Step = (typeof PHASES)[number] & { index: number };

function deal(count: number): Observable<Step> {
  const steps = Array.from({ length: count }, (_, index) => PHASES.map((phase) => ({ ...phase, index }))).flat();
  return from(steps).pipe(concatMap((step) => timer(step.lasts).pipe(ignoreElements(), startWith(step))));
}

/** An animation of a stack of tiles, in which one perk after the other is unlocked. It runs once. */
@Component({
  selector: 'app-perk-deck',
  imports: [IconComponent],
  template: `
    @let now = step();
    @let turned = now?.look === 'is-turned';
    <div class="tile empty-tile"></div>
    @for (perk of perks(); track perk.id) {
      @let isOn = now?.index === $index;
      <div class="tile perk" [class]="isOn ? now?.look : ''" [class.is-top]="isOn && now?.top === 'perk'">
        <img [src]="getPerkSrc(perk.featurePerkType)" alt="" width="48" height="48" />
        <u>{{ perk.title }}</u>
      </div>
    }
    <div class="tile" [class.is-turned]="turned" [class.is-top]="now?.top === 'unlock'">
      <svg appIcon="lock-open" />
    </div>
    <div class="tile" [class.is-turned]="turned"><svg appIcon="lock" /></div>
  `,
  styleUrl: './perk-deck.component.css',
  host: { 'aria-hidden': 'true' },
})
export class PerkDeckComponent {
  readonly perks = input.required<MemberFeaturePerk[]>();

  protected readonly getPerkSrc = getPerkSrc;
  protected readonly step = toSignal(timer(START_DELAY_MS).pipe(concatMap(() => deal(this.perks().length))));
}
