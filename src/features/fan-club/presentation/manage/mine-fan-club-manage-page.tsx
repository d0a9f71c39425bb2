/*
 * Frames the club settings tab as a page of its own, with the entry to the level rules in its bar.
 * The anchor id from the route goes to both, and loading is left to the tab.
 */
import { pick } from '@/core/l10n/pick';
import type { PageProps } from '@/router/page-route';
import { LiveFanClubLevelRulesEntryAction } from '@/shared/fan-club/settings/live-fan-club-level-rules-entry-action';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MineAnchorFanClubManageTab } from './mine-anchor-fan-club-manage-tab';

export function MineFanClubManagePage({
  params: { anchorId },
}: Pick<PageProps<{ anchorId: string }>, 'params'>) {
  return (
    <MvAppScaffold
      title={pick('编辑团信息', 'Edit club info')}
      backgroundMode="pureGray"
      actions={<LiveFanClubLevelRulesEntryAction anchorId={anchorId} />}
      body={<MineAnchorFanClubManageTab anchorId={anchorId} />}
    />
  );
}
