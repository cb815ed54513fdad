import { expect, it } from 'vitest';
import { addDays } from '#core/time/days';
import { FURTHER_ATHLETES } from '../account/further-people.ts';
import { athleteOf } from '../account/members.ts';
import { startBackend } from '../testing.ts';
import { keepPlanned } from './season/planner.ts';
import { sessionsBetween } from './sessions.ts';

it('plans on for a further athlete when somebody looks, and keeps the weeks behind', async () => {
  const { context } = await startBackend();
  const athlete = athleteOf(context.store, FURTHER_ATHLETES[0]!.id);
  const days = (from: number, to: number) =>
    sessionsBetween(
      context.store,
      athlete.id,
      addDays(context.today(athlete.id), from),
      addDays(context.today(athlete.id), to),
    );
  const behind = days(-56, 0);
  expect(behind.filter(({ completion }) => completion?.byHand).length).toBeGreaterThan(25);
  expect(days(5, 11)).toEqual([]);

  keepPlanned(context, athlete);
  expect(days(-56, 0)).toEqual(behind);
  expect(days(5, 11).length).toBeGreaterThan(4);
});
