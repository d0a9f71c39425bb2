/*
 * Holds a drawing for each state as a single path of lines, and gives the one for `kind` to
 * LineGlyph. The paths are put together once, when the module loads; `arc` can be called there
 * because a function declaration is hoisted.
 */
import { LineGlyph } from '@/uikit/paint/line-glyph';

export type MvStateKind = 'loading' | 'empty' | 'error' | 'noNetwork' | 'lock' | 'search' | 'content';

const circle = 'M14 50a36 36 0 1 1 72 0 36 36 0 1 1-72 0';

/** Lines in a box of 100 × 100. */
const lines: Record<MvStateKind, string> = {
  loading: 'M28 18H72L50 50 72 82H28L50 50Z',
  empty: 'M26 32H74a8 8 0 0 1 8 8V66a8 8 0 0 1-8 8H26a8 8 0 0 1-8-8V40a8 8 0 0 1 8-8ZM18 48H82',
  error: `${circle}M50 30V56M48.5 70a1.5 1.5 0 1 1 3 0 1.5 1.5 0 1 1-3 0`,
  noNetwork: [...[18, 32, 46].map(arc), 'M24 24 76 76'].join(''),
  lock: 'M34 44H66a8 8 0 0 1 8 8V70a8 8 0 0 1-8 8H34a8 8 0 0 1-8-8V52a8 8 0 0 1 8-8ZM34 39a16 19 0 0 1 32 0',
  search: 'M19 44a25 25 0 1 1 50 0 25 25 0 1 1-50 0M62 62 78 78',
  content: `${circle}M32 52 44 64 70 38`,
};

/** From 1.18 π on, 0.64 π further, about the antenna's foot. */
function arc(radius: number): string {
  const at = (turn: number) =>
    [50 + radius * Math.cos(turn * Math.PI), 72 + radius * Math.sin(turn * Math.PI)]
      .map((value) => value.toFixed(2))
      .join(' ');
  // The y axis points down, so both ends lie above the foot. Radius 18 runs from 34.80 62.36
  // clockwise to 65.20 62.36.
  return `M${at(1.18)}A${radius} ${radius} 0 0 1 ${at(1.82)}`;
}

/** The small drawing of a state. */
export function MvStateGlyph({ kind }: { kind: MvStateKind }) {
  return <LineGlyph path={lines[kind]} strokeWidth={7} />;
}
