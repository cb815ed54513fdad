import { Component, computed, input } from '@angular/core';
import type { LeaderboardDateRange, LeaderboardFilter } from '../../leaderboard.records';

const RANGE_NAMES: Record<LeaderboardDateRange, string> = {
  ALL_TIME: 'All Time',
  CURRENT: 'Current Time',
  '12_MONTH': '12 Months',
};

@Component({
  selector: 'app-leaderboard-filter-value',
  template: '{{ prettifiedFilterValue() }}',
  styles: ':host { text-align: center; }',
  host: { class: 'small muted' },
})
export class LeaderboardFilterValueComponent {
  readonly filterValue = input.required<LeaderboardFilter>();

  protected readonly prettifiedFilterValue = computed(() => {
    const { dateRange, likeMe } = this.filterValue();
    return `Filtered by ${RANGE_NAMES[dateRange]}${likeMe ? ', Athletes Like Me' : ''}`;
  });
}
