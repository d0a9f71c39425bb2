import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import type { CommunityPostApi } from '@/core/network/api/community/community-post-api';
import { ApiException } from '@/core/network/api-exception';
import { ServiceCalls } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import { type CacheManager, cacheManagerProvider, type WatchedQuery } from '@/core/storage/cache-manager';
import type { CommunityPost } from './community-post';
import { decodeCommunityPostList, encodeCommunityPostList } from './community-post-codec';

/** Of every page of posts; a shorter one is the last. */
export const POSTS_A_PAGE = 20;

/** Whether the service says that a post is deleted, or no longer for the viewer. */
export const isPostGone = (error: unknown) => error instanceof ApiException && error.code === '404';

/** The square's two feeds. */
export type SquarePostFeedType = 'recommend' | 'following';

const cachedAs: Record<SquarePostFeedType, string> = {
  recommend: 'square:posts:public:v1',
  following: 'square:posts:following:v1',
};
const firstPageKey = (feed: SquarePostFeedType, userId: string | null) =>
  `${cachedAs[feed]}:1:${POSTS_A_PAGE}:${userId?.trim() || 'guest'}`;

function firstPageOf(
  feed: SquarePostFeedType,
  userId: string | null,
  ask: (pageNo: number) => Promise<readonly CommunityPost[]>,
): WatchedQuery<readonly CommunityPost[]> {
  return {
    key: firstPageKey(feed, userId),
    encoder: encodeCommunityPostList,
    decoder: decodeCommunityPostList,
    fetcher: () => ask(1),
  };
}

/** One version of a feed's first page. */
export interface FirstPage {
  readonly posts: readonly CommunityPost[];
  /** The device had it; what the user has done since then isn't in it. */
  readonly isStored: boolean;
}

interface Asking {
  /** Whether the user hears of a failure; unless told otherwise. */
  readonly reportErrors?: boolean;
}

export class CommunityPostRepositoryImpl {
  constructor(
    private readonly api: CommunityPostApi,
    private readonly calls: ServiceCalls,
    private readonly cache: CacheManager,
  ) {}

  pageUserPosts(authorId: string, pageNo: number): Promise<readonly CommunityPost[]> {
    const message = pick('读取用户动态失败，请稍后重试', 'Failed to load the posts, please try again later');
    return this.calls.make({ name: '读取用户动态', message }, () =>
      this.api.pageUserPosts({ authorId, pageNo }),
    );
  }

  pageFollowingPosts(
    pageNo: number,
    { reportErrors = true }: Asking = {},
  ): Promise<readonly CommunityPost[]> {
    const message = pick(
      '读取关注动态失败，请稍后重试',
      'Failed to load posts of those you follow, please try again later',
    );
    return this.calls.make({ name: '读取关注动态流', message: reportErrors ? message : undefined }, () =>
      this.api.pageFollowingPosts({ pageNo }),
    );
  }

  pagePublicPosts(pageNo: number, { reportErrors = true }: Asking = {}): Promise<readonly CommunityPost[]> {
    const message = pick('读取动态失败，请稍后重试', 'Failed to load posts, please try again later');
    return this.calls.make({ name: '读取公开动态流', message: reportErrors ? message : undefined }, () =>
      this.api.pagePublicPosts({ pageNo }),
    );
  }

  /**
   * The first page of a feed as the device knows it, and then the service's, unless the known one is fresh. Fails only
   * when there was nothing to show.
   */
  async *watchFirstPage(feed: SquarePostFeedType, userId: string | null): AsyncGenerator<FirstPage> {
    let isStored = true;
    const ask = (pageNo: number) => {
      isStored = false;
      return this.pageFeed(feed, pageNo, { reportErrors: false });
    };
    const pages = this.cache.watchRefreshIntervalCache(firstPageOf(feed, userId, ask));
    for await (const posts of pages) yield { posts, isStored };
  }

  /** Asks the service for the first page, however fresh the known one is, and keeps it. */
  async refreshFirstPage(feed: SquarePostFeedType, userId: string | null): Promise<readonly CommunityPost[]> {
    let answer: Promise<readonly CommunityPost[]> | null = null;
    const ask = (pageNo: number) => {
      answer = this.pageFeed(feed, pageNo);
      return answer;
    };
    const query = { ...firstPageOf(feed, userId, ask), forceRefresh: true };
    for await (const _ of this.cache.watchRefreshIntervalCache(query));
    return answer ?? [];
  }

  /** Any page of a feed, from the service. */
  pageFeed(feed: SquarePostFeedType, pageNo: number, asking?: Asking): Promise<readonly CommunityPost[]> {
    return feed === 'following'
      ? this.pageFollowingPosts(pageNo, asking)
      : this.pagePublicPosts(pageNo, asking);
  }

  fetchPostDetail(postId: string, { reportErrors = true }: Asking = {}): Promise<CommunityPost> {
    const message = pick('读取动态失败，请稍后重试', 'Failed to load the post, please try again later');
    return this.calls.make(
      {
        name: '读取动态详情',
        isAct: true,
        message: reportErrors ? message : undefined,
        empty: pick('动态详情无有效返回', 'This post can’t be shown'),
      },
      () => this.api.fetchPostDetail({ postId }),
    );
  }

  /** Everybody may see it. The pictures are addresses of uploaded files, in their order. */
  async publishPost(content: string, imageUrls: readonly string[], callNumber: string): Promise<void> {
    await this.calls.make(
      {
        name: '发布动态',
        message: pick('发布动态失败，请稍后重试', 'Failed to publish the post, please try again later'),
        empty: pick('动态发布无有效返回', 'The post was not published'),
      },
      () => this.api.publishPost({ content, imageUrls, callNumber }),
    );
  }

  /** Answers whether the post is gone. */
  async deletePost(postId: string): Promise<boolean> {
    const { status } = await this.calls.make(
      {
        name: '删除动态',
        isAct: true,
        message: pick('删除动态失败，请稍后重试', 'Failed to delete the post, please try again later'),
        empty: pick('动态删除无有效返回', 'The post was not deleted'),
      },
      () => this.api.deletePost({ postId }),
    );
    return status === 'deleted';
  }
}

export const communityPostRepositoryProvider = provide(
  'communityPostRepositoryProvider',
  (ref) =>
    new CommunityPostRepositoryImpl(
      ref.handle(communityApiProvider).post,
      new ServiceCalls(ref),
      ref.handle(cacheManagerProvider),
    ),
  { keep: 'app' },
);

/** Has the next look at a user's feeds ask the service. Never fails. */
export const communityPostFeedFreshnessOperationProvider = provide(
  'communityPostFeedFreshnessOperationProvider',
  (ref) => {
    const cache = ref.handle(cacheManagerProvider);
    return async (userId: string): Promise<void> => {
      try {
        await Promise.all([
          cache.clearCache(firstPageKey('recommend', userId)),
          cache.clearCache(firstPageKey('following', userId)),
        ]);
      } catch (error) {
        Log.w('标记社区动态流缓存过期失败', error);
      }
    };
  },
  { keep: 'app' },
);
