import { Component, computed, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { RaceDistanceId } from '#core/constants/races';
import { answerOf } from '#core/http/answer-of';
import { formatNumber } from '#core/language/localized-number.pipe';
import { CardButtonComponent } from '#library/cards/card-button.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import type { RaceDistanceSegment } from '../../../add-race.records';
import { AddRaceStepBase } from './add-race-step';

export function legLengthOf(
  { segmentMiles, segmentMeters }: RaceDistanceSegment,
  isStandard: boolean,
  language: string,
): string {
  if (isStandard) return `${formatNumber(segmentMiles, language, 3, 0)}mi`;
  return segmentMeters >= 1000 ? `${formatNumber(segmentMeters / 1000, language, 1, 0)}km` : `${segmentMeters}m`;
}

/** The step for choosing the distance of a triathlon or a run. For a triathlon, the legs are shown too. */
@Component({
  selector: 'lib-select-race-distance',
  imports: [CardButtonComponent, LoadErrorComponent, TranslatePipe],
  template: `
    @for (card of cards(); track card.id) {
      <lib-card-button
        [config]="{ title: card.title, desc: card.desc, icon: trophy, isSelected: state().raceDistanceId === card.id }"
        (handleCardClick)="change({ raceDistanceId: card.id, raceDistanceName: card.title })"
      />
    } @empty {
      @if (distances.isLoading()) {
        <span class="spinner" role="status" [attr.aria-label]="'dialog.pleaseWait' | translate"></span>
      } @else {
        <lib-load-error [reading]="distances" />
      }
    }
    <footer>
      <button type="button" class="btn btn-primary" [disabled]="!state().raceDistanceId" (click)="next()">
        {{ 'action.continue' | translate }}
      </button>
    </footer>
  `,
  styleUrl: './step.css',
})
export class SelectRaceDistanceComponent extends AddRaceStepBase {
  readonly raceType = input.required<'tri' | 'run'>();

  protected readonly trophy = { type: 'IMG', pathOrClass: 'trophy' } as const;
  protected readonly distances = rxResource({
    stream: () => this.racesService.getDistances().pipe(this.reportingFailure()),
  });
  private readonly answer = answerOf(this.distances);

  protected readonly cards = computed(() => {
    const isTriathlon = this.raceType() === 'tri';
    return (this.answer() ?? [])
      .filter(
        ({ id, raceType }) => raceType === this.raceType() && !(isTriathlon && Number(id) === RaceDistanceId.OTHER),
      )
      .map(({ id, distanceName, raceDistanceSegments }) => ({
        id: Number(id),
        title: this.translate.instant(distanceName),
        desc: isTriathlon ? (raceDistanceSegments ?? []).map((leg) => this.describe(leg)).join(' / ') : '',
      }));
  });

  private describe(leg: RaceDistanceSegment): string {
    const name = this.translate.instant(`sessionType.${leg.segmentType.toLowerCase()}`);
    return `${name}:\u00a0${legLengthOf(leg, this.isStandard(), this.translate.language())}`;
  }
}
