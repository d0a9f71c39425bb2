/*
 * Draws the page a viewer gets when the broadcast has ended, from what the room still knows about
 * its host and visit. Below the host stand the button to another room, which also counts down by
 * itself, and a follow button. The ids of the room and its host go on to RecommendedRooms, which
 * uses them to leave both out of its list.
 */
import { pick } from '@/core/l10n/pick';
import { CommunityFollowAction } from '@/shared/community/follows/community-follow-action';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { h, r, w } from '@/uikit/foundation/design-units';
import { useRoom } from '../../room/state/use-room';
import { LiveCloseAppBar } from '../scene-parts/live-close-app-bar';
import { LiveCloseBackground } from '../scene-parts/live-close-background';
import styles from './closed-room.module.css';
import { OtherRoomButton } from './other-room-button';
import { RecommendedRooms } from './recommended-rooms';

/** The broadcast is over: whose it was, and where to go from here. */
export function ClosedRoom() {
  const anchor = useRoom(({ info }) => info?.anchorUser ?? null);
  const roomId = useRoom(({ visit }) => visit?.roomId ?? '');
  const name = anchor?.nickName?.trim() ?? '';
  // Blank when the host is unknown, which hides the follow button. That button gets no room
  // callbacks here, unlike the one in the live header.
  const anchorId = anchor?.userId?.trim() ?? '';
  return (
    <>
      <LiveCloseBackground />
      <div className={styles.page}>
        <LiveCloseAppBar title={pick('直播已结束', 'Live ended')} />
        <div className={styles.anchor}>
          <MvAvatar url={anchor?.pic ?? ''} size={r(60)} errorView={[...name][0]} />
          {name && <p className={styles.name}>{name}</p>}
        </div>
        <div className={styles.actions}>
          <OtherRoomButton />
          {anchorId && (
            <CommunityFollowAction
              authorId={anchorId}
              mode="liveGradient"
              size="small"
              label={pick('关注TA', '+ Follow')}
              width={w(160)}
              height={h(40)}
            />
          )}
        </div>
        <RecommendedRooms roomId={roomId} anchorId={anchorId} />
      </div>
    </>
  );
}
