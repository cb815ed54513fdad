import { expect, it } from 'vitest';
import { addDays, writeDay } from '#core/time/days';
import { parsePlan } from './season-plan';
import type { PhaseRace, SeasonPlan, SeasonPlanWeek, TrainingPhase } from './season.records';

const race = (raceName: string, raceDate: string, raceCategory = 'B') =>
  ({ raceName, raceDate, raceCategory }) as PhaseRace;

/** One week for each phase id, from Monday 4 May 2026. All races belong to phase 7. */
function plan(phaseIds: number[], races: PhaseRace[] = []): SeasonPlan {
  return {
    seasonInternalId: 1,
    seasonName: '2026',
    isThisPrimarySeason: 'true',
    phases: [{ phaseId: '7', races } as TrainingPhase],
    seasonSchedule: phaseIds.map(
      (phaseId, index) =>
        ({ phaseId, weekdayStartDate: writeDay(addDays('2026-05-04', 7 * index), 'MM/DD/YYYY') }) as SeasonPlanWeek,
    ),
  };
}

it.each([
  [null, [[[6], [7, 7]], [[8, 8], [9]], [[9]]]],
  ['7', [[[8, 8], [9]], [[9]]]],
  [9, []],
  [99, []],
])('lays out the weeks after phase %s', (phaseId, rows) => {
  const { rowData } = parsePlan(plan([6, 7, 7, 8, 8, 9, 9]), phaseId, 3);
  expect(rowData?.map((row) => row.map((group) => group.map((week) => week.phaseId)))).toEqual(rows);
});

it('attaches each race to the week that holds its day', () => {
  const races = [
    race('Sunday', '05/10/2026'),
    race('--', '05/11/2026'),
    race('Listed', '05/20/2026'),
    race('Main', '05/25/2026', 'A'),
  ];
  const given = plan([7, 7, 7, 7], races);
  given.seasonSchedule![2]!.raceData = race('Sent', '05/21/2026');

  const attached = parsePlan(given, null, 12).seasonSchedule!.map((week) => week.raceData);
  expect(attached.map((found) => found?.raceName)).toEqual(['Sunday', undefined, 'Sent', 'Main']);
  expect(attached.map((found) => found?.childRaces)).toEqual([undefined, undefined, undefined, races]);
});

it('leaves a plan without a schedule alone', () => {
  expect(parsePlan({ ...plan([]), seasonSchedule: undefined }, null, 12).rowData).toBeUndefined();
});
