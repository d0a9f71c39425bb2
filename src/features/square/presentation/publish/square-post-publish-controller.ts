import { clock } from '@/core/async/clock';
import { randomHex } from '@/core/crypto/random-hex';
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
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
  /** The next try is the same call: the first may still be on its way. */
  readonly callNumber: string;
}

/** Whoever sends the same later than this wants to say it again. */
const TRIES_AGAIN_MS = 3_600_000;
/** How far the device's clock may be from the service's. */
const CLOCKS_DIFFER_MS = 300_000;

/** Sends a new post, one at a time. Its value tells whether one is on its way. */
export class SquarePostPublishController extends Controller<boolean> {
  /** The last one whose answer never came: it may be out all the same. */
  private lost: SentPost | null = null;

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
      const sending = { sentAt: clock.now(), callNumber: randomHex(16) };
      await this.sendOnce(viewerId, { content: entered.trim(), imageUrls, ...sending });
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

  /**
   * The service publishes whatever comes, also what it has published before. So a post whose answer was lost is looked for
   * at once, and again before it is sent anew; without the network nobody knows, and it must wait.
   */
  private async sendOnce(viewerId: string, post: SentPost): Promise<void> {
    const { lost } = this;
    const first = lost && isSame(lost, post) && post.sentAt - lost.sentAt < TRIES_AGAIN_MS ? lost : null;
    if (!first || !(await this.isOut(viewerId, first))) {
      // Whoever has signed in meanwhile has written nothing.
      if (!this.ref.isCurrent) throw NetworkException.cancelled();
      const { callNumber } = first ?? post;
      try {
        await this.posts.publishPost(post.content, post.imageUrls, callNumber);
      } catch (error) {
        if (!(error instanceof NetworkException)) throw error;
        this.lost = first ?? post;
        if (!(await this.isOut(viewerId, this.lost).catch(() => false))) throw error;
      }
    }
    this.lost = null;
  }

  private async isOut(viewerId: string, post: SentPost): Promise<boolean> {
    if (!viewerId) return false;
    try {
      return (await this.posts.pageUserPosts(viewerId, 1)).some((found) => cameOf(post, found));
    } catch (error) {
      if (error instanceof NetworkException) throw error;
      // Whoever may not look may still publish.
      return false;
    }
  }

  private get posts() {
    return this.ref.container.read(communityPostRepositoryProvider);
  }
}

const isSame = (one: SentPost, other: SentPost) =>
  one.content === other.content && one.imageUrls.join('\n') === other.imageUrls.join('\n');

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
