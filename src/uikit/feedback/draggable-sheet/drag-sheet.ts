import type { AnimatedValue } from '@/core/motion/animated-value';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { followPan } from '@/uikit/gestures/follow-pan';
import { HandScroll } from '@/uikit/gestures/hand-scroll';
import { canScroll, scrollerBetween } from '@/uikit/gestures/scrollers';
import { nearestSize, type SheetSizes, thrownSize } from './sheet-sizes';

export interface SheetRules extends SheetSizes {
  /** Where the sheet goes when a finger lets go that dragged it by what doesn't scroll. Else to the nearest size. */
  readonly headerRest?: ((size: number) => number) | undefined;
}

/**
 * One finger moves a sheet and what scrolls in it: upwards the sheet grows before its content scrolls, downwards the
 * content scrolls back before the sheet shrinks.
 */
export function dragSheet(sheet: HTMLElement, size: AnimatedValue, rules: () => SheetRules): () => void {
  let content: HandScroll | null = null;
  const screen = () => Math.max(1, screenMetrics.value.height);

  const grow = (pixels: number): number => {
    const { min, max } = rules();
    const wanted = size.value + pixels / screen();
    size.set(Math.max(min, Math.min(max, wanted)));
    return (wanted - size.value) * screen();
  };

  return followPan(sheet, {
    axis: 'y',
    sharesWithScrollers: true,
    hold: (from) => {
      // A button above the content takes its tap, though everything may still move.
      if (!scrollerBetween(from, sheet)) return false;
      const isCaught = size.isMoving || (content?.isMoving ?? false);
      size.stop();
      content?.stop();
      return isCaught;
    },
    begin: ({ y }, from) => {
      const scroller = scrollerBetween(from, sheet);
      const isLeftToContent = y < 0 ? size.value >= rules().max : scroller && canScroll(scroller, 'y', y);
      if (isLeftToContent) return false;
      content = scroller && new HandScroll(scroller);
      return true;
    },
    move: ({ y }) => {
      if (y > 0) {
        grow(content ? content.by(-y) : -y);
        return;
      }
      // A header has no content that would take the rest.
      const left = grow(-y);
      content?.by(left);
    },
    end: ({ y }) => {
      const { headerRest, ...sizes } = rules();
      if (content && size.value >= sizes.max && (y < 0 || content.at > 0)) return content.fling(-y);
      const rest = content
        ? thrownSize(size.value, -y / screen(), sizes)
        : (headerRest?.(size.value) ?? nearestSize(size.value, sizes.snaps));
      void moveSheet(size, rest);
    },
  });
}

/** Lets a sheet go to a size by itself. */
export function moveSheet(size: AnimatedValue, to: number): Promise<boolean> {
  const { resolveDuration, resolveCurve } = MvMotion;
  return size.animateTo(to, resolveDuration(mvMotion.overlayEnter), resolveCurve(mvMotion.decelerate));
}
