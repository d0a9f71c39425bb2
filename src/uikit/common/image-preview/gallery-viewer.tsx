/** The gallery's screen. React draws its few elements; whatever moves is written to them as the session tells it. */
import {
  type KeyboardEvent,
  type PointerEvent,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { pick } from '@/core/l10n/pick';
import { useProgress, useScreen } from '@/router/use-screen';
import type { Size } from '@/uikit/flight/rect';
import { useFlight } from '@/uikit/flight/use-flight';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { useSystemBarStyle } from '@/uikit/foundation/system-bars';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import styles from './gallery-viewer.module.css';
import { galleryViewerHeroFlight } from './gallery-viewer-hero-flight';
import { GalleryViewerImageStage } from './gallery-viewer-image-stage';
import { type GalleryViewerPointerEvent, GalleryViewerSession } from './gallery-viewer-session';
import { previewAddress } from './mv-image-preview';
import type { MvImagePreviewEntryFocus } from './mv-image-preview-entry-focus';
import type { MvImagePreviewHeroTransition, MvImagePreviewItem } from './mv-image-preview-item';

/**
 * The index, image size and entry focus given here count only on the first draw, when the session
 * is made from them. The session also keeps the number of pictures from that moment.
 */
export interface GalleryViewerProps {
  readonly images: readonly MvImagePreviewItem[];
  readonly initialIndex: number;
  /**
   * Null when the picture's size was not known in time; the gallery opens all the same.
   */
  readonly initialImageSize: Size | null;
  readonly entryFocus: MvImagePreviewEntryFocus | null;
  /** One for each picture, or none at all. */
  readonly heroTags: readonly string[];
  /**
   * Matched to the pictures by index. With an empty list the flight gets undefined for the current
   * page.
   */
  readonly heroTransitions: readonly MvImagePreviewHeroTransition[];
}

export function GalleryViewer({ images, heroTags, heroTransitions, ...initial }: GalleryViewerProps) {
  const screen = useScreen();
  useSystemBarStyle('lightContent');
  // The initializer runs once, so page, zoom and drag outlive every redraw.
  const [session] = useState(
    () =>
      new GalleryViewerSession(
        { ...initial, count: images.length, viewportSize: screenMetrics.value, devicePixelRatio },
        () => screen.close(),
      ),
  );
  // The session tells its listeners about each movement, but React compares only this number and
  // redraws when it changes. Everything in between reaches the screen through `paint`.
  const currentIndex = useSyncExternalStore(session.listen, () => session.currentIndex);
  const gallery = useRef<HTMLDivElement>(null);
  const shown = useRef<HTMLDivElement>(null);
  const sky = useRef<HTMLDivElement>(null);
  const counted = useRef<HTMLDivElement>(null);
  const backdrop = useRef<HTMLDivElement>(null);
  const pages = useRef<HTMLDivElement>(null);
  const row = useRef<HTMLDivElement>(null);
  const currentPage = useRef<HTMLDivElement>(null);
  const counter = useRef<HTMLDivElement>(null);

  // True only while the screen is fully open; it turns false again as the screen leaves, so no new
  // touch is taken then.
  const hasArrived = useRef(false);
  useProgress((progress, isLeaving) => {
    // From here on the session ignores fingers and keys, and a tap still waiting to close is
    // called off.
    if (isLeaving) session.stop();
    hasArrived.current = progress === 1;
    const opacity = String(MvMotion.resolveCurve(mvMotion.decelerate)(progress));
    // These two carry the fade of the opening screen, while `paint` fades the backdrop and the
    // counter inside them. On separate elements the two opacities multiply instead of overwriting
    // each other: half open and half pulled away gives the backdrop 0.25.
    for (const { current } of [shown, counted]) if (current) current.style.opacity = opacity;
  });

  // A layout effect runs before the browser paints, so a gallery opened at the third picture never
  // shows the first one for a frame.
  useLayoutEffect(() => {
    const paint = () => {
      // In a viewport 800 high the reach is 280. Pulled by 140 the progress is 0.5, so the
      // backdrop is at half opacity and the pages are scaled to 0.94.
      const remaining = String(1 - session.dismissProgress);
      if (backdrop.current) backdrop.current.style.opacity = remaining;
      if (counter.current) counter.current.style.opacity = remaining;
      if (pages.current)
        pages.current.style.transform = `translateY(${session.dismissOffset}px) scale(${session.dismissScale})`;
      // Position 1.5 gives -150%, halfway between the second and the third page.
      if (row.current) row.current.style.transform = `translateX(${-100 * session.pagePosition}%)`;
    };
    paint();
    return session.listen(paint);
  }, [session]);

  useEffect(
    () => screenMetrics.listen(() => session.updateViewport(screenMetrics.value, devicePixelRatio)),
    [session],
  );
  // Key presses arrive here only while the focus is inside the gallery.
  useEffect(() => gallery.current?.focus({ preventScroll: true }), []);

  // The tag follows the current page, so after paging it belongs to the picture now shown, not to
  // the one first opened.
  useFlight({
    tag: heroTags[currentIndex] ?? null,
    space: sky,
    arrival: currentPage,
    launch(thumbnail, space) {
      const page = session.pageAt(currentIndex);
      if (!currentPage.current) return null;
      const address = previewAddress(images[currentIndex]);
      const elements = [thumbnail, currentPage.current, space] as const;
      return galleryViewerHeroFlight(address, page, heroTransitions[currentIndex], elements);
    },
  });

  const point = (kind: GalleryViewerPointerEvent) => (event: PointerEvent<HTMLDivElement>) => {
    if (kind === 'down') {
      // A second tap on the thumbnail lands here and is not meant for the gallery.
      if (event.button !== 0 || !hasArrived.current) return;
      // With the pointer captured, its moves and its release still come here after it has left the
      // element.
      event.currentTarget.setPointerCapture(event.pointerId);
    }
    // The session reckons from the gallery's own corner, not from the window's.
    const origin = event.currentTarget.getBoundingClientRect();
    session.handlePointerEvent(kind, {
      pointer: event.pointerId,
      position: { x: event.clientX - origin.x, y: event.clientY - origin.y },
      timeStamp: event.timeStamp,
    });
  };

  return (
    <div
      ref={gallery}
      className={styles.gallery}
      role="dialog"
      aria-modal="true"
      aria-label={pick('查看图片', 'View picture')}
      tabIndex={-1}
      onPointerDown={point('down')}
      onPointerMove={point('move')}
      onPointerUp={point('up')}
      onPointerCancel={point('cancel')}
      onKeyDown={(event) => pressKey(event, session)}
      onContextMenu={(event) => event.preventDefault()}
    >
      <div ref={shown} className={styles.screen}>
        <div ref={backdrop} className={styles.backdrop} />
        <div ref={pages} className={styles.pages}>
          <div ref={row} className={styles.row}>
            {session.activeIndexes.map((index) => (
              <GalleryViewerImageStage
                key={index}
                ref={index === currentIndex ? currentPage : null}
                session={session}
                index={index}
                address={previewAddress(images[index])}
              />
            ))}
          </div>
        </div>
      </div>
      <div ref={sky} className={styles.sky} />
      {images.length > 1 && (
        <div ref={counted} className={styles.counter}>
          <div ref={counter} aria-live="polite">
            {currentIndex + 1}/{images.length}
          </div>
        </div>
      )}
      <div className={styles.spoken}>
        <SpokenButton label={MvUikitTexts.close} onTap={() => session.close()} />
        <SpokenButton label={pick('下一张', 'Next')} onTap={() => session.moveToNext()} />
        <SpokenButton label={pick('上一张', 'Previous')} onTap={() => session.moveToPrevious()} />
      </div>
    </div>
  );
}

/** Its label is never drawn, so that no font has to be fetched for it while the gallery opens. */
function SpokenButton({ label, onTap }: { label: string; onTap: () => void }) {
  return <button type="button" tabIndex={-1} aria-label={label} onClick={onTap} />;
}

function pressKey(event: KeyboardEvent, session: GalleryViewerSession): void {
  // A key held down counts once, so it turns one page and not many.
  if (event.repeat) return;
  const command = {
    Escape: () => session.close(),
    ArrowLeft: () => session.moveToPrevious(),
    ArrowRight: () => session.moveToNext(),
    ' ': () => session.resetCurrentScale(),
    Enter: () => session.resetCurrentScale(),
  }[event.key];
  // Keys without a command, such as Tab, keep what the browser does with them.
  if (!command) return;
  event.preventDefault();
  command();
}
