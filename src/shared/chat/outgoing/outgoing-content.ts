import type { TimelineMessage } from '../timeline/timeline-message';

/** What every message of the user's own says, whatever else a conversation knows of it. */
export interface OutgoingContent {
  readonly type: string;
  /** The text, a card's record, or the picture's address; of a picture empty until it is uploaded. */
  readonly content: string;
  /** The picture on this device, for as long as it may have to be sent again. */
  readonly localImage?: LocalImage | null;
  /** From 0 to 1, while the picture is being uploaded. */
  readonly uploadProgress?: number;
}

export interface LocalImage {
  /** For every call of the host that takes a file. */
  readonly path: string;
  readonly fileName: string;
}

export type OutgoingMessage<C extends OutgoingContent> = TimelineMessage<C>;

/** What becomes of one: something that it says, or something that all of them have. */
export type OutgoingChange<C extends OutgoingContent> =
  Partial<C> | Partial<TimelineMessage<OutgoingContent>>;
