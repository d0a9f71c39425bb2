/*
 * Draws an opened menu on a screen of its own, laid over the page of its button. After the first
 * render it measures itself, asks `placeMenu` for a position and takes the focus, so that the keys
 * reach it. Every way out goes through `screen.close`: with the item for a choice, without one for
 * Escape, Tab or a tap beside the menu. The button awaits that result and passes on the item's
 * value.
 */
import {
  type CSSProperties,
  type KeyboardEvent,
  type ReactNode,
  type Ref,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import type { Length } from '@/uikit/foundation/length';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { mvColor, mvRadius, mvShadow } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { moveFocus } from '../move-focus';
import styles from './mv-popup-menu.module.css';
import { type MenuPlace, type Offset, placeMenu } from './place-menu';

export interface MvPopupMenuItem<T> {
  /**
   * The menu ends with the whole item and not with this, so a value such as 0 or an empty string
   * still counts as a choice.
   */
  readonly value: T;
  readonly child: ReactNode;
}

export interface MvPopupMenuLook {
  /** How far the menu stands from the button's lower left corner. */
  readonly offset?: Offset;
  readonly backgroundColor?: string;
  readonly borderRadius?: Length;
  readonly shadows?: string;
  /** Points at the button. */
  readonly showArrow?: boolean;
  /** From the menu's left edge. */
  readonly arrowInset?: number;
  /**
   * This and the height are 0 unless given, so `showArrow` alone isn't enough to see an arrow.
   */
  readonly arrowWidth?: number;
  readonly arrowHeight?: number;
  /** Without it the menu is as wide as its items, within limits. */
  readonly menuWidth?: Length;
  readonly itemTextStyle?: CSSProperties;
  /**
   * A `minHeight` in `itemTextStyle` wins over this one.
   */
  readonly itemMinHeight?: Length;
}

interface MvPopupMenuProps<T> extends MvPopupMenuLook {
  /** The menu's screen, for whoever wants to close it. */
  readonly ref: Ref<ScreenContext>;
  /** Where the button stands on the page. */
  readonly anchor: DOMRect;
  readonly items: readonly MvPopupMenuItem<T>[];
}

/** The opened menu over its page. It ends with the item that was chosen, or with nothing. */
export function MvPopupMenu<T>({
  ref,
  anchor,
  items,
  offset = { x: 0, y: 0 },
  backgroundColor = mvColor.surface,
  borderRadius = mvRadius.small,
  shadows = mvShadow.medium,
  showArrow = false,
  arrowInset = 0,
  arrowWidth = 0,
  arrowHeight = 0,
  menuWidth,
  itemTextStyle,
  itemMinHeight,
}: MvPopupMenuProps<T>) {
  const screen = useScreen();
  // Hands the menu's own screen to the button, which closes it when the button itself is
  // unmounted.
  useImperativeHandle(ref, () => screen, [screen]);
  const layer = useRef<HTMLDivElement>(null);
  const menu = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  // Null until the menu is measured. The layout effect sets it before the browser paints, so the
  // menu isn't seen unplaced.
  const [place, setPlace] = useState<MenuPlace | null>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: It stays where it opened.
  useLayoutEffect(() => {
    // The anchor is measured from the viewport, but the menu is positioned within its layer, so
    // the layer's origin is taken off: an anchor at 120 in a layer that starts at 20 stands at
    // 100.
    const frame = (layer.current as HTMLDivElement).getBoundingClientRect();
    const { offsetWidth: width, offsetHeight: height } = menu.current as HTMLDivElement;
    const left = anchor.left - frame.left;
    const top = anchor.top - frame.top;
    const button = { left, top, bottom: top + anchor.height };
    setPlace(placeMenu(button, { width, height }, offset, screenMetrics.value));
    // The new place isn't applied yet at this moment, so the browser must not scroll to where the
    // menu stands now.
    list.current?.focus({ preventScroll: true });
  }, []);

  // Keys that neither close the menu nor move the focus, such as Enter, return early and keep
  // their default action. While the list itself has the focus, arrow down goes to the first item
  // and arrow up to the last.
  const press = (event: KeyboardEvent<HTMLDivElement>) => {
    if (event.key === 'Escape' || event.key === 'Tab') screen.close();
    else if (!moveFocus(event.key, event.currentTarget, 'menuitem')) return;
    event.preventDefault();
  };
  // A given width also lifts the limits of the style sheet, which could otherwise clamp it.
  const width = menuWidth === undefined ? {} : { width: menuWidth, minWidth: 0, maxWidth: 'none' };
  const arrow = {
    marginLeft: arrowInset,
    width: arrowWidth,
    height: arrowHeight,
    background: backgroundColor,
  };
  return (
    <div ref={layer} className={styles.layer}>
      <MvTapSurface
        className={styles.beside}
        aria-label={MvUikitTexts.close}
        tabIndex={-1}
        onTap={() => screen.close()}
      />
      <div
        ref={menu}
        className={`${styles.menu} ${showArrow ? styles.pointing : ''} ${place?.isAbove ? styles.above : ''}`}
        style={{ left: place?.left, top: place?.top, ...width }}
      >
        {showArrow && <div className={styles.arrow} style={arrow} />}
        <div
          ref={list}
          role="menu"
          tabIndex={-1}
          className={styles.body}
          style={{ background: backgroundColor, borderRadius, boxShadow: shadows }}
          onKeyDown={press}
        >
          {items.map((item, index) => (
            <MvTapSurface
              // biome-ignore lint/suspicious/noArrayIndexKey: They stay as they are while the menu is open.
              key={index}
              role="menuitem"
              onTap={() => screen.close(item)}
              className={styles.item}
              style={{ minHeight: itemMinHeight, ...itemTextStyle }}
            >
              {item.child}
            </MvTapSurface>
          ))}
        </div>
      </div>
    </div>
  );
}
