/*
 * Draws a page and, as long as the controller's progress is above 0, a barrier and a panel over
 * it. The controller owns the position: fingers, the barrier, Escape and the way back only call
 * it, and its changes come back through `listen`. Movement is written straight to the elements'
 * styles, while React renders anew only when the drawer appears, disappears, becomes open or stops
 * being so. In return the host tells the controller its placement and extent, which turn pixels
 * into progress.
 */
import { type ReactNode, useEffect, useLayoutEffect, useRef, useSyncExternalStore } from 'react';
import { useScreen } from '@/router/use-screen';
import { askToClose } from '@/uikit/core/overlay/ask-to-close';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { Late } from '@/uikit/foundation/late';
import { useSystemBarStyle } from '@/uikit/foundation/system-bars';
import { mvStateLayers } from '@/uikit/foundation/theme/mv-theme';
import { followPan } from '@/uikit/gestures/follow-pan';
import { drawerSides, type MvDrawerPlacement, openingPart, opensAfterPanelDrag } from './drawer-geometry';
import { MvDrawer, type MvDrawerProps } from './mv-drawer';
import type { MvDrawerInteractiveController } from './mv-drawer-interactive-controller';
import styles from './mv-drawer-interactive-host.module.css';

/** Whether the page gives way to the drawer, or stays beneath it. */
export type MvDrawerInteractivePresentationMode = 'overlay' | 'push';

export interface MvDrawerInteractiveHostProps
  extends Pick<MvDrawerProps, 'headerActions' | 'showHeaderClose'> {
  /**
   * Serves one host at a time: the one attached last takes over, and detaching an earlier one then
   * changes nothing.
   */
  readonly controller: MvDrawerInteractiveController;
  readonly page: ReactNode;
  readonly drawer: ReactNode;
  readonly placement: MvDrawerPlacement;
  readonly presentationMode: MvDrawerInteractivePresentationMode;
  /** In pixels; never wider than the page. */
  readonly width: number;
  readonly barrierColor?: string;
  /** Once each time that it has fully opened. */
  readonly onOpened?: () => void;
}

/** A page with a drawer at one of its edges. Whoever holds the controller opens it; a finger on the panel closes it. */
export function MvDrawerInteractiveHost(props: MvDrawerInteractiveHostProps) {
  const { controller, page, drawer, placement, presentationMode, width, headerActions, showHeaderClose } =
    props;
  const { barrierColor = mvStateLayers.scrim } = props;
  const screen = useScreen();
  const root = useRef<HTMLDivElement>(null);
  const pageBox = useRef<HTMLDivElement>(null);
  const barrier = useRef<HTMLButtonElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  // The controller tells every step of a move, but these snapshots are booleans, so a step that
  // changes neither causes no render.
  const isShown = useSyncExternalStore(controller.listen, () => controller.progress > 0);
  const isOpen = useSyncExternalStore(controller.listen, () => controller.state === 'open');
  const newest = useRef(props);
  newest.current = props;

  // The host reads the newest props through the ref, so that new props don't attach it anew:
  // detaching closes the drawer.
  useEffect(
    () =>
      controller.attach({
        get placement() {
          return newest.current.placement;
        },
        // Measured at each call, as the page may change its size. A width of 300 in a host of 250
        // pixels gives a way of 250.
        extent: () => {
          const { clientWidth, clientHeight } = root.current as HTMLElement;
          const { axis } = drawerSides[newest.current.placement];
          return axis === 'x' ? Math.min(newest.current.width, clientWidth) : clientHeight;
        },
        onOpened: () => newest.current.onOpened?.(),
      }),
    [controller],
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: a panel that has just been drawn has no place yet.
  useLayoutEffect(() => {
    const { axis, out } = drawerSides[placement];
    const translate = `translate${axis.toUpperCase()}`;
    const extent = axis === 'x' ? `min(${width}px, 100%)` : '100%';
    // At the right, 200 pixels wide and a quarter open, the panel stands 75% of its width outside
    // and a pushed page has moved 50 pixels to the left. A closed drawer leaves the page no
    // transform at all, since any transform would make it the containing block for fixed elements
    // inside.
    const place = () => {
      const { progress } = controller;
      if (panel.current) panel.current.style.transform = `${translate}(${out * (1 - progress) * 100}%)`;
      if (barrier.current) barrier.current.style.opacity = String(progress);
      if (pageBox.current)
        pageBox.current.style.transform =
          presentationMode === 'push' && progress > 0
            ? `${translate}(calc(${extent} * ${-out * progress}))`
            : '';
    };
    // `listen` tells only later changes, so the first place is set by hand, before the browser
    // paints.
    place();
    return controller.listen(place);
  }, [controller, placement, presentationMode, width, isShown]);

  useLayoutEffect(() => {
    // The panel exists only while it is shown; the ref would be empty before.
    if (!isShown) return;
    const stopDragging = followPan(panel.current as HTMLElement, {
      axis: drawerSides[placement].axis,
      begin: (way) => {
        // Fully open, the panel takes only a drag that closes it; on its way it takes both
        // directions.
        const isFree = controller.progress < 1 || openingPart(placement, way) < 0;
        if (isFree) controller.beginDrag();
        return isFree;
      },
      move: (by) => controller.dragBy(by),
      end: (speed) =>
        void controller.settle(opensAfterPanelDrag(controller.progress, openingPart(placement, speed))),
      // Without this an interrupted drag would leave the drawer standing where the finger lost it.
      cancel: () => void controller.open(),
    });
    // The drawer may stand around all pages; back means the one on top.
    const top = screen.navigator.view.top?.screen ?? screen;
    // Answering false keeps the page, so the first way back only closes the drawer. The guard goes
    // when the drawer is out of sight.
    const stopGuarding = top.guardBack(() => {
      void controller.close();
      return false;
    });
    const press = (event: KeyboardEvent) => {
      // Takes the same way as back, through the guard above. An Escape that something else has
      // handled, or that belongs to an input method, is left alone.
      if (event.key === 'Escape' && !event.defaultPrevented && !event.isComposing) void askToClose(top);
    };
    document.addEventListener('keydown', press);
    return () => {
      stopDragging();
      stopGuarding();
      document.removeEventListener('keydown', press);
    };
  }, [isShown, controller, placement, screen]);

  // A keyboard goes on in the panel, and afterwards where it was.
  useEffect(() => {
    // Must be read before the panel takes the focus. If the focus was not in the page, it stays
    // where it is.
    const [before, opened] = [document.activeElement as HTMLElement, panel.current];
    if (!isOpen || !opened || !pageBox.current?.contains(before)) return;
    opened.focus({ preventScroll: true });
    return () => {
      const { activeElement: now, body } = document;
      // Runs as soon as the drawer is no longer open, even when a drag has just begun. The focus
      // returns only from the panel or from nowhere; if it has gone elsewhere, it stays there. By
      // now `isOpen` is false, so the page doesn't send it back to the panel.
      if (now === body || opened.contains(now)) before.focus({ preventScroll: true });
    };
  }, [isOpen]);

  return (
    <div ref={root} className={styles.host}>
      <div
        ref={pageBox}
        className={styles.page}
        aria-hidden={isOpen}
        onFocus={() => isOpen && panel.current?.focus({ preventScroll: true })}
      >
        {page}
      </div>
      {isShown && (
        <>
          <ReadableSystemBars />
          <button
            ref={barrier}
            type="button"
            className={styles.barrier}
            style={{ background: barrierColor }}
            aria-label={MvUikitTexts.close}
            tabIndex={-1}
            onClick={() => controller.close()}
          />
          <div
            ref={panel}
            tabIndex={-1}
            style={{ width }}
            className={`${styles.panel} ${styles[placement]} ${styles[drawerSides[placement].axis]}`}
          >
            <MvDrawer
              placement={placement}
              width="100%"
              height="100%"
              headerActions={headerActions}
              showHeaderClose={showHeaderClose}
              onClose={() => controller.close()}
            >
              <Late>{drawer}</Late>
            </MvDrawer>
          </div>
        </>
      )}
    </div>
  );
}

/** The panel is light, whatever the page beneath asks for. It stands after that page: the newest wish holds. */
function ReadableSystemBars() {
  // A component of its own, because a hook can't be called conditionally: the wish comes and goes
  // with the drawer.
  useSystemBarStyle('darkContent');
  return null;
}
