import type { KeyboardEvent, PointerEvent } from 'react';
import { tapTarget } from '@/uikit/tap-surface/tap-target';

/** For what opens a menu on a long press: a keyboard opens it too. Tells where it stands on the screen. */
export function longPressTarget(onLongPress: ((place: DOMRect) => void) | undefined, onTap?: () => void) {
  if (!onLongPress) return tapTarget({ onTap });
  let pressed: Element | null = null;
  const press = () => pressed && onLongPress(pressed.getBoundingClientRect());
  const target = tapTarget({ onTap, onLongPress: press });
  return {
    ...target,
    tabIndex: 0,
    'aria-haspopup': 'menu' as const,
    onPointerDown(event: PointerEvent) {
      pressed = event.currentTarget;
      target.onPointerDown?.(event);
    },
    onKeyDown(event: KeyboardEvent) {
      pressed = event.currentTarget;
      const opens = event.key === 'ContextMenu' || (!onTap && event.key === 'Enter');
      if (!opens) return target.onKeyDown?.(event);
      event.preventDefault();
      press();
    },
  };
}
