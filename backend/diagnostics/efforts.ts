import type { Day } from '#core/time/days';
import type { Store } from '../kit/store.ts';
import { SPORTS } from '../prescriptions/zones.ts';
import { scaled, shareOf, stressOf } from '../schedule/scores.ts';
import { plannedZonesOf, type Session, sessionsBetween } from '../schedule/sessions.ts';

/** Returns a race as one session for each of its sports. */
function effortsIn({ sportSeconds = {}, ...race }: Session): Session[] {
  const { plannedSeconds, completion } = race;
  const doneSeconds = completion?.recorded?.sportSeconds ?? sportSeconds;
  return SPORTS.filter((sport) => sportSeconds[sport] || doneSeconds[sport]).map((sport) => {
    const [planned, done] = [shareOf(sport, sportSeconds), shareOf(sport, doneSeconds)];
    const zoneSeconds = scaled(completion?.zoneSeconds ?? [], done);
    return {
      ...race,
      type: sport,
      plannedSeconds: plannedSeconds * planned,
      plannedZoneSeconds: scaled(plannedZonesOf(race), planned),
      completion: completion && {
        ...completion,
        seconds: completion.seconds * done,
        zoneSeconds,
        stress: stressOf(sport, zoneSeconds),
      },
    };
  });
}

/** Returns the sessions from `from` to `to`, both included, with each race split into its sports. */
export const effortsBetween = (store: Store, athleteId: number, from: Day, to: Day): Session[] =>
  sessionsBetween(store, athleteId, from, to).flatMap((session) =>
    session.type === 'race' ? effortsIn(session) : [session],
  );
