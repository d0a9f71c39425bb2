/*
 * Shows the settings of an anchor's club once they are loaded, or an invitation to open one when
 * there is none. Opening goes through the repository first and then invalidates the providers that
 * hold club data, among them the settings provider that the tab itself reads, so the invitation
 * can give way to the settings without any navigation.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { fanClubLiveRoomPanelProvider } from '@/shared/fan-club/fan-club-live-room-panel';
import {
  fanClubDashboardProvider,
  fanClubManageDataTabProvider,
  fanClubManageLevelTabProvider,
  fanClubManageSettingsTabProvider,
} from '@/shared/fan-club/fan-club-management';
import { fanClubMembersControllerProvider } from '@/shared/fan-club/fan-club-members';
import { fanClubRepositoryProvider } from '@/shared/fan-club/fan-club-repository';
import { LiveFanClubAnchorManageTab } from '@/shared/fan-club/settings/live-fan-club-anchor-manage-tab';
import { MvButton } from '@/uikit/common/button/mv-button';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import styles from './mine-anchor-fan-club-manage-tab.module.css';

/** The club's settings, or the way to a club for who has none. */
export function MineAnchorFanClubManageTab({ anchorId }: { readonly anchorId: string }) {
  // Three outcomes are told apart here: settings that loaded, no club at all, and a failed
  // reading. A failure must not look like a missing club, or the anchor would be invited to open
  // one that exists.
  return (
    <LoadedView
      provider={fanClubManageSettingsTabProvider(anchorId)}
      none={<MineAnchorFanClubNotOpenedEmpty anchorId={anchorId} />}
      failedMessage={pick('团信息加载失败，请稍后重试', 'Failed to load your club. Please try again.')}
    >
      {(settings) => <LiveFanClubAnchorManageTab anchorId={anchorId} settings={settings} />}
    </LoadedView>
  );
}

function MineAnchorFanClubNotOpenedEmpty({ anchorId }: { readonly anchorId: string }) {
  const screen = useScreen();
  const { container } = screen;
  // The await comes first on purpose: if opening fails, nothing below it runs, so no provider is
  // invalidated and no success is announced. A new provider that caches club data belongs in the
  // loop, or it may go on showing the state from before the opening.
  const [isOpening, open] = useOneAtATime(async () => {
    await container.handle(fanClubRepositoryProvider).openFanClub({ anchorId });
    // Whatever shows the club finds it now.
    for (const reading of [
      fanClubDashboardProvider(anchorId),
      fanClubManageDataTabProvider(anchorId),
      fanClubManageLevelTabProvider(anchorId),
      fanClubManageSettingsTabProvider(anchorId),
      fanClubMembersControllerProvider(anchorId),
      fanClubLiveRoomPanelProvider(anchorId),
    ])
      container.invalidate(reading);
    // The user may have left during the request. The invalidation above still has to happen then,
    // but the toast needs a screen that is shown.
    if (screen.isShown) MvToast.show(screen, pick('真爱团已开通', 'Fan club opened'), { type: 'success' });
  });
  return (
    <div className={styles.invitation}>
      <p>
        {pick(
          '尚未开通真爱团，开通后可管理团成员与数据',
          'Fan club not opened yet. Open it to manage members and stats.',
        )}
      </p>
      <MvButton
        size="large"
        gradient={mvAccentGradient}
        label={pick('开通真爱团', 'Open Fan Club')}
        loading={isOpening}
        onPressed={() => void open()}
      />
    </div>
  );
}
