import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { ImRoomGiftMessage } from '@/shared/im/live-room/im-room-gift-message';
import { heardGiftsProvider } from '../../../room/signals/heard-gifts';
import { giftOfMessage, senderOfMessage } from '../../data/gift-of-message';
import { liveGiftCatalogLookupProvider } from '../catalog/live-gift-catalog';
import { liveGiftSendControllerProvider } from '../send/live-gift-send-controller';
import { giftFilmsProvider } from './gift-films';
import { giftPlayManagerProvider } from './gift-play-manager';

/** Nobody gives more at once, whatever a message says. */
const MOST_UNITS = 9999;

/** Shows what is given in the visited room, from the entry on. */
export const giftsOfRoomProvider = provide(
  'giftsOfRoom',
  (ref) => {
    const { container } = ref;
    // Both are to stand before the first gift comes.
    ref.handle(giftPlayManagerProvider);
    ref.handle(liveGiftCatalogLookupProvider);
    ref.onDispose(container.handle(heardGiftsProvider).listen((message) => hear(container, message)));
    return null;
  },
  { keep: 'visit' },
);

function hear(container: Container, message: ImRoomGiftMessage): void {
  const plays = container.handle(giftPlayManagerProvider);
  const giftId = message.giftId.trim();
  const gift = giftOfMessage(message, container.read(liveGiftCatalogLookupProvider).get(giftId));
  const sender = senderOfMessage(message);
  const quantity = Math.min(message.quantity, MOST_UNITS);
  const given = { gift, sender, quantity, giftIconUrl: gift.coverImageUrl || null };
  if (sender.id !== container.read(currentUserIdProvider)) return plays.enqueue(given);
  container.handle(liveGiftSendControllerProvider).hearOwnGift(given);
  // The viewer saw it with the tap. What was missing then is the film, the service's picture and the badges.
  plays.patchSlotGiftIconUrl(gift.coverImageUrl, [gift.id], sender.id);
  plays.enrichRecentGiftNoticeBadges(sender);
  container.handle(giftFilmsProvider).enqueueFullscreenEffect(gift, quantity, true);
}
