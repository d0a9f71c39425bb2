import type { ImRoomMessageExtra } from './im-room-message-extra';

/** One text of a live room, on its way to the chat. */
export interface ImRoomTextMessage {
  /** By which a repeat is known. */
  readonly dedupeKey: string;
  readonly channelId: string;
  /** By the messaging cloud's own word. */
  readonly fromUid: string;
  /** Whether the sender speaks for the service: who acts on what the text says asks this first. */
  readonly isFromService: boolean;
  /** Trimmed, and never empty. */
  readonly text: string;
  readonly liveRecordId: string | null;
  /** The sender's nickname, or their id where they have none. */
  readonly senderName: string | null;
  readonly viewerMeta: ImRoomMessageExtra | null;
}
