/*
 * Draws the room's current tip as a card and reports when its animation has ended, upon which the
 * controller brings up the next one. While the composer is open or the room's foot is hidden, the
 * card takes the hidden style but stays mounted.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { liveManageNotify } from '@/uikit/common/image/pictures/app-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { composerProvider } from '../../room/state/composer';
import { roomFootProvider } from '../../room/state/room-foot';
import { useInVisit } from '../../room/visit/use-visit';
import styles from './live-room-system-tip-layer.module.css';
import { type LiveRoomSystemTip, liveRoomSystemTipProvider } from './live-room-system-tip-overlay';

/** What everybody is told about order in the room, one thing at a time. */
export function LiveRoomSystemTipLayer() {
  const container = useContainer();
  const tip = useInVisit(liveRoomSystemTipProvider, (now) => now);
  const isWriting = useInVisit(composerProvider, ({ isOpen }) => isOpen);
  const isUnderGifts = useInVisit(roomFootProvider, (foot) => foot.isHidden);
  if (!tip) return null;
  // The id as key gives each tip a new element, so the animation starts afresh even when two tips
  // read the same. A late report can't skip the next tip, because complete ignores an id that is
  // no longer current.
  return (
    <div
      key={tip.id}
      className={`${styles.card} ${isWriting || isUnderGifts ? styles.hidden : ''}`}
      style={{ pointerEvents: 'none' }}
      onAnimationEnd={() => container.handle(liveRoomSystemTipProvider).complete(tip.id)}
    >
      <MvSvg icon={liveManageNotify} size={w(16)} color="currentColor" />
      {tip.kind === 'moderationPublicNotice' ? (
        <span>{tip.text}</span>
      ) : (
        <>
          <span className={styles.name}>{tip.name.trim() || pick('用户', 'User')}</span>
          <span>{wordsOf(tip.kind)}</span>
        </>
      )}
    </div>
  );
}

/**
 * Public notices bring their own text and are excluded by type. Each of the three kinds left has
 * its case, so the switch needs no default.
 */
function wordsOf(kind: Exclude<LiveRoomSystemTip['kind'], 'moderationPublicNotice'>): string {
  switch (kind) {
    case 'supervisorGranted':
      return pick('获得管理员权限', 'became a moderator');
    case 'memberMuted':
      return pick('被禁言', 'was muted');
    case 'memberUnmuted':
      return pick('禁言已解除', 'mute lifted');
  }
}
