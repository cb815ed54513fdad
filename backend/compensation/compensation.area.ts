import { addMonths } from '#core/time/days';
import { VICTOR, YUKI } from '../account/further-people.ts';
import { DANIEL, JONAS } from '../account/people.ts';
import type { Area } from '../kit/area.ts';
import { compensationRoutes } from './compensation.routes.ts';
import { changeMonth, type CoachMonth, coachMonthOf, coachTies, monthOf, setRate } from './ledger.ts';

/** The adjustments to Daniel's pay. The first list is for the current month, the second for the month before. */
const ADJUSTMENTS: CoachMonth['adjustments'][] = [
  [{ type: 'COACH_EDUCATION', cents: 15_000, notes: 'Evening talk for new coaches' }],
  [
    { type: 'KORVID_POOL_SCHOOL', cents: 42_000, notes: 'Weekend course in Boulder' },
    { type: 'OTHER', cents: -3550, notes: 'Refund of a double payment' },
  ],
];

export const compensationArea: Area = {
  name: 'compensation',
  routes: compensationRoutes,

  seed({ store, today }) {
    const monthsAgo = (count: number) => addMonths(monthOf(today(DANIEL.id)), -count);
    ADJUSTMENTS.forEach((adjustments, ago) =>
      changeMonth(store, coachMonthOf(store, DANIEL.id, monthsAgo(ago)), { adjustments }),
    );
    setRate(store, { coachId: DANIEL.id, memberId: JONAS.id, month: monthsAgo(3), percent: 57.5 });
    store.put(coachTies, { kind: 'mentee', coachId: VICTOR.id, byCoachId: DANIEL.id, since: '2023-02-14' });
    store.put(coachTies, { kind: 'mentee', coachId: YUKI.id, byCoachId: VICTOR.id, since: '2023-05-02' });
    store.put(coachTies, { kind: 'brought', coachId: YUKI.id, byCoachId: DANIEL.id, since: '2023-04-20' });
  },
};
