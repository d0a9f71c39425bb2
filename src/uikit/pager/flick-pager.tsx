import { type KeyboardEvent, type ReactNode, useDeferredValue, useLayoutEffect, useRef } from 'react';
import type { AnimatedValue } from '@/core/motion/animated-value';
import styles from './flick-pager.module.css';
import type { FlickPages } from './flick-pages';

/** The page that is watched, and one on either side. */
export const FLICK_SEATS = 3;

/**
 * Where a page sits. A flick changes which page one of the seats has, and moves nothing else, so what a seat holds (a
 * player, its controls) stays for as long as the pager. The page `first` sits on the first one.
 */
export const seatOfPage = (index: number, first = 0): number =>
  (((index - first) % FLICK_SEATS) + FLICK_SEATS) % FLICK_SEATS;

/** The page on a seat, while `at` is watched. It may lie before the first page, or after the last. */
export function pageOnSeat(seat: number, at: number, first = 0): number {
  const away = (seat - seatOfPage(at, first) + FLICK_SEATS) % FLICK_SEATS;
  return at + (away === FLICK_SEATS - 1 ? -1 : away);
}

export interface FlickPagerProps {
  readonly pages: FlickPages;
  /** The page that is watched, of how many. */
  readonly at: number;
  readonly count: number;
  readonly first?: number;
  readonly page: (index: number) => ReactNode;
}

/** Shows one page of many, each as high as what it stands in. It paints no ground. */
export function FlickPager({ pages, at, count, first, page }: FlickPagerProps) {
  const root = useRef<HTMLDivElement>(null);
  // After a flick the new neighbour lies out of sight: it is drawn when there is time.
  const before = useDeferredValue(at);
  const middle = Math.abs(at - before) > 1 ? at : before;
  useLayoutEffect(() => pages.follow(root.current as HTMLElement), [pages]);
  const turnByKey = ({ key, defaultPrevented }: KeyboardEvent) => {
    const way = { ArrowDown: 1, PageDown: 1, ArrowUp: -1, PageUp: -1 }[key];
    if (!way || defaultPrevented) return;
    // What has the focus may go with its page, and the next key would reach nobody.
    root.current?.focus({ preventScroll: true });
    void pages.turnTo(at + way);
  };
  return (
    <div ref={root} role="feed" tabIndex={-1} className={styles.pager} onKeyDown={turnByKey}>
      {Array.from({ length: FLICK_SEATS }, (_, seat) => {
        const index = pageOnSeat(seat, middle, first);
        return index >= 0 && index < count ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: Seats stay, and pages change them.
          <FlickPage key={seat} position={pages.position} index={index}>
            {page(index)}
          </FlickPage>
        ) : null;
      })}
    </div>
  );
}

interface FlickPageProps {
  readonly position: AnimatedValue;
  readonly index: number;
  readonly children: ReactNode;
}

/** Lies where its page is: the page itself, or a picture beneath it. Out of sight it isn't drawn. */
export function FlickPage({ position, index, children }: FlickPageProps) {
  const element = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const { style } = element.current as HTMLElement;
    const move = (now: number) => {
      const away = index - now;
      style.visibility = Math.abs(away) < 1 ? '' : 'hidden';
      style.transform = `translate3d(0, ${away * 100}%, 0)`;
    };
    move(position.value);
    return position.listen(move);
  }, [position, index]);
  return (
    <div ref={element} className={styles.page}>
      {children}
    </div>
  );
}
