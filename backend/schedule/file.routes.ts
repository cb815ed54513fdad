import { addDays, toDate } from '#core/time/days';
import type { FileUploadAnswer } from '#schedule/schedule-request.records';
import { athleteOf } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { isAbsent, numberIn } from '../kit/fields.ts';
import type { Call, Router } from '../kit/router.ts';
import { fitnessOf } from '../prescriptions/zones.ts';
import { analyse, summarise } from '../recordings/analysis.ts';
import { dataFileOf } from '../recordings/data-files.ts';
import { bytesOf, keepUpload, readUpload, recordingOf } from '../recordings/file-contents.ts';
import { linkedDataOf } from '../recordings/linked-data.ts';
import { legacyStatsOf } from '../recordings/stats-wire.ts';
import { SESSION_SAVED } from './events.ts';
import { filesOf } from './completion.ts';
import { linkFiles } from './linking.ts';
import { flagIn, lastDayBegun, namedSession, TOO_EARLY } from './requests.ts';

/** The file service: what goes up, and what is read back. */
export function fileRoutes(router: Router, context: Context): void {
  const { store } = context;

  /** An upload for a session comes twice, and the first pass only tells whether the disciplines agree. */
  function receive(call: Call): FileUploadAnswer {
    const { caller, params, body, file: sent } = call;
    const upload = readUpload(sent?.bytes ?? refuse('Please choose a file.'));
    const session = isAbsent(params['sessionId'] ?? body['sessionId']) ? undefined : namedSession(store, call);
    if (session && session.day > lastDayBegun(context)) refuse(TOO_EARLY);
    if (!session && upload.recording.start >= toDate(addDays(lastDayBegun(context), 1)).getTime()) {
      refuse('This file is dated in the future. Please check the clock of your device.');
    }

    const types = { sessionType: session?.type, sessionTypeInFile: upload.recording.discipline };
    if (body['userType'] === 'athelete' && !flagIn(body, 'isApproved')) {
      return { header: { status: 'success', accessToken: session ? undefined : 'newToken' }, body: types };
    }
    const file = keepUpload(store, caller.id, upload);
    if (session)
      context.events.raise(SESSION_SAVED, {
        before: session,
        after: linkFiles(store, session, [...filesOf(store, session), file]),
      });
    return { header: { status: 'success' }, body: { ...types, response: { trainingsessionFileMetaId: file.id } } };
  }

  router.athlete('POST', '/dipsvc/file/schedule/receive', receive);
  router.athlete('POST', '/dipsvc/session/file/:memberId/secondaryfile/:sessionId', receive);

  const namedFile = ({ caller, params }: Call) => dataFileOf(store, caller.id, numberIn(params, 'internalId'));
  const kilogramsOf = ({ caller }: Call) => fitnessOf(athleteOf(store, caller.id), 'other').kilograms;

  router.athlete('GET', '/dipsvc/file/ui/sessionget/:internalId', (call) => [
    linkedDataOf(recordingOf(store, namedFile(call)), kilogramsOf(call)),
  ]);

  router.athlete('GET', '/dipsvc/file/schedule/sessionget/:memberId/:sessionId/:internalId/:kind', (call) => {
    const recording = recordingOf(store, namedFile(call));
    const summary = summarise(analyse(recording), kilogramsOf(call));
    return success(JSON.stringify(legacyStatsOf(summary, recording.discipline)));
  });

  router.athlete('GET', '/dipsvc/file/ui/session-original/:internalId/:kind', (call) => {
    const file = namedFile(call);
    call.reply.type('application/octet-stream');
    call.reply.header('content-disposition', `attachment; filename="activity-${file.id}.${file.kind}"`);
    return bytesOf(store, file);
  });
}
