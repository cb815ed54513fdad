import { MILE_TO_KM } from '#core/constants/units';
import { athleteOf } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import { durationText } from '../kit/clock.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, type Fields, numberIn, optional, writingIn } from '../kit/fields.ts';
import type { Call, Router } from '../kit/router.ts';
import { fitnessOf, type Sport, SPORTS } from '../prescriptions/zones.ts';
import { ATHLETE } from '../schedule/requests.ts';
import { assessments, confirmedEntriesOf, entriesOf, type Entry, entryOf } from './entries.ts';
import { entryToWire } from './entry-wire.ts';
import { runPaceAt, runWattsAt } from './formulas.ts';
import { recordAssessment, removeAssessment } from './record.ts';
import { factsIn, kilogramsIn, systemOf } from './sent-facts.ts';
import { secondsPerKmIn, wattsIn } from './sent-result.ts';
import { entryOfSession, rememberDiscarded } from './waiting.ts';

const ASSESS = `${ATHLETE}/assess`;
const SWIM_HISTORY = '/athletesvcs/member/:athleteId/threshold-history/swim';
const MOST_ENTRIES = 1000;

/** Reads an entry's id. For an entry that waits to be confirmed, clients send the id in another field. */
const idIn = (body: Fields, name: string) =>
  optional(numberIn, body, name) ?? optional(numberIn, body, 'sessionActualAssessmentId');

export function historyRoutes(router: Router, context: Context): void {
  const { store } = context;
  const athleteIn = ({ caller }: Call) => athleteOf(store, caller.id);
  const answerWith = (call: Call, entry?: Entry) => success(entry ? entryToWire(athleteIn(call), entry) : null);

  function ownEntry({ caller }: Call, sport: Sport, id: number): Entry {
    const entry = entryOf(store, caller.id, id);
    return entry.result.sport === sport ? entry : refuse('This assessment is of another discipline.');
  }

  function list(call: Call, sport: Sport) {
    const athlete = athleteIn(call);
    return success(entriesOf(store, athlete.id, sport).map((entry) => entryToWire(athlete, entry)));
  }

  const save = (sport: Sport) => (call: Call) => {
    const id = idIn(call.body, 'id');
    const former = id === undefined ? undefined : ownEntry(call, sport, id);
    if (!former && entriesOf(store, call.caller.id, sport).length >= MOST_ENTRIES) {
      refuse(`A history cannot hold more than ${MOST_ENTRIES} entries.`);
    }
    const facts = factsIn(context, call.body, athleteIn(call), sport, former);
    return answerWith(call, recordAssessment(context, { ...facts, id }));
  };

  function remove(call: Call) {
    const id = idIn(call.body, 'assessmentId') ?? refuse('"assessmentId" is missing.');
    const entry = ownEntry(call, choiceIn(call.body, 'sessionType', SPORTS), id);
    rememberDiscarded(store, entry);
    removeAssessment(context, entry);
    return success({});
  }

  const tokenAsId = { tokenAsId: true };
  router.athlete('GET', SWIM_HISTORY, (call) => list(call, 'swim'));
  router.athlete('POST', `${ASSESS}/past`, (call) => list(call, choiceIn(call.body, 'sessionType', SPORTS)), tokenAsId);
  router.athlete('POST', SWIM_HISTORY, save('swim'));
  router.athlete('POST', `${ASSESS}/savebike`, save('bike'));
  router.athlete('POST', `${ASSESS}/saverun`, save('run'));
  router.athlete('POST', `${ASSESS}/delete`, remove, tokenAsId);

  router.athlete('POST', `${ASSESS}/:discipline/:id/comments`, (call) => {
    const entry = ownEntry(call, choiceIn(call.params, 'discipline', SPORTS), numberIn(call.params, 'id'));
    store.put(assessments, { ...entry, notes: writingIn(call.body, 'comments').replaceAll('\\n', '\n') || undefined });
    return success({});
  });

  router.athlete('GET', `${ASSESS}/most-recent/:discipline`, (call) =>
    answerWith(call, confirmedEntriesOf(store, call.caller.id, choiceIn(call.params, 'discipline', SPORTS))[0]),
  );

  router.athlete('GET', `${ASSESS}/basic/:type`, (call) =>
    success(fitnessOf(athleteIn(call), choiceIn(call.params, 'type', SPORTS))),
  );

  router.athlete('GET', `${ATHLETE}/session-actual-assess`, (call) =>
    answerWith(call, entryOfSession(store, call.caller.id, numberIn(call.query, 'sessionId'))),
  );

  router.athlete('POST', `${ASSESS}/convert/pace-to-power`, (call) => {
    const system = systemOf(athleteIn(call));
    const pace = secondsPerKmIn(call.body, 'thresholdValue', system);
    return success(Math.round(runWattsAt(pace, kilogramsIn(call.body, system))));
  });

  router.athlete('POST', `${ASSESS}/convert/power-to-pace`, (call) => {
    const system = systemOf(athleteIn(call));
    const pace = runPaceAt(wattsIn(call.body, 'thresholdValue'), kilogramsIn(call.body, system));
    return success(durationText(pace * (system === 'standard' ? MILE_TO_KM : 1)));
  });
}
