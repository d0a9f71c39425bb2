/**
 * For tests: a community that lives in memory. Its answers take their time, in any order, and some never do what they
 * were asked for.
 */
import { sleep } from '@/core/async/sleep';
import type { CommunityApi } from '@/core/network/api/community/community-api';
import { CommunityCommentDto } from '@/core/network/api/community/community-comment-dto';
import { CommunityPostDto } from '@/core/network/api/community/community-post-dto';
import { type CommunityTarget, communityTargetCodes } from '@/core/network/api/community/community-target';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';

/**
 * One comment as the community keeps it. A rootId of '0' marks a comment directly under the
 * target; a reply carries the id of the comment it belongs to, and the target as well, so both are
 * found by targetId.
 */
interface MadeUpComment {
  readonly id: string;
  readonly target: CommunityTarget;
  readonly rootId: string;
  readonly writer: string;
  readonly content: string;
}

/**
 * The maps, the follows and the comments are the single truth. Every object that api() hands out
 * reads and changes these same fields, so two phones see each other's changes at once. The public
 * methods act without delay and without a record in calls, which suits setting a scene or acting
 * for somebody else.
 */
export class MadeUpCommunity {
  /**
   * Keyed by bare id, for posts and comments alike; the kind of target isn't looked at. An id must
   * therefore not serve both a post and a comment.
   */
  readonly likes = new Map<string, Set<string>>();
  readonly favorites = new Map<string, Set<string>>();
  /** Who follows whom, as "anna>ben". */
  readonly follows = new Set<string>();
  comments: MadeUpComment[] = [];
  /** Each call that has reached the service, by its name. */
  readonly calls: string[] = [];
  /** Answers how long a call takes, or throws what becomes of it. */
  onCall: (name: string) => number = () => 0;
  /** The next call of this name is carried out, and its answer gets lost. */
  losesAnswerTo: string | null = null;
  /**
   * Raised before use, so the first comment is '1001'. Posts numbered from 1 stay clear of that as
   * long as there are no more than 1000.
   */
  private ids = 1000;
  /** What came of each publishing, by its call's number. */
  private readonly published = new Map<string, object>();

  constructor(
    readonly posts: readonly { readonly id: string; readonly authorId: string }[],
    /** Who is signed in. */
    public viewer: string,
  ) {}

  /**
   * Liking twice counts once, since the people are a set.
   */
  like(postId: string, who: string): void {
    peopleOf(this.likes, postId).add(who);
  }

  /**
   * Counted afresh on each call, so nothing has to be kept in step. With two comments and three
   * replies under a post, commentCount is 2 and replyCount is 3, not 5 together.
   */
  countsOf(postId: string) {
    const under = this.comments.filter(({ target }) => target.targetId === postId);
    const replyCount = under.filter(({ rootId }) => rootId !== '0').length;
    return {
      likeCount: peopleOf(this.likes, postId).size,
      favoriteCount: peopleOf(this.favorites, postId).size,
      commentCount: under.length - replyCount,
      replyCount,
    };
  }

  /**
   * Appends, so the list runs from oldest to newest, which the paging and the publishing below
   * rely on. The root isn't checked here, unlike in publishComment.
   */
  comment(target: CommunityTarget, writer: string, rootId = '0', content = 'hi'): string {
    const id = String(++this.ids);
    this.comments.push({ id, target, rootId, writer, content });
    return id;
  }

  isFollowing(authorId: string, viewer = this.viewer): boolean {
    return this.follows.has(`${viewer}>${authorId}`);
  }

  /** The parts of the API that the community's state uses, for the phone of whoever `viewerNow` names. */
  api(viewerNow = () => this.viewer): CommunityApi {
    // Wraps an answer in the course of a real call. The first wait comes before the answer is
    // worked out, so calls may be carried out in another order than they were made; if onCall
    // throws there, nothing has changed yet. The second wait comes after, so a finished answer can
    // be overtaken by a later one and arrive outdated.
    const call =
      <A, R>(name: string, answer: (ask: A) => R) =>
      async (ask: A): Promise<R> => {
        this.calls.push(name);
        await sleep(this.onCall(name));
        const result = answer(ask);
        // The answer has been worked out by now, so its changes stand although the caller sees a
        // timeout. Cleared before throwing, so that a second try gets through.
        if (this.losesAnswerTo === name) {
          this.losesAnswerTo = null;
          throw new NetworkException('timeout');
        }
        await sleep(this.onCall(''));
        return result;
      };
    // Sets the state instead of flipping it: asking twice for the same leaves the count as it was.
    // The viewer is looked up when the call is carried out, not when it was made.
    const operate = (all: Map<string, Set<string>>, { targetId }: CommunityTarget, isOn: boolean) => {
      const people = peopleOf(all, targetId);
      if (isOn) people.add(viewerNow());
      else people.delete(viewerNow());
      return people.size;
    };
    // Pages count from 1: page 2 takes posts 20 to 39 by index, and a page past the end is empty.
    const page = ({ pageNo }: { pageNo: number }) =>
      this.posts.slice((pageNo - 1) * 20, pageNo * 20).map((post) => this.postOf(post, viewerNow()));
    // Must be called after the change, since it counts what is there at that moment.
    const outcome = ({ target }: MadeUpComment, commentId: string) => ({
      commentId,
      status: 'normal',
      ...this.countsOf(target.targetId),
    });
    // Comments come newest first, 20 a page, and replies oldest first, 5 a page. The reversal
    // works on a copy, so the stored order stays.
    const api = {
      like: {
        operateLike: call('like', ({ target, status }: { target: CommunityTarget; status: string }) => ({
          status,
          likeCount: operate(this.likes, target, status === 'liked'),
        })),
      },
      favorite: {
        operateFavorite: call(
          'favorite',
          ({ target, status }: { target: CommunityTarget; status: string }) => ({
            status,
            favoriteCount: operate(this.favorites, target, status === 'favorited'),
          }),
        ),
      },
      follow: {
        fetchRelation: call('relation', ({ followeeId }: { followeeId: string }) => ({
          status: this.isFollowing(followeeId, viewerNow()) ? 'following' : 'unfollowed',
        })),
        operateFollow: call('follow', ({ followeeId, status }: { followeeId: string; status: string }) => {
          const follow = `${viewerNow()}>${followeeId}`;
          if (status === 'following') this.follows.add(follow);
          else this.follows.delete(follow);
          const counts = { followingCount: this.follows.size, followerCount: 1 };
          return { followerId: viewerNow(), followeeId, status, ...counts };
        }),
      },
      post: { pagePublicPosts: call('posts', page), pageFollowingPosts: call('posts', page) },
      stats: {
        queryInteractionSnapshots: call('snapshot', ({ targets }: { targets: CommunityTarget[] }) =>
          targets.map(({ targetId }) => ({
            targetId,
            stats: this.countsOf(targetId),
            viewerState: {
              liked: peopleOf(this.likes, targetId).has(viewerNow()),
              favorited: peopleOf(this.favorites, targetId).has(viewerNow()),
            },
          })),
        ),
      },
      comment: {
        pageTargetComments: call(
          'comments',
          ({ target, pageNo }: { target: CommunityTarget; pageNo: number }) =>
            this.comments
              .filter((one) => one.target.targetId === target.targetId && one.rootId === '0')
              .toReversed()
              .slice((pageNo - 1) * 20, pageNo * 20)
              .map((one) => this.commentOf(one, viewerNow())),
        ),
        pageReplyComments: call('replies', ({ rootId, pageNo }: { rootId: string; pageNo: number }) =>
          this.comments
            .filter((one) => one.rootId === rootId)
            .slice((pageNo - 1) * 5, pageNo * 5)
            .map((one) => this.commentOf(one, viewerNow())),
        ),
        publishComment: call(
          'publish',
          (ask: { target: CommunityTarget; rootId: string; content: string; callNumber: string }) => {
            // A repeated call number gets the first result, counts of that time included, and adds
            // nothing. So when the answer to a publishing is lost, a retry with the same number
            // leaves one comment, not two. Looked up before the root is checked, so the retry
            // succeeds even if the root has been deleted meanwhile.
            const known = this.published.get(ask.callNumber);
            if (known) return known;
            if (ask.rootId !== '0' && !this.comments.some(({ id }) => id === ask.rootId))
              throw new ApiException('评论不存在或已删除');
            const id = this.comment(ask.target, viewerNow(), ask.rootId, ask.content);
            // The last one is surely the new one: nothing is awaited between adding and reading.
            const result = outcome(this.comments.at(-1) as MadeUpComment, id);
            // Reached only on success, so a refused publishing may be tried again under its
            // number.
            this.published.set(ask.callNumber, result);
            return result;
          },
        ),
        deleteComment: call('delete', ({ commentId }: { commentId: string }) => {
          const found = this.comments.find(({ id }) => id === commentId);
          if (!found) throw new ApiException('评论不存在或已删除');
          // Replies go with their root: deleting '1001' with replies '1002' and '1003' removes all
          // three. What was found beforehand still names the target for the counts.
          this.comments = this.comments.filter(({ id, rootId }) => id !== commentId && rootId !== commentId);
          return outcome(found, commentId);
        }),
      },
    };
    // The cast hides from the type checker that only the calls above exist and that their answers'
    // shapes are unchecked.
    return api as unknown as CommunityApi;
  }

  /**
   * Built through fromJson, so the DTO's own reading of the service's keys takes part in a test.
   */
  private postOf(
    { id, authorId }: { readonly id: string; readonly authorId: string },
    viewer: string,
  ): CommunityPostDto {
    return CommunityPostDto.fromJson({
      postId: id,
      authorId,
      ...this.countsOf(id),
      liked: peopleOf(this.likes, id).has(viewer),
      favorited: peopleOf(this.favorites, id).has(viewer),
      authorFollowStatus: this.isFollowing(authorId, viewer) ? 'FOLLOWING' : 'UNFOLLOWED',
    });
  }

  /**
   * The root also stands in as parent, as no other parent is kept.
   */
  private commentOf(
    { id, target, rootId, writer, content }: MadeUpComment,
    viewer: string,
  ): CommunityCommentDto {
    return CommunityCommentDto.fromJson({
      commentId: id,
      targetType: communityTargetCodes[target.type],
      targetId: target.targetId,
      rootId,
      parentId: rootId,
      actorId: writer,
      content,
      replyCount: this.comments.filter((one) => one.rootId === id).length,
      likeCount: peopleOf(this.likes, id).size,
      liked: peopleOf(this.likes, id).has(viewer),
    });
  }
}

/**
 * A new set is put into the map at once; otherwise a person added to it would be lost. Merely
 * asking thus leaves an empty set behind, so judge by a set's size, not by whether the key is
 * there.
 */
function peopleOf(all: Map<string, Set<string>>, id: string): Set<string> {
  const people = all.get(id) ?? new Set<string>();
  all.set(id, people);
  return people;
}
