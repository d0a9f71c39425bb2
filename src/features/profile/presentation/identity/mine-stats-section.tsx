/*
 * Shows three counts in a row and decides where a tap on each leads. The numbers come from the
 * follow stats controller of this user, with the profile's own as a stand-by until it has any. A
 * second hook asks that controller to read again when the profile comes back into view or a
 * notification arrives.
 */
import { useEffect, useRef } from 'react';
import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useCovered, useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { CurrentUserProfile } from '@/shared/account/current-user-profile';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { useWhenNotified } from '@/shared/notifications/use-when-notified';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { mineFollowStatsControllerProvider } from './mine-follow-stats-controller';
import styles from './mine-stats-section.module.css';

export interface MineStatsSectionProps {
  readonly profile: CurrentUserProfile | null;
  /** What has been given away is shown in detail to who gave it. */
  readonly isOwn: boolean;
}

/** How many the user follows and is followed by, and what they have given away. */
export function MineStatsSection({ profile, isOwn }: MineStatsSectionProps) {
  const screen = useScreen();
  // Blank without a profile: the controller then fetches nothing, and taps lead to the login.
  const userId = profile?.userId.trim() ?? '';
  const stats = useWatch(mineFollowStatsControllerProvider(userId));
  useNewestStats(userId, isOwn);
  const isGuest = useWatch(currentUserIdProvider, (id) => id === null);
  // `open` is called on its own, so what is passed in must not depend on `this`.
  const opens = (open: (screen: ScreenContext, userId: string) => unknown) => () =>
    void (isGuest || !userId ? AppRouteFacade.pushLogin(screen) : open(screen, userId));
  const item = (value: number, label: string, onTap?: () => void) => (
    <MvTapSurface className={styles.item} borderRadius={8} onTap={onTap}>
      <b>{formatReadableCount(value)}</b>
      {label}
    </MvTapSurface>
  );
  // A count that has been read wins even when it is 0: with 0 read and 12 in the profile, 0 is
  // shown. Diamonds have no stand-by in the profile and start at 0.
  return (
    <div className={styles.stats}>
      {item(
        stats?.followingCount ?? profile?.followCount ?? 0,
        pick('关注', 'Follow'),
        opens(AppRouteFacade.pushMineFollowing),
      )}
      {item(
        stats?.followerCount ?? profile?.fansCount ?? 0,
        pick('粉丝', 'Fans'),
        opens(AppRouteFacade.pushMineFollowers),
      )}
      {item(
        stats?.sendDiamondTotal ?? 0,
        pick('送出钻石', 'Diamonds Sent'),
        isOwn ? opens(AppRouteFacade.pushMineGiftList) : undefined,
      )}
    </div>
  );
}

/** Others follow meanwhile: whoever comes back to the profile, or is told something, sees how many. */
function useNewestStats(userId: string, isOwn: boolean): void {
  const stats = useHandle(mineFollowStatsControllerProvider(userId));
  const isInFront = useWatch(inForegroundProvider);
  const isCovered = useCovered();
  const isSeen = isInFront && !isCovered;
  // Starts as it is now, so that a profile already in view isn't read a second time on top of the
  // controller's first reading.
  const wasSeen = useRef(isSeen);
  useEffect(() => {
    if (isSeen && !wasSeen.current) void stats.refresh();
    wasSeen.current = isSeen;
  }, [isSeen, stats]);
  // What arrives while the profile is out of view needs no reading here, since coming back does
  // one.
  useWhenNotified(() => {
    if (isOwn && isSeen) void stats.refresh();
  });
}
