import { Generations } from '@/core/async/generations';
import { AsyncValue } from '@/core/state/async-value';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { hasCurrentUserProvider } from '@/shared/account/current-user';
import {
  communityBlockedByMeUserIdsProvider,
  communityRelationBlockChangeBusProvider,
} from '@/shared/community/blocks/community-relation-block-changes';
import { watchViewerId } from '@/shared/community/community-viewer';
import { seedAuthorFollows } from '@/shared/community/follows/community-author-follow-seeds';
import { communityFollowChangeSignalProvider } from '@/shared/community/follows/community-follow-signals';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import {
  communityPostRepositoryProvider,
  POSTS_A_PAGE,
  type SquarePostFeedType,
} from '@/shared/community/posts/community-post-repository';
import { communityRemovedPostProvider } from '@/shared/community/posts/community-removed-post';
import { seedPostSnapshots } from '@/shared/community/reactions/community-target-snapshot-seeds';
import { LONG_AGO, nextMoment } from '@/shared/community/reactions/known-snapshot';

export interface SquarePostFeedState {
  readonly posts: readonly CommunityPost[];
  /** The last page that was read. */
  readonly page: number;
  readonly hasMore: boolean;
  readonly isLoadingMore: boolean;
  /** A guest follows nobody. */
  readonly requiresLogin: boolean;
}

const forGuests: SquarePostFeedState = {
  posts: [],
  page: 1,
  hasMore: false,
  isLoadingMore: false,
  requiresLogin: true,
};

/**
 * One of the square's feeds. It begins with what the device knows; what its posts tell of themselves and their authors
 * goes to everybody who shows them.
 */
export class SquarePostFeedController extends Controller<AsyncValue<SquarePostFeedState>> {
  /** The newest reading of the first page counts. */
  private readonly readings = new Generations();
  /** What the later pages belong to: with another first page they are others. */
  private firstPage: readonly CommunityPost[] = [];
  /** Deleted by the viewer: a page that was asked for before still has them. */
  private readonly removed = new Set<string>();
  private viewerId: string | null = null;

  constructor(private readonly type: SquarePostFeedType) {
    super();
  }

  protected override build(): AsyncValue<SquarePostFeedState> {
    this.viewerId = watchViewerId(this.ref);
    if (this.type === 'following') this.ref.watch(communityFollowChangeSignalProvider);
    this.ref.listen(communityRelationBlockChangeBusProvider, (change) => {
      if (change?.blocked) this.keepOnly(({ authorId }) => authorId.trim() !== change.userId);
    });
    this.ref.listen(communityRemovedPostProvider, (removed) => {
      if (removed) this.removed.add(removed);
      this.keepOnly(({ postId }) => postId !== removed);
    });
    return AsyncValue.loading(this.ref.previous?.data);
  }

  protected override async start(): Promise<void> {
    const { container } = this.ref;
    const reading = this.readings.next();
    await container.future(hasCurrentUserProvider).catch(() => {});
    if (!this.ref.isCurrent) return;
    if (this.isForMembersOnly()) {
      this.state = AsyncValue.data(forGuests);
      return;
    }
    const asked = nextMoment();
    try {
      const versions = container
        .read(communityPostRepositoryProvider)
        .watchFirstPage(this.type, this.viewerId);
      for await (const { posts, isStored } of versions) {
        if (!reading.isCurrent || !this.ref.isCurrent) return;
        this.showFirstPage(posts, isStored ? LONG_AGO : asked);
      }
    } catch (error) {
      if (reading.isCurrent) this.fail(error);
    }
  }

  /** Reads the first page from the service. What is shown stays until it has come, and when it doesn't. */
  async refresh(): Promise<void> {
    if (this.isForMembersOnly()) return;
    const reading = this.readings.next();
    const asked = nextMoment();
    if (!this.state.data) this.state = AsyncValue.loading();
    try {
      const posts = await this.ref.container
        .read(communityPostRepositoryProvider)
        .refreshFirstPage(this.type, this.viewerId);
      if (reading.isCurrent && this.ref.isCurrent) this.showFirstPage(posts, asked);
    } catch (error) {
      // The repository has told the user.
      if (reading.isCurrent) this.fail(error);
    }
  }

  async loadMore(): Promise<void> {
    const shown = this.state.data;
    if (this.state.status !== 'data' || !shown?.hasMore || shown.isLoadingMore) return;
    const { page } = shown;
    const { firstPage } = this;
    const isWanted = () => this.ref.isCurrent && this.firstPage === firstPage;
    const asked = nextMoment();
    this.change({ isLoadingMore: true });
    try {
      const posts = await this.ref.container
        .read(communityPostRepositoryProvider)
        .pageFeed(this.type, page + 1);
      if (!isWanted() || !this.state.data) return;
      this.seed(posts, asked);
      const known = new Set(this.state.data.posts.map(({ postId }) => postId));
      const added = this.wanted(posts).filter(({ postId }) => !known.has(postId));
      this.change({
        posts: [...this.state.data.posts, ...added],
        page: page + 1,
        hasMore: posts.length >= POSTS_A_PAGE,
      });
    } catch {
      // The repository has told the user; the next scroll tries again.
    } finally {
      if (isWanted()) this.change({ isLoadingMore: false });
    }
  }

  /** Posts that are shown stay. */
  private fail(error: unknown): void {
    this.update(({ data }) => (data ? AsyncValue.data(data) : AsyncValue.error(error)));
  }

  private isForMembersOnly(): boolean {
    return this.type === 'following' && this.viewerId === null;
  }

  private showFirstPage(posts: readonly CommunityPost[], moment: number): void {
    this.seed(posts, moment);
    this.firstPage = posts;
    this.state = AsyncValue.data({
      posts: this.wanted(posts),
      page: 1,
      hasMore: posts.length >= POSTS_A_PAGE,
      isLoadingMore: false,
      requiresLogin: false,
    });
  }

  private seed(posts: readonly CommunityPost[], moment: number): void {
    const { container } = this.ref;
    seedPostSnapshots(container, posts, moment);
    seedAuthorFollows(container, posts, { areFollowed: this.type === 'following' });
  }

  private wanted(posts: readonly CommunityPost[]): readonly CommunityPost[] {
    const blocked = this.ref.container.read(communityBlockedByMeUserIdsProvider);
    return posts.filter(({ postId, authorId }) => !this.removed.has(postId) && !blocked.has(authorId.trim()));
  }

  private keepOnly(isWanted: (post: CommunityPost) => boolean): void {
    const posts = this.state.data?.posts ?? [];
    if (!posts.every(isWanted)) this.change({ posts: posts.filter(isWanted) });
  }

  private change(part: Partial<SquarePostFeedState>): void {
    this.update((now) => (now.data ? { ...now, data: { ...now.data, ...part } } : now));
  }
}

export const squarePostFeedControllerProvider = provideControllerFamily(
  'squarePostFeedControllerProvider',
  (type: SquarePostFeedType) => new SquarePostFeedController(type),
  { keep: 'account' },
);
