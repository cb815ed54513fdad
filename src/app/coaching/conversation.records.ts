/** A message's state for one participant: "ACTIVE" until that participant has read it, then "ARCHIVED". */
export type ConversationMessageState = 'ACTIVE' | 'ARCHIVED' | 'DELETED';
export type ConversationParticipantType = 'COACH' | 'MEMBER';

export interface ConversationParticipant {
  participantId: number;
  participantType: ConversationParticipantType;
}

/** A message. The participant fields identify its author. */
export interface ConversationMessage extends ConversationParticipant {
  conversationMessageId: number;
  participantFullName?: string | null;
  /** The text as HTML that isn't sanitised. */
  message: string;
  /** Milliseconds since 1970. */
  messageCreatedDate: number;
  conversationMessageStateResponses: {
    conversationParticipantId: number;
    conversationMessageState: ConversationMessageState;
  }[];
}

export interface CreateConversationRequest extends ConversationParticipant {
  /** The id of the session that the conversation is about, if any. */
  referenceId?: number;
  conversationReferenceType: 'SESSION' | 'NONE';
  /** The author of the first message, then the recipient. */
  participants: ConversationParticipant[];
}

export interface AddConversationMessageRequest extends ConversationParticipant {
  conversationId: ConversationId;
  message: string;
  messageCreatedDate: number;
}

/** Some records contain the id as a string, so compare ids with `isSameConversation`. */
export type ConversationId = number | string;
