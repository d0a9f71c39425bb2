import { type ReactNode, useEffect, useRef } from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { MvPopupMenu, type MvPopupMenuItem, type MvPopupMenuLook } from './mv-popup-menu';

export interface MvPopupMenuButtonProps<T> extends MvPopupMenuLook {
  /** From top to bottom. Without any, the button opens nothing. */
  readonly items: readonly MvPopupMenuItem<T>[];
  readonly onSelected: (value: T) => void;
  /** The button's face. */
  readonly children: ReactNode;
}

/** Makes a button of anything that opens a small menu beside itself. A press on back closes the menu. */
export function MvPopupMenuButton<T>({ items, onSelected, children, ...look }: MvPopupMenuButtonProps<T>) {
  const screen = useScreen();
  const face = useRef<HTMLDivElement>(null);
  const menu = useRef<ScreenContext>(null);
  useEffect(() => () => menu.current?.close(), []);

  const open = async () => {
    if (items.length === 0 || !face.current) return;
    const anchor = face.current.getBoundingClientRect();
    const chosen = await screen.open<MvPopupMenuItem<T>>({
      enterMs: 0,
      exitMs: 0,
      draw: () => <MvPopupMenu ref={menu} anchor={anchor} items={items} {...look} />,
    });
    if (chosen) onSelected(chosen.value);
  };
  return (
    <MvTapSurface ref={face} aria-haspopup="menu" style={{ width: 'fit-content' }} onTap={open}>
      {children}
    </MvTapSurface>
  );
}
