import { TestBed } from '@angular/core/testing';
import { setUp } from '#core/testing';
import { MessageSender } from './message-sender';

const MESSAGE = { id: 1, text: '<p class="ql-align-center">Hel<strong>lo Marta</strong></p>' };
const AUTHOR = { participantId: 12, participantType: 'MEMBER' } as const;

function start(before?: number) {
  const { http } = setUp();
  const send = () =>
    TestBed.inject(MessageSender).send({ ...MESSAGE, before }, AUTHOR, { conversationId: 3 }, () => undefined);
  const sending = send();
  const isSent = sending.then(
    () => true,
    () => false,
  );
  return { http, send, isSent, post: http.expectOne({ method: 'POST' }) };
}

it('counts an empty answer as sent, without looking', async () => {
  const { http, isSent, post } = start();
  post.flush('');
  expect(await isSent).toBe(true);
  http.verify();
});

it.each([
  ['<p>Hello Marta</p>', true],
  ['<p>An older one</p>', false],
])('after a lost answer, with %j last in the conversation, counts as sent: %j', async (message, expected) => {
  const { http, isSent, post } = start(0);
  post.error(new ProgressEvent('error'));
  http.expectOne({ method: 'GET' }).flush([{ ...AUTHOR, message }]);
  expect(await isSent).toBe(expected);
});

it('asks before it sends again what the list, which had not come yet, cannot tell from older ones', async () => {
  const { http, send, isSent, post } = start();
  post.error(new ProgressEvent('error'));
  expect(await isSent).toBe(false);
  const second = send();
  await vi.waitFor(() => {
    TestBed.tick();
    const buttons = [...document.querySelectorAll<HTMLElement>('[role=dialog] button')];
    buttons.find(({ textContent }) => textContent.trim() === 'Cancel')!.click();
  });
  expect(await second).toBe(false);
  http.verify();
});

it('repeats a lost attachment until it has worked, though the notification on show names the conversation', async () => {
  const { http } = setUp();
  const send = (isUnattached?: true) => {
    const to = { conversationId: 3, notificationId: 8, isUnattached };
    return TestBed.inject(MessageSender).send(MESSAGE, { ...AUTHOR, participantType: 'COACH' }, to, () => undefined);
  };
  const next = (ending: string) => http.expectOne(({ url }) => url.endsWith(ending));
  for (const isUnattached of [true, undefined] as const) {
    const sending = send(isUnattached);
    next('/coach-notifications/8/conversation/3').error(new ProgressEvent('error'));
    await expect(sending).rejects.toThrow('Something went wrong');
  }
  const sending = send();
  next('/coach-notifications/8/conversation/3').flush('');
  await vi.waitFor(() => next('/conversation-message').flush(''));
  expect(await sending).toBe(true);
  void send();
  next('/conversation-message');
});
