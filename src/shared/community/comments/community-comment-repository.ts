import { pick } from '@/core/l10n/pick';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import type { CommunityCommentApi } from '@/core/network/api/community/community-comment-api';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { UnansweredCalls } from '@/core/network/api/unanswered-calls';
import { ServiceCalls } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import type { CommunityComment } from './community-comment';

/** Of every page of comments, and of replies; a shorter one is the last. */
export const COMMENTS_A_PAGE = 20;
export const REPLIES_A_PAGE = 5;

interface AskedPage {
  readonly pageNo: number;
  /** Reads without a token, which guests haven't got. */
  readonly asGuest: boolean;
}

/** The identifiers are "0" for a comment on the target itself. */
export interface NewComment {
  readonly target: CommunityTarget;
  readonly content: string;
  readonly rootId: string;
  readonly parentId: string;
  readonly replyToActorId: string;
}

export class CommunityCommentRepositoryImpl {
  private readonly unanswered = new UnansweredCalls();

  constructor(
    private readonly api: CommunityCommentApi,
    private readonly calls: ServiceCalls,
  ) {}

  /** `actorId`: whose page the comments stand on, "0" for nobody's. The thread shows a failure itself. */
  pageTargetComments(
    ask: AskedPage & { readonly target: CommunityTarget; readonly actorId: string },
  ): Promise<readonly CommunityComment[]> {
    return this.calls.make({ name: '读取评论列表' }, () => this.api.pageTargetComments(ask));
  }

  pageReplyComments(ask: AskedPage & { readonly rootId: string }): Promise<readonly CommunityComment[]> {
    const message = pick('读取回复失败，请稍后重试', 'Failed to load replies, please try again later');
    return this.calls.make({ name: '读取评论回复', message }, () => this.api.pageReplyComments(ask));
  }

  /** Whoever sends a comment has words for what the service says to it. */
  publishComment(comment: NewComment) {
    return this.calls.make(
      {
        name: '发布评论',
        message: pick('发布评论失败，请稍后重试', 'Failed to send the comment, please try again later'),
        quiet: 'ifExpected',
        empty: pick('评论发布无有效返回', 'The comment was not sent'),
      },
      () =>
        this.unanswered.make(comment, (callNumber) => this.api.publishComment({ ...comment, callNumber })),
    );
  }

  async deleteComment(commentId: string) {
    const deleted = await this.calls.make(
      {
        name: '删除评论',
        isAct: true,
        message: pick('删除评论失败，请稍后重试', 'Failed to delete the comment, please try again later'),
        empty: pick('评论删除无有效返回', 'The comment was not deleted'),
      },
      () => this.api.deleteComment({ commentId }),
    );
    // It may be the one that seemed not to be sent, and is said again after all.
    this.unanswered.forget();
    return deleted;
  }
}

export const communityCommentRepositoryProvider = provide(
  'communityCommentRepositoryProvider',
  (ref) =>
    new CommunityCommentRepositoryImpl(ref.handle(communityApiProvider).comment, new ServiceCalls(ref)),
  { keep: 'account' },
);
