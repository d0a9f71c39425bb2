import type { Vector } from './vector';

/** A throw is as fast as its last moments; a finger that rested this long before it let go throws nothing. */
const THROW_MS = 100;

interface Moment extends Vector {
  readonly time: number;
}

/** Remembers where a finger went of late, to tell how fast it was when it let go. */
export class DragSpeed {
  private moments: readonly Moment[] = [];

  add({ x, y }: Vector, time: number): void {
    // A busy phone tells of a finger now and then only: the last moment counts however long ago it was.
    const before = this.moments.filter((moment, at, { length }) => {
      return time - moment.time < THROW_MS || at === length - 1;
    });
    this.moments = [...before, { x, y, time }];
  }

  /** Pixels a second. */
  at(time: number): Vector {
    const [first, last] = [this.moments[0], this.moments.at(-1)];
    if (!first || !last || first.time >= last.time || time - last.time >= THROW_MS) return { x: 0, y: 0 };
    const seconds = (last.time - first.time) / 1000;
    return { x: (last.x - first.x) / seconds, y: (last.y - first.y) / seconds };
  }
}
