/*
 * Picks the name to show for a reviewer: a closed account goes before anonymity, and an empty or
 * missing nickname reads as anonymous.
 */
import { pick } from '@/core/l10n/pick';
import type { MallProdCommRecordDto } from '@/core/network/api/mall/mall-prod-comm-dto';

type Reviewer = Pick<MallProdCommRecordDto, 'isWriteOff' | 'isAnonymous' | 'nickName'>;

export function reviewerName({ isWriteOff, isAnonymous, nickName }: Reviewer): string {
  if (isWriteOff) return pick('用户已注销', 'User deactivated');
  return (isAnonymous !== 1 && nickName) || pick('匿名用户', 'Anonymous');
}
