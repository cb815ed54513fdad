import { TestBed } from '@angular/core/testing';
import { setUp } from '#core/testing';
import { MessageSender } from './message-sender';

const AUTHOR = { participantId: 12, participantType: 'MEMBER' } as const;

it.each([
  ['empty', 'Hello', true],
  ['empty', 'An older one', false],
  ['lost', 'Hello', true],
])('after an answer that is %s, with %j last in the conversation, counts as sent: %j', async (kind, last, isSent) => {
  const { http } = setUp();
  const sending = TestBed.inject(MessageSender).send('Hello', AUTHOR, { conversationId: 3 }, () => undefined);
  const post = http.expectOne({ method: 'POST' });
  if (kind === 'lost') post.error(new ProgressEvent('error'));
  else post.flush(null);
  http.expectOne({ method: 'GET' }).flush([{ ...AUTHOR, message: last }]);
  expect(
    await sending.then(
      () => true,
      () => false,
    ),
  ).toBe(isSent);
});
