/*
 * Shows three counts on a card: followers, following and diamonds sent. They come from a request
 * of their own per user, and the profile bridges the wait for the first two.
 */
import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
import { provideAsyncFamily } from '@/core/state/provider';
import { useWatch } from '@/core/state/react-binding';
import type { CurrentUserProfile } from '@/shared/account/current-user-profile';
import {
  type CommunityUserStats,
  communityFollowRepositoryProvider,
} from '@/shared/community/follows/community-follow-repository';
import { communityFollowChangeSignalProvider } from '@/shared/community/follows/community-follow-signals';
import styles from './live-online-avatar.module.css';

/** Read again whenever the viewer has followed somebody, which may be from this card. */
const userStatsProvider = provideAsyncFamily<string, CommunityUserStats>('userStatsOfCard', (ref, userId) => {
  // The value itself is not used; watching it makes this provider run again on each change, so the
  // counts follow a tap on the card's follow button.
  ref.watch(communityFollowChangeSignalProvider);
  return ref.handle(communityFollowRepositoryProvider).fetchUserStats(userId);
});

export interface CardCountsProps {
  readonly userId: string;
  /** Stands in until the counts are known. Nobody is said to have none before that. */
  readonly profile: CurrentUserProfile | null | undefined;
}

export function CardCounts({ userId, profile }: CardCountsProps) {
  const { data: stats } = useWatch(userStatsProvider(userId));
  // Only undefined becomes "-". A known 0 is printed as a number.
  const count = (label: string, value: number | undefined) => (
    <span>
      {label}: <b>{value === undefined ? '-' : formatReadableCount(value)}</b>
    </span>
  );
  // While the request runs, a profile with 120 fans already shows 120 followers, but the diamonds
  // stay at "-", as nothing stands in for them.
  return (
    <div className={styles.counts}>
      {count(pick('粉丝', 'Followers'), stats?.followerCount ?? profile?.fansCount)}
      {count(pick('关注', 'Following'), stats?.followingCount ?? profile?.followCount)}
      {count(pick('送出', 'Sent'), stats?.sendDiamondTotal)}
    </div>
  );
}
