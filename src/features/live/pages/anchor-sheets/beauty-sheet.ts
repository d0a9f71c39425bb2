/*
 * Opens the beauty sheet and keeps a shared flag that is true while it is open. `openBeautySheet`
 * gives the sheet the room config's save as its callback, then hands the sheet's promise to
 * `during`, which ties the flag to it.
 */
import { Controller, provideController } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';
import { showLiveTencentBeautySheet } from '../../media/presentation/beauty/live-tencent-beauty-panel';
import { anchorRoomConfigProvider } from '../../session/anchor/anchor-room-config';

class TryingOn extends Controller<boolean> {
  protected override build(): boolean {
    return false;
  }

  async during(sheet: Promise<unknown>): Promise<void> {
    this.state = true;
    // `finally` lowers the flag even if the promise rejects, and the rejection still reaches the
    // caller.
    await sheet.finally(() => {
      this.state = false;
    });
  }
}

/** The anchor looks at what beauty does to the picture, over which as little as possible lies then. */
export const tryingOnProvider = provideController('tryingOn', () => new TryingOn(), { keep: 'visit' });

export function openBeautySheet(screen: ScreenContext): Promise<void> {
  const { container } = screen;
  const config = container.handle(anchorRoomConfigProvider);
  const sheet = showLiveTencentBeautySheet(screen, () => void config.persist());
  return container.handle(tryingOnProvider).during(sheet);
}
