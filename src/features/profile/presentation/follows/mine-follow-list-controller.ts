/*
 * Loads the people of one follow list page by page, for the user and list type in its key.
 * PagedList drives it: build starts it, readPage fetches a page and keyOf tells the rows apart.
 * For the viewer's own 'following' and 'followers' lists the ids of friends are fetched beside the
 * first page, and matching rows are turned into 'mutual' before they are handed on.
 */
import { type ListPage, PagedList, type PagedListState } from '@/core/state/paged-list';
import { provideControllerFamily } from '@/core/state/provider';
import { currentStayProvider } from '@/shared/account/current-stay';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { CommunityFollowListItem } from '@/shared/community/follows/community-follow-list-item';
import { communityFollowRepositoryProvider } from '@/shared/community/follows/community-follow-repository';
import type { MineFollowListType } from '../../domain/relation-look';

export interface MineFollowListKey {
  readonly type: MineFollowListType;
  readonly userId: string;
}

const A_PAGE = 20;

/** Whom somebody follows, who follows them, or both. */
export class MineFollowListController extends PagedList<CommunityFollowListItem> {
  protected override readonly failure = '关注列表加载失败';

  constructor(private readonly key: MineFollowListKey) {
    super();
  }

  /**
   * Watching the stay ties the rows to the signed-in viewer: when the stay changes, the list is
   * built again and no old relation is kept.
   */
  protected override build(): PagedListState<CommunityFollowListItem> {
    // It says what each of them is to the viewer.
    this.ref.watch(currentStayProvider);
    return super.build();
  }

  protected override async readPage(pageNo: number): Promise<ListPage<CommunityFollowListItem>> {
    const { type, userId } = this.key;
    // Without a user id there is nobody to ask about, so the list ends empty and no request is
    // sent.
    if (!userId) return { items: [], hasMore: false };
    const ask = { userId, pageNo, pageSize: A_PAGE };
    const people = this.ref.container.read(communityFollowRepositoryProvider);
    // Both requests run side by side, so the friends add no second wait. A failure of the page
    // itself fails the read.
    const [items, friends] = await Promise.all([
      type === 'following'
        ? people.pageFollowing(ask)
        : type === 'followers'
          ? people.pageFollowers(ask)
          : people.pageMutual(ask),
      this.friends(pageNo),
    ]);
    // A copy with the new status replaces the row, and the item from the repository stays as it
    // was. A full page of 20 promises more, 19 end the list; with exactly 40 people a third, empty
    // page ends it.
    return {
      items: items.map((item) => (friends.has(item.userId) ? { ...item, status: 'mutual' } : item)),
      hasMore: items.length >= A_PAGE,
    };
  }

  protected override keyOf = ({ userId }: CommunityFollowListItem) => userId;

  /** Neither a list of whom one follows nor one of fans says who does both. Only the viewer's own rows show that. */
  private async friends(pageNo: number): Promise<ReadonlySet<string>> {
    const { type, userId } = this.key;
    const { container } = this.ref;
    // A 'mutual' list needs no such lookup, and the lists of other users skip it. If the lookup
    // fails below, an empty set lets the people still appear, with the status the list gave them.
    if (type === 'mutual' || pageNo > 1 || userId !== container.read(currentUserIdProvider)) return new Set();
    return container
      .read(communityFollowRepositoryProvider)
      .friendIds(userId)
      .catch(() => new Set());
  }
}

export const mineFollowListControllerProvider = provideControllerFamily(
  'mineFollowListControllerProvider',
  (key: MineFollowListKey) => new MineFollowListController(key),
);
