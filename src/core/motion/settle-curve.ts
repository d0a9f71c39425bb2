import type { Curve } from './cubic-bezier';

/** How hard it is drawn to its place: so high that nothing is left to see of the way when the time is over. */
const PULL = 10;

/**
 * Takes over from a finger: starts as fast as the finger was and comes to rest without swinging past its place.
 * `speed` is in whole ways over the whole time, so 1 is the pace of a linear animation.
 */
export function settleCurve(speed: number): Curve {
  const start = PULL - Math.min(PULL, Math.max(-PULL, speed));
  return (progress) => 1 - (1 + start * progress) * Math.exp(-PULL * progress);
}
