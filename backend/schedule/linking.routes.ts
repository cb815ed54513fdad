import { METER_TO_FEET } from '#core/constants/units';
import { addDays, daysBetween } from '#core/time/days';
import type { NewlyGenerated } from '#schedule/schedule-request.records';
import { athleteOf } from '../account/members.ts';
import { lastDayBegun } from '../kit/all-zones.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { type Fields, numberIn } from '../kit/fields.ts';
import type { Call, Router } from '../kit/router.ts';
import { type DataFile, dataFileOf } from '../recordings/data-files.ts';
import { removeDataFile } from '../recordings/file-contents.ts';
import { SESSION_FILES_CHANGED, SESSION_SAVED } from './events.ts';
import { filesOf, releaseFiles } from './completion.ts';
import { linkFiles, sessionFromFile } from './linking.ts';
import { forgetUnchanged, rememberOriginal } from './originals.ts';
import { ATHLETE, namedSession, requirePlausibleWeather, SCHEDULE, TOO_EARLY } from './requests.ts';
import { sessionToWire } from './session-wire.ts';
import { beforeFilesOf, sessions, sessionsBetween } from './sessions.ts';
import { toCelsius, type Weather } from '../places/weather.ts';

const FILE_ID = 'trainingsessionFileMetaId';
const DAYS_TO_LOOK_AROUND = 7;

function overridesIn(body: Fields, isMetric: boolean): Weather {
  const [temperature, elevation] = [numberIn(body, 'overrideTemp'), numberIn(body, 'overrideElevation')];
  return requirePlausibleWeather({
    celsius: isMetric ? temperature : toCelsius(temperature),
    humidity: numberIn(body, 'overrideHumidity'),
    elevationMeters: isMetric ? elevation : elevation / METER_TO_FEET,
  });
}

/** The requests that link files to sessions, unlink them, process them again or delete them. */
export function linkingRoutes(router: Router, context: Context): void {
  const { store } = context;

  function unlinkedFile({ caller, body }: Call, id: unknown = body[FILE_ID]): DataFile {
    const file = dataFileOf(store, caller.id, numberIn({ [FILE_ID]: id }, FILE_ID));
    return file.sessionId ? refuse('This file is linked to a session already.') : file;
  }

  router.athlete('POST', `${SCHEDULE}/fetchAllIncompleteSessions`, (call) => {
    const { athleteId, day, discipline } = unlinkedFile(call);
    const athlete = athleteOf(store, athleteId);
    const around = sessionsBetween(
      store,
      athleteId,
      addDays(day, -DAYS_TO_LOOK_AROUND),
      addDays(day, DAYS_TO_LOOK_AROUND),
    );
    const nearestFirst = around
      .filter(({ completion }) => !completion?.recorded)
      // Any file fits a race, but only on its day, which a race keeps.
      .filter((each) => (each.type === 'race' ? each.day === day : [each.type, 'other'].includes(discipline)))
      .sort((a, b) => Math.abs(daysBetween(day, a.day)) - Math.abs(daysBetween(day, b.day)));
    return success(nearestFirst.map((session) => sessionToWire(store, athlete, session)));
  });

  router.athlete('POST', `${SCHEDULE}/link`, (call) => {
    const file = unlinkedFile(call);
    const session = namedSession(store, call);
    if (session.completion?.recorded) refuse('This session has a file already. Link and merge instead.');
    if (session.type === 'race' && session.day > lastDayBegun(context)) refuse(TOO_EARLY);
    rememberOriginal(store, session);
    // The session moves to the day on which it was recorded. A race keeps its day.
    const linked = linkFiles(store, session, [file], session.type === 'race' ? session.day : file.day);
    context.events.raise(SESSION_SAVED, { before: session, after: linked, author: call.caller });
    return success<NewlyGenerated>({ newlyGeneratedId: session.id });
  });

  router.athlete('POST', `${SCHEDULE}/merge`, (call) => {
    const session = namedSession(store, call);
    if (!session.completion?.recorded) refuse('This session has no file to merge with.');
    const ids = new Set([call.body[FILE_ID]].flat().map(String));
    linkFiles(store, session, [...filesOf(store, session), ...[...ids].map((id) => unlinkedFile(call, id))]);
    context.events.raise(SESSION_FILES_CHANGED, session);
    return success({});
  });

  router.athlete('POST', `${SCHEDULE}/unlinkFiles`, (call) => {
    const session = namedSession(store, call);
    if (!session.completion?.recorded) refuse('This session has no files to unlink.');
    releaseFiles(store, session);
    store.put(sessions, beforeFilesOf(session));
    forgetUnchanged(store, session);
    context.events.raise(SESSION_FILES_CHANGED, session);
    return success({});
  });

  router.athlete('POST', `${SCHEDULE}/createsessionfromfile`, (call) => {
    const file = unlinkedFile(call);
    const session = sessionFromFile(store, file);
    context.events.raise(SESSION_SAVED, {
      before: session,
      after: linkFiles(store, session, [file]),
      author: call.caller,
    });
    return success<NewlyGenerated>({ newlyGeneratedId: session.id });
  });

  router.athlete('POST', `${SCHEDULE}/deletesessionfile`, (call) => {
    removeDataFile(store, unlinkedFile(call));
    return success({});
  });

  router.athlete('POST', `${ATHLETE}/files/re-process/session/:sessionId`, (call) => {
    const isMetric = athleteOf(store, call.caller.id).profile.measurementSystem !== 'standard';
    const session = store.put(sessions, { ...namedSession(store, call), weather: overridesIn(call.body, isMetric) });
    if (session.completion?.recorded) linkFiles(store, session, filesOf(store, session));
    context.events.raise(SESSION_FILES_CHANGED, session);
    return success({});
  });
}
