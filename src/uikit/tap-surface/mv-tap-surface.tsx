import type { ComponentProps } from 'react';
import styles from './mv-tap-surface.module.css';
import { type TapActions, tapTarget } from './tap-target';

type BoxProps = Omit<
  ComponentProps<'div'>,
  'onPointerDown' | 'onMouseDown' | 'onClick' | 'onKeyDown' | 'onContextMenu'
>;

export interface MvTapSurfaceProps extends TapActions, BoxProps {
  /** Cuts the content and what can be hit to these corners. */
  readonly borderRadius?: number | string;
  /** With `deferToChild` only the content is hit; taps on empty parts reach what lies beneath. */
  readonly behavior?: 'opaque' | 'deferToChild';
}

/** Makes a box of anything tappable, and shows nothing of it. */
export function MvTapSurface({
  onTap,
  onLongPress,
  onTapDown,
  busy,
  disabled,
  borderRadius,
  behavior = 'opaque',
  className,
  style,
  ...box
}: MvTapSurfaceProps) {
  const enabled = !disabled && Boolean(onTap || onLongPress);
  const hit = enabled && behavior === 'opaque' ? styles.opaque : styles.through;
  return (
    <div
      {...tapTarget({ onTap, onLongPress, onTapDown, busy, disabled })}
      {...box}
      className={className ? `${hit} ${className}` : hit}
      style={borderRadius === undefined ? style : { borderRadius, overflow: 'clip', ...style }}
    />
  );
}
