import { Component, computed } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { of } from 'rxjs';
import { answerOf } from '#core/http/answer-of';
import { IconComponent } from '#core/icons/icon.component';
import { escapeHtml } from '#core/text';
import { CardButtonComponent, type CardButtonConfig } from '#library/cards/card-button.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import type { RacePriorityKey } from '../../../add-race.records';
import { hasLongSessionConflict, PRIORITY_KEYS, reasonsAgainst, segmentDistancesOf } from '../add-race-state';
import { AddRaceStepBase } from './add-race-step';

/** The step for the race's priority. A priority that doesn't fit into the season is disabled, and shows the reasons. */
@Component({
  selector: 'lib-select-race-priority',
  imports: [CardButtonComponent, IconComponent, LoadErrorComponent, TranslatePipe],
  template: `
    @for (card of cards(); track card.key) {
      <lib-card-button [config]="card.config" (handleCardClick)="choose(card.key)">
        <span class="disc" aria-hidden="true" [class.race]="card.key === 'A' || card.key === 'B'">
          @if (card.key === 'SIMULATION_ONLY') {
            <svg appIcon="player-play" />
          } @else {
            <b>{{ card.key }}</b>
          }
        </span>
      </lib-card-button>
    } @empty {
      @if (feasibility.isLoading()) {
        <span class="spinner" role="status" [attr.aria-label]="'dialog.pleaseWait' | translate"></span>
      } @else {
        <lib-load-error [reading]="feasibility" />
      }
    }
    <footer>
      <button type="button" class="btn btn-primary" [disabled]="!state().scheduleType" (click)="next()">
        {{ 'action.continue' | translate }}
      </button>
    </footer>
  `,
  styleUrl: './step.css',
})
export class SelectRacePriorityComponent extends AddRaceStepBase {
  protected readonly feasibility = rxResource({
    params: this.wizardStepState,
    stream: ({ params: state }) =>
      state.feasibilityResponse
        ? of(state.feasibilityResponse)
        : this.racesService
            .getRacePriorityFeasibility(
              state.memberId,
              state.raceDate!,
              state.raceDistanceId!,
              segmentDistancesOf(state),
            )
            .pipe(this.reportingFailure()),
  });
  private readonly answer = answerOf(this.feasibility);

  protected readonly cards = computed(() => {
    const answer = this.answer();
    return answer ? PRIORITY_KEYS.map((key) => ({ key, config: this.configOf(key, reasonsAgainst(key, answer)) })) : [];
  });

  protected choose(key: RacePriorityKey): void {
    const feasibilityResponse = this.answer()!;
    this.change({
      ...(key === 'SIMULATION_ONLY' ? { scheduleType: key } : { scheduleType: 'SCHEDULED', racePriority: key }),
      feasibilityResponse,
      isLongSessionError: hasLongSessionConflict(feasibilityResponse),
    });
  }

  private configOf(key: RacePriorityKey, reasons: string[]): CardButtonConfig {
    const { scheduleType, racePriority } = this.state();
    const title = `lib.addRace.priority.${key === 'SIMULATION_ONLY' ? 'simOnly' : `priority${key}`}`;
    return {
      title,
      desc: `${title}Desc`,
      isSelected: key === (scheduleType === 'SCHEDULED' ? racePriority : scheduleType),
      disabledState: {
        disabled: reasons.length > 0,
        hintTitle: this.translate.instant('lib.addRace.validation.optimizedRacePriorities'),
        hint: reasons.map((reason) => `<p>${escapeHtml(String(reason))}</p>`).join(''),
      },
    };
  }
}
