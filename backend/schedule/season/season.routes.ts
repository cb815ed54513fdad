import type { PhasePreferences } from '#schedule/season.records';
import { athleteOf } from '../../account/members.ts';
import { refuse, success } from '../../kit/answers.ts';
import type { Context } from '../../kit/context.ts';
import { choiceIn, dayIn, type Fields, lineIn, numberIn, optional, textIn } from '../../kit/fields.ts';
import type { Call, Router } from '../../kit/router.ts';
import { addWeeks } from './phases.ts';
import { keepPlanned, replan } from './planner.ts';
import { addRace, removeRace } from './race-calendar.ts';
import { distanceOf, PRIORITIES, type Race, RACE_DISTANCES, raceOf, races } from './races.ts';
import { calendarPhaseToWire, leadingRaceId, raceToBrief, raceToWire, seasonToWire } from './season-wire.ts';
import { preferencesIn, seasons, type TrainingPreferences } from './seasons.ts';
import { WEEKDAYS } from './week-plan.ts';

const SEASON = '/athletesvcs/athlete/season';
const MY_PLAN = '/vantrix/race-plan/my-plan';
const MOST_WEEKS_TO_A_RACE = 105;

export function seasonRoutes(router: Router, context: Context): void {
  planRoutes(router, context);
  raceRoutes(router, context);
}

function planRoutes(router: Router, context: Context): void {
  const { store } = context;

  function planOf(athleteId: number) {
    const athlete = athleteOf(store, athleteId);
    const phases = keepPlanned(context, athlete);
    return { athlete, phases, season: store.get(seasons, athleteId) };
  }

  function namedPlan({ caller, body }: Call) {
    const { phases, season } = planOf(caller.id);
    return season?.id === numberIn(body, 'seasonPlanId')
      ? { phases, season }
      : refuse('This season does not exist.', 404);
  }

  function namedPhase({ caller, body }: Call) {
    const { athlete, phases, season } = planOf(caller.id);
    const phase = phases.find(({ id }) => id === numberIn(body, 'phaseId'));
    return season && phase ? { athlete, season, phase } : refuse('This phase does not exist.', 404);
  }

  router.athlete('POST', `${SEASON}/plans`, ({ caller }) => {
    const { phases, season } = planOf(caller.id);
    return success(season ? [seasonToWire(store, season, phases)] : []);
  });

  router.athlete('POST', `${SEASON}/plan`, (call) => {
    const { phases, season } = namedPlan(call);
    return success(seasonToWire(store, season, phases));
  });

  router.athlete('POST', `${SEASON}/makeprimary`, (call) => success({ seasonPlanId: namedPlan(call).season.id }));

  router.athlete('POST', `${SEASON}/rename`, (call) => {
    store.put(seasons, { ...namedPlan(call).season, name: textIn(call.body, 'seasonName') });
    return success({});
  });

  for (const path of ['addseason', 'delete']) {
    router.athlete('POST', `${SEASON}/${path}`, () => refuse('You have one season, which runs on from race to race.'));
  }

  router.athlete('POST', `${SEASON}/phasepreferences`, (call) => {
    const { athlete, season, phase } = namedPhase(call);
    const ids = { phaseId: phase.id, raceId: leadingRaceId(phase), seasonPlanId: season.id };
    return success<PhasePreferences>({ ...ids, ...preferencesIn(athlete, season, phase) });
  });

  router.athlete('POST', `${SEASON}/savephasepreferences`, (call) => {
    const { athlete, season, phase } = namedPhase(call);
    store.put(seasons, { ...season, preferences: { ...season.preferences, [phase.id]: preferencesFrom(call.body) } });
    replan(context, athlete.id);
    return success({});
  });

  router.member('GET', '/athletesvcs/training-phase/phases-for-date-range', ({ query }) => {
    const [from, to] = [dayIn(query, 'startDate'), dayIn(query, 'endDate')];
    const { phases } = planOf(numberIn(query, 'memberId'));
    return phases.filter(({ start, end }) => start <= to && end >= from).map(calendarPhaseToWire);
  });
}

function preferencesFrom(body: Fields): TrainingPreferences {
  const volume = (name: string) =>
    optional((fields) => choiceIn(fields, name, ['standard', 'high', 'low']), body, name) ?? '';
  return {
    phaseTrainingPreferences: choiceIn(body, 'phaseTrainingPreferences', ['sbr', 'br', 'r']),
    trainingDaysPerWeek: numberIn(body, 'trainingDaysPerWeek') > 0 ? 2 : 0,
    k2vFactor: String(body['k2vFactor']) === 'true' ? 'true' : 'false',
    dayOff: choiceIn(body, 'dayOff', ['none', ...WEEKDAYS]),
    bikeLongSessionDay: choiceIn(body, 'bikeLongSessionDay', WEEKDAYS),
    runLongSessionDay: choiceIn(body, 'runLongSessionDay', WEEKDAYS),
    swimVolumePreference: volume('swimVolumePreference'),
    bikeVolumnPreferece: volume('bikeVolumnPreferece'),
    runVolumePreference: volume('runVolumePreference'),
  };
}

function raceRoutes(router: Router, context: Context): void {
  const { store, today } = context;
  const toWire = (race: Race) => raceToWire(store, race);
  const inRange = ({ params, query }: Call) =>
    store.between(races, numberIn(params, 'memberId'), dayIn(query, 'startDate'), dayIn(query, 'endDate'));

  router.member('GET', `${MY_PLAN}/brief/:memberId/by-date-range`, (call) => success(inRange(call).map(raceToBrief)));
  router.member('GET', `${MY_PLAN}/:memberId/by-date-range`, (call) => success(inRange(call).map(toWire)));

  router.member('GET', `${MY_PLAN}/:memberId`, ({ params, query }) => {
    const wanted = query['pastOrFuture'];
    const ownRaces = store.ownedBy(races, numberIn(params, 'memberId'));
    return success(ownRaces.filter(({ day }) => !wanted || wanted === (day < today() ? 'past' : 'future')).map(toWire));
  });

  for (const path of [`${SEASON}/listedraces`, '/athletesvcs/athlete/dash/myraces']) {
    router.athlete('POST', path, ({ caller }) => success(store.ownedBy(races, caller.id).map(toWire)));
  }

  for (const path of ['/vantrix/races/:raceId', '/vantrix/race-plan/:raceId']) {
    router.athlete('DELETE', path, ({ caller, params }) => {
      const race = raceOf(store, caller.id, numberIn(params, 'raceId'));
      if (race.day < today()) refuse('A race that has taken place cannot be deleted.');
      removeRace(context, race);
      return success({ confirmationMessage: 'The race was deleted and your training was planned anew.' });
    });
  }

  /** It comes in the form in which a phase lists its races. */
  function newRaceIn({ caller, body }: Call): Omit<Race, 'id'> {
    const [day, distanceId] = [dayIn(body, 'raceDate'), numberIn(body, 'raceDistanceId')];
    if (day <= today() || day > addWeeks(today(), MOST_WEEKS_TO_A_RACE))
      refuse('A race must lie in the next two years.');
    if (store.between(races, caller.id, day, day).length > 0) refuse('You have a race on this day already.');
    return {
      athleteId: caller.id,
      name: lineIn(body, 'raceName') || refuse('Please give the race a name.'),
      day,
      priority: choiceIn(body, 'raceCategory', PRIORITIES),
      distanceId: distanceOf({ distanceId })?.id ?? refuse('This race distance does not exist.'),
      location: lineIn(body, 'raceLocation'),
    };
  }

  router.athlete('POST', `${SEASON}/addrace`, (call) => success(toWire(addRace(context, newRaceIn(call)))));
  router.athlete('POST', `${SEASON}/validateAddRace`, (call) => {
    newRaceIn(call);
    return success({});
  });

  router.athlete('GET', '/vantrix/segment-plan-details/:id/threshold-projections', () =>
    refuse('Segment plans are kept by the race planner.', 404),
  );

  router.open('GET', '/data/plan/racecategory.json', () =>
    RACE_DISTANCES.map(({ id, name }) => ({ catId: String(id), catName: name })),
  );
}
