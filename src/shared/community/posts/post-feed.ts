import { type ListPage, PagedList, type PagedListState, type Watching } from '@/core/state/paged-list';
import { hasCurrentUserProvider } from '@/shared/account/current-user';
import {
  communityBlockedByMeUserIdsProvider,
  communityRelationBlockChangeBusProvider,
} from '../blocks/community-relation-block-changes';
import { watchViewerId } from '../community-viewer';
import { seedAuthorFollows } from '../follows/community-author-follow-seeds';
import { nextMoment } from '../moments';
import { seedPostSnapshots } from '../reactions/community-target-snapshot-seeds';
import type { CommunityPost } from './community-post';
import { POSTS_A_PAGE } from './community-post-repository';
import { communityRemovedPostProvider } from './community-removed-post';

/**
 * A feed of posts: everybody's, somebody's, or those that somebody likes. What its posts tell of themselves and their
 * authors goes to everybody who shows them, and what the viewer deletes leaves it at once.
 *
 *     class UserPosts extends PostFeed {
 *       protected override readonly failure = '用户动态加载失败';
 *       protected override readPosts = (page: number) => this.repository.pageUserPosts(this.userId, page);
 *     }
 */
export abstract class PostFeed extends PagedList<CommunityPost> {
  /** A guest has no such posts: nobody is asked, and the feed is empty. */
  protected readonly isForMembers: boolean = false;
  /** Whom the viewer blocks goes from the feed. The posts of one person's own page stay. */
  protected readonly hidesBlocked: boolean = true;
  /** All authors are followed by the viewer, whatever the posts say. */
  protected readonly areAuthorsFollowed: boolean = false;
  protected viewerId: string | null = null;
  /** A page that was asked for before still has them. */
  private readonly removed = new Set<string>();

  protected abstract readPosts(page: number): Promise<readonly CommunityPost[]>;

  protected override build(): PagedListState<CommunityPost> {
    this.viewerId = watchViewerId(this.ref);
    this.ref.listen(communityRelationBlockChangeBusProvider, (change) => {
      if (!change?.blocked || !this.hidesBlocked) return;
      // The set of whom the viewer has blocked doesn't have them yet.
      this.changeItems((posts) => posts.filter(({ authorId }) => authorId.trim() !== change.userId));
    });
    this.ref.listen(communityRemovedPostProvider, (postId) => postId && this.remove(postId));
    return super.build();
  }

  protected override async start(): Promise<void> {
    await this.ref.container.future(hasCurrentUserProvider).catch(() => {});
    if (this.ref.isCurrent) super.start();
  }

  /** It stays away, also when a page that is still on its way has it. */
  remove(postId: string): void {
    this.removed.add(postId);
    this.keepWanted();
  }

  protected override async *watchFirstPage(how: Watching): AsyncGenerator<ListPage<CommunityPost>> {
    if (this.isForMembers && this.viewerId === null) yield { items: [], hasMore: false };
    else yield* this.watchFirstPosts(how);
  }

  /** For a feed of which the device keeps the first page. */
  protected async *watchFirstPosts(_how: Watching): AsyncGenerator<ListPage<CommunityPost>> {
    yield await this.readPage(1);
  }

  protected override async readPage(page: number): Promise<ListPage<CommunityPost>> {
    const asked = nextMoment();
    return this.pageOf(await this.readPosts(page), asked);
  }

  protected override keyOf = ({ postId }: CommunityPost) => postId;

  /** `moment` says when the posts were asked for: what the viewer has done since then isn't in them. */
  protected pageOf(posts: readonly CommunityPost[], moment: number): ListPage<CommunityPost> {
    const { container, isCurrent } = this.ref;
    if (isCurrent) {
      seedPostSnapshots(container, posts, moment);
      seedAuthorFollows(container, posts, moment, { areFollowed: this.areAuthorsFollowed });
    }
    return { items: this.wanted(posts), hasMore: posts.length >= POSTS_A_PAGE };
  }

  private keepWanted(): void {
    const { items } = this.state;
    const wanted = this.wanted(items);
    if (wanted.length < items.length) this.changeItems(() => wanted);
  }

  private wanted(posts: readonly CommunityPost[]): readonly CommunityPost[] {
    const blocked = this.ref.container.read(communityBlockedByMeUserIdsProvider);
    const isHidden = (authorId: string) => this.hidesBlocked && blocked.has(authorId.trim());
    return posts.filter(({ postId, authorId }) => !this.removed.has(postId) && !isHidden(authorId));
  }
}
