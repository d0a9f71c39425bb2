import { channel, method } from '../channel';
import { number, record } from '../shapes';

/** Logical pixels of the page that something else covers: status bar, home indicator, keyboard. */
export interface WindowInsets {
  readonly top: number;
  readonly bottom: number;
  readonly keyboard: number;
}

const insets = record<WindowInsets>({ top: number, bottom: number, keyboard: number });

/** `read` answers the insets now, `changed` tells each change; the keyboard's height is told once it has come up. */
export const windowInsetsChannel = channel(
  'morvane/window_insets',
  { read: method<void, WindowInsets>(insets) },
  { changed: insets },
);
