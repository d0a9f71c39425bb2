import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { followPan } from '@/uikit/gestures/follow-pan';
import { HandScroll } from '@/uikit/gestures/hand-scroll';
import { scrollerBetween, scrollerThatFollows } from '@/uikit/gestures/scrollers';
import { MvArcRefreshIndicatorPainter } from './mv-arc-refresh-indicator-painter';
import { MvGooeyIndicatorPainter } from './mv-gooey-indicator-painter';
import styles from './mv-pull-to-refresh.module.css';
import {
  MvPullToRefreshController,
  type MvPullToRefreshDurations,
  PULL_PX,
} from './mv-pull-to-refresh-controller';
import { paintRefreshIndicator } from './paint-refresh-indicator';
import {
  type MvRefreshIndicatorAppearance,
  mvRefreshIndicatorAppearance,
  type RefreshIndicatorPainter,
} from './refresh-indicator-painter';

export type MvRefreshIndicatorStyle = 'gooey' | 'arc';

export interface MvPullToRefreshProps {
  /** The indicator stays until this has ended. */
  readonly onRefresh: () => Promise<unknown>;
  readonly controller: MvPullToRefreshController;
  readonly durations?: MvPullToRefreshDurations;
  readonly style?: MvRefreshIndicatorStyle;
  readonly appearance?: MvRefreshIndicatorAppearance;
  /** Where the indicator comes out: beneath a header that covers the top of the list. */
  readonly indicatorTop?: number | string;
  /** The content goes down with the pull. */
  readonly translateChild?: boolean;
  /** Holds the scroller, or several: a pull starts where none under the finger can scroll back any further. */
  readonly children: ReactNode;
}

const painters: Record<MvRefreshIndicatorStyle, RefreshIndicatorPainter> = {
  gooey: MvGooeyIndicatorPainter,
  arc: MvArcRefreshIndicatorPainter,
};

/** Pulled down past its top, a list refreshes. For a page that steers the pull itself; else see the host below. */
export function MvPullToRefresh({
  onRefresh,
  controller,
  durations,
  style = 'arc',
  appearance = mvRefreshIndicatorAppearance,
  indicatorTop = 0,
  translateChild = true,
  children,
}: MvPullToRefreshProps) {
  const pull = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);
  const strip = useRef<HTMLDivElement>(null);
  const canvas = useRef<HTMLCanvasElement>(null);
  const newest = useRef({ onRefresh, durations });
  newest.current = { onRefresh, durations };

  useLayoutEffect(() => {
    const root = pull.current as HTMLElement;
    let scroll: HandScroll | null = null;
    const stop = followPan(root, {
      axis: 'y',
      // One stroke scrolls back to the top and pulls on.
      sharesWithScrollers: true,
      hold: () => {
        const isRunningOut = scroll?.isMoving ?? false;
        scroll?.stop();
        return isRunningOut;
      },
      begin: ({ y }, from) => {
        if (y <= 0 || scrollerThatFollows(from, root, 'y', y)) return false;
        if (!controller.begin(newest.current.durations)) return false;
        const scroller = scrollerBetween(from, root);
        scroll = scroller && new HandScroll(scroller);
        return true;
      },
      // Pushed back further than it was pulled, the list scrolls on with the finger.
      move: ({ y }) => {
        const left = controller.pull(y);
        scroll?.by(-left);
      },
      end: ({ y }) => {
        if (y !== 0 && scroll && scroll.at > 0) scroll.fling(-y);
        void controller.release(() => newest.current.onRefresh());
      },
    });
    return () => {
      // A list that goes while a finger still pulls it has nothing to refresh.
      controller.dismissActivePull();
      stop();
    };
  }, [controller]);

  useLayoutEffect(() => {
    const follow = (value: number) => {
      const gap = Math.min(1, value) * PULL_PX;
      if (strip.current) strip.current.style.height = `${gap}px`;
      if (content.current)
        content.current.style.transform = gap > 0 && translateChild ? `translateY(${gap}px)` : '';
    };
    follow(controller.value.value);
    return controller.value.listen(follow);
  }, [controller, translateChild]);

  useEffect(
    () => paintRefreshIndicator(canvas.current as HTMLCanvasElement, controller, painters[style], appearance),
    [controller, style, appearance],
  );

  return (
    <div ref={pull} className={styles.pull}>
      <div ref={content} className={styles.content}>
        {children}
      </div>
      <div ref={strip} className={styles.strip} style={{ top: indicatorTop }}>
        <canvas ref={canvas} className={styles.indicator} />
      </div>
    </div>
  );
}

/** The same with a controller of its own, as nearly every list has it. */
export function MvPullToRefreshHost(props: Omit<MvPullToRefreshProps, 'controller'>) {
  const [controller] = useState(() => new MvPullToRefreshController());
  return <MvPullToRefresh {...props} controller={controller} />;
}
