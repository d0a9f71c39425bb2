import type { MallProdCommDataDto, MallProdCommRecordDto } from '@/core/network/api/mall/mall-prod-comm-dto';

/** How many reviews of each kind a product has. */
export type MallProductReviewStats = Omit<MallProdCommDataDto, 'prodCommDtoPage'>;

/** A buyer's review with what others think of it. Without a `prodCommId` it can't be liked. */
export interface MallProductReview extends MallProdCommRecordDto {
  readonly likeCount: number;
  readonly liked: boolean;
}

/** One text for all lines of an order that are reviewed together. */
export interface MallProductReviewSubmission {
  readonly lines: readonly { readonly orderItemId: string; readonly prodId: string }[];
  readonly content: string;
  /** From 1 to 5. */
  readonly score: number;
  readonly showIdentity: boolean;
  /** Addresses of uploaded pictures. */
  readonly pics: readonly string[];
}
