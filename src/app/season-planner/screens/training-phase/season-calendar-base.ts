import { computed, Directive, input, linkedSignal, output } from '@angular/core';
import { TRAINING_PHASE_ROUTE } from '#core/constants/routes';
import type { SeasonPlan, SeasonPlanWeek } from '#schedule/season.records';
import { getPhaseBorder } from './season-rules';

const ROWS_PER_PAGE = 5;

/**
 * Base class of the two season calendars, for phones and for wider windows. Rows of weeks are divided into phases, and
 * shown in pages of five rows.
 */
@Directive({ host: { class: 'season', role: 'region', 'aria-label': 'Season' } })
export abstract class SeasonCalendarBase {
  readonly currentPlan = input.required<SeasonPlan>();
  readonly deleteRace = output<SeasonPlanWeek>();

  protected abstract readonly weeksPerRow: number;
  protected readonly rowsPerPage = ROWS_PER_PAGE;
  protected readonly phaseRoute = TRAINING_PHASE_ROUTE;
  protected readonly page = linkedSignal({ source: this.currentPlan, computation: () => 1 });
  protected readonly rowData = computed(() => this.currentPlan().rowData ?? []);

  protected readonly rows = computed(() =>
    this.rowData()
      .slice((this.page() - 1) * ROWS_PER_PAGE, this.page() * ROWS_PER_PAGE)
      .map((groups) => ({
        missingWeeks: Math.max(0, this.weeksPerRow - groups.flat().length),
        groups: groups.map((weeks) => ({
          weeks,
          phaseId: weeks[0]!.phaseId,
          phaseClass: getPhaseBorder(this.currentPlan(), weeks[0]!),
          races: weeks.filter(({ raceData }) => raceData).length,
        })),
      })),
  );
}
