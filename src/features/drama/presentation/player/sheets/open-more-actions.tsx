/*
 * Opens a sheet of further actions and carries out the one that is chosen. The rows do nothing
 * themselves: they close the sheet with the name of an action, for which `openMoreActions` waits
 * before it reports the episode, marks the drama as not interesting or opens the playback
 * settings. Cancelling closes the sheet without a name, and nothing follows.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { reportDramaVideo } from '@/shared/community/reports/report-drama-video';
import { dramaNotInterestedIdsProvider } from '@/shared/moderation/drama-not-interested-ids';
import { popRouteSafely } from '@/shared/navigation/pop-route-safely';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { DramaPlayer } from '../drama-player-controller';
import styles from './open-more-actions.module.css';
import { showDramaPlayerControlSheet } from './show-drama-player-control-sheet';

type DramaPlayerMoreAction = 'report' | 'notInterested' | 'playbackSettings';

/** What else can be done with a drama, and does it. */
export async function openMoreActions(
  screen: ScreenContext,
  player: DramaPlayer,
  dramaId: string,
): Promise<void> {
  const label = pick('更多', 'More');
  // The film goes on, and the next one may have begun by the time that the user has chosen.
  const { episodes, at } = screen.container.read(player);
  const action = await openSheet<DramaPlayerMoreAction>(screen, { label, children: <Actions /> });
  // The page may have gone while the sheet was open; then the choice is dropped.
  if (!action || !screen.isShown) return;
  if (action === 'playbackSettings') return void showDramaPlayerControlSheet(screen, player);
  if (action === 'notInterested') return leaveForGood(screen, dramaId);
  // Comes from the state read before the sheet opened: opened at index 2, it reports that episode
  // even if the film at 3 is playing by now. An empty list gives nothing to report.
  const episode = episodes[at];
  if (episode) await reportDramaVideo(screen, episode.id);
}

async function leaveForGood(screen: ScreenContext, dramaId: string): Promise<void> {
  // Comes first, so that a failure here leaves the viewer on the page, without the toast.
  await screen.container.handle(dramaNotInterestedIdsProvider).markNotInterested(dramaId);
  if (!screen.isShown) return;
  MvToast.show(screen, pick('将减少此类短剧推荐', "We'll show fewer dramas like this"));
  popRouteSafely(screen);
}

function Actions() {
  // Within the sheet this is the sheet's own screen, so `close` ends the sheet and hands its
  // argument to the waiting caller.
  const sheet = useScreen();
  const row = (action: DramaPlayerMoreAction, label: string) => (
    <MvTapSurface className={styles.row} onTap={() => sheet.close(action)}>
      {label}
    </MvTapSurface>
  );
  return (
    <div className={styles.sheet}>
      <div className={styles.group}>
        {row('report', pick('举报', 'Report'))}
        {row('notInterested', pick('不感兴趣', 'Not interested'))}
        {row('playbackSettings', pick('播放设置', 'Playback settings'))}
      </div>
      <div className={styles.group}>
        <MvTapSurface className={styles.row} style={{ color: mvAccent }} onTap={() => sheet.close()}>
          {pick('取消', 'Cancel')}
        </MvTapSurface>
      </div>
    </div>
  );
}
