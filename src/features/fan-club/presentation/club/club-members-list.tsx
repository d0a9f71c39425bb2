/*
 * Shows the members of one club as a paged list that can be pulled to refresh. What the caller
 * passes as header goes into the list's own header, above the title with the member count, so both
 * belong to the same scrolling content. Refreshing the list also runs the caller's onRefresh.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import type { FanClubMemberItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { FanClubListEmptyBody } from '@/shared/fan-club/fan-club-list-empty-body';
import { fanClubMembersControllerProvider } from '@/shared/fan-club/fan-club-members';
import { LiveFanClubMemberRow } from '@/shared/fan-club/members/live-fan-club-member-row';
import { MvPagedList } from '@/uikit/data-display/list/mv-paged-list';
import styles from './club-members-list.module.css';

export interface ClubMembersListProps {
  /**
   * Chooses whose member list is read.
   */
  readonly anchorId: string;
  /**
   * Shown in the title as given. It isn't counted from the rows, since a paged list may hold just
   * a part of them.
   */
  readonly memberCount: number;
  /** Above the members, and scrolled away with them. */
  readonly header?: ReactNode;
  /** Reads anew what the header shows, with the members. */
  readonly onRefresh?: () => Promise<unknown>;
}

/**
 * Kept outside the component, so that the rows get the same object on each render.
 */
const noOtherClub = { name: '', color: null };

/** A club's members below what else its page has. */
export function ClubMembersList({ anchorId, memberCount, header, onRefresh }: ClubMembersListProps) {
  return (
    <div className={styles.list}>
      <MvPagedList
        list={fanClubMembersControllerProvider(anchorId)}
        expectedHeight={86}
        canRefresh
        alsoRefresh={onRefresh}
        header={
          <>
            {header}
            <h2 className={styles.title}>{pick(`团成员(${memberCount})`, `Members (${memberCount})`)}</h2>
          </>
        }
        emptyView={<FanClubListEmptyBody message={pick('暂无团成员～', 'No members yet~')} />}
        itemBuilder={(member: FanClubMemberItemDto) => (
          <LiveFanClubMemberRow member={member} roomsClub={noOtherClub} />
        )}
      />
    </div>
  );
}
