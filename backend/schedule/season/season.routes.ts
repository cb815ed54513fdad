import { brokenDayRule } from '#preferences/day-rules';
import type { PhasePreferences } from '#schedule/season.records';
import { athleteOf } from '../../account/members.ts';
import { requirePerk } from '../../account/perks.ts';
import { trainingDaysOf } from '../../account/training-choices.ts';
import { firstDayUnfinished } from '../../kit/all-zones.ts';
import { refuse, success } from '../../kit/answers.ts';
import type { Context } from '../../kit/context.ts';
import { dayIn, numberIn, textIn } from '../../kit/fields.ts';
import type { Call, Router } from '../../kit/router.ts';
import { addRaceRoutes } from './add-race.routes.ts';
import { choicesIn, choicesToWire, phaseChoicesIn } from './choices.ts';
import { patternRoutes } from './pattern.routes.ts';
import { keepPlanned, replan } from './planner.ts';
import { removeRace } from './race-calendar.ts';
import { entryOf } from './race-entries.ts';
import { allRacesOf, type Race, raceOf, races, simulatedRaces } from './races.ts';
import { calendarPhaseToWire, leadingRaceId, raceToBrief, raceToWire, seasonToWire } from './season-wire.ts';
import { seasons } from './seasons.ts';

const SEASON = '/athletesvcs/athlete/season';
const MY_PLAN = '/vantrix/race-plan/my-plan';

export function seasonRoutes(router: Router, context: Context): void {
  for (const add of [planRoutes, raceRoutes, addRaceRoutes, patternRoutes]) add(router, context);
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
    return success<PhasePreferences>({ ...ids, ...choicesToWire(choicesIn(athlete, phase, season.choices[phase.id])) });
  });

  router.athlete('POST', `${SEASON}/savephasepreferences`, (call) => {
    const { athlete, season, phase } = namedPhase(call);
    const choices = phaseChoicesIn(call.body, athlete, phase);
    const broken = brokenDayRule({ ...trainingDaysOf(athlete.profile), ...choices });
    if (broken) refuse(broken.text);
    if (choices.hasStrength && !choicesIn(athlete, phase, season.choices[phase.id]).hasStrength) {
      requirePerk(store, athlete.id, 'STRENGTH_SESSIONS');
    }
    store.put(seasons, { ...season, choices: { ...season.choices, [phase.id]: choices } });
    replan(context, athlete.id);
    return success({});
  });

  router.member('GET', '/athletesvcs/training-phase/phases-for-date-range', ({ query }) => {
    const [from, to] = [dayIn(query, 'startDate'), dayIn(query, 'endDate')];
    const { phases } = planOf(numberIn(query, 'memberId'));
    return phases.filter(({ start, end }) => start <= to && end >= from).map(calendarPhaseToWire);
  });
}

function raceRoutes(router: Router, context: Context): void {
  const { store, today } = context;
  const toWire = (race: Race) => raceToWire(store, race);

  // Simulated races are listed too. They have no priority, so no calendar marks them.
  router.member('GET', `${MY_PLAN}/brief/:memberId/by-date-range`, ({ params, query }) => {
    const [from, to] = [dayIn(query, 'startDate'), dayIn(query, 'endDate')];
    const listed = allRacesOf(store, numberIn(params, 'memberId')).filter(({ day }) => from <= day && day <= to);
    return success(listed.sort((one, other) => one.day.localeCompare(other.day)).map(raceToBrief));
  });
  router.member('GET', `${MY_PLAN}/:memberId/by-date-range`, ({ params, query }) => {
    const [from, to] = [dayIn(query, 'startDate'), dayIn(query, 'endDate')];
    return success(store.between(races, numberIn(params, 'memberId'), from, to).map(toWire));
  });

  router.member('GET', `${MY_PLAN}/:memberId`, ({ params, query }) => {
    const wanted = query['pastOrFuture'];
    const memberId = numberIn(params, 'memberId');
    const whenOf = ({ day }: Race) => (day < today(memberId) ? 'past' : 'future');
    const ownRaces = store.ownedBy(races, memberId);
    return success(ownRaces.filter((race) => !wanted || wanted === whenOf(race)).map(toWire));
  });

  for (const path of [`${SEASON}/listedraces`, '/athletesvcs/athlete/dash/myraces']) {
    router.athlete('POST', path, ({ caller }) => success(store.ownedBy(races, caller.id).map(toWire)));
  }

  for (const path of ['/vantrix/races/:raceId', '/vantrix/race-plan/:raceId']) {
    router.athlete('DELETE', path, ({ caller, params }) => {
      const { id } = raceOf(store, caller.id, numberIn(params, 'raceId'));
      const race = store.get(races, id);
      if (!race) {
        store.remove(simulatedRaces, id);
        return success({ confirmationMessage: 'The race was deleted.' });
      }
      if (race.day < firstDayUnfinished(context) && entryOf(store, race)?.completion) {
        refuse('A completed race cannot be deleted.');
      }
      removeRace(context, race);
      return success({ confirmationMessage: 'The race was deleted and your training was planned anew.' });
    });
  }

  router.athlete('GET', '/vantrix/segment-plan-details/:id/threshold-projections', () =>
    refuse('Segment plans are kept by the race planner.', 404),
  );
}
