import type { Vector } from './vector';

/** A throw is as fast as its last moments; a finger that rested before it let go throws nothing. */
const THROW_MS = 100;

interface Moment extends Vector {
  readonly time: number;
}

/** Remembers where a finger went of late, to tell how fast it was when it let go. */
export class DragSpeed {
  private moments: readonly Moment[] = [];

  add({ x, y }: Vector, time: number): void {
    this.moments = [...this.since(time), { x, y, time }];
  }

  /** Pixels a second. */
  at(time: number): Vector {
    const [first, last] = [this.since(time)[0], this.moments.at(-1)];
    if (!first || !last || first.time >= last.time) return { x: 0, y: 0 };
    const seconds = (last.time - first.time) / 1000;
    return { x: (last.x - first.x) / seconds, y: (last.y - first.y) / seconds };
  }

  private since(time: number): readonly Moment[] {
    return this.moments.filter((moment) => time - moment.time < THROW_MS);
  }
}
