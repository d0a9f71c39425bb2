/*
 * Gives an anchor two tabs, the club's members and its settings. The pager controller ties things
 * together: its index decides whether the level rules entry is in the bar and when the settings
 * are read anew. The member count is watched from the live room panel provider, the same one that
 * a refresh of the member list renews, so the count follows the refresh.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { fanClubLiveRoomPanelProvider } from '@/shared/fan-club/fan-club-live-room-panel';
import { fanClubManageSettingsTabProvider } from '@/shared/fan-club/fan-club-management';
import { LiveFanClubLevelRulesEntryAction } from '@/shared/fan-club/settings/live-fan-club-level-rules-entry-action';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvTabPages } from '@/uikit/pager/mv-tab-pages';
import { usePagerController, usePagerIndex } from '@/uikit/pager/use-pager-controller';
import { ClubMembersList } from '../club/club-members-list';
import { MineAnchorFanClubManageTab } from './mine-anchor-fan-club-manage-tab';

/**
 * Position of the management tab in the tabs array below. Reordering the tabs means changing this
 * too.
 */
const MANAGE = 1;

/** Where an anchor sees who is in their club, and looks after it. */
export function MineFanClubOwnPage({
  params: { anchorId },
}: Pick<PageProps<{ anchorId: string }>, 'params'>) {
  const container = useContainer();
  const tabs = usePagerController();
  const isManaging = usePagerIndex(tabs) === MANAGE;
  // Stays 0 until the panel has data with an overview. The selector narrows the watch to this one
  // number.
  const memberCount = useWatch(
    fanClubLiveRoomPanelProvider(anchorId),
    ({ data }) => data?.overview?.memberCount ?? 0,
  );
  // Coming to the tab, by a tap or otherwise, discards the settings so that changes made elsewhere
  // show up. Leaving it runs the effect too, but the condition makes that do nothing.
  useEffect(() => {
    if (isManaging) container.invalidate(fanClubManageSettingsTabProvider(anchorId));
  }, [isManaging, container, anchorId]);
  return (
    <MvAppScaffold
      title={pick('真爱团', 'My Fan Clubs')}
      backgroundMode="mallCart"
      actions={isManaging && <LiveFanClubLevelRulesEntryAction anchorId={anchorId} />}
      body={
        <MvTabPages
          controller={tabs}
          type="bar"
          tabs={[
            {
              label: pick('团成员', 'Members'),
              page: (
                <ClubMembersList
                  anchorId={anchorId}
                  memberCount={memberCount}
                  onRefresh={() =>
                    container.handle(fanClubLiveRoomPanelProvider(anchorId)).refreshSilently({ force: true })
                  }
                />
              ),
            },
            { label: pick('管理', 'Manage'), page: <MineAnchorFanClubManageTab anchorId={anchorId} /> },
          ]}
        />
      }
    />
  );
}
