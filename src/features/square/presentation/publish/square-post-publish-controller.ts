import { clock } from '@/core/async/clock';
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { UnansweredCalls } from '@/core/network/api/unanswered-calls';
import { NetworkException } from '@/core/network/network-exception';
import { Controller, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import {
  communityPostFeedFreshnessOperationProvider,
  communityPostRepositoryProvider,
} from '@/shared/community/posts/community-post-repository';
import { communityPublishedPostsProvider } from '@/shared/community/posts/community-published-posts';

interface SentPost {
  readonly content: string;
  readonly imageUrls: readonly string[];
  readonly sentAt: number;
}

/** Whoever sends the same later than this wants to say it again. */
const TRIES_AGAIN_MS = 3_600_000;
/** How far the device's clock may be from the service's. */
const CLOCKS_DIFFER_MS = 300_000;

/** Sends a new post, one at a time. Its value tells whether one is on its way. */
export class SquarePostPublishController extends Controller<boolean> {
  private readonly unanswered = new UnansweredCalls(TRIES_AGAIN_MS);

  protected override build(): boolean {
    return false;
  }

  /** Fails as the call does; the user has been told then. The pictures are uploaded, and stay in their order. */
  async publish(entered: string, imageUrls: readonly string[]): Promise<void> {
    if (this.state) throw new Error('社区动态正在发布中');
    const { container } = this.ref;
    const viewerId = container.read(currentUserIdProvider)?.trim() ?? '';
    this.state = true;
    try {
      const post = { content: entered.trim(), imageUrls };
      const sentAt = clock.now();
      // The service may publish whatever comes, also what it has published before.
      await this.unanswered.make(
        post,
        (callNumber) => this.posts.publishPost(post.content, imageUrls, callNumber),
        () => this.isOut(viewerId, { ...post, sentAt }),
      );
      // Whoever looks at the square next finds the post there.
      if (viewerId) void container.read(communityPostFeedFreshnessOperationProvider)(viewerId);
      container.handle(communityPublishedPostsProvider).add();
    } catch (error) {
      // Of a lost line the app says no more than that the network is gone, if it is.
      if (error instanceof NetworkException && this.ref.isCurrent)
        container
          .handle(globalErrorProvider)
          .reportError(
            pick('发布动态失败，请稍后重试', 'Failed to publish the post, please try again later'),
          );
      throw error;
    } finally {
      this.state = false;
    }
  }

  private async isOut(viewerId: string, post: SentPost): Promise<boolean> {
    if (!viewerId) return false;
    let posts: readonly CommunityPost[] = [];
    try {
      posts = await this.posts.pageUserPosts(viewerId, 1);
    } catch (error) {
      // Whoever may not look may still publish.
      if (error instanceof NetworkException) throw error;
    }
    // Whoever has signed in meanwhile has written nothing.
    if (!this.ref.isCurrent) throw NetworkException.cancelled();
    return posts.some((found) => cameOf(post, found));
  }

  private get posts() {
    return this.ref.container.read(communityPostRepositoryProvider);
  }
}

function cameOf({ content, imageUrls, sentAt }: SentPost, post: CommunityPost): boolean {
  const isAlike =
    post.content.trim() === content &&
    post.mediaList.length === imageUrls.length &&
    // An uploaded picture may have come back with the address of a host before its path.
    post.mediaList.every(({ url }, at) => url.endsWith(imageUrls[at] ?? ''));
  // People say "good morning" every day, but each picture is uploaded once.
  const isNew = post.createdAt !== null && post.createdAt.getTime() >= sentAt - CLOCKS_DIFFER_MS;
  return isAlike && (imageUrls.length > 0 || isNew);
}

/** Kept when its page closes: the same pictures may be sent from the next one. */
export const squarePostPublishControllerProvider = provideController(
  'squarePostPublishControllerProvider',
  () => new SquarePostPublishController(),
  { keep: 'account' },
);
