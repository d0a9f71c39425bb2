import { SingleFlight } from '@/core/async/single-flight';
import { pick } from '@/core/l10n/pick';
import { provide } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { refreshDiamondBalance } from '@/shared/asset/diamond-balance';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { canGift, recordIdOf } from '../../../room/domain/room-facts';
import { openGiftSheetSignal } from '../../../room/signals/open-gift-sheet';
import { hear } from '../../../room/signals/room-signal';
import { recordRefreshProvider } from '../../../room/state/record-refresh';
import { roomProvider } from '../../../room/state/room';
import { liveGiftCatalogProvider } from '../catalog/live-gift-catalog';
import { LiveGiftSelectSheet } from './live-gift-select-sheet';

/** Lets the viewer give something over their screen. Ends when the sheet is closed. */
export async function showLiveGiftSelectSheet(screen: ScreenContext): Promise<void> {
  const { container } = screen;
  // Whoever signs in begins a new visit, and may give something then.
  if (container.read(currentUserIdProvider) === null) return void (await AppRouteFacade.pushLogin(screen));
  // What the room knows may be a guest's answer, or an old one.
  if (!canGift(container.read(roomProvider)))
    await container.handle(recordRefreshProvider).refreshLiveRuntimeV2FromDirty();
  const room = container.read(roomProvider);
  if (!canGift(room) || !recordIdOf(room)) {
    const message = pick('消息发送失败，请检查网络后重试', 'Failed to send message. Please try again.');
    return MvToast.show(screen, message, { type: 'error' });
  }
  const catalogue = container.handle(liveGiftCatalogProvider);
  void catalogue.prepareForSheet();
  await openSheet(screen, {
    label: pick('送礼物', 'Send a gift'),
    barrier: 'clear',
    children: <LiveGiftSelectSheet />,
  });
  void catalogue.refreshSilently();
}

/** Whoever in the room asks for the sheet gets it, one at a time. */
export const giftSheetOpenerProvider = provide(
  'giftSheetOpener',
  (ref) => {
    const { container } = ref;
    const sheets = new SingleFlight();
    // A first gift is given quickly, and what the viewer can't pay is refused here.
    void refreshDiamondBalance(container);
    ref.onDispose(
      hear(
        container,
        openGiftSheetSignal,
        (screen) => void sheets.run('gifts', () => showLiveGiftSelectSheet(screen)),
      ),
    );
    return null;
  },
  { keep: 'visit' },
);
