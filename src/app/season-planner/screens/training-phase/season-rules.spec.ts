import type { PhaseRace, SeasonPlan, SeasonPlanWeek, TrainingPhase } from '#schedule/season.records';
import { getPhaseDetails, phaseClassOf, phaseIdOn, raceTitleOf } from './season-rules';

const race = (raceType: string, raceId = 7) => ({ raceId, raceType }) as PhaseRace;
const week = (phaseId: number, weekEndDate: string, raceData?: PhaseRace) =>
  ({ phaseId, weekEndDate, raceData }) as SeasonPlanWeek;
const plan = {
  phases: [
    { phaseId: '1', raceId: '7', races: [race('Race Prep', 6), race('Race Prep')] },
    { phaseId: '2', raceId: -2, races: null },
  ] as TrainingPhase[],
  seasonSchedule: [week(1, '05/10/2026'), week(1, '05/17/2026', race('Race Prep')), week(2, '05/24/2026')],
} as SeasonPlan;

it.each([
  [['Race Prep', 'Development'], 'dev-phase'],
  [['Race Prep'], 'prep-phase'],
  [[], 'no-phase'],
])('colours a phase with races of %j as %s', (types, phaseClass) => {
  expect(phaseClassOf(types.map((type) => race(type)))).toBe(phaseClass);
});

it('sets a last week apart only when it has a race', () => {
  const [first, raceWeek, weekOff] = plan.seasonSchedule!;
  expect(getPhaseDetails(plan, 1)).toMatchObject({ race: { raceId: 7 }, weeks: [first], lastWeek: raceWeek });
  expect(getPhaseDetails(plan, 2)).toEqual({ phase: plan.phases![1], weeks: [weekOff] });
  expect(getPhaseDetails(plan, 3)).toBeUndefined();
});

it.each([
  ['2026-01-01', 1],
  ['2026-05-17', 1],
  ['2026-05-18', 2],
  ['2027-01-01', 2],
])('takes for %s the phase %i', (day, phaseId) => {
  expect(phaseIdOn(plan, day)).toBe(phaseId);
});

it('writes a race’s name word by word', () => {
  expect(raceTitleOf({ raceName: "O'NEILL île half-marathon 10K" })).toBe("O'Neill Île Half-Marathon 10k");
});
