import { type Day, sundayOf } from '#core/time/days';
import type { RaceBrief } from '#schedule/race.records';
import type { CalendarPhase, PhaseRace, SeasonPlan, SeasonPlanWeek, TrainingPhase } from '#schedule/season.records';
import { type Athlete, athleteOf } from '../../account/members.ts';
import { durationText, wireDay } from '../../kit/clock.ts';
import type { Store } from '../../kit/store.ts';
import { shownSessionsBetween } from '../sessions.ts';
import { plannedSecondsOf } from '../workload.ts';
import { distanceOf } from './distances.ts';
import { mondaysBetween, type Phase } from './phases.ts';
import { entryOf } from './race-entries.ts';
import { type AnyRace, type Race, races } from './races.ts';
import type { Season } from './seasons.ts';

/** Returns the id of the phase's A race, or the negative id of a placeholder if the phase has none. */
export const leadingRaceId = ({ id, race }: Phase): number => race?.id ?? -id;

const RACE_TYPES = { devel: 'Development', custom: 'Race Prep', vantrix: 'Race Prep', gap: '' } as const;

function phaseToWire(phase: Phase, ownRaces: Race[]): TrainingPhase {
  const raceType = RACE_TYPES[phase.type];
  const placeholder: PhaseRace = {
    raceId: leadingRaceId(phase),
    raceName: '--',
    raceType,
    raceCategory: 'nrp',
    raceDistanceId: '0',
    raceDistanceName: '--',
    raceLocation: '',
    raceDate: wireDay(phase.end),
    raceEventTypeName: raceType,
  };
  const inside = ownRaces
    .filter(({ day }) => phase.start <= day && day <= phase.end)
    .map((race): PhaseRace => ({
      raceId: race.id,
      raceName: race.name,
      raceType,
      raceCategory: race.priority,
      raceDistanceId: String(race.distanceId),
      raceDistanceName: distanceOf(race.distanceId).name,
      raceLocation: race.location,
      raceDate: wireDay(race.day),
      raceEventTypeName: raceType,
      athleteId: race.athleteId,
    }));
  return {
    phaseId: String(phase.id),
    phaseStartDate: wireDay(phase.start),
    phaseEndDate: wireDay(phase.race?.day ?? phase.end),
    phaseDuration: phase.weeks,
    raceId: leadingRaceId(phase),
    races: phase.race || phase.type === 'gap' ? inside : [placeholder, ...inside],
  };
}

function weekToWire(store: Store, athlete: Athlete, phase: Phase, monday: Day): SeasonPlanWeek {
  const planned = plannedSecondsOf(shownSessionsBetween(store, athlete, monday, sundayOf(monday)));
  return {
    phaseId: phase.id,
    weekdayStartDate: wireDay(monday),
    weekEndDate: wireDay(sundayOf(monday)),
    totalSwimHrs: durationText(planned.swim),
    totalBikeHrs: durationText(planned.bike),
    totalRunHrs: durationText(planned.run),
    totalHrs: durationText(planned.total),
  };
}

export function seasonToWire(store: Store, { id, athleteId, name }: Season, phases: Phase[]): SeasonPlan {
  const athlete = athleteOf(store, athleteId);
  const ownRaces = store.ownedBy(races, athleteId);
  return {
    seasonInternalId: id,
    seasonName: name,
    isThisPrimarySeason: 'true',
    phases: phases.map((phase) => phaseToWire(phase, ownRaces)),
    seasonSchedule: phases.flatMap((phase) =>
      mondaysBetween(phase.start, phase.end).map((monday) => weekToWire(store, athlete, phase, monday)),
    ),
  };
}

export function calendarPhaseToWire({ type, start, end, weeks }: Phase): CalendarPhase {
  return { phaseType: type, raceStartDate: start, raceEndDate: end, duration: weeks };
}

export function raceToBrief({ id, name, day, priority }: AnyRace): RaceBrief {
  return { id, racePlanName: name, raceDate: day, racePriority: priority };
}

export function raceToWire(store: Store, race: Race) {
  return {
    ...raceToBrief(race),
    raceDistanceId: race.distanceId,
    raceLocation: race.location,
    actualTotalTime: entryOf(store, race)?.completion?.seconds ?? null,
    remote: !!race.remote,
  };
}
