/*
 * Describes four comment requests as rows: the path, how the body is built, which fields are
 * identifiers and how the answer is read. The two paged queries spread one shared object and add a
 * body and digits of their own, while publishing and deleting read back the comment's status with
 * fresh counts. The type at the end is derived from the rows, so the table is the one place to
 * edit.
 */
import { many } from '../../../json/record';
import type { MadeAgain } from '../call-number';
import { type ApiOf, post } from '../endpoint';
import {
  CommunityCommentDeleteResultDto,
  CommunityCommentDto,
  CommunityCommentPublishResultDto,
} from './community-comment-dto';
import { type CommunityTarget, targetFields } from './community-target';

interface Asked {
  readonly pageNo: number;
  /** Read without the user's token: everybody may see comments, and an old token must not stand in the way. */
  readonly asGuest?: boolean;
}

const comments = {
  changesNothing: true as const,
  read: many(CommunityCommentDto),
  empty: () => [],
  // The header and the refresh are switched off together. Without asGuest the result is undefined,
  // and the request keeps its usual handling.
  flags: ({ asGuest }: Asked) => (asGuest ? { skipAuthHeader: true, skipAuthRefresh: true } : undefined),
};

export const communityCommentRows = {
  pageTargetComments: post('/p/community/comment/page', {
    ...comments,
    // "42" and " 42 " pass unchanged, while "", "abc" and "-1" become "0". The check has to come
    // first, because actorId is listed in digits and an identifier that is no number makes a
    // request fail.
    body: ({ target, pageNo, actorId }: Asked & { target: CommunityTarget; actorId: string }) => ({
      ...targetFields(target),
      pageNo,
      pageSize: 20,
      // Who looks may be nobody.
      actorId: /^\s*\d+\s*$/.test(actorId) ? actorId : '0',
    }),
    digits: ['targetId', 'actorId'],
  }),
  pageReplyComments: post('/p/community/comment/reply/page', {
    ...comments,
    body: ({ rootId, pageNo }: Asked & { rootId: string }) => ({ rootId, pageNo, pageSize: 5 }),
    digits: ['rootId'],
  }),
  /** "0" for each of the three identifiers that a comment on the target itself has no use for. */
  publishComment: post('/p/community/comment/publish', {
    happensOnce: true,
    // The fields are picked by name, so whatever MadeAgain adds stays out of the body.
    body: (
      comment: MadeAgain & {
        target: CommunityTarget;
        rootId: string;
        parentId: string;
        replyToActorId: string;
        content: string;
      },
    ) => ({
      ...targetFields(comment.target),
      rootId: comment.rootId,
      parentId: comment.parentId,
      replyToActorId: comment.replyToActorId,
      content: comment.content.trim(),
    }),
    digits: ['targetId', 'rootId', 'parentId', 'replyToActorId'],
    read: CommunityCommentPublishResultDto.fromJson,
  }),
  deleteComment: post('/p/community/comment/delete', {
    sameWhenAskedAgain: true,
    body: ({ commentId }: { commentId: string }) => ({ commentId }),
    digits: ['commentId'],
    read: CommunityCommentDeleteResultDto.fromJson,
  }),
};

export type CommunityCommentApi = ApiOf<typeof communityCommentRows>;
