import { useEffect } from 'react';
import { truncateMiddle } from '@/core/format/truncate';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { CurrentUserProfile } from '@/shared/account/current-user-profile';
import { MineProfilePrettyNoBadge } from '@/shared/badges/mine-profile-pretty-no-badge';
import { copyText } from '@/uikit/common/copy/copy-text';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mine-id.module.css';

/** The number that people tell each other, or the premium one that is worn in its place. A tap copies it. */
export function MineId({ profile }: { readonly profile: CurrentUserProfile | null }) {
  const screen = useScreen();
  const premium = profile && CurrentUserProfile.hasActivePrettyNo(profile) ? profile.prettyNo?.trim() : null;
  useRenewalOfExpired(profile);
  const number = premium || (profile?.userNo && profile.userNo > 0 ? String(profile.userNo) : null);
  const userId = profile?.userId ?? '';
  const copied = number ?? userId;
  return (
    <MvTapSurface
      className={styles.number}
      onTap={copied ? () => void copyText(screen, copied, MvUikitTexts.copied) : undefined}
    >
      {premium ? (
        <MineProfilePrettyNoBadge number={premium} />
      ) : (
        <>
          <span>{pick('墨凡号', 'User No')}:</span>
          <span className={styles.value}>{number ?? (userId ? truncateMiddle(userId) : '-')}</span>
        </>
      )}
    </MvTapSurface>
  );
}

/** A premium number that has run out is no longer the user's: their record is read again, once for each. */
function useRenewalOfExpired(profile: CurrentUserProfile | null): void {
  const container = useContainer();
  const expired = profile?.prettyNo && !CurrentUserProfile.hasActivePrettyNo(profile) ? profile.prettyNo : '';
  useEffect(() => {
    if (expired) void container.read(currentUserActionsProvider).refreshUser();
  }, [expired, container]);
}
