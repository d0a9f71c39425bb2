/**
 * How much of what a busy room says gets through, step by step from the messaging cloud to the screen. Every limit of the
 * chat stands here. Times are in milliseconds.
 */

/** Work that waits its turn, so that no burst holds up a frame. */
export const ingressLimits = {
  /** Of each kind so many in a turn, as long as others wait. */
  turn: { control: 16, reliable: 12, chat: 4 },
  /** Texts that wait; the oldest go. Nothing else is ever dropped. */
  waitingTexts: 256,
  tasksInPass: 32,
  passMs: 2,
} as const;

/** What becomes a line. */
export const LiveRoomChatRetentionConfig = {
  /** At most one change of the list in this time, but for the user's own lines. */
  flushInterval: 1000,
  /** Lines that wait for it; the oldest go. */
  maxPendingMessages: 40,
  maxMessages: 120,
  /** Nobody reads on, and a phone would lay them all out. */
  mostLetters: 2000,

  perSenderWindow: 3000,
  perSenderMaxMessages: 3,
  vipSenderMaxMessages: 5,
  anchorSenderMaxMessages: 8,
  systemNoticeWindow: 3000,
  systemNoticeMaxMessages: 2,

  /** What the user may send themselves. */
  outgoingWindow: 3000,
  outgoingMaxMessages: 3,
  outgoingDuplicateWindow: 1500,
} as const;

/** Gifts that the chat tells wait this much longer than texts, so that both are drawn at once. */
export const GIFT_LINES_WAIT = 250;

/** What was said before the user came. */
export const historyLimits = {
  /** The last ones come one by one, like a talk. */
  replayed: 5,
  tick: 500,
  heldLines: 120,
} as const;

export const arrivalLimits = {
  waiting: 20,
  /** Who has waited longer isn't greeted any more. */
  longestWait: 10_000,
} as const;

/** Cards over the picture tell when they have gone. In the small window nobody draws them: then this ends them. */
export const UNSEEN_CARD_MS = 4000;

/** Each takes three seconds of the screen. */
export const WAITING_TIPS = 10;

/** What is mounted of the list. */
export const viewLimits = {
  /** For each line of text that the chat is high: about twice the rows that are in sight. */
  newestRowsALine: 4 / 3,
  /** So many new rows are made with each frame. */
  newRowsAFrame: 4,
  /** While somebody reads back, so many older rows come with each frame. */
  olderRowsAFrame: 8,
} as const;
