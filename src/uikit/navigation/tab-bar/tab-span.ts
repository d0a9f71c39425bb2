/** Where a tab's indicator is while the selection moves: from which tab to which, how far, and how it stretches. */

/** A stretch of the tab row, in pixels from its start. */
export interface Span {
  readonly left: number;
  readonly right: number;
}

/** What a pager's controller tells of itself. */
export interface TabSelection {
  readonly position: number;
  readonly index: number;
  readonly previousIndex: number;
  readonly isIndexChanging: boolean;
}

export interface TabPassage {
  readonly from: number;
  readonly to: number;
  /** From 0 to 1. */
  readonly gone: number;
}

export function passageOf(selection: TabSelection, count: number): TabPassage {
  const within = (tab: number) => Math.max(0, Math.min(count - 1, tab));
  const position = within(selection.position);
  if (Number.isInteger(position)) return { from: position, to: position, gone: 0 };
  if (selection.isIndexChanging) {
    // A tap on a far tab goes there in one, past those in between.
    const [from, to] = [within(selection.previousIndex), within(selection.index)];
    return { from, to, gone: from === to ? 1 : Math.min(1, Math.abs((position - from) / (to - from))) };
  }
  const isBack = selection.index > position;
  const from = isBack ? Math.ceil(position) : Math.floor(position);
  return { from, to: within(from + (isBack ? -1 : 1)), gone: Math.abs(position - from) };
}

/** The leading edge runs ahead and the trailing one catches up, so it stretches across the gap between the tabs. */
export function stretched(from: Span, to: Span, gone: number): Span {
  const angle = (gone * Math.PI) / 2;
  const [slow, fast] = [1 - Math.cos(angle), Math.sin(angle)];
  const isForward = to.left + to.right >= from.left + from.right;
  const between = (start: number, end: number, part: number) => start + (end - start) * part;
  return {
    left: between(from.left, to.left, isForward ? slow : fast),
    right: between(from.right, to.right, isForward ? fast : slow),
  };
}

/** A span of this width around the middle of another. */
export function centred({ left, right }: Span, width: number): Span {
  const middle = (left + right) / 2;
  return { left: middle - width / 2, right: middle + width / 2 };
}
