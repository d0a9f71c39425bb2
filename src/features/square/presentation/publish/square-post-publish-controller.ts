import { clock } from '@/core/async/clock';
import { NetworkException } from '@/core/network/network-exception';
import { Controller, provideController } from '@/core/state/provider';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import {
  communityPostFeedFreshnessOperationProvider,
  communityPostRepositoryProvider,
} from '@/shared/community/posts/community-post-repository';
import { currentUserIdProvider } from '@/shared/providers/current-user-id';

/** A try whose answer never came: the post may be out all the same. */
interface LostPost {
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
  private lost: LostPost | null = null;

  protected override build(): boolean {
    return false;
  }

  /** Fails as the call does; the user has been told then. The pictures are uploaded, and stay in their order. */
  async publish(entered: string, imageUrls: readonly string[]): Promise<void> {
    if (this.state) throw new Error('社区动态正在发布中');
    const { container } = this.ref;
    const viewerId = container.read(currentUserIdProvider)?.trim();
    const post = { content: entered.trim(), imageUrls, sentAt: clock.now() };
    this.state = true;
    try {
      // The service publishes whatever comes, also what it has published before.
      if (!viewerId || !(await this.isOutAlready(viewerId, post)))
        await container.read(communityPostRepositoryProvider).publishPost(post.content, imageUrls);
      this.lost = null;
      // Whoever looks at the square next finds the post there.
      if (viewerId) void container.read(communityPostFeedFreshnessOperationProvider)(viewerId);
    } catch (error) {
      if (error instanceof NetworkException && !isSame(this.lost, post)) this.lost = post;
      throw error;
    } finally {
      this.state = false;
    }
  }

  /** Looks for a post that is sent again among the user's newest. Without the network nobody knows, and it must wait. */
  private async isOutAlready(viewerId: string, post: LostPost): Promise<boolean> {
    const { lost } = this;
    if (!lost || !isSame(lost, post) || post.sentAt - lost.sentAt > TRIES_AGAIN_MS) return false;
    try {
      const newest = await this.ref.container
        .read(communityPostRepositoryProvider)
        .pageUserPosts(viewerId, 1);
      return newest.some((found) => cameOf(lost, found));
    } catch (error) {
      if (error instanceof NetworkException) throw error;
      return false;
    }
  }
}

const isSame = (lost: LostPost | null, { content, imageUrls }: LostPost) =>
  lost?.content === content && lost.imageUrls.join('\n') === imageUrls.join('\n');

function cameOf({ content, imageUrls, sentAt }: LostPost, post: CommunityPost): boolean {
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
