import type { PagerController } from '@/uikit/pager/pager-controller';
import styles from './home-mall-hot-sales-section.module.css';

export interface FollowedFeeds {
  readonly controller: PagerController;
  /** By their places in the strip. */
  readonly feedAt: (index: number) => HTMLElement | undefined;
  readonly timelineAt: (index: number) => string;
  /** Its upper part, the shortcuts, gives way to a feed that is scrolled. */
  readonly header: HTMLElement;
  readonly shortcuts: HTMLElement;
  readonly feeds: HTMLElement;
}

/**
 * Has the header give way to the feed that is shown. At rest the browser moves it by itself, in the very frame in which
 * it scrolls; on the way from one feed to another it lies between their two places. Answers what to call when a feed
 * has scrolled, for browsers that can't.
 */
export function followFeeds(around: FollowedFeeds): () => void {
  const { controller, feedAt, timelineAt, header, shortcuts, feeds } = around;
  const hasTimelines = CSS.supports('animation-timeline: --feed');
  let last = '';
  return () => {
    const { value } = controller.position;
    const [from, to] = [Math.floor(value), Math.ceil(value)];
    const timeline = hasTimelines && from === to ? timelineAt(from) : '';
    if (timeline && timeline === last) return;
    const height = shortcuts.offsetHeight;
    const hidden = (index: number) => Math.min(height, Math.max(0, feedAt(index)?.scrollTop ?? 0));
    const offset = hidden(from) + (hidden(to) - hidden(from)) * (value - from);
    const next = timeline || `${offset} ${from === to}`;
    if (next === last) return;
    last = next;
    header.classList.toggle(styles.driven as string, timeline !== '');
    header.style.setProperty('animation-timeline', timeline);
    header.style.transform = timeline ? '' : `translateY(${-offset}px)`;
    // A feed begins beneath the strip. Only on the way between two can one reach under the shortcuts.
    feeds.style.clipPath = from === to ? '' : `inset(${height - offset}px 0 0 0)`;
  };
}
