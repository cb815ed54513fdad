import { describe, expect, it } from 'vitest';
import type { MemberNotification } from '#gamification/notification.records';
import { DANIEL, INES, MARTA } from '../account/people.ts';
import { FROM_COACH, unreadOf } from '../notifications/notifications.ts';
import { startSchedule, TODAY } from '../schedule/testing.ts';
import { inboxOf } from './coach-notifications.ts';

describe('news of a session', () => {
  it("reach the athlete once for each new note of a coach, and mark the session's card", async () => {
    const { marta, as, context } = await startSchedule();
    const { sessionId } = await marta.session(TODAY, 'Core Strength');
    const note = { header: {}, body: { athleteId: MARTA.id, sessionId, notes: '<p>Slowly.</p>' } };
    const write = () => as(INES.id).payloadOf('POST', `/athletesvcs/coach/sessions/${sessionId}/notes`, note);
    await write();
    await write();

    expect(
      unreadOf(context.store, MARTA.id).filter(({ referenceId }) => referenceId === Number(sessionId)),
    ).toMatchObject([
      {
        notificationType: 'SESSION_COACH_NOTE',
        notificationData: { coachFullName: 'Ines Duarte', note: '<p>Slowly.</p>' },
      },
    ]);
    expect((await marta.session(TODAY, 'Core Strength')).sessionHasNotification).toBe(true);

    const fromDate = '05/13/2026';
    await marta.act('move', { moveType: 'session', fromSessionId: sessionId, fromDate, toDate: '5/14/2026' });
    const { result } = await marta.payloadOf<{ result: MemberNotification[] }>(
      'GET',
      '/athletesvcs/athlete/member-notifications/all?pageSize=1',
    );
    expect(result[0]?.notificationData?.sessionDate).toBe('2026-05-14');
  });

  it('reach the coach when it is completed, by hand or by a file, and when the athlete leaves a note', async () => {
    const { marta, context } = await startSchedule();
    const known = new Set(inboxOf(context.store, DANIEL.id).map(({ notificationId }) => notificationId));
    const { sessionId } = await marta.session(TODAY, 'Core Strength');
    const { unlinkedFiles } = await marta.day('2026-05-11');

    for (const actualTotal of [1200, 1500])
      await marta.act('partialUpdate', { sessionId, actualTotal, wuCompletion: 1, msCompletion: 3 });
    await marta.act('addmynotes', { sessionId, notes: 'Hard' });
    await marta.act('createsessionfromfile', {
      trainingsessionFileMetaId: unlinkedFiles![0]!.trainingsessionFileMetaId,
    });

    const told = inboxOf(context.store, DANIEL.id).filter(({ notificationId }) => !known.has(notificationId));
    expect(told.map(({ notificationTitle }) => notificationTitle)).toEqual([
      'Completed Core Strength',
      'Left a note on Core Strength',
      'Completed BIKE Session',
    ]);
  });

  it('name the coach who has entered something for the athlete', async () => {
    const { marta, coach, context } = await startSchedule();
    const known = inboxOf(context.store, DANIEL.id).length;
    const [strength, ride] = [
      await marta.session(TODAY, 'Core Strength'),
      await marta.session('2026-05-15', 'Easy Ride'),
    ];
    const { trainingsessionFileMetaId } = (await marta.day('2026-05-11')).unlinkedFiles[0]!;
    await coach.act('partialUpdate', {
      sessionId: strength.sessionId,
      actualTotal: 1200,
      wuCompletion: 1,
      msCompletion: 3,
    });
    await coach.act('link', { trainingsessionFileMetaId, sessionId: ride.sessionId });
    await coach.act('addmynotes', { sessionId: ride.sessionId, notes: 'Hard' });

    const told = inboxOf(context.store, DANIEL.id).slice(known);
    expect(told.map(({ notificationTitle }) => notificationTitle)).toEqual([
      'Daniel Okafor marked Core Strength as completed',
      'Daniel Okafor marked Easy Ride as completed',
      'Daniel Okafor left a note on Easy Ride',
    ]);
  });

  it('wait in the seed: two for Marta, one of them in a conversation', async () => {
    const { marta, context } = await startSchedule();
    const unread = unreadOf(context.store, MARTA.id).filter(({ notificationType }) =>
      FROM_COACH.includes(notificationType),
    );
    expect(unread).toHaveLength(2);
    expect(await marta.session('2026-05-12', 'Tempo Run')).toMatchObject({
      conversationId: unread[0]!.conversationId,
      hasUnreadConversationMessages: true,
    });
  });
});
