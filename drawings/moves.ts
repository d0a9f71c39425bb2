/** How drawings move by themselves. Times are seconds from the moment at which the picture is shown. */

export interface Move {
  readonly begin?: number;
  readonly seconds: number;
  /** When each value is reached, from 0 to 1; evenly unless given. */
  readonly at?: readonly number[];
  /** Over and over, in place of once. */
  readonly repeats?: boolean;
}

type Transform = 'translate' | 'scale' | 'rotate';

/** Soft at both ends of every step. */
const EASE = '.4 0 .3 1';

function during({ begin = 0, seconds, repeats = false }: Move): string {
  return `begin="${Number(begin.toFixed(2))}s" dur="${seconds}s" ${repeats ? 'repeatCount="indefinite"' : 'fill="freeze"'}`;
}

function timing(count: number, move: Move): string {
  const splines = Array.from({ length: count - 1 }, () => EASE).join(';');
  const times = move.at ? `keyTimes="${move.at.join(';')}" ` : '';
  return `${during(move)} ${times}calcMode="spline" keySplines="${splines}"`;
}

/** Shapes that go through several places, sizes or turns, and stay where the last one is. */
export function moved(
  shapes: string,
  how: Transform,
  values: readonly (string | number)[],
  move: Move,
): string {
  return `<g transform="${how}(${values[0]})">${shapes}<animateTransform attributeName="transform" type="${how}" values="${values.join(';')}" ${timing(values.length, move)}/></g>`;
}

/** Shapes that come and go. */
export function faded(shapes: string, values: readonly number[], move: Move): string {
  return `<g opacity="${values[0]}">${shapes}<animate attributeName="opacity" values="${values.join(';')}" ${timing(values.length, move)}/></g>`;
}

/** Shapes that spring to their size, and aren't there before. */
export const popped = (shapes: string, begin: number, seconds = 0.6): string =>
  moved(shapes, 'scale', [0, 1.14, 0.95, 1], { begin, seconds, at: [0, 0.55, 0.8, 1] });

/** Shapes that follow a path and can be seen on the way only. `turns`: they look where they go. */
export function along(
  shapes: string,
  path: string,
  begin: number,
  seconds: number,
  { turns = false, isSteady = false } = {},
): string {
  const how = isSteady
    ? `${during({ begin, seconds })} keyTimes="0;1" calcMode="linear"`
    : timing(2, { begin, seconds, at: [0, 1] });
  const way = `<animateMotion path="${path}" keyPoints="0;1" ${how}${turns ? ' rotate="auto"' : ''}/>`;
  return faded(`<g>${shapes}${way}</g>`, [0, 1, 1, 0], { begin, seconds, at: [0, 0.12, 0.8, 1] });
}
