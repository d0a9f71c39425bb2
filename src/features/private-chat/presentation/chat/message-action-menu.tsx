import { type CSSProperties, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useBackGuard } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { moveFocus } from '@/uikit/common/move-focus';
import { w } from '@/uikit/foundation/design-units';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { mvScale } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './message-action-menu.module.css';

export type PrivateChatMessageAction = 'copy' | 'delete' | 'report';

export interface MessageActionMenuProps {
  /** Where the message stands on the screen. */
  readonly anchor: DOMRect;
  readonly allowReport: boolean;
  /** With nothing when the user wants none of it. */
  readonly onDone: (action?: PrivateChatMessageAction) => void;
}

const MARGIN = 8;
/** In design units, as in the style sheet. */
const GAP = 2;
const CARET = 6;
const CORNER = 12;

/**
 * What can be done about a message, above it. It takes neither the caret nor the taps beside it: those close it and
 * still reach what was tapped.
 */
export function MessageActionMenu({ anchor, allowReport, onDone }: MessageActionMenuProps) {
  const menu = useRef<HTMLDivElement>(null);
  const newest = useRef(onDone);
  newest.current = onDone;
  const [place, setPlace] = useState({ left: 0, top: 0, caret: 0 });

  useLayoutEffect(() => {
    const element = menu.current as HTMLElement;
    const screen = (element.closest('.mv-screen') as HTMLElement).getBoundingClientRect();
    const parent = (element.offsetParent as HTMLElement).getBoundingClientRect();
    const size = { width: element.offsetWidth, height: element.offsetHeight };
    const { left, top, caret } = placeAbove(anchor, screen, size);
    setPlace({ left: left + screen.left - parent.left, top: top + screen.top - parent.top, caret });
  }, [anchor]);

  // Who has opened it by keys goes on by keys, and comes back to the message. A finger leaves the focus where it is.
  useLayoutEffect(() => {
    const element = menu.current as HTMLElement;
    const opener = document.activeElement;
    if (!(opener instanceof HTMLElement && opener.matches('[aria-haspopup=menu]'))) return;
    element.querySelector<HTMLElement>('[role=menuitem]')?.focus({ preventScroll: true });
    return () => {
      if (element.contains(document.activeElement)) opener.focus({ preventScroll: true });
    };
  }, []);
  useEffect(() => {
    const element = menu.current as HTMLElement;
    const press = ({ target }: PointerEvent) => {
      if (!element.contains(target as Node)) newest.current();
    };
    document.addEventListener('pointerdown', press, { capture: true });
    return () => document.removeEventListener('pointerdown', press, { capture: true });
  }, []);
  useBackGuard(() => {
    onDone();
    return false;
  });

  const items: [PrivateChatMessageAction, string, string][] = [
    ['copy', pick('复制', 'Copy'), MvSvgIcon.copy],
    ['delete', pick('删除', 'Delete'), MvSvgIcon.delete],
  ];
  if (allowReport) items.push(['report', pick('举报', 'Report'), AppSvgIcon.icReport]);
  return (
    <div
      ref={menu}
      role="menu"
      className={styles.menu}
      style={{ left: place.left, top: place.top, '--caret': `${place.caret}px` } as CSSProperties}
      onKeyDown={({ key, currentTarget }) => {
        if (key === 'Escape') onDone();
        else moveFocus(key, currentTarget, 'menuitem');
      }}
    >
      {items.map(([action, label, icon]) => (
        <MvTapSurface key={action} role="menuitem" className={styles.item} onTap={() => onDone(action)}>
          <MvSvg icon={icon} size={w(16)} color="#ffffff" />
          {label}
        </MvTapSurface>
      ))}
    </div>
  );
}

interface Size {
  readonly width: number;
  readonly height: number;
}

/** Above the message when there is room, else at the top of the screen; the caret points at the message's middle. */
function placeAbove(anchor: DOMRect, screen: DOMRect, { width, height }: Size) {
  const { safeTop, safeLeft, safeRight } = screenMetrics.value;
  const middle = anchor.left - screen.left + anchor.width / 2;
  const leftmost = safeLeft + MARGIN;
  const rightmost = Math.max(leftmost, screen.width - safeRight - width - MARGIN);
  const left = Math.min(rightmost, Math.max(leftmost, middle - width / 2));
  const top = Math.max(safeTop + MARGIN, anchor.top - screen.top - mvScale.width(GAP) - height);
  // It stays on the straight part of the edge.
  const reach = width / 2 - mvScale.width(CARET) - mvScale.radius(CORNER);
  const caret = Math.max(-reach, Math.min(reach, middle - left - width / 2));
  return { left, top, caret };
}
