import { Component, input, model } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { TranslateService } from '@ngx-translate/core';
import type { Inputs } from '#core/dialogs/dialog.service';
import { Freshness } from '#core/http/freshness';
import { refusal, setUp } from '#core/testing';
import { NotificationsService } from '#gamification/notifications.service';
import { RichTextEditorComponent } from '#library/rich-text/rich-text-editor.component';
import type { ConversationMessage } from '../../conversation.records';
import { ConversationThreadComponent } from './conversation-thread.component';

type Given = Inputs<ConversationThreadComponent>;

const AS_ATHLETE: Given = { participantType: 'MEMBER', participantId: 12, otherParticipantId: 5 };
const AS_COACH: Given = { participantType: 'COACH', participantId: 5, otherParticipantId: 12 };
const FAILURE = { status: 400, statusText: 'Unavailable' };

function message(id: number, by: 'COACH' | 'MEMBER', at: string, unreadBy?: number): ConversationMessage {
  return {
    conversationMessageId: id,
    participantId: by === 'COACH' ? 5 : 12,
    participantType: by,
    participantFullName: by === 'COACH' ? 'Daniel Okafor' : 'Marta Rieger',
    message: `<p>Message ${id}</p>`,
    messageCreatedDate: new Date(at).getTime(),
    conversationMessageStateResponses: [5, 12].map((conversationParticipantId) => ({
      conversationParticipantId,
      conversationMessageState: conversationParticipantId === unreadBy ? 'ACTIVE' : 'ARCHIVED',
    })),
  };
}

const MESSAGES = [
  message(1, 'COACH', '2026-05-12T19:45', 12),
  message(2, 'MEMBER', '2026-05-13T08:20', 5),
  message(3, 'COACH', '2026-05-13T08:31'),
];

@Component({
  selector: 'lib-rich-text-editor',
  template: '',
})
class PlainEditor {
  readonly label = input('');
  readonly placeholder = input('');
  readonly value = model('');
}

async function show(inputs: Given) {
  TestBed.overrideComponent(ConversationThreadComponent, {
    remove: { imports: [RichTextEditorComponent] },
    add: { imports: [PlainEditor] },
  });
  const { http, signInAthlete } = setUp();
  signInAthlete();
  const fixture = TestBed.createComponent(ConversationThreadComponent);
  const element: HTMLElement = fixture.nativeElement;
  const events: unknown[] = [];
  fixture.componentInstance.isMessageSending.subscribe((sending) => events.push(sending));
  fixture.componentInstance.conversationIdChange.subscribe((id) => {
    events.push(id);
    fixture.componentRef.setInput('conversationId', id);
  });

  const settle = async () => {
    TestBed.tick();
    await new Promise((resolve) => setTimeout(resolve));
    TestBed.tick();
  };
  const give = (changed: Given) => {
    for (const [name, value] of Object.entries(changed)) fixture.componentRef.setInput(name, value);
    return settle();
  };
  await give(inputs);
  const editor = (): PlainEditor => fixture.debugElement.query(By.directive(PlainEditor)).componentInstance;
  const next = (ending: string) => http.expectOne(({ urlWithParams }) => urlWithParams.endsWith(ending));

  return {
    http,
    events,
    editor,
    give,
    next,
    settle,
    texts: (selector: string) => [...element.querySelectorAll(selector)].map((one) => one.textContent.trim()),
    /** Answers the one request whose URL ends with `ending`, and returns the request's body. */
    async answer(ending: string, body: object = {}, failure?: typeof FAILURE) {
      const call = next(ending);
      call.flush(body, failure);
      await settle();
      return call.request.body as unknown;
    },
    async send(html?: string) {
      if (html) editor().value.set(html);
      await settle();
      element.querySelector<HTMLElement>('.btn-primary')!.click();
    },
  };
}

const errorText = () => document.querySelector('lib-confirmation-modal-v2 p')?.textContent;

describe('ConversationThreadComponent', () => {
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-05-13T09:00') }));
  afterEach(() => vi.useRealTimers());

  it('shows an athlete days and authors in English, and marks messages read only when asked to', async () => {
    const thread = await show({ ...AS_ATHLETE, conversationId: '7' });
    TestBed.inject(TranslateService).use('de');
    await thread.answer('/7/conversation-messages', MESSAGES);
    expect(thread.texts('.rule')).toEqual(['Tue, May 12', 'Today, May 13']);
    expect(thread.texts('.message > .label')).toEqual(['Coach Daniel 7:45 pm', '8:20 am', 'Coach Daniel 8:31 am']);
    expect(thread.texts('.is-own lib-rich-text')).toEqual(['Message 2']);

    const { markConversationAsRead, readNotificationDirectly } = TestBed.inject(NotificationsService);
    const told = vi.fn();
    readNotificationDirectly.subscribe(told);
    markConversationAsRead.next(8);
    await thread.settle();
    thread.http.verify();

    markConversationAsRead.next(7);
    await thread.settle();
    expect(told).not.toHaveBeenCalled();
    await thread.answer('/7/conversation-message/1?messageState=ARCHIVED&participantId=12&participantType=MEMBER');
    expect(told).toHaveBeenCalledOnce();
    thread.http.verify();
  });

  it("marks the athlete's messages read for a coach, and drops the answer for a conversation that was left", async () => {
    const thread = await show({ ...AS_COACH, conversationId: 6 });
    const former = thread.next('/6/conversation-messages');
    await thread.give({ conversationId: 7 });
    expect(former.cancelled).toBe(true);

    await thread.answer('/7/conversation-messages', MESSAGES);
    expect(thread.texts('.message > .label')).toEqual(['7:45 pm', 'Marta Rieger 8:20 am', '8:31 am']);
    thread.next('/7/conversation-message/2?messageState=ARCHIVED&participantId=5&participantType=COACH');
    thread.http.verify();
  });

  it('keeps what is read again of one conversation out of the next', async () => {
    const thread = await show({ ...AS_ATHLETE, sessionId: 1, conversationId: 7 });
    await thread.answer('/7/conversation-messages', MESSAGES);
    TestBed.inject(Freshness).tellChange();
    await thread.settle();
    await thread.give({ sessionId: 2, conversationId: null });
    await thread.answer('/7/conversation-messages', MESSAGES);
    expect(thread.texts('.message')).toEqual([]);
  });

  it.each<[string, Given, object]>([
    ['an athlete', { ...AS_ATHLETE, sessionId: '40' }, { referenceId: 40, conversationReferenceType: 'SESSION' }],
    [
      'a coach who acts as one',
      { ...AS_COACH, isCoachAccess: true, notificationId: 3 },
      { referenceId: undefined, conversationReferenceType: 'NONE' },
    ],
  ])('creates the conversation with the first message of %s', async (_, inputs, reference) => {
    const thread = await show(inputs);
    await thread.send('<p>Hello</p>');
    const { participantId, participantType, otherParticipantId } = inputs;

    expect(await thread.answer('/conversation', { id: 7 })).toMatchObject({
      ...reference,
      participants: [{ participantId, participantType }, { participantId: otherParticipantId }],
    });
    expect(await thread.answer('/7/conversation-message')).toMatchObject({ participantId, message: '<p>Hello</p>' });
    await thread.answer('/7/conversation-messages', [MESSAGES[2]]);
    expect(thread.events).toEqual([false, true, 7, false]);
    expect([thread.editor().value(), thread.texts('lib-rich-text')]).toEqual(['', ['Message 3']]);
  });

  it('keeps the text through every failure of a first message in the portal, and goes on where it stopped', async () => {
    const thread = await show({ ...AS_COACH, notificationId: 3 });
    const fail = async (ending: string, text: string) => {
      await thread.answer(ending, refusal('No.'), FAILURE);
      expect([errorText(), thread.editor().value()]).toEqual([expect.stringContaining(text), '<p>Hello</p>']);
      document.querySelector<HTMLElement>('lib-confirmation-modal-v2 .btn-icon')!.click();
      await thread.send();
    };

    await thread.send('<p>Hello</p>');
    await fail('/conversation', 'Failed to create a conversation');
    await thread.answer('/conversation', { id: 7 });
    await fail('/coach-notifications/3/conversation/7', 'Something went wrong');
    await fail('/7/conversation-message', 'Message not sent');
    await thread.answer('/7/conversation-message');
    expect(thread.editor().value()).toBe('');
  });

  it('finishes a send for the session it was written for, without telling the next session of it', async () => {
    const thread = await show({ ...AS_ATHLETE, sessionId: 40 });
    await thread.send('<p>Hello</p>');
    await thread.settle();
    await thread.give({ sessionId: 41 });
    expect(thread.editor().value()).toBe('');

    await thread.answer('/conversation', { id: 7 });
    await thread.answer('/7/conversation-message');
    expect(thread.events).toEqual([false, true, false]);
    thread.http.verify();
  });

  it('says when the conversation did not load, and offers to try again', async () => {
    const thread = await show({ ...AS_ATHLETE, conversationId: 7 });
    await thread.answer('/7/conversation-messages', {}, FAILURE);
    expect([errorText(), thread.texts('lib-load-error button')]).toEqual([
      expect.stringContaining("didn't load"),
      ['Try Again'],
    ]);
  });
});
