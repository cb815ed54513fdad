import { Component, computed, input } from '@angular/core';
import { formatDate } from '#core/time/format-date';
import { CoachMentorReferralCommissionTypeEnum } from '../../compensation-terms';
import type { CoachCommission, CoachCompensationSummary } from '../../compensation.records';
import { MoneyPipe } from './amounts';

const rowOf = (coach: CoachCommission, since?: string) => ({
  ...coach,
  since: formatDate(since, 'MM/DD/YYYY'),
  type: CoachMentorReferralCommissionTypeEnum[coach.revenueType],
});

function menteesIn(summary: CoachCompensationSummary) {
  const generations = [summary.mentorPayFirstGenerationMenteeSummary, summary.mentorPaySecondGenerationMenteeSummary];
  return {
    dateTitle: 'Assignment Date',
    emptyText: 'No Mentees associated for selected criteria.',
    hasAny: generations.some((each) => Number(each?.noOfMentees) > 0),
    rows: generations
      .flatMap((each) => each?.menteeDetails ?? [])
      .map((coach) => rowOf(coach, coach.mentorshipAssignedDate)),
  };
}

function referralsIn(summary: CoachCompensationSummary) {
  const generations = [summary.referralCoachFirstGenerationSummary, summary.referralSecondGenerationCoachSummary];
  return {
    dateTitle: 'Date Brought',
    emptyText: 'No Referrals associated for selected criteria.',
    hasAny: generations.some((each) => Number(each?.noOfBroughtCoaches) > 0),
    rows: generations
      .flatMap((each) => each?.broughtCoachDetails ?? [])
      .map((coach) => rowOf(coach, coach.dateBrought)),
  };
}

/**
 * A table of a coach's mentees or referrals, which are the coaches whom this coach mentors or has brought to the
 * service. Includes the mentees of the mentees, and the referrals of the referrals.
 */
@Component({
  selector: 'app-coach-table',
  imports: [MoneyPipe],
  template: `
    <table class="table">
      <thead>
        <tr>
          <th>First Name</th>
          <th class="text">Last Name</th>
          <th class="text">{{ table().dateTitle }}</th>
          <th>Commission %</th>
          <th class="text">Commission Type</th>
          <th>Revenue</th>
          <th>Total Amount</th>
        </tr>
      </thead>
      <tbody>
        @if (table().hasAny) {
          @for (row of table().rows; track $index) {
            <tr>
              <td>{{ row.firstName }}</td>
              <td class="text">{{ row.lastName }}</td>
              <td class="text">{{ row.since }}</td>
              <td>{{ row.revenuePercentage }}</td>
              <td class="text">{{ row.type }}</td>
              <td>{{ row.revenue | money: summary().currencyCode }}</td>
              <td>{{ row.income | money: summary().currencyCode }}</td>
            </tr>
          }
        } @else {
          <tr>
            <td colspan="7">{{ table().emptyText }}</td>
          </tr>
        }
      </tbody>
    </table>
  `,
  styleUrl: './tables.css',
  host: { class: 'table-wrap', tabindex: '0' },
})
export class CoachTableComponent {
  readonly of = input.required<'mentees' | 'referrals'>();
  readonly summary = input.required<CoachCompensationSummary>();

  protected readonly table = computed(() => (this.of() === 'mentees' ? menteesIn : referralsIn)(this.summary()));
}
