import type { Day } from '#core/time/days';
import { type Athlete, athleteOf } from '../account/members.ts';
import type { Store } from '../kit/store.ts';
import { isSport, type Sport, SPORTS } from '../prescriptions/zones.ts';
import { legSecondsOf } from '../schedule/season/race-entries.ts';
import { races } from '../schedule/season/races.ts';
import { type Session, sessionsBetween } from '../schedule/sessions.ts';
import { sharedOut } from './amounts.ts';

/** A session, or what one sport had of a race. */
export interface Effort extends Session {
  sport?: Sport;
}

/** By what its files recorded of each sport or, without any, by how long its legs were expected to take. */
function secondsBySport(store: Store, athlete: Athlete, { completion, raceId }: Session): number[] {
  const recorded = completion?.recorded?.sportSeconds;
  if (recorded) return SPORTS.map((sport) => recorded[sport] ?? 0);
  const legs = (raceId && store.get(races, raceId)?.legs) || [];
  return SPORTS.map((sport) =>
    legSecondsOf(
      athlete,
      legs.filter((leg) => leg.sport === sport),
    ),
  );
}

function effortsIn(store: Store, athlete: Athlete, race: Session): Effort[] {
  const weights = secondsBySport(store, athlete, race);
  const share = (total = 0) => sharedOut(total, weights);
  const { plannedSeconds, completion } = race;
  const [planned, seconds, stress] = [share(plannedSeconds), share(completion?.seconds), share(completion?.stress)];
  return SPORTS.map((sport, at) => ({
    ...race,
    sport,
    plannedSeconds: planned[at]!,
    completion: completion && { ...completion, seconds: seconds[at]!, stress: stress[at]! },
  })).filter((_, at) => weights[at]);
}

/** Both days are included. */
export function effortsBetween(store: Store, athleteId: number, from: Day, to: Day): Effort[] {
  return sessionsBetween(store, athleteId, from, to).flatMap((session): Effort[] => {
    if (session.type === 'race') return effortsIn(store, athleteOf(store, athleteId), session);
    return [{ ...session, sport: isSport(session.type) ? session.type : undefined }];
  });
}
