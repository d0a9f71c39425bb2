import type { ImRoomGiftMessageContent, ImRoomTextWithMetaContent } from './live-room/im-room-content';

/** A message as every listener hears it. All listeners are given the same object. */
export interface ImMessage {
  readonly messageId: string;
  /** The same as `messageId`: the cloud's id. */
  readonly clientMsgNo: string;
  /** Rises with each message of a conversation. */
  readonly messageSeq: number;
  readonly clientSeq: number;
  /** In seconds since the epoch; 0 when the cloud doesn't say. */
  readonly timestamp: number;
  /** The sender's id at the messaging cloud, by the cloud's own word: `u_10086`. */
  readonly fromUid: string;
  /**
   * Whether the sender speaks for the service. Nothing else in a message says so: who acts on what a text says, rather
   * than show it, asks this first.
   */
  readonly isFromService: boolean;
  /** A live room's group, or the other side of a conversation of two, on one's own messages too: `0_10086`. */
  readonly channelId: string;
  /** One of `ImChannelType`: 2 for a live room, else 1. */
  readonly channelType: number;
  /** As it was sent: most often JSON, which `ImMessageProtocolCodec` or `ImLiveRoomEnvelopeParser` reads. */
  readonly payload: string;
  /** 1, or of a live room's messages 1001 for a viewer's text, 1002 for an old gift, or any other number. */
  readonly contentType: number;
}

/** All that is known of a message. */
export interface ImRawMessage extends ImMessage {
  /** What a page of older messages is asked for by. */
  readonly orderSeq: number;
  /** Taken back by its sender. */
  readonly isDeleted: boolean;
  /** The words of a message that is nothing but words. */
  readonly searchableWord: string;
  readonly decodedContent: ImRoomGiftMessageContent | ImRoomTextWithMetaContent | null;
  readonly fromName: string | null;
  readonly fromAvatar: string | null;
}
