/*
 * Lists a user's number, birthday and signature, with a substitute text in each row whose value is
 * missing, so the panel can be drawn before there is a profile. For an anchor the achievement
 * section is put above the rows, and onOpenFanClub is passed on to that section only.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { CurrentUserProfile } from '@/shared/account/current-user-profile';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MineAchievementSection } from './mine-achievement-section';
import styles from './mine-profile-info-panel.module.css';

export interface MineProfileInfoPanelProps {
  readonly profile: CurrentUserProfile | null;
  /** To the anchor's fan club, or the viewer's own ones. */
  readonly onOpenFanClub: () => void;
}

/**
 * The strict comparison fails for a null profile too, so within it the profile is known to be
 * there and can go to the section as it is.
 */
const ANCHOR = 1;

/** What a user says of themselves, and above it what an anchor has come to. */
export function MineProfileInfoPanel({ profile, onOpenFanClub }: MineProfileInfoPanelProps) {
  // Undefined without a profile or signature and '' for one of spaces; the || in the row below
  // treats both as none.
  const signature = profile?.signature?.trim();
  return (
    <div className={styles.info}>
      {profile?.anchorType === ANCHOR && (
        <MineAchievementSection profile={profile} onOpenFanClub={onOpenFanClub} />
      )}
      <h2 className={styles.heading}>{pick('个人信息', 'Personal Info')}</h2>
      <Row icon={AppSvgIcon.icPerson} label={pick('墨凡', 'Morvane')}>
        {numberOf(profile)}
      </Row>
      <Row icon={AppSvgIcon.icCake} label={pick('生日', 'Birthday')}>
        {profile?.birthDate?.trim() || '-'}
      </Row>
      <Row icon={AppSvgIcon.icEditor} label={pick('签名', 'Signature')} isLong>
        {signature || pick('这个人很懒，还没有留下签名～', 'No signature yet.')}
      </Row>
    </div>
  );
}

/**
 * An active prettyNo goes before the userNo. The latter counts only above zero: 10001 gives
 * '10001', while 0 and a missing number give '-'.
 */
function numberOf(profile: CurrentUserProfile | null): string {
  if (!profile) return '-';
  if (CurrentUserProfile.hasActivePrettyNo(profile)) return profile.prettyNo?.trim() ?? '-';
  return profile.userNo && profile.userNo > 0 ? String(profile.userNo) : '-';
}

interface RowProps {
  readonly icon: MvSvgIconSource;
  readonly label: string;
  /** What doesn't fit can be pulled into sight. */
  readonly isLong?: boolean;
  readonly children: ReactNode;
}

function Row({ icon, label, isLong = false, children }: RowProps) {
  return (
    <div className={styles.row}>
      <MvSvg icon={icon} size={w(16)} color="#8a97ae" />
      <span className={styles.label}>{label}</span>
      <span className={isLong ? `${styles.value} ${styles.long}` : styles.value}>{children}</span>
    </div>
  );
}
