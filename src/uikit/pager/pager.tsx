import { type ReactNode, startTransition, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import type { Axis } from '@/uikit/gestures/vector';
import styles from './pager.module.css';
import type { PagerController } from './pager-controller';
import {
  isPage,
  leapOf,
  type PagerKeeping,
  type PagerShape,
  pagesAtRest,
  pagesInSight,
  placeOf,
} from './pager-layout';
import { turnPages } from './turn-pages';
import { useNearestPagerController } from './use-pager-controller';

export interface PagerProps extends PagerShape, PagerKeeping {
  readonly controller?: PagerController | undefined;
  /** What stands on a page, and gets all of its room. A loop asks for the pages' own numbers, from 0 on. */
  readonly page: (index: number) => ReactNode;
  /** Tells pages apart whose numbers may change. */
  readonly pageKey?: (index: number) => string;
  /** The way in which the pages follow each other. */
  readonly axis?: Axis;
  readonly swipeable?: boolean;
}

/**
 * Shows one page of many and lets a finger turn them. It fills what it stands in. A page is built when it is first
 * seen, and then keeps its state and its scroll position.
 */
export function Pager(props: PagerProps) {
  const { page, pageKey = String, axis = 'x', pageFraction = 1, swipeable = true } = props;
  const controller = useNearestPagerController(props.controller);
  const newest = useRef(props);
  newest.current = props;
  const root = useRef<HTMLDivElement>(null);
  const [elements] = useState(() => new Map<number, HTMLElement>());
  const [built, setBuilt] = useState<readonly number[]>(() =>
    pagesInSight(controller.position.value, props, leapOf(controller)),
  );

  useLayoutEffect(() => placePages(elements, controller, newest.current));

  useEffect(() => {
    let cancelRest = () => {};
    const follow = () => {
      const { position } = controller;
      placePages(elements, controller, newest.current);
      const inSight = pagesInSight(position.value, newest.current, leapOf(controller));
      if (inSight.some((index) => !elements.has(index)))
        startTransition(() => setBuilt((before) => [...new Set([...before, ...inSight])]));
      cancelRest();
      if (position.isMoving || !Number.isInteger(position.value)) return;
      cancelRest = afterFrame(() =>
        startTransition(() => setBuilt((before) => pagesAtRest(before, position.value, newest.current))),
      );
    };
    follow();
    const stop = controller.position.listen(follow);
    return () => {
      stop();
      cancelRest();
    };
  }, [controller, elements]);

  const { count } = props;
  useEffect(() => {
    // Pages may go while one of them is shown.
    if (count && !isPage(controller.index, newest.current)) controller.jumpTo(count - 1);
  }, [controller, count]);

  useLayoutEffect(
    () =>
      swipeable ? turnPages(root.current as HTMLElement, controller, axis, () => newest.current) : undefined,
    [controller, axis, swipeable],
  );

  const size = `${pageFraction * 100}%`;
  return (
    <div ref={root} className={`${styles.pager} ${swipeable ? styles[axis] : ''}`}>
      {built
        .filter((index) => isPage(index, props))
        .map((index) => (
          <div
            key={pageKey(index)}
            ref={(element: HTMLDivElement) => {
              elements.set(index, element);
              return () => void elements.delete(index);
            }}
            className={styles.page}
            style={axis === 'x' ? { width: size } : { height: size }}
          >
            {page(index)}
          </div>
        ))}
    </div>
  );
}

function placePages(
  elements: ReadonlyMap<number, HTMLElement>,
  controller: PagerController,
  { axis = 'x', ...shape }: PagerProps,
): void {
  const leap = leapOf(controller);
  for (const [index, element] of elements) {
    const place = placeOf(index, controller.position.value, shape, leap);
    element.classList.toggle(styles.away as string, place === null);
    element.style.transform = place === null ? '' : `translate${axis.toUpperCase()}(${place * 100}%)`;
  }
}
