import { Controller, provideController } from '@/core/state/provider';

/** How many posts the viewer has published in this run: a list of their own posts is read again with each. */
class CommunityPublishedPosts extends Controller<number> {
  protected override build(): number {
    return 0;
  }

  add(): void {
    this.update((count) => count + 1);
  }
}

export const communityPublishedPostsProvider = provideController(
  'communityPublishedPostsProvider',
  () => new CommunityPublishedPosts(),
  { keep: 'app' },
);
