/** "ACTIVE" until the participant has read the message, then "ARCHIVED". */
export type ConversationMessageState = 'ACTIVE' | 'ARCHIVED' | 'DELETED';
export type ConversationParticipantType = 'COACH' | 'MEMBER';

export interface ConversationParticipant {
  participantId: number;
  participantType: ConversationParticipantType;
}

/** Its participant is the author. */
export interface ConversationMessage extends ConversationParticipant {
  conversationMessageId: number;
  participantFullName?: string | null;
  /** Markup, as the other side wrote it. */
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
  /** The sender first. */
  participants: ConversationParticipant[];
}

export interface AddConversationMessageRequest extends ConversationParticipant {
  conversationId: ConversationId;
  message: string;
  messageCreatedDate: number;
}

/** Some records carry it as a text, so ids are compared as texts. */
export type ConversationId = number | string;
