import type { PagerController } from '@/uikit/pager/pager-controller';
import { centred, passageOf, type Span, stretched } from './tab-span';

export interface TabRow {
  /** Holds the tabs and the indicator; what it stands in scrolls it. */
  readonly row: HTMLElement;
  readonly indicator: HTMLElement;
  readonly count: number;
  /** The indicator's width, as style sheets write it; without one it is as wide as the label that it marks. */
  readonly width: string | null;
}

/**
 * Keeps the indicator at the selected tab, and that tab in sight. Tabs are measured when something changes its size,
 * never while the selection moves.
 */
export function slideIndicator(controller: PagerController, tabs: TabRow): () => void {
  const { row, indicator, count, width } = tabs;
  const labels = [...row.children].slice(0, count).map((tab) => tab.firstElementChild as HTMLElement);
  const bar = row.parentElement as HTMLElement;
  let spans: readonly Span[] = [];
  let hidden = 0;

  const place = () => {
    const { index, previousIndex, isIndexChanging } = controller;
    const selection = { position: controller.position.value, index, previousIndex, isIndexChanging };
    const { from, to, gone } = passageOf(selection, spans.length);
    const [start, end] = [spans[from], spans[to]];
    if (!start || !end) return;
    const { left, right } = stretched(start, end, gone);
    indicator.style.width = `${right - left}px`;
    indicator.style.transform = `translateX(${left}px)`;
    if (hidden <= 0) return;
    const middle = (span: Span) => (span.left + span.right) / 2;
    const shown = middle(start) + (middle(end) - middle(start)) * gone;
    bar.scrollLeft = shown - (row.offsetWidth - hidden) / 2;
  };

  const measure = () => {
    indicator.style.width = width ?? '';
    const own = indicator.offsetWidth;
    hidden = row.offsetWidth - bar.clientWidth;
    spans = labels.map(({ offsetLeft, offsetWidth }) => {
      const label = { left: offsetLeft, right: offsetLeft + offsetWidth };
      return width === null ? label : centred(label, own);
    });
    place();
  };

  measure();
  const resized = new ResizeObserver(measure);
  for (const element of [bar, ...labels]) resized.observe(element);
  const stop = controller.position.listen(place);
  return () => {
    resized.disconnect();
    stop();
  };
}
