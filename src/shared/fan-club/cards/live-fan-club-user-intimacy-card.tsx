/*
 * Shows the anchor and the current user side by side with their days together, and below them the
 * user's progress in the club. The user's name and avatar are watched from the account's profile,
 * while level, days and intimacy come from the caller. `progressOf` turns the intimacy into the
 * part and the text of the bar.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { currentUserProfileProvider } from '../../account/current-user';
import { type Growth, progressOf } from './club-growth';
import { GrowthBar } from './growth-bar';
import styles from './live-fan-club-user-intimacy-card.module.css';

export interface LiveFanClubUserIntimacyCardProps {
  /**
   * The user's present level. The label under the bar names the one to come: at level 4 it says
   * `LV.5`, but stays at `LV.4` when that is the highest.
   */
  readonly level: number;
  readonly anchorAvatarUrl: string | null;
  readonly daysTogether: number;
  /**
   * Its `isHighest` is used twice: it fills the bar and stops the label from naming a further
   * level.
   */
  readonly intimacy: Growth;
}

/** How close the user and the anchor are, as members say. */
export function LiveFanClubUserIntimacyCard({
  level,
  anchorAvatarUrl,
  daysTogether,
  intimacy,
}: LiveFanClubUserIntimacyCardProps) {
  const me = useWatch(currentUserProfileProvider);
  // A blank nickname gives way to the username. If that is blank too, or no profile is there yet,
  // the title is worded without a name.
  const name = me?.nickName?.trim() || me?.username?.trim();
  return (
    <div className={styles.card}>
      <div className={styles.together}>
        <Framed url={anchorAvatarUrl} />
        <div className={styles.days}>
          <img src={AppLocalImageEnum.liveFanLoveIcon} alt="" />
          {pick('陪伴', 'Together')}
          <strong>{pick(`${daysTogether}天`, daysTogether === 1 ? '1 day' : `${daysTogether} days`)}</strong>
        </div>
        <Framed url={me?.avatarUrl ?? null} />
      </div>
      <div className={styles.progress}>
        <div className={styles.title}>
          {name && <span className={styles.name}>{name}</span>}
          {name
            ? pick(`的真爱团${level}级`, `'s fan club Lv.${level}`)
            : pick(`真爱团 ${level}`, `Fan Club ${level}`)}
        </div>
        <GrowthBar {...progressOf(intimacy)} look="onGrey" />
        <div className={styles.next}>LV.{intimacy.isHighest ? level : level + 1}</div>
      </div>
    </div>
  );
}

/**
 * Lays the frame's picture over an avatar that takes 72% of the space; a missing address is handed
 * to the avatar as an empty one, so the frame is drawn either way.
 */
function Framed({ url }: { readonly url: string | null }) {
  return (
    <div className={styles.framed}>
      <MvAvatar url={url ?? ''} size="72%" />
      <img src={AppLocalImageEnum.liveFanAvatarFrame} alt="" />
    </div>
  );
}
