/**
 * What a picture and a sound travel as between a phone, the relay and the next phone: one binary message for each
 * encoded frame, a head of 20 bytes and the codec's own bytes after it.
 *
 * byte 0: 1 for a picture (VP8), 2 for 20 ms of sound (Opus)
 * byte 1: flags, see below
 * byte 4: the frame's time in microseconds since the epoch, by the sender's clock
 * byte 12: when it was sent, in milliseconds by the same clock
 */
export const HEAD_BYTES = 20;
export const PICTURE = 1;
export const SOUND = 2;

/** Can be decoded without the pictures before it. */
export const KEY = 1;
/** Sent to somebody who came later, so that the newest picture can be decoded. Not to be shown. */
export const CATCH_UP = 2;
/** The colours are a camera's (BT.601) and not a screen's (BT.709): VP8 itself doesn't say. */
export const CAMERA_COLOURS = 4;

export interface FrameHead {
  readonly kind: typeof PICTURE | typeof SOUND;
  readonly flags: number;
  readonly time: number;
  readonly sentAt: number;
}

/** A message with room for the frame itself after the head. */
export function startFrame({ kind, flags, time, sentAt }: FrameHead, bytes: number): Uint8Array<ArrayBuffer> {
  const frame = new Uint8Array(HEAD_BYTES + bytes);
  frame[0] = kind;
  frame[1] = flags;
  stampFrame(frame, time, sentAt);
  return frame;
}

/** Gives a frame another time. */
export function stampFrame(frame: Uint8Array, time: number, sentAt: number): void {
  const view = new DataView(frame.buffer, frame.byteOffset);
  view.setFloat64(4, time, true);
  view.setFloat64(12, sentAt, true);
}

/** Null for a message that is no frame. */
export function readFrameHead(frame: Uint8Array): FrameHead | null {
  const [kind, flags = 0] = frame;
  if (frame.length <= HEAD_BYTES || (kind !== PICTURE && kind !== SOUND)) return null;
  const view = new DataView(frame.buffer, frame.byteOffset);
  return { kind, flags, time: view.getFloat64(4, true), sentAt: view.getFloat64(12, true) };
}

/** Why the relay closes a line. Any other close is a lost connection, after which both sides come back. */
export const lineEnds = {
  /** Somebody else pushes this stream now. */
  replaced: 4001,
  /** The address has run out, or isn't for this holder. */
  refused: 4003,
  /** The holder may not watch or push any more. */
  withdrawn: 4004,
} as const;

/** The one text that the relay sends, to who pushes: somebody can't go on without a key frame. */
export const KEY_WANTED = 'key';
