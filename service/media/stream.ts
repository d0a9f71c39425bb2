import type { WebSocket } from 'ws';
import { clock } from '@/core/async/clock';
import {
  CATCH_UP,
  type FrameHead,
  KEY,
  KEY_WANTED,
  lineEnds,
  PICTURE,
} from '@/host/browser/media/stream-frame';
import type { ClipLoop } from './clip-loop';

/** A viewer to whom more than this is still on its way gets no pictures until it has caught up. */
const MOST_UNSENT_BYTES = 256 * 1024;
const CAUGHT_UP_BYTES = MOST_UNSENT_BYTES / 4;
const MOST_KEPT_FRAMES = 400;
const KEY_WISH_INTERVAL_MS = 500;

interface Viewer {
  readonly line: WebSocket;
  readonly holder: string;
  isBehind: boolean;
}

/** One stream on the relay: who pushes, who watches, and the pictures since the last key frame for who comes later. */
export class Stream {
  publisher: { readonly line: WebSocket; readonly holder: string } | null = null;
  clip: ClipLoop | null = null;
  private readonly viewers = new Set<Viewer>();
  private kept: Uint8Array[] = [];
  private keyWantedAt = 0;

  get hasPicture(): boolean {
    return this.kept.length > 0 || (!this.publisher && this.clip !== null);
  }

  startPush(line: WebSocket, holder: string): void {
    this.publisher?.line.close(lineEnds.replaced, 'replaced');
    this.publisher = { line, holder };
    this.change();
  }

  /** Answers false for a line that doesn't push any more. */
  endPush(line: WebSocket): boolean {
    if (this.publisher?.line !== line) return false;
    this.publisher = null;
    this.change();
    return true;
  }

  closePublisher(code: number, reason: string): void {
    const line = this.publisher?.line;
    if (line && this.endPush(line)) line.close(code, reason);
  }

  setClip(clip: ClipLoop | null): void {
    this.clip?.stop();
    this.clip = clip;
    this.change();
  }

  addViewer(line: WebSocket, holder: string): void {
    const viewer = { line, holder, isBehind: this.kept.length === 0 };
    for (const [at, frame] of this.kept.entries())
      line.send(at < this.kept.length - 1 ? forCatchingUp(frame) : frame);
    if (viewer.isBehind) this.wishKey();
    this.viewers.add(viewer);
    line.on('close', () => {
      this.viewers.delete(viewer);
      this.runClip();
    });
    this.runClip();
  }

  closeViewer(holder: string, code: number, reason: string): void {
    for (const viewer of this.viewers) if (viewer.holder === holder) viewer.line.close(code, reason);
  }

  readonly spread = (frame: Uint8Array, { kind, flags }: Pick<FrameHead, 'kind' | 'flags'>): void => {
    const isPicture = kind === PICTURE;
    const isKey = isPicture && (flags & KEY) !== 0;
    if (isKey || this.kept.length > MOST_KEPT_FRAMES) this.kept = [];
    if (isKey || (isPicture && this.kept.length > 0)) this.kept.push(frame);
    for (const viewer of this.viewers)
      if (!isPicture || this.canFollow(viewer, isKey)) viewer.line.send(frame);
  };

  /** Pictures build on one another: who misses one can only go on with the next key frame. */
  private canFollow(viewer: Viewer, isKey: boolean): boolean {
    const unsent = viewer.line.bufferedAmount;
    if (viewer.isBehind && isKey && unsent < CAUGHT_UP_BYTES) viewer.isBehind = false;
    else if (unsent > MOST_UNSENT_BYTES) viewer.isBehind = true;
    if (viewer.isBehind && unsent < CAUGHT_UP_BYTES) this.wishKey();
    return !viewer.isBehind;
  }

  private wishKey(): void {
    if (!this.publisher || clock.now() - this.keyWantedAt < KEY_WISH_INTERVAL_MS) return;
    this.keyWantedAt = clock.now();
    this.publisher.line.send(KEY_WANTED);
  }

  /** Another source begins with a key frame of its own. */
  private change(): void {
    this.kept = [];
    for (const viewer of this.viewers) viewer.isBehind = true;
    this.clip?.stop();
    this.runClip();
  }

  /** A clip that nobody watches costs nothing. */
  private runClip(): void {
    if (this.publisher || this.viewers.size === 0) {
      this.clip?.stop();
      if (!this.publisher) this.kept = [];
    } else this.clip?.start(this.spread);
  }
}

function forCatchingUp(frame: Uint8Array): Uint8Array {
  const copy = new Uint8Array(frame);
  copy[1] = (copy[1] ?? 0) | CATCH_UP;
  return copy;
}
