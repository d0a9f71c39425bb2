/*
 * Tells the viewer that the broadcast can't be watched any more and offers a button to leave. The
 * texts are fixed and nothing is read from the room, so the page can be drawn whatever state the
 * room is in.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { useSystemBarStyle } from '@/uikit/foundation/system-bars';
import { leaveRoomPage } from '../../session/leave-room';
import styles from './audience-anchor-banned-page.module.css';

/** The room's anchor has been banned while the viewer was there. */
export function AudienceAnchorBannedPage() {
  const screen = useScreen();
  // Icon and button are drawn in white, and the system bar is asked for light content to match.
  useSystemBarStyle('lightContent');
  // The button is the one control drawn here, and it leaves through leaveRoomPage like the other
  // ways out of a room.
  return (
    <main className={styles.page}>
      <MvSvg icon={AppSvgIcon.liveCheckBanAudience} width={68} height={60} color="#fff" />
      <h1 className={styles.title}>{pick('主播因违规已被封禁', 'This streamer has been banned')}</h1>
      <p className={styles.text}>
        {pick('该场直播已结束，暂时无法继续观看', 'This live has ended and is temporarily unavailable')}
      </p>
      <MvButton
        variant="outline"
        width={160}
        height={40}
        radius="full"
        foregroundColor="#fff"
        style={{ borderColor: '#fff', borderWidth: 1 }}
        label={pick('退出直播间', 'Leave live room')}
        onPressed={() => leaveRoomPage(screen)}
      />
    </main>
  );
}
