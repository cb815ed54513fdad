import type { FileUploadAnswer } from '#schedule/schedule-request.records';
import { athleteOf } from '../account/members.ts';
import { lastDayBegun } from '../kit/all-zones.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { isAbsent, numberIn } from '../kit/fields.ts';
import type { Call, Router } from '../kit/router.ts';
import { timeZoneOf } from '../places/home.ts';
import { fitnessOf } from '../prescriptions/zones.ts';
import { analyse } from '../recordings/analysis.ts';
import { dataFileOf } from '../recordings/data-files.ts';
import { bytesOf, keepUpload, legsOf } from '../recordings/file-contents.ts';
import { disciplineOf, legsFor } from '../recordings/legs.ts';
import { linkedDataOf } from '../recordings/linked-data.ts';
import { readUpload, type Upload } from '../recordings/reading/read-upload.ts';
import { localStartOf } from '../recordings/recording.ts';
import { legacyStatsOf } from '../recordings/stats-wire.ts';
import { summarise, summaryOfAll } from '../recordings/summaries.ts';
import { SESSION_SAVED } from './events.ts';
import { filesOf } from './completion.ts';
import { linkFiles } from './linking.ts';
import { flagIn, namedSession, TOO_EARLY } from './requests.ts';
import { sessions } from './sessions.ts';

/** The requests that upload files, and those that read what the files contain. */
export function fileRoutes(router: Router, context: Context): void {
  const { store } = context;

  function read({ caller, file, reply }: Call): Promise<Upload> {
    const sender = new AbortController();
    reply.raw.on('close', () => sender.abort());
    const homeZone = timeZoneOf(athleteOf(store, caller.id).home);
    return readUpload(caller.id, file?.bytes ?? refuse('Please choose a file.'), { homeZone, sender: sender.signal });
  }

  /**
   * Handles an upload. Clients send the file for a session twice: first only to compare its discipline with the
   * session's, and then, with `isApproved`, to store it.
   */
  function receive(call: Call, upload: Upload): FileUploadAnswer {
    const { caller, params, body } = call;
    const session = isAbsent(params['sessionId'] ?? body['sessionId']) ? undefined : namedSession(store, call);
    if (session && session.day > lastDayBegun(context)) refuse(TOO_EARLY);
    if (!session && localStartOf(upload.legs[0]!).day > lastDayBegun(context)) {
      refuse('This file is dated in the future. Please check the clock of your device.');
    }

    const sessionType = session?.type;
    // Any file fits a race, whose legs can be of several sports.
    const sessionTypeInFile = sessionType === 'race' ? 'race' : disciplineOf(legsFor(sessionType, upload.legs));
    const types = { sessionType, sessionTypeInFile };
    if (body['userType'] === 'athelete' && !flagIn(body, 'isApproved')) {
      return { header: { status: 'success', accessToken: session ? undefined : 'newToken' }, body: types };
    }
    const file = keepUpload(store, caller.id, upload);
    if (session)
      context.events.raise(SESSION_SAVED, {
        before: session,
        after: linkFiles(store, session, [...filesOf(store, session), file]),
        author: caller,
      });
    return { header: { status: 'success' }, body: { ...types, response: { trainingsessionFileMetaId: file.id } } };
  }

  router.athlete('POST', '/dipsvc/file/schedule/receive', { prepare: read, handle: receive });
  router.athlete('POST', '/dipsvc/session/file/:memberId/secondaryfile/:sessionId', { prepare: read, handle: receive });

  const namedFile = ({ caller, params }: Call) => dataFileOf(store, caller.id, numberIn(params, 'internalId'));
  const kilogramsOf = ({ caller }: Call) => fitnessOf(athleteOf(store, caller.id), 'other').kilograms;

  /** Returns all legs of the named file, and those that belong to its session. */
  function namedLegs(call: Call) {
    const file = namedFile(call);
    const legs = legsOf(store, file);
    const type = file.sessionId ? store.get(sessions, file.sessionId)?.type : undefined;
    return { legs, taken: legsFor(type, legs) };
  }

  // The client takes a session's data from the first entry, which therefore has all legs of the session. Each other leg
  // of the file has an entry of its own.
  router.athlete('GET', '/dipsvc/file/ui/sessionget/:internalId', (call) => {
    const { legs, taken } = namedLegs(call);
    const entries = [taken, ...legs.filter((leg) => !taken.includes(leg)).map((leg) => [leg])];
    return entries.map((entry) => linkedDataOf(entry, kilogramsOf(call)));
  });

  router.athlete('GET', '/dipsvc/file/schedule/sessionget/:memberId/:sessionId/:internalId/:kind', (call) => {
    const { taken } = namedLegs(call);
    const summary = summaryOfAll(taken.map((leg) => summarise(analyse(leg), kilogramsOf(call)).total));
    return success(JSON.stringify(legacyStatsOf(summary, disciplineOf(taken))));
  });

  router.athlete('GET', '/dipsvc/file/ui/session-original/:internalId/:kind', (call) => {
    const file = namedFile(call);
    call.reply.type('application/octet-stream');
    call.reply.header('content-disposition', `attachment; filename="activity-${file.id}.${file.kind}"`);
    return bytesOf(store, file);
  });
}
