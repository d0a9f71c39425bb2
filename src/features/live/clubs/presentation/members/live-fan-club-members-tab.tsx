import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import type { FanClubMemberItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { FanClubListEmptyBody } from '@/shared/fan-club/fan-club-list-empty-body';
import { MvListView } from '@/uikit/data-display/list/mv-list-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { useRoom } from '../../../room/state/use-room';
import { fanClubMembersControllerProvider } from '../../data/fan-club-members';
import { useJoins } from '../membership/hear-club-news';
import { LiveFanClubMemberRow } from './live-fan-club-member-row';
import styles from './live-fan-club-members-tab.module.css';

export interface LiveFanClubMembersTabProps {
  readonly anchorId: string;
  /** Before the first of them, and scrolled away with them. */
  readonly header?: ReactNode;
}

/** All members of an anchor's club, the closest first. */
export function LiveFanClubMembersTab({ anchorId, header }: LiveFanClubMembersTabProps) {
  const members = useHandle(fanClubMembersControllerProvider(anchorId));
  const { status, data } = useWatch(fanClubMembersControllerProvider(anchorId));
  const roomsClub = useRoom(({ info }) => ({
    name: info?.clubName?.trim() ?? '',
    color: info?.themeColor ?? null,
  }));
  useJoins(() => {
    const now = members.state.data;
    // Whoever has scrolled on or searches keeps their place.
    if (now?.page === 1 && !now.keyword && !now.isLoadingMore) void members.refreshSilently();
  });
  return (
    <div className={styles.tab}>
      <MvListView
        items={data?.members ?? []}
        hasMore={data?.hasMore ?? false}
        loading={status === 'loading'}
        expectedHeight={86}
        header={header}
        emptyView={
          status === 'error' ? (
            <MvStateView
              state="error"
              size="compact"
              message={pick('操作失败，请稍后重试', 'Operation failed, please try again later')}
              onAction={() => members.search('').catch(() => {})}
            />
          ) : (
            <FanClubListEmptyBody message={pick('暂无团成员～', 'No members yet~')} />
          )
        }
        onLoadMore={() => members.loadMore().catch(() => {})}
        itemBuilder={(member: FanClubMemberItemDto) => (
          <LiveFanClubMemberRow member={member} roomsClub={roomsClub} />
        )}
      />
    </div>
  );
}
