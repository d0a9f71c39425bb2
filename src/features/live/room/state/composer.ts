import { Controller, provideController } from '@/core/state/provider';

/** Whether the chat's input is open, with the keyboard or with emojis. What flies over the picture hides meanwhile. */
export class Composer extends Controller<{ readonly isOpen: boolean }> {
  protected override build() {
    return { isOpen: false };
  }

  tell(isOpen: boolean): void {
    if (this.state.isOpen !== isOpen) this.state = { isOpen };
  }
}

/**
 * Where the input stands is CSS alone, so that no frame of a keyboard draws a component: it writes `--composer-top`, the
 * pixels from the room's foot to its own top, on the element with `data-room-layers`.
 */
export const composerProvider = provideController('composer', () => new Composer(), { keep: 'visit' });
