/** A conversation of two, as the messaging cloud lists it. */
export interface ImUiConversation {
  /** The other side: `0_10086`. */
  readonly channelId: string;
  readonly channelType: number;
  readonly unreadCount: number;
  /** In seconds since the epoch; 0 without a message. */
  readonly lastMsgTimestamp: number;
  readonly lastMsgSeq: number;
  readonly muted: boolean;
  /** The last message's payload; `ImMessageProtocolCodec.sessionListSummary` makes a line of it. */
  readonly lastMessageContent: string;
  /** The words of a last message that is nothing but words. */
  readonly lastMessageText: string;
}
