/*
 * Draws a small header with the anchor's picture and name beside a button that leaves the room
 * page. It depends only on the room's info and the current screen.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { w } from '@/uikit/foundation/design-units';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { useRoom } from '../../room/state/use-room';
import { leaveRoomPage } from '../../session/leave-room';
import styles from './plain-header.module.css';

/** Whose room it is, and the way out. */
export function PlainHeader() {
  const screen = useScreen();
  // Null while the room has no info or no anchor in it. Only the name block waits for it; the
  // close button is drawn regardless, so a viewer can leave before the room is known.
  const anchor = useRoom(({ info }) => info?.anchorUser ?? null);
  return (
    <div className={styles.header}>
      {anchor && (
        <div className={styles.anchor}>
          <MvAvatar url={anchor.pic ?? ''} size={w(28)} />
          <span className={styles.name}>{anchor.nickName}</span>
        </div>
      )}
      <MvTapSurface
        className={styles.close}
        aria-label={pick('离开直播间', 'Leave live room')}
        onTap={() => leaveRoomPage(screen)}
      >
        <LineGlyph path="M22 22l56 56 M78 22l-56 56" strokeWidth={9} />
      </MvTapSurface>
    </div>
  );
}
