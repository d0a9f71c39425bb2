import { caseOf } from '../../../json/record';

/** How requests and answers name what a like, a comment or a report is about. */
export const communityTargetCodes = {
  post: 'POST',
  /** An episode of a drama. */
  video: 'VIDEO',
  topic: 'TOPIC',
  comment: 'COMMENT',
  user: 'USER',
  /** A buyer's review of a product. */
  productComment: 'PRODUCT_COMMENT',
} as const;

/** The numbers for the same, which only the query for interaction snapshots uses. */
export const communityInteractionCodes = {
  post: 4,
  video: 1,
  topic: 5,
  comment: 2,
  user: 3,
  productComment: 6,
} as const satisfies Record<CommunityTargetType, number>;

export type CommunityTargetType = keyof typeof communityTargetCodes;

export interface CommunityTarget {
  readonly type: CommunityTargetType;
  readonly targetId: string;
}

const targetOf = (type: CommunityTargetType) => (targetId: string) => ({ type, targetId });

export const CommunityTarget = {
  post: targetOf('post'),
  video: targetOf('video'),
  comment: targetOf('comment'),
  user: targetOf('user'),
  productComment: targetOf('productComment'),
};

export const communityTargetType = caseOf(communityTargetCodes, 'video');

/** A target as the body of a request has it. */
export const targetFields = ({ type, targetId }: CommunityTarget) => ({
  targetType: communityTargetCodes[type],
  targetId,
});
