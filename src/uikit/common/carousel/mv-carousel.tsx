import { type ReactNode, type RefObject, useEffect, useRef, useSyncExternalStore } from 'react';
import { type Cancel, clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import { cubicBezier } from '@/core/motion/cubic-bezier';
import { useScreen } from '@/router/use-screen';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { useScreenMetrics } from '@/uikit/foundation/screen-metrics';
import { mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { Pager } from '@/uikit/pager/pager';
import type { PagerController } from '@/uikit/pager/pager-controller';
import { pageAt } from '@/uikit/pager/pager-layout';
import { usePagerController, usePagerIndex } from '@/uikit/pager/use-pager-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { MvImagePreview } from '../image-preview/mv-image-preview';
import {
  galleryAt,
  isVideoAddress,
  type MvCarouselImageSource,
  pageKeys,
  pagesToWarm,
} from './carousel-pictures';
import styles from './mv-carousel.module.css';

export interface MvCarouselProps {
  /** One for each page. */
  readonly sources: readonly MvCarouselImageSource[];
  readonly itemBuilder: (index: number) => ReactNode;
  readonly height: number | string;
  /** Turns its pages by itself while nobody touches it. */
  readonly autoPlay?: boolean;
  /** After the last page comes the first; so it is unless there is only one. */
  readonly loop?: boolean;
  readonly cornerRadius?: number | string;
  readonly onTap?: (index: number) => void;
  readonly onPageChanged?: (index: number) => void;
  /** In place of the dots. */
  readonly indicatorBuilder?: (index: number, count: number) => ReactNode;
  /** With it, a tap on a picture opens them all on the whole screen. Names each picture for its flight there. */
  readonly heroTagBuilder?: (url: string, index: number) => string;
  /** Pages that are no pictures: not fetched ahead, and a tap on them is only a tap. */
  readonly isVideoItem?: (index: number) => boolean;
}

const TURN_MS = 800;
const turnCurve = cubicBezier(0.4, 0, 0.2, 1);

/**
 * Pages of pictures and videos side by side, that a finger or the time turns. With another number of pages it begins
 * anew, at the same page if there is still one.
 */
export function MvCarousel(props: MvCarouselProps) {
  const { length } = props.sources;
  const shown = useRef(0);
  if (shown.current >= length) shown.current = 0;
  return <Carousel key={length} {...props} shown={shown} />;
}

function Carousel({
  shown,
  sources,
  itemBuilder,
  height,
  autoPlay = false,
  loop = sources.length > 1,
  cornerRadius,
  onTap,
  onPageChanged,
  indicatorBuilder,
  heroTagBuilder,
  isVideoItem = () => false,
}: MvCarouselProps & { readonly shown: RefObject<number> }) {
  const screen = useScreen();
  const root = useRef<HTMLDivElement>(null);
  const controller = usePagerController(shown.current);
  const { length: count } = sources;
  const current = pageAt(usePagerIndex(controller), { count, loop });
  const keys = pageKeys(sources);
  // Beneath a gallery too it rests, so that the picture finds its way back.
  const isOnTop = useSyncExternalStore(
    screen.navigator.subscribe,
    () => screen.navigator.view.top?.screen === screen,
  );

  const tap = (index: number) => {
    if (!heroTagBuilder || isVideoItem(index)) return onTap?.(index);
    const { images, ...gallery } = galleryAt(index, sources, heroTagBuilder, isVideoItem);
    if (images.length > 0) void MvImagePreview.show(screen, images, gallery);
  };

  const newest = useRef(onPageChanged);
  newest.current = onPageChanged;
  useEffect(() => {
    if (shown.current === current) return;
    shown.current = current;
    newest.current?.(current);
  }, [shown, current]);
  useWarmPictures(sources, current, height, isVideoItem);
  useEffect(
    () =>
      autoPlay && count > 1 && isOnTop
        ? turnByItself(root.current as HTMLElement, controller, (index) => (loop ? index : index % count))
        : undefined,
    [autoPlay, count, loop, isOnTop, controller],
  );

  const isTappable = Boolean(onTap || heroTagBuilder);
  return (
    <div ref={root} className={styles.carousel} style={{ height, borderRadius: cornerRadius }}>
      <Pager
        controller={controller}
        count={count}
        loop={loop}
        ahead={1}
        pageKey={(index) => keys[index] ?? String(index)}
        page={(index) => (
          <MvTapSurface
            aria-label={
              isTappable ? pick(`第 ${index + 1} 张，共 ${count} 张`, `${index + 1} of ${count}`) : undefined
            }
            onTap={isTappable ? () => tap(index) : undefined}
            onTapDown={heroTagBuilder && MvImagePreview.prepare}
          >
            {itemBuilder(index)}
          </MvTapSurface>
        )}
      />
      <div className={styles.indicator}>
        {indicatorBuilder
          ? indicatorBuilder(current, count)
          : count > 1 && <Dots current={current} keys={keys} />}
      </div>
    </div>
  );
}

function Dots({ current, keys }: { current: number; keys: readonly string[] }) {
  return (
    <div className={styles.dots}>
      {keys.map((key, index) => (
        <span key={key} className={`${styles.dot} ${index === current ? styles.current : ''}`} />
      ))}
    </div>
  );
}

/** Fetches the pictures beside the one that is shown, so that no page comes up blank. */
function useWarmPictures(
  sources: readonly MvCarouselImageSource[],
  shown: number,
  height: number | string,
  isVideoItem: (index: number) => boolean,
): void {
  const width = useScreenMetrics((metrics) => metrics.width);
  const look = [width, height, ...sources.map(({ url }) => url)].join('|');
  const lastLook = useRef('');
  const warm = () => {
    for (const index of pagesToWarm(sources.length, shown, look !== lastLook.current)) {
      const url = sources[index]?.url?.trim();
      if (!url || isVideoItem(index) || isVideoAddress(url)) continue;
      new Image().src = resolveImageUrl(url);
    }
    lastLook.current = look;
  };
  const newest = useRef(warm);
  newest.current = warm;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only these say that other pictures are near.
  useEffect(() => newest.current(), [shown, look]);
}

/** Turns to the next page after a time in which nothing moved and nobody touched it. */
function turnByItself(
  root: HTMLElement,
  controller: PagerController,
  pageFor: (index: number) => number,
): () => void {
  let cancel: Cancel = () => {};
  let isInSight = true;
  const wait = () => {
    cancel();
    if (!isInSight) return;
    cancel = clock.after(mvMotion.autoplay, () => {
      wait();
      void controller.animateTo(pageFor(controller.index + 1), TURN_MS, turnCurve);
    });
  };
  const stop = new AbortController();
  const { signal } = stop;
  root.addEventListener(
    'pointerdown',
    () => {
      cancel();
      // A mouse may be let go anywhere.
      for (const name of ['pointerup', 'pointercancel']) addEventListener(name, wait, { signal, once: true });
    },
    { signal },
  );
  // Scrolled out of sight, it rests.
  const sight = new IntersectionObserver((entries) => {
    isInSight = entries.at(-1)?.isIntersecting ?? true;
    wait();
  });
  sight.observe(root);
  return () => {
    sight.disconnect();
    stop.abort();
    cancel();
  };
}
