/** Where a pager's pages lie, and where it comes to rest: all that can be said of it without a screen. */

export interface PagerShape {
  /** Without it, pages go on for ever in both directions. */
  readonly count?: number | undefined;
  /** After the last page comes the first. */
  readonly loop?: boolean | undefined;
  /** The width of a page, as a part of the pager's. */
  readonly pageFraction?: number | undefined;
}

export interface PagerKeeping {
  /** So many pages on either side are built before somebody sees them. */
  readonly ahead?: number | undefined;
  /** Every page stays once it was built; else only the neighbours of the one that is shown. */
  readonly keepPages?: boolean | undefined;
}

/** What a controller tells of itself. */
interface PagerState {
  readonly index: number;
  readonly previousIndex: number;
  readonly isIndexChanging: boolean;
}

/** A far jump shows the page that it leaves and the one that it goes to, side by side. */
export interface Leap {
  readonly from: number;
  readonly to: number;
}

/** A throw of so many pages a second turns the page, however short it was. */
const TURNING_SPEED = 0.5;
/** How much of the way the pages follow a finger past the last of them. */
const RESISTANCE = 0.35;

/** How many pages go round. A single one has nothing to follow it. */
function loopOf({ count = 0, loop }: PagerShape): number {
  return loop && count > 1 ? count : 0;
}

/** The number of the page that stands there: a loop counts on, its pages don't. */
export function pageAt(index: number, shape: PagerShape): number {
  const round = loopOf(shape);
  return round ? ((index % round) + round) % round : index;
}

/** The far jump that a row of pages is in, if any. */
export function leapOf({ isIndexChanging, previousIndex: from, index: to }: PagerState): Leap | null {
  return isIndexChanging && Math.abs(to - from) > 1 ? { from, to } : null;
}

/** How many pages right of the middle a page lies; null when nothing of it can be seen. */
export function placeOf(page: number, position: number, shape: PagerShape, leap: Leap | null): number | null {
  const { pageFraction = 1 } = shape;
  const place = leap ? placeInLeap(page, position, leap) : placeInRow(page, position, shape);
  return place !== null && Math.abs(place) < (1 / pageFraction + 1) / 2 ? place : null;
}

function placeInRow(page: number, position: number, shape: PagerShape): number {
  const place = page - position;
  const round = loopOf(shape);
  // In a loop each page stands on the side where it is nearer.
  return round ? place - round * Math.round(place / round) : place;
}

function placeInLeap(page: number, position: number, { from, to }: Leap): number | null {
  const gone = (position - from) / (to - from);
  const side = Math.sign(to - from);
  if (page === from) return -side * gone;
  return page === to ? side * (1 - gone) : null;
}

/** The pages that can be seen. */
export function pagesInSight(position: number, shape: PagerShape, leap: Leap | null): number[] {
  if (leap) return [leap.from, leap.to];
  const reach = (1 / (shape.pageFraction ?? 1) + 1) / 2;
  const pages: number[] = [];
  for (let index = Math.ceil(position - reach); index <= position + reach; index++) {
    if (Math.abs(index - position) < reach && isPage(index, shape)) pages.push(pageAt(index, shape));
  }
  return [...new Set(pages)];
}

export function isPage(index: number, shape: PagerShape): boolean {
  const { count } = shape;
  return count === undefined || loopOf(shape) > 0 || (index >= 0 && index < count);
}

/** Follows the finger, more and more unwillingly where there is no further page. */
export function draggedTo(position: number, shape: PagerShape): number {
  const inside = clamp(position, shape);
  return inside + (position - inside) * RESISTANCE;
}

/** Where the pages come to rest when the finger lets go: the next one for a throw, else the nearest. */
export function settledAt(position: number, pagesPerSecond: number, shape: PagerShape): number {
  const isThrown = Math.abs(pagesPerSecond) >= TURNING_SPEED;
  const index = !isThrown
    ? Math.round(position)
    : pagesPerSecond > 0
      ? Math.ceil(position)
      : Math.floor(position);
  return clamp(index, shape);
}

function clamp(position: number, shape: PagerShape): number {
  const { count } = shape;
  return count === undefined || loopOf(shape) ? position : Math.max(0, Math.min(count - 1, position));
}

/** The pages to have at hand at rest, the built ones first and in their old order, so that none is moved. */
export function pagesAtRest(
  built: readonly number[],
  index: number,
  { ahead = 0, keepPages = false, ...shape }: PagerShape & PagerKeeping,
): readonly number[] {
  const near = (reach: number) =>
    [index, ...Array.from({ length: reach }, (_, at) => [index + at + 1, index - at - 1]).flat()]
      .filter((at) => isPage(at, shape))
      .map((at) => pageAt(at, shape));
  const kept = keepPages
    ? built.filter((page) => isPage(page, shape))
    : built.filter((page) => near(Math.max(1, ahead)).includes(page));
  return [...new Set([...kept, ...near(ahead)])];
}
