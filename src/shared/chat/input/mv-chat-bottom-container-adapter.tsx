import { type ReactNode, type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { clock } from '@/core/async/clock';
import { useScreen } from '@/router/use-screen';
import type { Length } from '@/uikit/foundation/length';
import { mvMotion } from '@/uikit/foundation/theme/mv-theme';
import styles from './mv-chat-bottom-container-adapter.module.css';
import type {
  MvChatBottomContainerController,
  MvChatBottomPanelType,
} from './mv-chat-bottom-container-controller';
import { useChatBottom } from './use-chat-input';

interface OutsideTaps {
  /** The user has tapped elsewhere on the page, and the input has closed. */
  readonly onTapOutside?: (() => void) | undefined;
  /** Taps on elements with this `data-tap-group` are none outside. */
  readonly tapGroup?: string | undefined;
}

export interface MvChatBottomContainerAdapterProps extends OutsideTaps {
  readonly controller: MvChatBottomContainerController;
  /** The input, with whatever belongs right above the keyboard. */
  readonly children: ReactNode;
  /** Fills a panel, whose height is given in pixels. */
  readonly panelBuilder: (panel: MvChatBottomPanelType, height: number) => ReactNode;
  readonly panelBackgroundColor?: string | undefined;
  /** The room beneath the input while nothing stands there. */
  readonly restingHeight?: Length;
}

/**
 * Lays an input out above the keyboard, or above the panel in the keyboard's place. It stands at the foot of a page
 * that doesn't make room for the keyboard itself.
 */
export function MvChatBottomContainerAdapter({
  controller,
  children,
  panelBuilder,
  panelBackgroundColor,
  restingHeight = 'var(--mv-safe-bottom)',
  ...taps
}: MvChatBottomContainerAdapterProps) {
  const { height } = useChatBottom(controller);
  const root = useRef<HTMLDivElement>(null);
  useEffect(() => controller.follow(), [controller]);
  useLayoutEffect(() => controller.settleFocus());
  useTaps(root, controller, taps);
  const panel = useDrawnPanel(controller);
  return (
    <div ref={root} data-keeps-focus="">
      {children}
      <div
        className={styles.bottom}
        style={{ height: height > 0 ? height : restingHeight, background: panelBackgroundColor }}
      >
        {panel && (
          <div style={{ height: panel.height }} inert={!controller.isPanelShown}>
            {panelBuilder(panel.type, panel.height)}
          </div>
        )}
      </div>
    </div>
  );
}

/** A panel stays until the keyboard has come over it, or until its room has closed. */
function useDrawnPanel(controller: MvChatBottomContainerController) {
  const { shows, height } = useChatBottom(controller);
  const [drawn, draw] = useState<{ type: MvChatBottomPanelType; height: number } | null>(null);
  const type = shows === 'nothing' || shows === 'keyboard' ? null : shows;
  if (type && (drawn?.type !== type || drawn.height !== height)) draw({ type, height });
  const isLeaving = drawn !== null && !type;
  useEffect(() => (isLeaving ? clock.after(mvMotion.slow, () => draw(null)) : undefined), [isLeaving]);
  return drawn;
}

function useTaps(
  root: RefObject<HTMLElement | null>,
  controller: MvChatBottomContainerController,
  taps: OutsideTaps,
): void {
  const screen = useScreen();
  const newest = useRef(taps);
  newest.current = taps;
  useEffect(() => {
    const input = root.current as HTMLElement;
    const stop = new AbortController();
    const { signal } = stop;
    // The field may have the focus already, and yet no keyboard.
    input.addEventListener(
      'click',
      ({ target }) => (target as Element).matches('input, textarea') && controller.showKeyboard(),
      { signal },
    );
    // A finger that scrolls makes none of these.
    document.addEventListener(
      'mousedown',
      ({ target }) => {
        const { onTapOutside, tapGroup } = newest.current;
        const isOnPage = screen.navigator.view.top?.screen === screen;
        if (controller.value.shows === 'nothing' || !isOnPage || input.contains(target as Node)) return;
        if (tapGroup && (target as Element).closest(`[data-tap-group="${tapGroup}"]`)) return;
        controller.close();
        onTapOutside?.();
      },
      { signal },
    );
    return () => stop.abort();
  }, [root, screen, controller]);
}
