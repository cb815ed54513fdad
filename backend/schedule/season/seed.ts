import { addDays, mondayOf } from '#core/time/days';
import { isFurtherAthlete } from '../../account/further-people.ts';
import { type Athlete, athletes } from '../../account/members.ts';
import { JONAS, MARTA } from '../../account/people.ts';
import type { Context } from '../../kit/context.ts';
import { completeByHand } from '../completion.ts';
import { sessions } from '../sessions.ts';
import { isRacedInSouth } from './listed-races.ts';
import { addWeeks } from './phases.ts';
import { replan, startSeason } from './planner.ts';
import { enterRace } from './race-calendar.ts';
import type { Race } from './races.ts';

const WEEKS_BEHIND = 26;

/**
 * The race is `weeks` weeks after the Sunday of last week. It takes place at the athlete's home or, from November to
 * April, at the place `inSouth` if there is one.
 */
type RaceSeed = [weeks: number, priority: Race['priority'], distanceId: number, name: string, inSouth?: string];

const TRIATHLETES: RaceSeed[] = [
  [-11, 'A', 2, 'City Triathlon', 'Auckland, NZ'],
  [3, 'B', 8, 'Park 10K'],
  [7, 'A', 3, 'Lakeside Half', 'Taupō, Waikato, NZ'],
  [27, 'A', 2, 'Riverside Triathlon', 'Perth, WA, AU'],
];

const RUNNERS: RaceSeed[] = [
  [-11, 'A', 6, 'Half Marathon', 'Cape Town, WC, ZA'],
  [3, 'B', 8, 'Park 10K'],
  [7, 'A', 7, 'City Marathon', 'Melbourne, VIC, AU'],
  [27, 'A', 6, 'Riverside Half Marathon', 'Brisbane, QLD, AU'],
];

export function seedSeasons(context: Context): void {
  for (const athlete of context.store
    .all(athletes)
    .filter(({ id, thresholds }) => thresholds && !isFurtherAthlete(id))) {
    const start = addWeeks(mondayOf(context.today(athlete.id)), -WEEKS_BEHIND);
    startSeason(context, athlete.id, start);
    seedRaces(context, athlete);
    replan(context, athlete.id, start);
  }
}

function seedRaces({ store, today }: Context, athlete: Athlete): void {
  const { city = '', region = '' } = athlete.home ?? {};
  const seeds = athlete.profile.phaseTrainingPreferences === 'r' ? RUNNERS : TRIATHLETES;
  for (const [weeks, priority, distanceId, name, inSouth] of seeds) {
    const day = addDays(addWeeks(mondayOf(today(athlete.id)), weeks), -1);
    const location = (isRacedInSouth(day) && inSouth) || `${city}, ${region}`;
    const { entry } = enterRace(store, athlete, {
      athleteId: athlete.id,
      name: `${location.split(',')[0]} ${name}`,
      day,
      priority,
      distanceId,
      location,
      remote: priority === 'B' && [MARTA.id, JONAS.id].includes(athlete.id),
    });
    if (weeks > 0) continue;
    store.put(sessions, completeByHand(athlete, entry, entry.plannedSeconds - 47, { warmUp: 1, mainSet: 3 }));
  }
}
