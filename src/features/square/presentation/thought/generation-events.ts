import { type Cancel, clock } from '@/core/async/clock';
import type { CommunityTextImageEventDto } from '@/core/network/api/community/community-text-image-dto';

/** The service says at least that it is still there. */
const SILENCE_MS = 10_000;
const LONGEST_PAUSE_MS = 8_000;

interface Hearing {
  readonly heard: (event: CommunityTextImageEventDto) => void;
  /** The stream has failed, ended or fallen silent, and will be tried anew. */
  readonly lost: () => void;
  /** Time to open it again. */
  readonly retry: () => void;
}

/** The event stream of one task, as often as it has to be opened. Each loss in a row makes the next pause longer. */
export class GenerationEvents {
  private listening = new AbortController();
  private stopWaiting: Cancel = () => {};
  private stopPausing: Cancel | null = null;
  private losses = 0;
  private readonly taken = new Set<string>();

  constructor(private readonly hearing: Hearing) {}

  /** Closes the stream that is open. */
  open(watch: (signal: AbortSignal) => AsyncIterable<CommunityTextImageEventDto>): void {
    this.close();
    this.listening = new AbortController();
    const { signal } = this.listening;
    this.expectNews();
    void this.follow(watch(signal), signal);
  }

  close(): void {
    this.listening.abort();
    this.stopWaiting();
    this.stopPausing?.();
    this.stopPausing = null;
  }

  private async follow(events: AsyncIterable<CommunityTextImageEventDto>, signal: AbortSignal) {
    try {
      for await (const event of events) {
        if (signal.aborted) return;
        this.take(event);
      }
    } catch {
      // A stream that fails is as lost as one that ends.
    }
    if (!signal.aborted) this.lose();
  }

  private take(event: CommunityTextImageEventDto): void {
    this.expectNews();
    // After a loss the service may say again what has been heard.
    if (event.id && this.taken.has(event.id)) return;
    if (event.id) this.taken.add(event.id);
    this.losses = 0;
    if (event.type !== 'heartbeat') this.hearing.heard(event);
  }

  private expectNews(): void {
    this.stopWaiting();
    this.stopWaiting = clock.after(SILENCE_MS, () => this.lose());
  }

  /** Tries again after a pause. */
  lose(): void {
    if (this.stopPausing) return;
    this.stopWaiting();
    const pause = Math.min(LONGEST_PAUSE_MS, 1000 * 2 ** this.losses++);
    this.stopPausing = clock.after(pause, () => {
      this.stopPausing = null;
      this.hearing.retry();
    });
    this.hearing.lost();
  }
}
