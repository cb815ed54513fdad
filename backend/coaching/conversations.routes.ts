import type { ConversationParticipant } from '#coaching/conversation.records';
import { athleteOf, coachesAthlete } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, type Fields, fieldsOf, numberIn, writingIn } from '../kit/fields.ts';
import type { Call, Router } from '../kit/router.ts';
import { sessionOf } from '../schedule/sessions.ts';
import type { Caller } from '../kit/caller.ts';
import {
  conversationFor,
  markMessagesRead,
  mayReachAthlete,
  messagesOnWire,
  openConversation,
} from '../notifications/conversations.ts';
import { addMessage } from './session-news.ts';

const PATH = '/athletesvcs/conversation';

/**
 * Returns the participant whom a request names as its sender. That must be the signed-in member. An acting coach takes
 * part as the coach, not as the athlete.
 */
function speakerIn(fields: Fields, { id, kind, actingCoachId }: Caller): ConversationParticipant {
  const participantId = actingCoachId ?? id;
  const participantType = kind === 'coach' || actingCoachId !== undefined ? 'COACH' : 'MEMBER';
  if (numberIn(fields, 'participantId') !== participantId || fields['participantType'] !== participantType) {
    refuse('You can only speak for yourself.', 403);
  }
  return { participantId, participantType };
}

function participantIn(body: Fields, type: ConversationParticipant['participantType']): number {
  const participants = [body['participants']].flat().map(fieldsOf);
  return numberIn(participants.find(({ participantType }) => participantType === type) ?? {}, 'participantId');
}

export function conversationRoutes(router: Router, context: Context): void {
  const { store } = context;
  const namedIn = ({ caller, params }: Call) => conversationFor(store, caller, numberIn(params, 'conversationId'));

  router.member('POST', PATH, ({ caller, body }) => {
    speakerIn(body, caller);
    const athleteId = participantIn(body, 'MEMBER');
    if (!mayReachAthlete(store, caller, athleteId) || !coachesAthlete(store, participantIn(body, 'COACH'), athleteId)) {
      refuse('A conversation is between an athlete and that athlete’s coach.', 403);
    }
    const aboutSession = choiceIn(body, 'conversationReferenceType', ['SESSION', 'NONE']) === 'SESSION';
    const session = aboutSession ? sessionOf(store, athleteId, numberIn(body, 'referenceId')) : undefined;
    return { id: openConversation(store, athleteId, athleteOf(store, athleteId).coachId!, session?.id).id };
  });

  router.member('GET', `${PATH}/:conversationId/conversation-messages`, (call) => messagesOnWire(store, namedIn(call)));

  router.member('POST', `${PATH}/:conversationId/conversation-message`, (call) => {
    const message = writingIn(call.body, 'message') || refuse('"message" is missing.');
    addMessage(context, namedIn(call), speakerIn(call.body, call.caller), message);
    return {};
  });

  router.member('POST', `${PATH}/:conversationId/conversation-message/:messageId`, (call) => {
    const conversation = namedIn(call);
    const messageId = numberIn(call.params, 'messageId');
    choiceIn(call.query, 'messageState', ['ARCHIVED']);
    if (!conversation.messages.some(({ conversationMessageId }) => conversationMessageId === messageId)) {
      refuse('This message does not exist.', 404);
    }
    markMessagesRead(store, conversation, speakerIn(call.query, call.caller).participantId, [messageId]);
    return {};
  });
}
