/*
 * Lists the members of one anchor's club page by page, and renews the list quietly when somebody
 * joins. The handle and the list on screen use the same provider for the same `anchorId`, so a
 * refresh through one shows in the other. The club of the room is watched here once and handed to
 * each row.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import type { FanClubMemberItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { useHandle } from '@/core/state/react-binding';
import { FanClubListEmptyBody } from '@/shared/fan-club/fan-club-list-empty-body';
import { fanClubMembersControllerProvider } from '@/shared/fan-club/fan-club-members';
import { LiveFanClubMemberRow } from '@/shared/fan-club/members/live-fan-club-member-row';
import { MvPagedList } from '@/uikit/data-display/list/mv-paged-list';
import { roomsClubProvider } from '../../../room/state/rooms-club';
import { useInVisit } from '../../../room/visit/use-visit';
import { useJoins } from '../membership/hear-club-news';
import styles from './live-fan-club-members-tab.module.css';

export interface LiveFanClubMembersTabProps {
  readonly anchorId: string;
  /** Before the first of them, and scrolled away with them. */
  readonly header?: ReactNode;
}

/** All members of an anchor's club, the closest first. */
export function LiveFanClubMembersTab({ anchorId, header }: LiveFanClubMembersTabProps) {
  const members = useHandle(fanClubMembersControllerProvider(anchorId));
  const roomsClub = useInVisit(roomsClubProvider, (club) => club);
  useJoins(() => {
    // Read when the news comes, not when the tab was drawn: a list on page 2, one with a keyword
    // or one that is loading more is left alone.
    const { page, isLoadingMore } = members.state;
    // Whoever has scrolled on or searches keeps their place.
    if (page === 1 && !members.keyword && !isLoadingMore) void members.refreshSilently();
  });
  return (
    <div className={styles.tab}>
      <MvPagedList
        list={fanClubMembersControllerProvider(anchorId)}
        expectedHeight={86}
        header={header}
        emptyView={<FanClubListEmptyBody message={pick('暂无团成员～', 'No members yet~')} />}
        itemBuilder={(member: FanClubMemberItemDto) => (
          <LiveFanClubMemberRow member={member} roomsClub={roomsClub} />
        )}
      />
    </div>
  );
}
