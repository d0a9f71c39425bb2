import type { ReactNode } from 'react';
import { useScreen } from '@/router/use-screen';
import { MvGenderBadge } from '@/shared/badges/mv-gender-badge';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { w } from '@/uikit/foundation/design-units';
import type { LiveStreamingPaidSettingsUserItem } from '../../domain/ticket-person';
import styles from './person-line.module.css';

export interface PersonLineProps {
  readonly person: LiveStreamingPaidSettingsUserItem;
  /** Whether the picture leads to the person's page. */
  readonly isLinked?: boolean;
  /** Stands at the row's end. */
  readonly children?: ReactNode;
}

/** Who somebody is: picture, name and number. */
export function PersonLine({ person, isLinked = true, children }: PersonLineProps) {
  const screen = useScreen();
  const { userId, nickName, pic, prettyNo, gender } = person;
  // A number is said without the zeros before it.
  const number = prettyNo ?? (person.userNo.replace(/^0+/, '') || null);
  const openPage = () => void AppRouteFacade.pushUserProfile(screen, userId);
  return (
    <div className={styles.line}>
      <MvAvatar url={pic} size={w(42)} {...(isLinked && userId && { onTap: openPage })} />
      <div className={styles.who}>
        <div className={styles.name}>
          <span>{nickName}</span>
          <MvGenderBadge gender={gender} />
        </div>
        {number && <div className={styles.number}>ID: {number}</div>}
      </div>
      {children}
    </div>
  );
}
