import { useContainer } from '@/core/state/react-binding';
import { useCovered } from '@/router/use-screen';
import { composerProvider } from '../../../room/state/composer';
import { roomFootProvider } from '../../../room/state/room-foot';
import { useInVisit } from '../../../room/visit/use-visit';
import { giftPlayManagerProvider } from '../play/gift-play-manager';
import styles from './gift-bubble-tracks.module.css';
import { GiftPlayBubble } from './gift-play-bubble';

/** The bubbles over the room's chat. While somebody types they go on unseen. */
export function RoomGiftBubbles() {
  const isTyping = useInVisit(composerProvider, ({ isOpen }) => isOpen);
  const isHidden = useInVisit(roomFootProvider, (foot) => foot.isHidden);
  if (isHidden) return null;
  return <GiftBubbleTracks className={`${styles.overChat} ${isTyping ? styles.hidden : ''}`} />;
}

/** The same ones over an open gift sheet. Never both: on the sheet's way in and out each would show twice. */
export function SheetGiftBubbles() {
  const isRoomHidden = useInVisit(roomFootProvider, (foot) => foot.isHidden);
  return isRoomHidden && <GiftBubbleTracks className={styles.overSheet} />;
}

/** Two tracks, one over the other, that stand on the lower edge of their box. Only a bubble that comes or goes draws them. */
function GiftBubbleTracks({ className }: { readonly className: string | undefined }) {
  const container = useContainer();
  useInVisit(giftPlayManagerProvider, ({ slots }) => slots.map(({ slotId }) => slotId));
  const isCovered = useCovered();
  const { slots } = container.read(giftPlayManagerProvider);
  if (isCovered) return null;
  return (
    <div className={`${styles.tracks} ${className}`} aria-hidden="true">
      {slots.map((slot) => (
        <GiftPlayBubble key={slot.slotId} slot={slot} />
      ))}
    </div>
  );
}
