import { addDays } from '#core/time/days';
import { athleteOf } from '../account/members.ts';
import { JONAS, LUCIA, MARTA } from '../account/people.ts';
import type { Context } from '../kit/context.ts';
import { randomFor } from '../kit/random.ts';
import { sum } from '../kit/sum.ts';
import { sessionsBetween } from '../schedule/sessions.ts';
import { FATIGUE, RESTING_HEART_RATE, SLEEP_HOURS, SORENESS, VARIABILITY } from './catalogue.ts';
import { readings, selections, sharesHealthData } from './metrics.ts';

const DAYS_OF_HISTORY = 90;
/** How long an athlete has to train on one day for the full effect on the next morning's values. */
const HARD_DAY_SECONDS = 3 * 3600;

/** Seeds each day's values from the training of the day before. The athlete hasn't entered any for today yet. */
export function seedMetrics({ store, today }: Context): void {
  const trackList = [SLEEP_HOURS, RESTING_HEART_RATE, VARIABILITY, FATIGUE, SORENESS].map(({ id }) => id);
  for (const { id: athleteId } of [MARTA, LUCIA, JONAS]) {
    store.put(selections, { athleteId, trackList, displayList: [SLEEP_HOURS.id, FATIGUE.id] });
    const hasWatch = sharesHealthData(athleteOf(store, athleteId));

    for (let daysAgo = 0; daysAgo < DAYS_OF_HISTORY; daysAgo++) {
      const [day, eve] = [addDays(today(athleteId), -daysAgo), addDays(today(athleteId), -daysAgo - 1)];
      const random = randomFor(`metrics ${athleteId} ${day}`);
      const trained = sum(
        sessionsBetween(store, athleteId, eve, eve).map(({ completion }) => completion?.seconds ?? 0),
      );
      const strain = Math.min(1, trained / HARD_DAY_SECONDS);
      const body = {
        [SLEEP_HOURS.id]: (6.6 + random() * 1.6).toFixed(1),
        [RESTING_HEART_RATE.id]: (46 + strain * 6 + random() * 3).toFixed(0),
        [VARIABILITY.id]: (76 - strain * 20 + random() * 8).toFixed(0),
      };
      const feeling = {
        [FATIGUE.id]: (1 + strain * 2.5 + random()).toFixed(0),
        [SORENESS.id]: (1 + strain * 2 + random()).toFixed(0),
      };
      const entered = daysAgo === 0 ? {} : { ...feeling, ...(!hasWatch && body) };
      store.put(readings, { athleteId, day, entered, measured: hasWatch ? body : {} });
    }
  }
}
