/*
 * Draws the card of the current arrival and tells the controller when its animation has ended,
 * upon which the next one in the queue takes its place.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { MvUserLevelBadge } from '@/shared/badges/mv-user-level-badge';
import { composerProvider } from '../../room/state/composer';
import { useInVisit } from '../../room/visit/use-visit';
import { ClubTag, clubColorOf } from '../lines/line-badges';
import styles from './live-room-member-enter-layer.module.css';
import { liveRoomMemberEnterProvider } from './live-room-member-enter-overlay';

/** The card of whoever has come in flies by above the chat. */
export function LiveRoomMemberEnterLayer() {
  const container = useContainer();
  const entry = useInVisit(liveRoomMemberEnterProvider, (now) => now);
  // An open composer only adds a class. The card stays mounted, and the controller's own timer
  // ends it should no animation end be reported.
  const isHidden = useInVisit(composerProvider, ({ isOpen }) => isOpen);
  if (!entry) return null;
  const { id, nickname, level, fanClubTag } = entry;
  const background = fanClubTag
    ? `color-mix(in srgb, ${clubColorOf(fanClubTag)} 30%, transparent)`
    : undefined;
  // The id as key mounts a new element for the next person, so the animation starts afresh; an
  // upgrade of the same card keeps its id and isn't restarted.
  return (
    <div
      key={id}
      className={`${styles.card} ${isHidden ? styles.hidden : ''}`}
      style={{ background, pointerEvents: 'none' }}
      onAnimationEnd={() => container.handle(liveRoomMemberEnterProvider).complete(id)}
    >
      {fanClubTag ? <ClubTag tag={fanClubTag} /> : <MvUserLevelBadge level={level} />}
      <span className={styles.name}>{nickname}</span>
      <span>{pick('进入了直播间', 'entered the live room')}</span>
    </div>
  );
}
