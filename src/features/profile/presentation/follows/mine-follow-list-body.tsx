/*
 * Shows one follow list of one user as a paged, refreshable list of people. The type and user id
 * pick the controller that loads the rows, and on the viewer's own lists a row also gets a
 * relation button. That button reports back here after a tap, which can make the whole list load
 * again.
 */
import { useCallback } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import type { CommunityFollowListItem } from '@/shared/community/follows/community-follow-list-item';
import { MvPagedList } from '@/uikit/data-display/list/mv-paged-list';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import type { MineFollowListType } from '../../domain/relation-look';
import { mineFollowListControllerProvider } from './mine-follow-list-controller';
import { MineFollowListItemTile } from './mine-follow-list-item-tile';
import { MineFollowRelationButton } from './mine-follow-relation-button';

export interface MineFollowListBodyProps {
  readonly type: MineFollowListType;
  readonly userId: string;
  /** On the viewer's own lists people can be followed and left. */
  readonly isOwn: boolean;
}

/**
 * Functions rather than strings, so that pick chooses the language when the text is shown and not
 * once when the module loads.
 */
const nothing: Record<MineFollowListType, () => string> = {
  mutual: () => pick('还没有互关的人', 'No mutual followers yet'),
  following: () => pick('还没有关注的人', 'No following yet'),
  followers: () => pick('还没有粉丝', 'No fans yet'),
};

export function MineFollowListBody({ type, userId, isOwn }: MineFollowListBodyProps) {
  const list = mineFollowListControllerProvider({ type, userId });
  const people = useHandle(list);
  // Following back a fan normally ends as 'mutual', and the row can stay. Ending as plain
  // 'following' means the fan no longer follows the viewer, so the list is loaded anew to drop the
  // row. In the other lists a change of status leaves the rows alone until the next load.
  const row = useCallback(
    (person: CommunityFollowListItem) => (
      <MineFollowListItemTile person={person}>
        {isOwn && (
          <MineFollowRelationButton
            list={type}
            person={person}
            // A fan who has left meanwhile is no friend, and not in this list any more.
            onChanged={(status) => type === 'followers' && status === 'following' && void people.load(true)}
          />
        )}
      </MineFollowListItemTile>
    ),
    [type, isOwn, people],
  );
  return (
    <MvPagedList
      list={list}
      canRefresh
      itemBuilder={row}
      itemKey={({ userId: id }) => id}
      expectedHeight={64}
      emptyView={<EmptyView message={nothing[type]()} />}
      failedMessage={pick('列表加载失败', 'Failed to load list')}
      endText={pick('没有更多了', 'No more')}
    />
  );
}
