import { Component, input, output } from '@angular/core';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import type { SwitchOption } from '#library/choice/switch.directive';
import type { LeaderboardDateRange, LeaderboardFilter } from '../../leaderboard.records';

/** The switches of a session leaderboard's filter. Clicking the selected option emits too, which reloads the list. */
@Component({
  selector: 'app-leaderboard-filter-management',
  imports: [HorizontalSwitchComponent],
  template: `
    <lib-horizontal-switch
      ariaLabel="Date range"
      [options]="dateRanges"
      [selectedOption]="filterValue().dateRange"
      (selectedOptionChange)="onDateRangeChange($event)"
    />
    <hr />
    <lib-horizontal-switch
      ariaLabel="Athletes"
      [options]="audiences"
      [selectedOption]="filterValue().likeMe"
      (selectedOptionChange)="onLikeMeChange($event)"
    />
  `,
})
export class LeaderboardFilterManagementComponent {
  readonly filterValue = input.required<LeaderboardFilter>();
  readonly filterValueChange = output<LeaderboardFilter>();

  protected readonly dateRanges: SwitchOption<LeaderboardDateRange>[] = [
    { displayValue: 'All Time', value: 'ALL_TIME' },
    { displayValue: 'Last 12 months', value: '12_MONTH' },
    { displayValue: 'This Month', value: 'CURRENT' },
  ];
  protected readonly audiences = [
    { displayValue: 'Everyone', value: false },
    { displayValue: 'Like Me', value: true },
  ];

  protected onDateRangeChange(dateRange: LeaderboardDateRange): void {
    this.filterValueChange.emit({ ...this.filterValue(), dateRange });
  }

  protected onLikeMeChange(likeMe: boolean): void {
    this.filterValueChange.emit({ ...this.filterValue(), likeMe });
  }
}
