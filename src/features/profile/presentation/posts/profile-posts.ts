/** The posts that profiles show: what somebody has posted, and what the viewer likes. */
import type { ListPage, PagedListState, Watching } from '@/core/state/paged-list';
import { provideControllerFamily } from '@/core/state/provider';
import { LONG_AGO } from '@/shared/community/moments';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import {
  communityPostRepositoryProvider,
  POSTS_A_PAGE,
} from '@/shared/community/posts/community-post-repository';
import { communityPublishedPostsProvider } from '@/shared/community/posts/community-published-posts';
import { PostFeed } from '@/shared/community/posts/post-feed';
import { communityLikeRepositoryProvider } from '@/shared/community/reactions/community-like-repository';
import { seedPostSnapshots } from '@/shared/community/reactions/community-target-snapshot-seeds';
import { type SeenProfile, seenProfilesProvider } from '../../data/seen-profiles';

/** Begins with what was seen last on this profile. */
abstract class ProfilePosts extends PostFeed {
  /** The profile says that one of the two has blocked the other; its posts don't go one by one. */
  protected override readonly hidesBlocked = false;
  protected abstract readonly seenAs: 'posts' | 'likedPosts';

  constructor(protected readonly userId: string) {
    super();
  }

  override remove(postId: string): void {
    const { length } = this.state.items;
    super.remove(postId);
    if (this.state.items.length < length) this.keep(this.state.items.slice(0, POSTS_A_PAGE));
  }

  protected override async *watchFirstPosts({
    forceRefresh,
    onError,
  }: Watching): AsyncGenerator<ListPage<CommunityPost>> {
    // A guest's own profile.
    if (!this.userId) return yield { items: [], hasMore: false };
    const reading = this.readPage(1);
    const known = this.ref.container.read(seenProfilesProvider).of(this.userId);
    const seen = forceRefresh ? null : (await known)[this.seenAs];
    if (seen) {
      // Of their authors they say what was true then.
      seedPostSnapshots(this.ref.container, seen, LONG_AGO);
      yield { items: seen, hasMore: seen.length >= POSTS_A_PAGE };
    }
    try {
      const page = await reading;
      yield page;
      this.keep(page.items);
    } catch (error) {
      onError?.(error);
      if (!seen) throw error;
    }
  }

  protected keep(posts: readonly CommunityPost[]): void {
    const part: Partial<SeenProfile> = { [this.seenAs]: posts };
    this.ref.container.read(seenProfilesProvider).keep(this.userId, part);
  }
}

class MineDynamicFeedController extends ProfilePosts {
  protected override readonly failure = '用户动态加载失败';
  protected override readonly seenAs = 'posts';

  protected override build(): PagedListState<CommunityPost> {
    this.ref.listen(communityPublishedPostsProvider, () => {
      if (this.userId === this.viewerId) void this.load(true);
    });
    return super.build();
  }

  protected override readPosts(page: number): Promise<readonly CommunityPost[]> {
    return this.ref.container.read(communityPostRepositoryProvider).pageUserPosts(this.userId, page);
  }
}

class MineLikesFeedController extends ProfilePosts {
  protected override readonly failure = '喜欢内容加载失败';
  protected override readonly seenAs = 'likedPosts';
  protected override readonly isForMembers = true;
  /** After these there are further ones, however many posts of theirs are gone. */
  private readonly fullPages = new Set<number>();

  /** Until a reading has it again. */
  removePostLocally(postId: string): void {
    this.changeItems((posts) => posts.filter((post) => post.postId !== postId));
    this.keep(this.state.items.slice(0, POSTS_A_PAGE));
  }

  protected override async readPosts(page: number): Promise<readonly CommunityPost[]> {
    const read = await this.ref.container.read(communityLikeRepositoryProvider).pageMyLikedPosts(page);
    if (read.hasMore) this.fullPages.add(page);
    else this.fullPages.delete(page);
    return read.posts;
  }

  protected override async readPage(page: number): Promise<ListPage<CommunityPost>> {
    const { items } = await super.readPage(page);
    return { items, hasMore: this.fullPages.has(page) };
  }
}

/** A profile that is opened again soon shows the same posts. */
const GRACE_MS = 5 * 60_000;

export const mineDynamicFeedControllerProvider = provideControllerFamily(
  'mineDynamicFeedControllerProvider',
  (userId: string) => new MineDynamicFeedController(userId),
  { grace: GRACE_MS },
);
export const mineLikesFeedControllerProvider = provideControllerFamily(
  'mineLikesFeedControllerProvider',
  (userId: string) => new MineLikesFeedController(userId),
  { grace: GRACE_MS },
);
