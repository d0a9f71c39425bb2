import { Controller, provideController } from '@/core/state/provider';

/** The last post that the viewer has deleted: every list that is open leaves it out. */
class CommunityRemovedPost extends Controller<string | null> {
  protected override build(): string | null {
    return null;
  }

  publish(postId: string): void {
    this.state = postId;
  }
}

export const communityRemovedPostProvider = provideController(
  'communityRemovedPostProvider',
  () => new CommunityRemovedPost(),
  { keep: 'app' },
);
