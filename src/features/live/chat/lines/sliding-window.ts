import { clock } from '@/core/async/clock';

/** Times of what happened lately, for rules of the kind "three in three seconds". */
export class SlidingWindow {
  private readonly times: number[] = [];

  constructor(private readonly length: number) {}

  /** Counts it, unless so many have happened already. */
  take(most: number): boolean {
    if (this.count >= most) return false;
    this.times.push(clock.now());
    return true;
  }

  get count(): number {
    const now = clock.now();
    // What seems to lie ahead was before the clock was set back.
    const isOver = (time: number) => time < now - this.length || time > now;
    while (this.times.length > 0 && isOver(this.times[0] as number)) this.times.shift();
    return this.times.length;
  }

  /** When there is room for one more again; only asked while there is none. */
  get freeAt(): number {
    return (this.times[0] ?? clock.now()) + this.length;
  }
}
