import { Component, computed, inject } from '@angular/core';
import { CoachService } from '#coaching/coach.service';
import { isTrue } from '#core/flag';
import { answerOf } from '#core/http/answer-of';
import { retriedResource } from '#core/http/retried-resource';
import { sameId } from '#core/ids';
import { formatDate } from '#core/time/format-date';
import { SegmentedControlToggleComponent } from '#library/choice/segmented-control-toggle.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { ALL_LEVELS, type CoachAthleteStatus, STATUSES } from './athlete-filters';
import { AthleteList } from './athlete-list';

const ALL_RACES = { value: null, text: 'All Races' };

@Component({
  selector: 'app-athlete-filter-bar',
  imports: [DropdownMenuComponent, SegmentedControlToggleComponent],
  template: `
    @let filters = list.filters();
    <span class="label">Filter by</span>
    <lib-dropdown-menu
      ariaLabel="Product"
      [items]="products"
      [value]="filters.platform"
      (valueChange)="list.filterBy({ platform: $event })"
    />
    <lib-dropdown-menu
      ariaLabel="Level"
      [items]="levels()"
      [value]="level()"
      [buttonText]="level()"
      (valueChange)="filterByLevel($event)"
    />
    <lib-dropdown-menu
      ariaLabel="Status"
      [items]="statuses"
      [value]="filters.subscriptionStatus"
      [buttonText]="statusText()"
      (valueChange)="list.filterBy({ subscriptionStatus: $event })"
    />
    <lib-dropdown-menu
      ariaLabel="Race"
      [items]="races()"
      [value]="race()"
      (valueChange)="list.filterBy({ racePlanId: $event })"
    />
    <lib-segmented-control-toggle
      ariaLabel="Rows"
      [options]="sizes"
      [selectedOption]="list.pageNumber() ?? 0"
      (selectedOptionChange)="list.paginate($event || null)"
    />
  `,
  styles: ':host ::ng-deep lib-option-list.menu { max-width: calc(100vw - 16px); max-height: min(380px, 50dvh); }',
  host: { class: 'filters' },
})
export class FilterBarComponent {
  protected readonly list = inject(AthleteList);
  private readonly service = inject(CoachService);

  private readonly solvaneToggle = answerOf(
    retriedResource({ stream: () => this.service.isFeatureToggledForCoach('SOLVANE-SUPPORT') }),
  );
  private readonly editionSubscriptionLabel = computed(() =>
    isTrue(this.solvaneToggle()) ? 'Solvane' : 'Thalor Edition',
  );

  protected readonly products = ([null, 'Korvid', 'RunQor'] as const).map((value) => ({ value, text: value ?? 'All' }));
  protected readonly sizes = [1, 2, 3, 0].map((value) => ({ value, displayValue: value ? `${value}0` : 'All' }));
  protected readonly statuses = Object.entries(STATUSES).map(([value, { entry }]) => ({
    value: value as CoachAthleteStatus,
    text: entry,
  }));
  protected readonly statusText = computed(() => STATUSES[this.list.filters().subscriptionStatus].button);

  protected readonly levels = computed(() => {
    const plain = [ALL_LEVELS, 'Premium', this.editionSubscriptionLabel(), 'Complete', 'Essentials', 'Lifestyle'];
    const names = [...plain, ...this.list.subLevelMap().keys()];
    return names.map((text, index) => ({ value: text, text, startsGroup: index === plain.length }));
  });
  protected readonly level = computed(() => {
    const { selectedSupplementalSubscriptionLevel: supplemental, subscriptionLevel } = this.list.filters();
    return (
      supplemental || (subscriptionLevel === 'Thalor Edition' ? this.editionSubscriptionLabel() : subscriptionLevel)
    );
  });

  protected readonly races = computed(() => [
    ALL_RACES,
    ...this.list.raceList().map(({ raceInstanceId, racePlanName, raceDate }) => ({
      value: raceInstanceId,
      text: racePlanName,
      detail: formatDate(raceDate, 'MM/DD/YYYY'),
    })),
  ]);
  protected readonly race = computed(
    () => this.races().find(({ value }) => sameId(value, this.list.filters().racePlanId))?.value ?? null,
  );

  protected filterByLevel(name: string): void {
    const ids = this.list.subLevelMap().get(name);
    this.list.filterBy({
      subscriptionLevel: ids ? null : name,
      selectedSupplementalSubscriptionIds: ids ?? [],
      selectedSupplementalSubscriptionLevel: ids ? name : '',
    });
  }
}
