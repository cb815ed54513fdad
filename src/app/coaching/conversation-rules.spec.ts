import type { ConversationMessage } from './conversation.records';
import { bubblesOf, isUnreadBy } from './conversation-rules';

it.each([
  [[{ conversationParticipantId: '77', conversationMessageState: 'ACTIVE' }], true],
  [[{ conversationParticipantId: 7, conversationMessageState: 'ACTIVE' }], false],
  [null, false],
])('with the states %j, a message is unread by member 77: %j', (conversationMessageStateResponses, isUnread) => {
  expect(isUnreadBy({ conversationMessageStateResponses } as ConversationMessage, 77)).toBe(isUnread);
});

it('shows a message whose author has no name and whose moment comes as a text', () => {
  const messageCreatedDate = String(new Date(2026, 2, 5, 15, 5).getTime());
  const message = { participantId: 7, participantType: 'MEMBER', participantFullName: null, messageCreatedDate };
  expect(bubblesOf([message as unknown as ConversationMessage], {}, '2026-03-06')).toMatchObject([
    { dayText: 'Thu, Mar 5', signature: '3:05 pm' },
  ]);
});
