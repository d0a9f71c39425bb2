/*
 * Shows the anchor of the current room their own club in a bottom sheet with two pages: one with
 * the club's card, announcement and members, the other with the members alone. Opening it
 * refreshes the panel and the member list, both looked up by the anchor's id, and the card is
 * drawn from the panel. As long as the panel has no overview, a notice stands for waiting or
 * failure; its retry and the news of joins share one way of reading the panel again.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { LiveFanClubAnnouncementRow } from '@/shared/fan-club/cards/live-fan-club-announcement-row';
import { LiveFanClubInfoCard } from '@/shared/fan-club/cards/live-fan-club-info-card';
import { LiveFanClubSectionDividerTitle } from '@/shared/fan-club/cards/live-fan-club-section-divider-title';
import { LiveFanClubSheetNotice } from '@/shared/fan-club/cards/live-fan-club-sheet-notice';
import { LiveFanClubSheetShell } from '@/shared/fan-club/cards/live-fan-club-sheet-shell';
import { showLiveFanClubBottomSheet } from '@/shared/fan-club/cards/show-live-fan-club-bottom-sheet';
import { fanClubLiveRoomPanelProvider } from '@/shared/fan-club/fan-club-live-room-panel';
import { fanClubMembersControllerProvider } from '@/shared/fan-club/fan-club-members';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import { anchorIdOf } from '../../../room/domain/room-facts';
import { useRoom } from '../../../room/state/use-room';
import { LiveFanClubMembersTab } from '../members/live-fan-club-members-tab';
import { useJoins } from '../membership/hear-club-news';
import styles from './live-fan-club-anchor-sheet.module.css';

/** An anchor's own club, while they are live. Ends when it is closed. */
export const showLiveFanClubAnchorSheet = (screen: ScreenContext): Promise<void> =>
  showLiveFanClubBottomSheet(screen, {
    label: pick('真爱团', 'Fan club'),
    content: <LiveFanClubAnchorSheet />,
  });

function LiveFanClubAnchorSheet() {
  const container = useContainer();
  const pages = usePagerController();
  // An empty id stands for a room whose anchor isn't known; it rules out both the loading state
  // and the retry below.
  const anchorId = useRoom(anchorIdOf) ?? '';
  const { status, data: panel } = useWatch(fanClubLiveRoomPanelProvider(anchorId));
  // Runs on mount and again whenever the anchor's id changes, so an id that becomes known late
  // still gets its reads.
  useEffect(() => {
    void container.handle(fanClubLiveRoomPanelProvider(anchorId)).refreshSilently();
    void container.handle(fanClubMembersControllerProvider(anchorId)).refreshSilently();
  }, [container, anchorId]);
  const readAgain = () =>
    void container.handle(fanClubLiveRoomPanelProvider(anchorId)).refreshSilently({ force: true });
  useJoins(readAgain);

  // Missing while there is no panel, but also when a panel comes without an overview; once loading
  // is over, that second case shows the failure text too.
  const club = panel?.overview;
  const failure = anchorId
    ? pick('操作失败，请稍后重试', 'Operation failed, please try again later')
    : pick('直播间信息异常，请稍后重试', 'Room unavailable. Please try again later.');
  // Without an anchor id the status doesn't count, and the notice says at once that the room is
  // unavailable. With an id, the failure is held back as null for as long as the status is
  // loading.
  const isLoading = anchorId !== '' && status === 'loading';
  return (
    <LiveFanClubSheetShell
      ground="grey"
      memberCount={club?.memberCount ?? 0}
      pages={pages}
      notice={
        !club && (
          <LiveFanClubSheetNotice
            failure={isLoading ? null : failure}
            onRetry={anchorId ? readAgain : undefined}
          />
        )
      }
      club={
        <LiveFanClubMembersTab
          anchorId={anchorId}
          header={
            <div className={styles.overview}>
              <LiveFanClubInfoCard
                displayName={club?.clubName ?? ''}
                avatarUrl={club?.anchorAvatarUrl ?? null}
                rank={club?.clubRank ?? 0}
                level={club?.currentLevel ?? 0}
                growth={{ total: club?.totalGrowthValue ?? 0, next: club?.nextLevelGrowthValue ?? null }}
                badgeUrl={club?.badgeThemeUrl ?? null}
              />
              <LiveFanClubAnnouncementRow content={club?.clubNotice ?? null} />
              <LiveFanClubSectionDividerTitle title={pick('团成员', 'Members')} />
            </div>
          }
        />
      }
      members={<LiveFanClubMembersTab anchorId={anchorId} />}
    />
  );
}
