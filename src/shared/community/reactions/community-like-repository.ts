import { pick } from '@/core/l10n/pick';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import type { CommunityLikeApi, CommunityLikeStatus } from '@/core/network/api/community/community-like-api';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { ServiceCalls } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import { type CommunityPost, withLikeState } from '../posts/community-post';
import { POSTS_A_PAGE } from '../posts/community-post-repository';

export class CommunityLikeRepositoryImpl {
  constructor(
    private readonly api: CommunityLikeApi,
    private readonly calls: ServiceCalls,
  ) {}

  /** `status` is what shall be, so that a like which is sent twice stays one. */
  operateLike(target: CommunityTarget, status: CommunityLikeStatus) {
    return this.calls.make(
      {
        name: '社区点赞',
        isAct: true,
        message: pick('点赞失败，请稍后重试', 'The like didn’t go through, please try again later'),
        empty: pick('点赞操作无有效返回', 'The like didn’t go through'),
      },
      () => this.api.operateLike({ target, status }),
    );
  }

  /** The posts that the viewer has liked and that are still there: a page that isn't the last may hold fewer than others. */
  async pageMyLikedPosts(pageNo: number): Promise<{ posts: readonly CommunityPost[]; hasMore: boolean }> {
    const message = pick(
      '读取喜欢内容失败，请稍后重试',
      'Failed to load liked posts, please try again later',
    );
    const items = await this.calls.make({ name: '读取我的点赞', message }, () =>
      this.api.pageMyLikes({ pageNo }),
    );
    const posts = items.flatMap(({ post }) => {
      if (!post) return [];
      return post.liked ? post : withLikeState(post, true, post.likeCount);
    });
    return { posts, hasMore: items.length >= POSTS_A_PAGE };
  }
}

export const communityLikeRepositoryProvider = provide(
  'communityLikeRepositoryProvider',
  (ref) => new CommunityLikeRepositoryImpl(ref.handle(communityApiProvider).like, new ServiceCalls(ref)),
  { keep: 'app' },
);
