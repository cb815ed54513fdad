import { describe, expect, it } from 'vitest';
import type { CoachNotificationPage } from '#coaching/coach-notification.records';
import type { ConversationMessage } from '#coaching/conversation.records';
import { DANIEL, INES, MARTA, SAM, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';
import { conversations } from '../notifications/conversations.ts';
import { unreadOf } from '../notifications/notifications.ts';
import { newSession, sessions } from '../schedule/sessions.ts';
import { coachingMarksOf } from '../schedule/coaching-marks.ts';

const PATH = '/athletesvcs/conversation';
const PORTAL = '/athletesvcs/coach/coach-notifications';
const athlete = ({ id } = MARTA) => ({ participantId: id, participantType: 'MEMBER' });
const coach = ({ id } = DANIEL) => ({ participantId: id, participantType: 'COACH' });
type Participant = ReturnType<typeof athlete>;

async function startConversation() {
  const backend = await startBackend();
  const { store } = backend.context;
  const fields = { athleteId: MARTA.id, day: '2026-05-12', startMinute: 400, title: 'Hill Repeats' };
  const session = store.put(sessions, newSession(store, { ...fields, type: 'run', origin: 'coach' }));
  const creation = (own: Participant, other: Participant) => ({
    ...own,
    referenceId: session.id,
    conversationReferenceType: 'SESSION',
    participants: [own, other],
  });
  const { id } = (await backend.as().send('POST', PATH, creation(athlete(), coach()))).json<{ id: number }>();
  return { ...backend, store, session, creation, id };
}

describe('conversations', () => {
  it("tell the athlete of a coach's message until it is read", async () => {
    const { as, store, session, id } = await startConversation();
    const told = () => unreadOf(store, MARTA.id).filter(({ conversationId }) => conversationId === id);
    await as(MARTA.id, INES.id).send('POST', `${PATH}/${id}/conversation-message`, { ...coach(INES), message: 'Hi' });

    const [message] = (await as().send('GET', `${PATH}/${id}/conversation-messages`)).json<ConversationMessage[]>();
    expect(message).toMatchObject({ ...coach(INES), participantFullName: 'Ines Duarte', message: 'Hi' });
    expect(message!.conversationMessageStateResponses.map(Object.values)).toEqual([
      [MARTA.id, 'ACTIVE'],
      [DANIEL.id, 'ACTIVE'],
      [INES.id, 'ARCHIVED'],
    ]);
    expect(told()).toMatchObject([{ referenceId: session.id, notificationData: { sessionTitle: 'Hill Repeats' } }]);
    expect(Object.values(coachingMarksOf(store, session))).toEqual([id, true, true]);

    const query = `messageState=ARCHIVED&participantId=${MARTA.id}&participantType=MEMBER`;
    await as().send('POST', `${PATH}/${id}/conversation-message/${message!.conversationMessageId}?${query}`, {});
    expect(told()).toEqual([]);
    expect(Object.values(coachingMarksOf(store, session))).toEqual([id, false, false]);
  });

  it("tell the coach of an athlete's message in the coach's time, unless that was switched off", async () => {
    const { as, context, session, id } = await startConversation();
    context.now = () => new Date('2026-05-14T04:05:00Z');
    const write = () => as().send('POST', `${PATH}/${id}/conversation-message`, { ...athlete(), message: 'Hi' });
    await write();
    const off = { coachId: DANIEL.id, athleteId: MARTA.id, enable: false };
    await as(DANIEL.id).payloadOf('POST', '/athletesvcs/athlete/coach/setactivityemail', off);
    await write();

    const page = await as(DANIEL.id).send('GET', `${PORTAL}?pageNo=0&pageSize=50&searchText=on%20hill%20repeats`);
    const result = page.json<CoachNotificationPage>().result.filter(({ conversationId }) => conversationId === id);
    expect(result).toMatchObject([
      { memberName: 'Marta Rieger', notificationTypeUniqueId: session.id, notificationDateTime: '2026-05-13 10:05 pm' },
    ]);
  });

  it('are one per session, whoever starts it', async () => {
    const { as, creation, id } = await startConversation();
    expect((await as(DANIEL.id).send('POST', PATH, creation(coach(), athlete()))).json()).toEqual({ id });
  });

  it('end before they slow everybody down', async () => {
    const { as, store, id } = await startConversation();
    const add = async (message = 'Long'.repeat(5000)) => {
      const body = { ...athlete(), message };
      return (await as().send('POST', `${PATH}/${id}/conversation-message`, body)).statusCode;
    };
    const codes: number[] = [];
    while (codes.length < 30) codes.push(await add());
    expect(codes).toEqual([...Array(25).fill(200), ...Array(5).fill(400)]);

    const conversation = store.get(conversations, id)!;
    const short = { ...conversation.messages[0]!, message: 'Hi' };
    const addAfter = (count: number) => {
      store.put(conversations, { ...conversation, messages: Array(count).fill(short) });
      return add('Hi');
    };
    expect([await addAfter(1999), await addAfter(2000)]).toEqual([200, 400]);
  });

  it('are closed to strangers, and nobody speaks for another', async () => {
    const { as, creation, id } = await startConversation();
    const adding = `${PATH}/${id}/conversation-message`;
    const answers = {
      "reading another's": await as(TOM.id).send('GET', `${adding}s`),
      "writing in another's": await as(TOM.id).send('POST', adding, { ...athlete(TOM), message: 'Hi' }),
      'an athlete as the coach': await as().send('POST', adding, { ...coach(), message: 'Hi' }),
      'an acting coach as the athlete': await as(MARTA.id, DANIEL.id).send('POST', adding, {
        ...athlete(),
        message: 'Hi',
      }),
      "about another's session": await as(TOM.id).send('POST', PATH, creation(athlete(TOM), coach())),
      'with a foreign coach': await as(SAM.id).send('POST', PATH, creation(athlete(SAM), coach())),
      'with a foreign athlete': await as(DANIEL.id).send('POST', PATH, creation(coach(), athlete(SAM))),
    };
    expect(Object.entries(answers).filter(([, { statusCode }]) => ![403, 404].includes(statusCode))).toEqual([]);
  });
});
