import type { ScheduleDeleteResult } from '#schedule/schedule-request.records';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, dayIn, type Fields, fieldsOf, numberIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import type { Caller } from '../kit/caller.ts';
import { removeSession } from './completion.ts';
import { SESSION_FILES_CHANGED } from './events.ts';
import { change, noteCoachsDeletion, restoreDay, restoreSession } from './originals.ts';
import { revertCompleted } from './replacing.ts';
import { refuseCrowdedDay, SCHEDULE, seasonDayIn } from './requests.ts';
import { replan } from './season/planner.ts';
import { newSession, type Session, sessionOf, sessions, sessionsBetween } from './sessions.ts';

const SCOPES = ['session', 'day'] as const;

/** Returns why an action can't be applied to a session, or false if it can. */
type Obstacle = (session: Session) => string | false;

const isRace: Obstacle = ({ type }) =>
  type === 'race' && 'A race keeps its day. Delete it, and add it anew for another.';

const cannotMove: Obstacle = (session) =>
  isRace(session) || (!!session.completion && 'A completed session cannot be moved.');

function cannotDelete({ actingCoachId }: Caller, session: Session): string | false {
  if (session.type === 'race') return 'A race is deleted by itself, since it cannot be restored.';
  if (actingCoachId) return false;
  if (session.origin === 'plan' || session.origin === 'coach')
    return 'Only your coach can delete a prescribed session.';
  return !!session.completion?.recorded && 'Please unlink the files of this session first.';
}

/** The requests that move, copy, delete and restore sessions. */
export function arrangingRoutes(router: Router, context: Context): void {
  const { store } = context;

  /**
   * Returns the sessions to which a request applies: the named one, or all sessions of the day. Leaves out those with
   * an obstacle, and refuses if none is left.
   */
  function chosen(caller: Caller, fields: Fields, scopeName: string, obstacle: Obstacle): Session[] {
    const day = dayIn(fields, 'fromDate');
    const named =
      choiceIn(fields, scopeName, SCOPES) === 'day'
        ? sessionsBetween(store, caller.id, day, day)
        : [sessionOf(store, caller.id, numberIn(fields, 'fromSessionId'))];
    const free = named.filter((session) => !obstacle(session));
    return free.length > 0 ? free : refuse((named[0] && obstacle(named[0])) || 'There are no sessions on this day.');
  }

  router.athlete('POST', `${SCHEDULE}/move`, (call) => {
    const day = seasonDayIn(context, call, 'toDate');
    for (const session of chosen(call.caller, call.body, 'moveType', cannotMove)) {
      if (session.day !== day) change(store, session, { ...session, day, weather: undefined }, call.caller);
    }
    refuseCrowdedDay(store, call.caller.id, day);
    return success({});
  });

  router.athlete('POST', `${SCHEDULE}/copy`, (call) => {
    const day = seasonDayIn(context, call, 'toDate');
    const origin = call.caller.actingCoachId ? 'coach' : 'athlete';
    for (const session of chosen(call.caller, call.body, 'copyType', isRace)) {
      const { athleteId, startMinute, type, title, indoor, location, position } = session;
      const { plannedSeconds, plannedZoneSeconds, recipe, texts, writtenFor, warmUpMinutes, coachNote } = session;
      const place = { athleteId, day, startMinute, type, title, indoor, location, position };
      const work = { plannedSeconds, plannedZoneSeconds, recipe, texts, writtenFor, warmUpMinutes, coachNote };
      store.put(sessions, newSession(store, { ...place, ...work, origin }));
    }
    refuseCrowdedDay(store, call.caller.id, day);
    return success({});
  });

  router.athlete('DELETE', `${SCHEDULE}/delete`, ({ caller, body }) => {
    const items = Array.isArray(body) && body.length > 0 ? body.map(fieldsOf) : refuse('Nothing was chosen to delete.');
    for (const item of items) {
      const doomed = chosen(caller, item, 'deleteType', (session) => cannotDelete(caller, session));
      for (const session of doomed) {
        removeSession(store, session);
        if (caller.actingCoachId) noteCoachsDeletion(store, session);
        context.events.raise(SESSION_FILES_CHANGED, session);
      }
    }
    return success<ScheduleDeleteResult[]>(items.map(() => ({})));
  });

  function restore(session: Session, caller: Caller): void {
    if (!session.completion || !session.replaced) return restoreSession(store, session, caller);
    revertCompleted(store, session, session.replaced);
    context.events.raise(SESSION_FILES_CHANGED, session);
  }

  router.athlete('POST', `${SCHEDULE}/restore`, ({ caller, body }) => {
    const day = dayIn(body, 'fromDate');
    if (choiceIn(body, 'restoreType', SCOPES) === 'day') {
      restoreDay(store, day, caller);
    } else {
      // A repeated request to revert the same assessment succeeds, and restores nothing.
      const id = numberIn(body, 'fromSessionId');
      const isReverted =
        !store.get(sessions, id) && store.ownedBy(sessions, caller.id).some((s) => s.revertedFromId === id);
      if (!isReverted) restore(sessionOf(store, caller.id, id), caller);
    }
    // Plan again, because restored sessions follow the plan, which may no longer include them.
    replan(context, caller.id);
    return success({});
  });
}
