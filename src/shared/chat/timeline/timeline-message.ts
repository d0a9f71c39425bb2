/** What has become of a message of the user's own. One of somebody else's is `sent`. */
export const ChatSendStatus = {
  sending: 0,
  sent: 1,
  failed: 2,
  /** It had failed, and the history is asked whether it has arrived after all. */
  checking: -1,
} as const;

/** What the timeline knows of a message; C is what the conversation says in it. */
export type TimelineMessage<C = unknown> = C & {
  /** Never changes: the user's own go out with the id that they have here, and come back with it. */
  readonly id: string;
  /** By which the messaging cloud knows it; null for one that only this device has. */
  readonly cloudId: string | null;
  /** Rises with each message of the conversation; 0 as long as the cloud hasn't said. */
  readonly seq: number;
  readonly isMe: boolean;
  /** Milliseconds since the epoch. */
  readonly timestamp: number;
  readonly sendStatus: number;
};

export const isUnderWay = ({ isMe, sendStatus }: TimelineMessage): boolean =>
  isMe && (sendStatus === ChatSendStatus.sending || sendStatus === ChatSendStatus.checking);

export const hasFailed = ({ isMe, sendStatus }: TimelineMessage): boolean =>
  isMe && sendStatus === ChatSendStatus.failed;

/** The cloud tells times in whole seconds, in which many messages fit; then its count decides. */
export function compareNewestFirst(a: TimelineMessage, b: TimelineMessage): number {
  return b.timestamp - a.timestamp || orderOf(b) - orderOf(a) || (a.id < b.id ? 1 : a.id > b.id ? -1 : 0);
}

/** What only this device has was said after all that it knows of. */
const orderOf = ({ seq }: TimelineMessage) => seq || Number.MAX_SAFE_INTEGER;
