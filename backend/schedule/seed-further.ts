import { addDays, type Day, mondayOf, sundayOf } from '#core/time/days';
import { FURTHER_ATHLETES } from '../account/further-people.ts';
import { type Athlete, athleteOf } from '../account/members.ts';
import type { Context } from '../kit/context.ts';
import { randomFor } from '../kit/random.ts';
import { completeByHand } from './completion.ts';
import { isRacedInSouth } from './season/listed-races.ts';
import { addWeeks } from './season/phases.ts';
import { planUntil, startSeason } from './season/planner.ts';
import { enterRace } from './season/race-calendar.ts';
import { sessions, sessionsBetween } from './sessions.ts';

const WEEKS_BEHIND = 8;
/** From November to April, the details in `inSouth` replace the usual ones. */
const MARATHON = {
  weeks: 12,
  distanceId: 7,
  name: 'Harbour Marathon',
  location: 'Dublin, L',
  inSouth: { location: 'Sydney, NSW, AU' },
};
const TRIATHLONS = [
  {
    weeks: 8,
    distanceId: 2,
    name: 'Foothills Triathlon',
    location: 'Boulder, CO',
    inSouth: { location: 'Mendoza, AR' },
  },
  {
    weeks: 11,
    distanceId: 3,
    name: 'Costa Brava Half',
    location: 'Girona, CT',
    inSouth: { name: 'Table Bay Half', location: 'Cape Town, WC, ZA' },
  },
  {
    weeks: 15,
    distanceId: 1,
    name: 'Hill Country Sprint',
    location: 'Austin, TX',
    inSouth: { location: 'Adelaide, SA, AU' },
  },
];

/**
 * Seeds the training of the further athletes. Their plans end with this week, so that the back end's first start
 * doesn't take long. The rest is planned when somebody opens their schedule.
 */
export function seedFurtherTraining(context: Context): void {
  const { store, today } = context;
  for (const { id } of FURTHER_ATHLETES) {
    const athlete = athleteOf(store, id);
    const start = addWeeks(mondayOf(today(id)), -WEEKS_BEHIND);
    startSeason(context, id, start);
    const { weeks, inSouth, ...usual } =
      athlete.profile.phaseTrainingPreferences === 'r' ? MARATHON : TRIATHLONS[id % TRIATHLONS.length]!;
    const day = sundayOf(addWeeks(today(id), weeks));
    const race = { ...usual, ...(isRacedInSouth(day) && inSouth) };
    enterRace(store, athlete, { ...race, athleteId: id, priority: 'A', day });
    planUntil(context, athlete, start, sundayOf(today(id)));
    train(context, athlete, start);
  }
}

/** Completes past sessions. Some athletes are more diligent than others, so that lists and boards vary. */
function train({ store, today }: Context, athlete: Athlete, start: Day): void {
  const random = randomFor(`further training ${athlete.id}`);
  const diligence = 0.7 + 0.3 * random();
  for (const session of sessionsBetween(store, athlete.id, start, addDays(today(athlete.id), -1))) {
    if (random() > diligence) continue;
    const seconds = 60 * Math.round((session.plannedSeconds / 60) * (1 - random() * (1.05 - diligence)));
    store.put(
      sessions,
      completeByHand(athlete, session, seconds, { warmUp: 1, mainSet: random() < diligence ? 3 : 4 }),
    );
  }
}
