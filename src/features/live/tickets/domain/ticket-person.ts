/** Whom an anchor's lists show: who may come in for nothing, and who has paid. */
import type {
  LiveTicketFreeUserCandidateDto,
  LiveTicketFreeUserDto,
  LiveTicketSessionPaidUserDto,
} from '@/core/network/api/live/live-ticket-dto';
import type { Page } from '@/core/network/page';

export interface LiveStreamingPaidSettingsUserItem {
  /** Blank for somebody whom the service knows by number alone. */
  readonly userId: string;
  readonly nickName: string;
  readonly pic: string;
  readonly userNo: string;
  readonly prettyNo: string | null;
  /** 1 for men, 2 for women, 0 when nobody says. */
  readonly gender: number;
  /** In diamonds. */
  readonly amount: number;
  /** Comes in for nothing already. */
  readonly isGranted: boolean;
}

type Named = Pick<LiveTicketFreeUserDto, 'nickName' | 'pic' | 'userNo' | 'prettyNo'>;

const person = ({ nickName, pic, userNo, prettyNo }: Named, userId: string) => ({
  userId: userId.trim(),
  nickName,
  pic: pic.trim(),
  userNo: userNo.trim(),
  prettyNo: prettyNo?.trim() || null,
  gender: 0,
  amount: 0,
  isGranted: false,
});

export const candidateItem = (
  candidate: LiveTicketFreeUserCandidateDto,
): LiveStreamingPaidSettingsUserItem => ({
  ...person(candidate, candidate.userId.trim() || candidate.uid),
  gender: candidate.gender,
  isGranted: candidate.freeGranted,
});

export const freeUserItem = (user: LiveTicketFreeUserDto): LiveStreamingPaidSettingsUserItem =>
  person(user, user.userId);

export const buyerItem = (buyer: LiveTicketSessionPaidUserDto): LiveStreamingPaidSettingsUserItem => ({
  ...person(buyer, buyer.userId),
  gender: buyer.gender,
  amount: buyer.payAssetAmount,
});

export const keyOf = ({ userId, userNo }: LiveStreamingPaidSettingsUserItem): string => userId || userNo;

export function isSamePerson(
  a: LiveStreamingPaidSettingsUserItem,
  b: LiveStreamingPaidSettingsUserItem,
): boolean {
  if (a.userId && b.userId) return a.userId === b.userId;
  return a.userNo !== '' && a.userNo === b.userNo;
}

/** Without a total, a full page means that another one follows. */
export function hasFurther(
  { records, total, size }: Pick<Page<unknown>, 'records' | 'total' | 'size'>,
  page: number,
  usualSize = 50,
): boolean {
  const inPage = size >= 1 ? size : usualSize;
  return total < 1 ? records.length >= inPage : page * inPage < total;
}
