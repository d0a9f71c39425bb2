export interface Growth {
  readonly total: number | null;
  /** What the next level needs. Missing, or below 1, at the highest. */
  readonly next: number | null;
  readonly isHighest?: boolean | null;
}

/** How far somebody has come to their next level: a part of 1, and the same in numbers. */
export function progressOf({ total, next, isHighest }: Growth): {
  readonly part: number;
  readonly text: string;
} {
  const [value, goal] = [total ?? 0, next ?? 0];
  if (isHighest || goal < 1) return { part: value > 0 || isHighest ? 1 : 0, text: `${value}/${value}` };
  return { part: Math.min(1, Math.max(0, value / goal)), text: `${value}/${goal}` };
}
