/** "ACTIVE" until the participant has read the message, then "ARCHIVED". */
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
  /** Untrusted markup, as its author wrote it. */
  message: string;
  /** Milliseconds since 1970. */
  messageCreatedDate: number;
  conversationMessageStateResponses: {
    conversationParticipantId: number;
    conversationMessageState: ConversationMessageState;
  }[];
}

export interface CreateConversationRequest extends ConversationParticipant {
  /** The session that the conversation is about. */
  referenceId?: number;
  conversationReferenceType: 'SESSION' | 'NONE';
  /** The sender comes first. */
  participants: ConversationParticipant[];
}

export interface AddConversationMessageRequest extends ConversationParticipant {
  conversationId: ConversationId;
  message: string;
  messageCreatedDate: number;
}

/** Some records contain the id as a string, so compare ids with `isSameConversation`. */
export type ConversationId = number | string;
