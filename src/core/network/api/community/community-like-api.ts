/*
 * Likes or unlikes a target and pages through the posts that the user has liked. The code table
 * translates the status in both directions, and an unknown code in an answer counts as 'unliked'.
 */
import { caseOf, id, int, many, type RecordOf, record } from '../../../json/record';
import { type ApiOf, post } from '../endpoint';
import { CommunityLikeMyPageItemDto } from './community-post-dto';
import { type CommunityTarget, communityTargetType, targetFields } from './community-target';

export const communityLikeCodes = { liked: 'LIKED', unliked: 'UNLIKED' } as const;
export type CommunityLikeStatus = keyof typeof communityLikeCodes;

export const CommunityLikeOperationResultDto = record({
  targetType: communityTargetType,
  targetId: id,
  status: caseOf<CommunityLikeStatus>(communityLikeCodes, 'unliked'),
  likeCount: int,
});
export type CommunityLikeOperationResultDto = RecordOf<typeof CommunityLikeOperationResultDto>;

export const communityLikeRows = {
  operateLike: post('/p/community/like/operate', {
    // Sends the state to reach, not a switch: 'unliked' always goes out as UNLIKED.
    body: ({ target, status }: { target: CommunityTarget; status: CommunityLikeStatus }) => ({
      ...targetFields(target),
      targetStatus: communityLikeCodes[status],
    }),
    digits: ['targetId'],
    read: CommunityLikeOperationResultDto.fromJson,
  }),
  /** The posts that the user has liked, the last one first. */
  pageMyLikes: post('/p/community/like/my/page', {
    // The fixed queryType belongs with the reader below, which expects a post in each item;
    // another type would need another reader.
    body: ({ pageNo }: { pageNo: number }) => ({ pageNo, pageSize: 20, queryType: 'POST' }),
    read: many(CommunityLikeMyPageItemDto),
    empty: () => [],
  }),
};

export type CommunityLikeApi = ApiOf<typeof communityLikeRows>;
