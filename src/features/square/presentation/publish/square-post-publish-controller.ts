import { Controller, provideController } from '@/core/state/provider';
import {
  communityPostFeedFreshnessOperationProvider,
  communityPostRepositoryProvider,
} from '@/shared/community/posts/community-post-repository';
import { currentUserIdProvider } from '@/shared/providers/current-user-id';

/** Sends a new post, one at a time. Its value tells whether one is on its way. */
export class SquarePostPublishController extends Controller<boolean> {
  protected override build(): boolean {
    return false;
  }

  /** Fails as the call does; the user has been told then. The pictures are uploaded, and stay in their order. */
  async publish(content: string, imageUrls: readonly string[]): Promise<void> {
    if (this.state) throw new Error('社区动态正在发布中');
    const { container } = this.ref;
    const viewerId = container.read(currentUserIdProvider)?.trim();
    this.state = true;
    try {
      await container.read(communityPostRepositoryProvider).publishPost(content, imageUrls);
      // Whoever looks at the square next finds the post there.
      if (viewerId) void container.read(communityPostFeedFreshnessOperationProvider)(viewerId);
    } finally {
      this.state = false;
    }
  }
}

export const squarePostPublishControllerProvider = provideController(
  'squarePostPublishControllerProvider',
  () => new SquarePostPublishController(),
);
