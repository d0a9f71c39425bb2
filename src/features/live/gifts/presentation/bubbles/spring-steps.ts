const STEPS = 24;
/** How fast it sets out, in whole ways a second. */
const START_SPEED = 0.5;

/**
 * The way of a spring from 0 to 1 at equal times, for keyframes. The less it is damped, the more it swings past its end.
 */
export function springSteps(seconds: number, damping: number): readonly number[] {
  const pace = (2 * Math.PI) / seconds;
  const decay = damping * pace;
  const swing = pace * Math.sqrt(1 - damping ** 2);
  const at = (time: number) =>
    1 -
    Math.exp(-decay * time) *
      (Math.cos(swing * time) + ((decay - START_SPEED) / swing) * Math.sin(swing * time));
  const end = Math.max(0.001, at(seconds));
  return Array.from({ length: STEPS + 1 }, (_, step) => at((seconds * step) / STEPS) / end);
}
