import type { NewlyGenerated } from '#schedule/schedule-request.records';
import { athleteOf } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { timeOfDayIn } from '../kit/clock.ts';
import { choiceIn, type Fields, fieldsOf, lineIn, numberIn, optional, textIn, writingIn } from '../kit/fields.ts';
import type { Call, Router } from '../kit/router.ts';
import { assessmentById } from '../prescriptions/assessments.ts';
import { recipeFor } from '../prescriptions/prescribe.ts';
import { DISCIPLINES } from '../prescriptions/zones.ts';
import { SESSION_FILES_CHANGED, SESSION_SAVED } from './events.ts';
import { replaceByAssessment } from './replacing.ts';
import {
  flagIn,
  levelIn,
  locationIn,
  refuseCrowdedDay,
  requireCoach,
  SCHEDULE,
  seasonDayIn,
  secondsIn,
  stackIn,
  textsIn,
  warmUpIn,
} from './requests.ts';
import { fromRecipeWithin, newSession, type Session, sessionOf, sessions } from './sessions.ts';
import { proposalFor, withWrittenTexts } from './written-texts.ts';

/**
 * Returns the title of a new session. Unless a coach has entered one, `sessionName` is only the discipline, so the
 * zone's label is used instead.
 */
function titleIn(body: Fields, type: string): string {
  const name = lineIn(body, 'sessionName');
  return name && name.toLowerCase() !== type ? name : lineIn(body, 'sessionZoneLabel') || type;
}

export function addingRoutes(router: Router, context: Context): void {
  const { store } = context;

  function added(session: Session) {
    store.put(sessions, session);
    refuseCrowdedDay(store, session.athleteId, session.day);
    return success<NewlyGenerated>({ newlyGeneratedId: session.id });
  }

  function placeOf(call: Call) {
    return {
      athleteId: call.caller.id,
      day: seasonDayIn(context, call, 'date'),
      startMinute: timeOfDayIn(call.body, 'sessionTime'),
      type: choiceIn({ sessionType: textIn(call.body, 'sessionType').toLowerCase() }, 'sessionType', DISCIPLINES),
    };
  }

  router.athlete('POST', `${SCHEDULE}/add`, (call) => {
    const { caller, body } = call;
    const isByCoach = flagIn(body, 'isCoachCreated');
    if (isByCoach) requireCoach(caller);
    const place = placeOf(call);
    const note = fieldsOf(fieldsOf(body['sessionNotes'])[0]);
    const indoor = optional(flagIn, body, 'indoor');
    const session = newSession(store, {
      ...place,
      ...(indoor !== undefined && { indoor }),
      origin: isByCoach ? 'coach' : 'athlete',
      title: titleIn(body, place.type),
      plannedSeconds: secondsIn(body, 'plannedTotal'),
      location: optional(locationIn, body, 'location') ?? 'HOME',
      texts: textsIn(body, 'sessionDetail'),
      warmUpMinutes: warmUpIn(body, place.type).warmUpMinutes || undefined,
      coachNote: isByCoach ? writingIn(note, 'content') : undefined,
    });
    context.events.raise(SESSION_SAVED, { after: session, author: caller });
    return added(session);
  });

  router.athlete('POST', `${SCHEDULE}/korvidstackadd`, (call) => {
    const { caller, body } = call;
    requireCoach(caller);
    const place = placeOf(call);
    const wishes = { seconds: optional(secondsIn, body, 'plannedTotal'), ...warmUpIn(body, place.type) };
    const level = optional(levelIn, body, 'sessionLevel') || 1;
    const athlete = athleteOf(store, caller.id);
    const recipe = recipeFor(athlete, stackIn(body, 'sessionStackId', place.type), level, {
      ...wishes,
      isByCoach: true,
    });
    const session = newSession(store, { ...place, origin: 'coach', ...fromRecipeWithin(recipe, wishes.seconds) });
    return added(withWrittenTexts(athlete, session, fieldsOf(body['sessionDetailData'])));
  });

  router.athlete('GET', `${SCHEDULE}/session-details`, ({ caller, query }) => {
    requireCoach(caller);
    const type = textIn(query, 'sessionType').toLowerCase();
    // `sessionStack` may also name an assessment, since a coach can edit assessments.
    const assessment = assessmentById(textIn(query, 'sessionStack'));
    const stackId = assessment?.discipline === type ? assessment.id : stackIn(query, 'sessionStack', type);
    const level = optional(levelIn, query, 'intensityLevel') || 1;
    const wishes = { seconds: optional(secondsIn, query, 'plannedTime'), ...warmUpIn(query, type) };
    return success(proposalFor(athleteOf(store, caller.id), stackId, level, wishes));
  });

  router.athlete('POST', `${SCHEDULE}/replace-session-with-assessment`, ({ caller, body }) => {
    const session = sessionOf(store, caller.id, numberIn(body, 'originalSessionId'));
    const assessment = assessmentById(
      optional(textIn, body, 'assessmentSessionType') ?? textIn(body, 'sessionStackId'),
    );
    if (assessment?.discipline !== session.type) refuse('There is no such assessment for this session.');

    const test = replaceByAssessment(store, session, assessment.id);
    context.events.raise(SESSION_FILES_CHANGED, session);
    context.events.raise(SESSION_SAVED, { before: session, after: test, author: caller });
    return success<NewlyGenerated>({ newlyGeneratedId: test.id });
  });
}
