/** Sizes are parts of the screen's height. */
export interface SheetSizes {
  readonly min: number;
  readonly max: number;
  /** Where it comes to rest when a finger lets go, in rising order. */
  readonly snaps: readonly number[];
}

/** Thrown faster than this, in screens a second, it goes on to the next size. */
const FAST = 0.3;

/** The nearest of the sizes; of two as near, the smaller. */
export function nearestSize(size: number, snaps: readonly number[]): number {
  return snaps.reduce(
    (best, snap) => (Math.abs(snap - size) < Math.abs(best - size) ? snap : best),
    snaps[0] ?? size,
  );
}

/** Where a sheet goes whose content was dragged: on in the direction of a throw, else to the nearest size. */
export function thrownSize(size: number, speed: number, { min, max, snaps }: SheetSizes): number {
  const all = [min, ...snaps, max];
  if (Math.abs(speed) < FAST) return nearestSize(size, all);
  return (speed > 0 ? all.find((snap) => snap >= size) : all.findLast((snap) => snap <= size)) ?? size;
}
