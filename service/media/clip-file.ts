import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { type FrameHead, readFrameHead } from '@/host/browser/media/stream-frame';

/** A short film as the relay sends it: frames in the order of their times, the first a key frame at 0. */
export interface ClipFile {
  /** In milliseconds; the first frame follows the last at this time. */
  readonly length: number;
  readonly frames: readonly ClipFrame[];
}

interface ClipFrame extends Pick<FrameHead, 'kind' | 'flags'> {
  /** In milliseconds. */
  readonly at: number;
  readonly data: Uint8Array;
}

/** The clip's length as four bytes, then each frame after four bytes with its size. */
export function writeClipFile(length: number, frames: readonly Uint8Array[]): Buffer {
  const number = (value: number) => {
    const bytes = Buffer.alloc(4);
    bytes.writeUInt32LE(value);
    return bytes;
  };
  return Buffer.concat([number(length), ...frames.flatMap((frame) => [number(frame.length), frame])]);
}

export function readClipFile(file: Buffer): ClipFile {
  const frames: ClipFrame[] = [];
  for (let at = 4; at < file.length; ) {
    const end = at + 4 + file.readUInt32LE(at);
    const data = file.subarray(at + 4, end);
    const head = readFrameHead(data);
    if (!head) throw new Error('This is no clip');
    frames.push({ at: head.time / 1000, kind: head.kind, flags: head.flags, data });
    at = end;
  }
  return { length: file.readUInt32LE(0), frames };
}

/** Where the clip of a room with this cover lies. */
export function clipFileOf(cover: string): URL {
  const [theme, anchor = ''] = cover.split('/').slice(-2);
  return new URL(`../clips/rooms/${theme}/${anchor.replace('.webp', '')}.clip`, import.meta.url);
}

const opened = new Map<string, ClipFile>();

/** The clip of a room with this cover, or of another room of its kind. */
export function openClip(cover: string): ClipFile {
  const own = clipFileOf(cover);
  const folder = new URL('.', own);
  const file = existsSync(own) ? own : new URL(readdirSync(folder)[0] ?? '', folder);
  const clip = opened.get(file.href) ?? readClipFile(readFileSync(file));
  opened.set(file.href, clip);
  return clip;
}
