/**
 * One conversation: the comments on a target, the replies under each, and what the viewer does there. Every screen
 * that shows the conversation watches the same one.
 *
 * It also keeps the target's counts true: whatever it reads, writes or deletes ends in the target's snapshot.
 */
import { Generations } from '@/core/async/generations';
import { SerialQueue } from '@/core/async/serial-queue';
import { sleep } from '@/core/async/sleep';
import { Log } from '@/core/log/log';
import type { CommunityCommentStatus } from '@/core/network/api/community/community-comment-dto';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { NetworkException } from '@/core/network/network-exception';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '../../account/current-user-id';
import { communityLikeRepositoryProvider } from '../reactions/community-like-repository';
import { communityTargetRepositoryProvider } from '../reactions/community-target-repository';
import { communityTargetSnapshotControllerProvider } from '../reactions/community-target-snapshot-controller';
import { type CommunityComment, isTopLevel } from './community-comment';
import {
  COMMENTS_A_PAGE,
  communityCommentRepositoryProvider,
  REPLIES_A_PAGE,
} from './community-comment-repository';
import {
  type CommunityCommentThreadState,
  newThread,
  sectionOf,
  sectionsUnder,
  toBeRead,
  withComment,
  withId,
  withoutComment,
  withoutId,
  withSection,
} from './community-comment-thread-state';

interface Reading {
  readonly isCurrent: boolean;
}

type Like = Pick<CommunityComment, 'liked' | 'likeCount'>;

export class CommunityCommentThreadController extends Controller<CommunityCommentThreadState> {
  private readonly readings = new Generations();
  /** The newest reading of the first page: only what follows from it counts. */
  private reading: Reading | null = null;
  /** One after the other, so that the counts in the last answer are the last counts. */
  private readonly writes = new SerialQueue();
  /** Whose page the comments stand on. */
  private pageActorId = '0';
  /** Replies that don't name whom they answer, although the service will say so. */
  private readonly mentionless = new Set<string>();
  /** Deleted comments that the counts no longer hold. */
  private readonly discounted = new Set<string>();
  /** What has been liked since the first page was asked for, which doesn't know of it. */
  private readonly likes = new Map<string, Like>();

  constructor(private readonly target: CommunityTarget) {
    super();
  }

  protected override build(): CommunityCommentThreadState {
    this.ref.listen(currentUserIdProvider, () => {
      // Another viewer likes others of them.
      this.update((state) => ({ ...state, sections: toBeRead(state.sections) }));
      void this.refresh({ keepExpanded: true });
    });
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      const { page, loading } = this.state;
      if (page === 0 && !loading) void this.refresh({ keepExpanded: true });
    });
    // The counts stay for as long as the conversation does.
    this.ref.listen(this.snapshotProvider, () => {});
    return newThread(this.target);
  }

  protected override async start(): Promise<void> {
    // The screen says first whose page it is.
    await sleep(0);
    if (this.ref.isCurrent) await this.refresh();
  }

  /** Whose page the comments stand on; another one reads them anew. A screen may say so while it is drawn. */
  bindPageActorId(actorId: string | null): void {
    const id = actorId?.trim() || '0';
    if (id === this.pageActorId) return;
    this.pageActorId = id;
    if (this.reading) void sleep(0).then(() => this.refresh());
  }

  // ── reading ───────────────────────────────────────────────────────────────────────────────────────────────────

  /** Reads the first page again; what is shown stays until it has come. */
  async refresh({ keepExpanded = false } = {}): Promise<void> {
    if (!this.ref.isCurrent) return;
    const reading = this.startReading();
    const opened = keepExpanded
      ? [...this.state.sections].filter(([, section]) => section.isExpanded).map(([rootId]) => rootId)
      : [];
    this.update((state) => ({
      ...state,
      loading: state.comments.length > 0 ? 'again' : 'first',
      hasError: false,
      page: 0,
      hasMore: true,
      sections: keepExpanded ? state.sections : toBeRead(state.sections, { isExpanded: false }),
    }));
    try {
      const page = await this.readPage(1);
      if (!reading.isCurrent) return;
      const comments = this.shown(page);
      this.update((state) => ({
        ...state,
        comments,
        sections: sectionsUnder(comments, state),
        loading: null,
        hasError: false,
        page: 1,
        hasMore: page.length >= COMMENTS_A_PAGE,
      }));
      await this.countsAreKnown();
      if (!reading.isCurrent) return;
      this.correctCounts(page);
      for (const rootId of opened) {
        if (!comments.some(({ commentId, replyCount }) => commentId === rootId && replyCount > 0)) continue;
        await this.openReplies(rootId, { force: true });
        if (!reading.isCurrent) return;
      }
      void this.readFirstReplies(comments, reading);
    } catch (error) {
      const who = `actorId=${this.pageActorId} asGuest=${this.isGuest}`;
      Log.e(`刷新评论线程失败 ${who}`, error);
      if (reading.isCurrent)
        this.update((state) => ({ ...state, loading: null, hasError: state.comments.length === 0 }));
    }
  }

  async loadMore(): Promise<void> {
    const { reading, state } = this;
    const { loading, hasMore, isSubmitting, page: last } = state;
    if (!reading?.isCurrent || loading || !hasMore || isSubmitting) return;
    this.patch({ loading: 'more' });
    try {
      const page = await this.readPage(last + 1);
      // A comment that is being sent will bring the first page anew.
      if (!reading.isCurrent || this.state.isSubmitting) return;
      const added = newTo(this.state.comments, this.shown(page));
      this.update((state) => ({
        ...state,
        comments: [...state.comments, ...added],
        page: last + 1,
        hasMore: page.length >= COMMENTS_A_PAGE,
      }));
      await this.countsAreKnown();
      if (!reading.isCurrent) return;
      this.correctCounts(page);
      void this.readFirstReplies(added, reading);
    } catch (error) {
      Log.e('加载更多评论失败', error);
    } finally {
      // After a newer reading it may be another page that is on its way.
      if (reading.isCurrent) this.patch({ loading: null });
    }
  }

  /** Shows all replies, which are read unless they are there; `force` reads them again. */
  async openReplies(rootId: string, { force = false } = {}): Promise<void> {
    this.update((state) => withSection(state, rootId, { isExpanded: true }));
    if (force || sectionOf(this.state, rootId).page === 0) await this.readReplies(rootId, 1);
  }

  async toggleReplies(rootId: string): Promise<void> {
    if (!sectionOf(this.state, rootId).isExpanded) return this.openReplies(rootId);
    this.update((state) => withSection(state, rootId, { isExpanded: false }));
  }

  async loadMoreReplies(rootId: string): Promise<void> {
    const { loading, hasMore, page } = sectionOf(this.state, rootId);
    if (loading !== 'more' && hasMore) await this.readReplies(rootId, page + 1);
  }

  // ── whom the composer answers ─────────────────────────────────────────────────────────────────────────────────

  /** `mentionActor`: whether the reply names whom it answers. */
  setReplyTarget(comment: CommunityComment, replyToName: string, mentionActor: boolean): void {
    const { commentId, actorId, content } = comment;
    Log.d(`setReplyTarget commentId=${commentId} mentionActor=${mentionActor} parentId=${commentId}`);
    this.update((state) => ({
      ...state,
      replyTarget: {
        rootId: isTopLevel(comment) ? commentId : comment.rootId,
        parentId: commentId,
        replyToActorId: mentionActor ? actorId : '0',
        mentionActor,
        replyToName,
        previewText: inOneLine(content),
      },
    }));
  }

  /** For a comment that isn't read here, such as one that a notification tells of. */
  setReplyTargetByCommentIds(comment: {
    readonly commentId: string;
    readonly rootId?: string | null;
    readonly actorId: string;
    readonly name: string;
    readonly content: string;
  }): void {
    const parentId = comment.commentId.trim();
    if (!parentId) return;
    const rootId = comment.rootId?.trim() || parentId;
    Log.d(`setReplyTargetByCommentIds commentId=${parentId} rootId=${rootId} mentionActor=true`);
    this.update((state) => ({
      ...state,
      replyTarget: {
        rootId,
        parentId,
        replyToActorId: comment.actorId.trim() || '0',
        mentionActor: true,
        replyToName: comment.name,
        previewText: inOneLine(comment.content),
      },
    }));
  }

  clearReplyTarget(): void {
    this.update((state) => (state.replyTarget ? { ...state, replyTarget: null } : state));
  }

  // ── writing ───────────────────────────────────────────────────────────────────────────────────────────────────

  /**
   * Sends a comment, or the reply that is set. Answers what became of it; null when nothing was sent. One that waits
   * for its review isn't shown. A failure is the caller's to tell, and keeps what was to be answered; so does a viewer who
   * has written on meanwhile (`isUnchanged`).
   */
  async submitComment(text: string, isUnchanged = () => true): Promise<CommunityCommentStatus | null> {
    const content = text.trim();
    const { isSubmitting, replyTarget } = this.state;
    if (!content || isSubmitting) return null;
    this.patch({ isSubmitting: true });
    const { rootId = '0', parentId = '0', replyToActorId = '0', mentionActor = null } = replyTarget ?? {};
    const ids = `rootId=${rootId} parentId=${parentId} replyToActorId=${replyToActorId}`;
    Log.d(`submitComment ${ids} mentionActor=${mentionActor}`);
    try {
      const comment = { target: this.target, content, rootId, parentId, replyToActorId };
      const result = await this.write(() => this.comments.publishComment(comment));
      this.snapshot.applyCommentCounts(result.commentCount, result.replyCount);
      if (!this.ref.isCurrent) return null;
      if (mentionActor === false && result.status === 'normal') this.mentionless.add(result.commentId);
      if (result.status !== 'pending') {
        await this.refresh({ keepExpanded: replyTarget !== null });
        if (replyTarget) await this.openReplies(rootId, { force: true });
      }
      // Another comment may have been chosen meanwhile.
      if (isUnchanged() && this.state.replyTarget === replyTarget) this.clearReplyTarget();
      return result.status;
    } catch (error) {
      // Only the answer may have been lost, or what was to be answered is gone: others see what there is.
      void this.refresh({ keepExpanded: true });
      throw error;
    } finally {
      this.patch({ isSubmitting: false });
    }
  }

  /** Fails when the service refuses, of which the user has been told; the comment stays then. */
  async deleteComment(comment: CommunityComment): Promise<void> {
    const { commentId, rootId } = comment;
    if (this.state.deletingCommentIds.has(commentId)) return;
    const isReply = !isTopLevel(comment);
    this.update((state) => ({ ...state, deletingCommentIds: withId(state.deletingCommentIds, commentId) }));
    try {
      const [before, answered] = await this.write(async () => [
        this.snapshot.state.data,
        await this.comments.deleteComment(commentId),
      ]);
      if (!isReply) this.discounted.add(commentId);
      const { commentCount, replyCount } = this.countsWithout(comment, before, answered);
      this.snapshot.applyCommentCounts(commentCount, replyCount);
      if (!this.ref.isCurrent) return;
      const repliesLeft = Math.max(0, (this.topLevel(rootId)?.replyCount ?? 1) - 1);
      this.update((state) =>
        withComment(withoutComment(state, commentId), rootId, { replyCount: repliesLeft }),
      );
      await this.refresh({ keepExpanded: isReply });
      if (!isReply) return;
      this.update((state) =>
        withComment(state, rootId, {
          replyCount: Math.min(repliesLeft, this.topLevel(rootId)?.replyCount ?? 0),
        }),
      );
      await this.openReplies(rootId, { force: true });
    } catch (error) {
      // It may be gone all the same: by somebody else's hand, or the answer was lost.
      void this.refresh({ keepExpanded: true });
      throw error;
    } finally {
      this.update((state) => ({
        ...state,
        deletingCommentIds: withoutId(state.deletingCommentIds, commentId),
      }));
    }
  }

  /** Fails when the service refuses, of which the user has been told; the comment is then as it was. */
  async toggleCommentLike({ commentId, liked, likeCount }: CommunityComment): Promise<void> {
    if (this.state.likingCommentIds.has(commentId)) return;
    const { viewerId } = this;
    const before = { liked, likeCount };
    const show = (change: Like) => {
      // Whoever has signed in since likes others.
      if (this.viewerId !== viewerId) return;
      this.likes.set(commentId, change);
      this.update((state) => withComment(state, commentId, change));
    };
    this.update((state) => ({ ...state, likingCommentIds: withId(state.likingCommentIds, commentId) }));
    show({ liked: !liked, likeCount: liked ? Math.max(0, likeCount - 1) : likeCount + 1 });
    try {
      const result = await this.ref.container
        .read(communityLikeRepositoryProvider)
        .operateLike(CommunityTarget.comment(commentId), liked ? 'unliked' : 'liked');
      show({ liked: result.status === 'liked', likeCount: result.likeCount });
    } catch (error) {
      show(before);
      // Where only the answer got lost, the service knows what holds; another tap since is newer.
      if (error instanceof NetworkException)
        void this.readLike(commentId).then((now) => now && this.likes.get(commentId) === before && show(now));
      if (this.ref.isCurrent) throw error;
    } finally {
      this.update((state) => ({ ...state, likingCommentIds: withoutId(state.likingCommentIds, commentId) }));
    }
  }

  /** Takes in a like that was made outside the conversation. */
  applyExternalCommentLike(commentId: string, likeCount: number, liked: boolean): void {
    this.update((state) => withComment(state, commentId.trim(), { likeCount, liked }));
  }

  // ── inside ────────────────────────────────────────────────────────────────────────────────────────────────────

  private get comments() {
    return this.ref.container.read(communityCommentRepositoryProvider);
  }

  private get viewerId(): string | null {
    return this.ref.container.read(currentUserIdProvider);
  }

  private get isGuest(): boolean {
    return this.viewerId === null;
  }

  private get snapshotProvider() {
    return communityTargetSnapshotControllerProvider(this.target);
  }

  private get snapshot() {
    return this.ref.container.handle(this.snapshotProvider);
  }

  private write<T>(work: () => Promise<T>): Promise<T> {
    const { viewerId } = this;
    return this.writes.add(() => {
      // Whoever has signed in while it waited hasn't asked for it.
      if (this.viewerId !== viewerId) throw NetworkException.cancelled();
      return work();
    });
  }

  private topLevel(commentId: string): CommunityComment | undefined {
    return this.state.comments.find((comment) => comment.commentId === commentId);
  }

  private startReading(): Reading {
    const { ref } = this;
    const latest = this.readings.next();
    this.likes.clear();
    this.reading = {
      get isCurrent() {
        return latest.isCurrent && ref.isCurrent;
      },
    };
    return this.reading;
  }

  private readPage(pageNo: number): Promise<readonly CommunityComment[]> {
    const { target, pageActorId: actorId, isGuest: asGuest } = this;
    return this.comments.pageTargetComments({ target, actorId, asGuest, pageNo });
  }

  private async readLike(commentId: string): Promise<Like | null> {
    const targets = this.ref.container.read(communityTargetRepositoryProvider);
    const now = await targets.fetchTargetSnapshot(CommunityTarget.comment(commentId)).catch(() => null);
    return now && { liked: now.liked, likeCount: now.likeCount };
  }

  private async readReplies(rootId: string, pageNo: number): Promise<void> {
    const loading = pageNo === 1 ? 'first' : 'more';
    const { viewerId } = this;
    this.update((state) => withSection(state, rootId, { loading }));
    try {
      const read = await this.comments.pageReplyComments({ rootId, pageNo, asGuest: this.isGuest });
      // Another viewer likes others of them, and reads them anew.
      if (this.viewerId !== viewerId) return;
      const page = this.asKnownHere(read);
      this.update((state) => {
        const known = pageNo === 1 ? [] : (sectionOf(state, rootId).replies ?? []);
        return withSection(state, rootId, {
          replies: [...known, ...newTo(known, page)],
          page: pageNo,
          hasMore: read.length >= REPLIES_A_PAGE,
        });
      });
    } catch (error) {
      Log.e('加载评论回复失败', error);
      // With nothing to show it is closed again, so that it can be opened once more.
      this.update((state) =>
        sectionOf(state, rootId).replies ? state : withSection(state, rootId, { isExpanded: false }),
      );
    } finally {
      this.update((state) => withSection(state, rootId, { loading: null }));
    }
  }

  /** So that each comment shows the first answer that it got. One after the other: nobody waits for them. */
  private async readFirstReplies(comments: readonly CommunityComment[], reading: Reading): Promise<void> {
    for (const { commentId, replyCount } of comments) {
      if (!reading.isCurrent) return;
      if (replyCount > 0 && sectionOf(this.state, commentId).page === 0) await this.readReplies(commentId, 1);
    }
  }

  /** What is left of a page: the service sends deleted comments, too. */
  private shown(page: readonly CommunityComment[]): readonly CommunityComment[] {
    return this.asKnownHere(page.filter(({ status }) => status !== 'deleted'));
  }

  private asKnownHere(comments: readonly CommunityComment[]): readonly CommunityComment[] {
    return comments.map((comment) => ({
      ...comment,
      ...this.likes.get(comment.commentId),
      ...(this.mentionless.has(comment.commentId) && withoutMention),
    }));
  }

  private async countsAreKnown(): Promise<void> {
    await this.ref.container.future(this.snapshotProvider).catch(() => {});
  }

  /** Once the whole conversation has been read, what is there is the count; until then it is at least that. */
  private correctCounts(page: readonly CommunityComment[]): void {
    const now = this.snapshot.state.data;
    if (!now) return;
    const gone = page.filter(
      ({ status, commentId }) => status === 'deleted' && !this.discounted.has(commentId),
    );
    for (const { commentId } of gone) this.discounted.add(commentId);
    const { comments, hasMore } = this.state;
    const commentCount = hasMore
      ? Math.max(comments.length, now.commentCount - gone.length)
      : comments.length;
    const replyCount = hasMore
      ? Math.max(replies(comments), now.replyCount - replies(gone))
      : replies(comments);
    if (commentCount === now.commentCount && replyCount === now.replyCount) return;
    if (hasMore) this.snapshot.raiseCommentCounts(commentCount, replyCount);
    else this.snapshot.applyCommentCounts(commentCount, replyCount);
  }

  /**
   * The target's counts without the comment and all that stood under it. The service may go on counting what went with
   * it, so the smaller total is the true one, unless the counts have changed while it was asked.
   */
  private countsWithout(comment: CommunityComment, before: Counts | undefined, answered: Counts): Counts {
    const now = this.snapshot.state.data;
    if (!before || now?.commentCount !== before.commentCount || now.replyCount !== before.replyCount)
      return answered;
    const [comments, under] = isTopLevel(comment) ? [1, comment.replyCount] : [0, 1];
    const expected = {
      commentCount: Math.max(0, before.commentCount - comments),
      replyCount: Math.max(0, before.replyCount - under),
    };
    return total(expected) < total(answered) ? expected : answered;
  }
}

const withoutMention = { replyToActorId: '0', replyToActor: null, replyToUserName: null };

interface Counts {
  readonly commentCount: number;
  readonly replyCount: number;
}

const total = ({ commentCount, replyCount }: Counts) => commentCount + replyCount;

const replies = (comments: readonly CommunityComment[]) =>
  comments.reduce((sum, { replyCount }) => sum + replyCount, 0);

/** Something was written or deleted between two pages: the second repeats what the first had. */
function newTo(known: readonly CommunityComment[], page: readonly CommunityComment[]) {
  const ids = new Set(known.map(({ commentId }) => commentId));
  return page.filter(({ commentId }) => !ids.has(commentId));
}

const inOneLine = (text: string) => text.replace(/\s+/g, ' ').trim();

export const communityCommentThreadControllerProvider = provideControllerFamily(
  'communityCommentThreadControllerProvider',
  (target: CommunityTarget) => new CommunityCommentThreadController(target),
  { key: ({ type, targetId }) => `${type}/${targetId}` },
);
