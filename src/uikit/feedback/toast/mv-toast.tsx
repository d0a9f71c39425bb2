import type { ScreenContext } from '@/router/screen-context';
import { type MvOverlayOptions, MvOverlayQueue } from '@/uikit/core/overlay/mv-overlay-queue';
import { MvToastBox, type MvToastType } from './mv-toast-box';

export interface MvToastOptions extends MvOverlayOptions {
  /** Toasts with the same key count as one; without it, those with the same message and type do. */
  readonly dedupeKey?: string;
  readonly type?: MvToastType;
}

const queue = new MvOverlayQueue();

/** The app's one way to say something briefly, in the middle of the screen. */
export const MvToast = {
  /** Code that belongs to no screen passes null. */
  show(
    screen: ScreenContext | null,
    message: string,
    { dedupeKey, type = 'info', replace, ...options }: MvToastOptions = {},
  ): void {
    queue.show(
      screen,
      (entry) => <MvToastBox entry={entry} message={message} type={type} />,
      dedupeKey ?? `mv_toast:${type}:${message}`,
      // The very same message has nothing new to say in its own place.
      { ...options, replace: replace && dedupeKey !== undefined },
    );
  },
};
