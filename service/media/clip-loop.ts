import { type Cancel, clock } from '@/core/async/clock';
import { CATCH_UP, type FrameHead, KEY, PICTURE, stampFrame } from '@/host/browser/media/stream-frame';
import type { ClipFile } from './clip-file';

const TICK_MS = 20;

type Spread = (frame: Uint8Array, head: Pick<FrameHead, 'kind' | 'flags'>) => void;

/**
 * A clip that runs for ever. Its position follows from the clock, so that it needs to run only while somebody watches:
 * who comes gets what has been shown since the last key frame, and from there on each frame at its time.
 */
export class ClipLoop {
  private cancel: Cancel | null = null;

  constructor(
    /** Asked when somebody watches, and not before: most rooms are never looked at. */
    private readonly open: () => ClipFile,
    /** Two rooms with the same clip aren't at the same moment. */
    private readonly ahead: number,
  ) {}

  start(spread: Spread): void {
    if (this.cancel) return;
    const { frames, length } = this.open();
    const now = clock.now();
    const position = (now + this.ahead) % length;
    let begun = now - position;
    let next = 0;
    while ((frames[next]?.at ?? length) <= position) next++;
    const shown = frames.slice(0, next);
    const lastKey = shown.findLastIndex(({ kind, flags }) => kind === PICTURE && flags & KEY);
    const missed = shown.slice(lastKey).filter(({ kind }) => kind === PICTURE);
    for (const frame of missed) this.send(spread, frame, begun, frame === missed.at(-1) ? 0 : CATCH_UP);

    const run = () => {
      for (;;) {
        // Also at the start: whoever comes in the clip's last moment has seen all of this round.
        if (next === frames.length) {
          next = 0;
          begun += length;
        }
        const frame = frames[next];
        if (!frame || begun + frame.at > clock.now()) break;
        this.send(spread, frame, begun, 0);
        next++;
      }
      this.cancel = clock.after(TICK_MS, run);
    };
    run();
  }

  stop(): void {
    this.cancel?.();
    this.cancel = null;
  }

  private send(
    spread: Spread,
    { at, kind, flags, data }: ClipFile['frames'][number],
    begun: number,
    mark: number,
  ) {
    const frame = new Uint8Array(data);
    frame[1] = flags | mark;
    stampFrame(frame, (begun + at) * 1000, begun + at);
    spread(frame, { kind, flags });
  }
}
