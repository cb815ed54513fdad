import { RaceDistanceId } from '#core/constants/races';
import type { RaceAdded, RaceInstancePage } from '#schedule/add-race.records';
import { refuse, success } from '../../kit/answers.ts';
import { wallTime } from '../../kit/clock.ts';
import type { Context } from '../../kit/context.ts';
import { choiceIn, dayIn, type Fields, lineIn, numberIn, optional } from '../../kit/fields.ts';
import { languageOf } from '../../kit/language.ts';
import type { Call, Router } from '../../kit/router.ts';
import { flagIn, within } from '../requests.ts';
import { type Distance, distanceOf, distanceToWire, type Leg, legIn, legsIn, RACE_DISTANCES } from './distances.ts';
import { feasibilityOf, requireFeasible } from './feasibility.ts';
import { listedRaces } from './listed-races.ts';
import { addRace, addSimulatedRace } from './race-calendar.ts';
import { allRacesOf, PRIORITIES, type Race } from './races.ts';
import { raceToWire } from './season-wire.ts';

const SEASON = '/athletesvcs/athlete/season';
const LARGEST_PAGE = 500;

type Details = Omit<Race, 'id' | 'priority'>;

function ownLegsIn(body: Fields, distance: Distance): Leg[] {
  if (distance.isStandard) return distance.legs;
  if (distance.id === RaceDistanceId.ULTRA_MARATHON)
    return [legIn(body, 'run', ['customDistance', 'customDistanceUnits'])];
  const legs = legsIn(body, 'segmentDetails', ['segmentDistance', 'segmentUnits']);
  return legs.length > 0 ? legs : refuse('Please enter the distance of the race.');
}

function ownRaceIn({ caller, body }: Call, placeFields: string[]): Details {
  const distance = distanceOf(numberIn(body, 'raceDistanceId'));
  const place = placeFields.map((name) => lineIn(body, name));
  return {
    athleteId: caller.id,
    name: lineIn(body, 'raceName') || refuse('Please give the race a name.'),
    day: dayIn(body, 'raceDate'),
    distanceId: distance.id,
    legs: ownLegsIn(body, distance),
    location: place.filter(Boolean).join(', '),
  };
}

export function addRaceRoutes(router: Router, context: Context): void {
  const { store, today } = context;

  const planIdsOf = (athleteId: number) =>
    new Map(allRacesOf(store, athleteId).map((race) => [race.instanceId, race.id]));

  function listedRace(athleteId: number, instanceId: number): Details {
    const { name, day, location, distance } =
      listedRaces(today(athleteId)).find(({ id }) => id === instanceId) ?? refuse('This race is not listed.', 404);
    if (planIdsOf(athleteId).has(instanceId)) refuse('You have added this race already.');
    return { athleteId, instanceId, name, day, location, distanceId: distance.id, legs: distance.legs };
  }

  router.member('GET', '/vantrix/race-distances', () => RACE_DISTANCES.map(distanceToWire));

  router.open('GET', '/data/plan/racecategory.json', () =>
    RACE_DISTANCES.filter(({ isStandard }) => isStandard).map(({ id, name }) => ({ catId: String(id), catName: name })),
  );

  router.member('GET', '/vantrix/race-instances', ({ caller, query }): RaceInstancePage => {
    const distanceId = optional(numberIn, query, 'distance');
    const size = optional(within(1, LARGEST_PAGE), query, 'pageSize') ?? LARGEST_PAGE;
    const first = size * (optional(within(0, 1000), query, 'pageNo') ?? 0);
    const memberId = optional(numberIn, query, 'memberId') ?? caller.id;
    const planIds = planIdsOf(memberId);
    const result = (flagIn(query, 'isRemote') ? [] : listedRaces(today(memberId)))
      .filter(({ distance }) => distance.id === (distanceId ?? distance.id))
      .slice(first, first + size)
      .map(({ id, name, day, location }) => ({
        raceInstanceId: id,
        name,
        date: wallTime(day, 0),
        location,
        racePlanId: planIds.get(id),
      }));
    return { result };
  });

  router.athlete('POST', `${SEASON}/:athleteId/add-race/feasibility-result`, ({ caller, body, request }) => {
    const distance = distanceOf(numberIn(body, 'distanceId'));
    // Read legs only if members enter them for this distance: the wizard may still send the legs of a distance that was
    // chosen earlier.
    const hasOwnLegs = !distance.isStandard && distance.id !== RaceDistanceId.ULTRA_MARATHON;
    const sent = hasOwnLegs ? legsIn(body, 'segmentDistances', ['distance', 'distanceUnits']) : [];
    const legs = sent.length > 0 ? sent : distance.legs;
    const race = { athleteId: caller.id, day: dayIn(body, 'raceDate'), distanceId: distance.id, legs };
    return feasibilityOf(context, race, languageOf(request));
  });

  router.athlete('POST', '/vantrix/race-plan/add/:memberId', (call) => {
    const { caller, body } = call;
    const instanceId = optional(numberIn, body, 'instanceId');
    const details =
      instanceId === undefined ? ownRaceIn(call, ['city', 'state', 'country']) : listedRace(caller.id, instanceId);
    const { id } =
      choiceIn(body, 'scheduleType', ['SCHEDULED', 'SIMULATION_ONLY']) === 'SCHEDULED'
        ? addRace(context, { ...details, priority: choiceIn(body, 'racePriority', PRIORITIES) })
        : addSimulatedRace(context, details);
    return success<RaceAdded>({ id });
  });

  /** Reads a race from the two older requests below, whose fields have the same names as in a phase's list of races. */
  const phaseRaceIn = (call: Call) => ({
    ...ownRaceIn(call, ['raceLocation']),
    priority: choiceIn(call.body, 'raceCategory', PRIORITIES),
  });

  router.athlete('POST', `${SEASON}/addrace`, (call) =>
    success(raceToWire(store, addRace(context, phaseRaceIn(call)))),
  );

  router.athlete('POST', `${SEASON}/validateAddRace`, (call) => {
    const race = phaseRaceIn(call);
    requireFeasible(context, race, race.priority);
    return success({});
  });
}
