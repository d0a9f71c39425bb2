import { LiveSound } from './live-sound';
import type { PlayerCall, PullCall, PullEvent } from './pull-worker';
import PullWorker from './pull-worker?worker';
import type { StreamEvent } from './stream-player';

/** Even on a slow phone a decoded picture is drawn by then, or lies beneath something. `playback-retries.ts` relies on it. */
const LONGEST_DRAWING_MS = 3000;

let worker: Worker | null = null;
let count = 0;
const listeners = new Map<number, (event: StreamEvent) => void>();

function openWorker(): Worker {
  const opened = new PullWorker();
  opened.onmessage = ({ data: { player, ...event } }: MessageEvent<PullEvent>) =>
    listeners.get(player)?.(event);
  return opened;
}

/** A picture with its sound, from whatever stream is opened. What is drawn stays until something else is. */
export class LivePlayer {
  readonly element = document.createElement('video');
  private readonly id = ++count;
  private readonly sound: LiveSound;
  /** Something of the open stream has been shown. */
  private isSeen = false;
  private isFrozen = false;

  constructor(tell: (event: StreamEvent) => void) {
    const track = new MediaStreamTrackGenerator({ kind: 'video' });
    Object.assign(this.element, { muted: true, autoplay: true, playsInline: true });
    this.element.srcObject = new MediaStream([track]);
    listeners.set(this.id, (event) => {
      if (this.isSeen) return tell(event);
      // Whoever hears of pictures takes away what stood in for them.
      if ('statistics' in event) return;
      if (!('state' in event) || event.state !== 'playing') return tell(event);
      const count = () => {
        this.isSeen = true;
        tell(event);
      };
      // Nothing is drawn beneath a frozen picture until somebody has heard that the stream flows.
      if (this.isFrozen || document.hidden) count();
      else this.whenShown(count);
    });
    this.call({ pictures: track.writable }, [track.writable]);
    this.sound = new LiveSound((sound) => this.call({ sound }, [sound]));
  }

  open(address: string): void {
    this.isSeen = false;
    this.call({ open: address });
  }

  close(): void {
    this.call({ act: 'close' });
  }

  freeze(isFrozen: boolean): void {
    this.isFrozen = isFrozen;
    this.call({ isFrozen });
  }

  /** As long as it is, nothing arrives. */
  cut(isCut: boolean): void {
    this.call({ isCut });
  }

  wipe(): void {
    this.call({ act: 'wipe' });
  }

  /** From 0 to 1. */
  setVolume(volume: number): void {
    this.sound.setVolume(volume);
  }

  /**
   * Removing the element alone would leave decoder and socket at work. Its last picture stays where it was seen, until
   * another player has one for the same view.
   */
  end(): void {
    this.call({ act: 'end' });
    listeners.delete(this.id);
    this.sound.end();
    const stream = this.element.srcObject as MediaStream;
    for (const track of stream.getTracks()) track.stop();
  }

  /** With the next picture on the screen. Chromium draws none beneath what is opaque, and there nobody would see it. */
  private whenShown(act: () => void): void {
    const frame = this.element.requestVideoFrameCallback(() => {
      clearTimeout(timer);
      act();
    });
    const timer = setTimeout(() => {
      this.element.cancelVideoFrameCallback(frame);
      act();
    }, LONGEST_DRAWING_MS);
  }

  private call(call: PlayerCall, transfer: Transferable[] = []): void {
    worker ??= openWorker();
    worker.postMessage({ player: this.id, ...call } satisfies PullCall, transfer);
  }
}
