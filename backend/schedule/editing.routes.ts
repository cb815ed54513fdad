import { athleteOf } from '../account/members.ts';
import { lastDayBegun } from '../kit/all-zones.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { type Fields, lineIn, numberIn, writingIn } from '../kit/fields.ts';
import type { Call, Router } from '../kit/router.ts';
import { SESSION_SAVED } from './events.ts';
import { change } from './originals.ts';
import { withCircumstances, withOutcome, withPrescription } from './patches.ts';
import { ATHLETE, namedSession, requireCoach, SCHEDULE } from './requests.ts';
import { type Session, sessionOf, sessions } from './sessions.ts';

const workOf = ({ recipe, plannedSeconds, texts, warmUpMinutes }: Session) =>
  JSON.stringify([recipe, plannedSeconds, texts, warmUpMinutes]);

export function editingRoutes(router: Router, context: Context): void {
  const { store } = context;

  function update(call: Call, patch: Fields) {
    const { caller } = call;
    const athlete = athleteOf(store, caller.id);
    const before = namedSession(store, call);
    const session = withPrescription(athlete, withCircumstances(athlete, before, patch), patch);

    if (session.coachNote !== before.coachNote) requireCoach(caller);
    if (workOf(session) !== workOf(before)) {
      if (before.origin !== 'athlete') requireCoach(caller);
      if (before.completion) refuse('What a completed session asked for cannot be changed.');
      if (caller.actingCoachId) session.isCoachAdjusted = true;
    }
    const title = lineIn(patch, 'title') || session.title;
    const after = withOutcome(athlete, before, { ...session, title }, patch, lastDayBegun(context));
    change(store, before, after, caller);
    context.events.raise(SESSION_SAVED, { before, after, author: caller });
    return success({});
  }

  router.athlete('PATCH', `${SCHEDULE}/partialUpdate`, (call) => update(call, call.body));

  // This request sends a whole session, whose `sessionStackName` only names the present kind of workout. Ignore it,
  // since it doesn't choose another kind.
  router.athlete('POST', `${SCHEDULE}/update`, (call) =>
    update(call, { ...call.body, title: call.body['sessionZoneLabel'], sessionStackName: null, weatherData: null }),
  );

  router.athlete('POST', `${SCHEDULE}/addmynotes`, (call) => {
    const session = namedSession(store, call);
    const athleteNote = writingIn(call.body, 'notes') || undefined;
    context.events.raise(SESSION_SAVED, {
      before: session,
      after: store.put(sessions, { ...session, athleteNote }),
      author: call.caller,
    });
    return success({});
  });

  router.member('POST', '/athletesvcs/coach/sessions/:sessionId/notes', ({ caller, params, body }) => {
    if (caller.kind !== 'coach') requireCoach(caller);
    const session = sessionOf(store, numberIn(body, 'athleteId'), numberIn(params, 'sessionId'));
    const coachNote = writingIn(body, 'notes') || undefined;
    context.events.raise(SESSION_SAVED, {
      before: session,
      after: store.put(sessions, { ...session, coachNote }),
      author: caller,
    });
    return success({});
  });

  router.athlete('POST', `${ATHLETE}/sessions/:sessionId/confirm-auto-creation`, (call) => {
    store.put(sessions, { ...namedSession(store, call), awaitsReview: false });
    return success({});
  });
}
