/*
 * Gives the shared post feed what differs between the square's two feeds: where the first page and
 * the later ones come from, whether it is for members, and when it reloads by itself. The class
 * overrides parts of `PostFeed` and reads through the post repository; each first page is handed
 * on together with the moment its knowledge dates from.
 */
import type { ListPage, PagedListState, Watching } from '@/core/state/paged-list';
import { provideControllerFamily } from '@/core/state/provider';
import { communityFollowChangeSignalProvider } from '@/shared/community/follows/community-follow-signals';
import { LONG_AGO, nextMoment } from '@/shared/community/moments';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import {
  communityPostRepositoryProvider,
  type SquarePostFeedType,
} from '@/shared/community/posts/community-post-repository';
import { PostFeed } from '@/shared/community/posts/post-feed';

/** One of the square's feeds: everybody's posts, or those of whom the viewer follows. */
export class SquarePostFeedController extends PostFeed {
  protected override readonly failure = '广场动态加载失败';
  protected override readonly isForMembers: boolean;
  protected override readonly areAuthorsFollowed: boolean;

  constructor(private readonly type: SquarePostFeedType) {
    super();
    this.isForMembers = type === 'following';
    this.areAuthorsFollowed = type === 'following';
  }

  protected override build(): PagedListState<CommunityPost> {
    // A follow or unfollow changes whose posts belong in this feed; the recommended one does not
    // depend on it.
    if (this.type === 'following')
      this.ref.listen(communityFollowChangeSignalProvider, () => void this.load());
    return super.build();
  }

  protected override async *watchFirstPosts({
    forceRefresh,
  }: Watching): AsyncGenerator<ListPage<CommunityPost>> {
    const { type, viewerId, repository } = this;
    // Taken before the service is asked, since a like made while the answer travels is newer than
    // what the answer says.
    const asked = nextMoment();
    if (forceRefresh) {
      // What is shown stays until the newest posts are there.
      yield this.pageOf(await repository.refreshFirstPage(type, viewerId), asked);
      return;
    }
    // Stored posts are dated long ago, so that fresher knowledge can win over theirs.
    for await (const { posts, isStored } of repository.watchFirstPage(type, viewerId))
      yield this.pageOf(posts, isStored ? LONG_AGO : asked);
  }

  protected override readPosts(page: number): Promise<readonly CommunityPost[]> {
    return this.repository.pageFeed(this.type, page);
  }

  private get repository() {
    return this.ref.container.read(communityPostRepositoryProvider);
  }
}

/**
 * One controller for each type, so the two tabs have separate lists and pages.
 */
export const squarePostFeedControllerProvider = provideControllerFamily(
  'squarePostFeedControllerProvider',
  (type: SquarePostFeedType) => new SquarePostFeedController(type),
  { keep: 'account' },
);
