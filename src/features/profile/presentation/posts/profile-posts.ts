/** The posts that profiles show: what somebody has posted, and what the viewer likes. */
import type { ListPage, Watching } from '@/core/state/paged-list';
import { provideControllerFamily } from '@/core/state/provider';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import {
  communityPostRepositoryProvider,
  POSTS_A_PAGE,
} from '@/shared/community/posts/community-post-repository';
import { PostFeed } from '@/shared/community/posts/post-feed';
import { communityLikeRepositoryProvider } from '@/shared/community/reactions/community-like-repository';
import { seedPostSnapshots } from '@/shared/community/reactions/community-target-snapshot-seeds';
import { LONG_AGO } from '@/shared/community/reactions/known-snapshot';
import { type SeenProfile, seenProfilesProvider } from '../../data/seen-profiles';

/** Begins with what was seen last on this profile. */
abstract class ProfilePosts extends PostFeed {
  /** The profile says that one of the two has blocked the other; its posts don't go one by one. */
  protected override readonly hidesBlocked = false;
  protected abstract readonly seenAs: 'posts' | 'likedPosts';

  constructor(protected readonly userId: string) {
    super();
  }

  protected override async *watchFirstPosts({
    forceRefresh,
    onError,
  }: Watching): AsyncGenerator<ListPage<CommunityPost>> {
    // A guest's own profile.
    if (!this.userId) return yield { items: [], hasMore: false };
    const seenProfiles = this.ref.container.read(seenProfilesProvider);
    const reading = this.readPage(1);
    // It may fail before anybody waits for it.
    reading.catch(() => {});
    const seen = forceRefresh ? null : (await seenProfiles.of(this.userId))[this.seenAs];
    if (seen) {
      // Of their authors they say what was true then.
      seedPostSnapshots(this.ref.container, seen, LONG_AGO);
      yield { items: seen, hasMore: seen.length >= POSTS_A_PAGE };
    }
    try {
      const page = await reading;
      yield page;
      const part: Partial<SeenProfile> = { [this.seenAs]: page.items };
      seenProfiles.keep(this.userId, part);
    } catch (error) {
      onError?.(error);
      if (!seen) throw error;
    }
  }
}

class UserPosts extends ProfilePosts {
  protected override readonly failure = '用户动态加载失败';
  protected override readonly seenAs = 'posts';

  protected override readPosts(page: number): Promise<readonly CommunityPost[]> {
    return this.ref.container.read(communityPostRepositoryProvider).pageUserPosts(this.userId, page);
  }
}

class LikedPosts extends ProfilePosts {
  protected override readonly failure = '喜欢内容加载失败';
  protected override readonly seenAs = 'likedPosts';
  protected override readonly isForMembers = true;
  /** After these there are further ones, however many posts of theirs are gone. */
  private readonly fullPages = new Set<number>();

  /** Until a reading has it again. */
  drop(postId: string): void {
    this.changeItems((posts) => posts.filter((post) => post.postId !== postId));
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

export const userPostsProvider = provideControllerFamily(
  'userPostsProvider',
  (userId: string) => new UserPosts(userId),
  { grace: GRACE_MS },
);
export const likedPostsProvider = provideControllerFamily(
  'likedPostsProvider',
  (userId: string) => new LikedPosts(userId),
  { grace: GRACE_MS },
);
