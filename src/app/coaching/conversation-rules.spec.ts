import type { ConversationMessage } from './conversation.records';
import { isUnreadBy } from './conversation-rules';

it.each([
  [[{ conversationParticipantId: '77', conversationMessageState: 'ACTIVE' }], true],
  [[{ conversationParticipantId: 7, conversationMessageState: 'ACTIVE' }], false],
  [null, false],
])('with the states %j, a message is unread by member 77: %j', (conversationMessageStateResponses, isUnread) => {
  expect(isUnreadBy({ conversationMessageStateResponses } as ConversationMessage, 77)).toBe(isUnread);
});
