/*
 * Lays out the top row that the viewer's header and the broadcaster's header share: the host's
 * card, the viewers and the close button. Name, picture, action and tap handlers come in as props,
 * so the two headers differ just in what they pass. The numbers don't: Heat and Viewers read them
 * from the room's metrics themselves, and so have to be drawn inside a visit.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { roomMetricsProvider } from '../../../room/state/room-metrics';
import { useInVisit } from '../../../room/visit/use-visit';
import { CloseButton } from './close-button';
import styles from './live-room-common-header.module.css';

export interface LiveRoomCommonHeaderProps {
  readonly hostName: string;
  readonly hostAvatarUrl: string | null | undefined;
  /** Stands at the card's end: what the user can do about the host. */
  readonly action?: ReactNode;
  /**
   * Without it the host's part gets no label either, so it isn't announced as something that opens
   * a card.
   */
  readonly onHostTap?: (() => void) | undefined;
  readonly onViewersTap: () => void;
  readonly closeLabel: string;
  readonly onClose: () => void;
}

/** Whose room it is and how it does, who is in it, and the way out. */
export function LiveRoomCommonHeader({
  hostName,
  hostAvatarUrl,
  action,
  onHostTap,
  onViewersTap,
  closeLabel,
  onClose,
}: LiveRoomCommonHeaderProps) {
  // Spreading splits the name by code points, so an emoji at the start isn't cut in half as it
  // would be with `[0]` on the string. "Anna" gives "A", and a blank name gives an empty string.
  // It is seen when the picture can't be shown.
  const initial = [...hostName.trim()][0] ?? '';
  return (
    <header className={styles.header}>
      <div className={styles.card}>
        <MvTapSurface
          className={styles.host}
          aria-label={onHostTap && pick(`${hostName}的资料卡`, `About ${hostName}`)}
          onTap={onHostTap}
        >
          <MvAvatar
            url={hostAvatarUrl ?? ''}
            size={`calc(var(--header-row) - ${w(4)})`}
            backgroundColor="rgb(255 80 220 / 0.5)"
            placeholder={null}
            errorView={<span className={styles.initial}>{initial}</span>}
          />
          <div className={`${styles.about} ${action ? styles.besideAction : ''}`}>
            <span className={styles.name}>{hostName}</span>
            <Heat />
          </div>
        </MvTapSurface>
        {action && <div className={styles.action}>{action}</div>}
      </div>
      <Viewers onTap={onViewersTap} />
      <CloseButton label={closeLabel} onTap={onClose} />
    </header>
  );
}

/** A room without heat yet counts who has looked in. */
function Heat() {
  // A heat of 0 with 25 total views shows 25, while a heat of 1 shows 1 whatever the views are.
  // Missing views count as 0.
  const heat = useInVisit(roomMetricsProvider, ({ heat, totalViews }) =>
    heat >= 1 ? heat : (totalViews ?? 0),
  );
  return (
    <span className={styles.heat}>
      <MvSvg icon={AppSvgIcon.heat} size={w(12)} color="#fff" />
      <span>{heat}</span>
    </span>
  );
}

const MOST_SHOWN = 3;

function Viewers({ onTap }: { readonly onTap: () => void }) {
  const count = useInVisit(roomMetricsProvider, ({ onlineCount }) => onlineCount ?? 0);
  // Nobody is shown while the online count is missing or 0, even if top users are still listed.
  // People without a picture are dropped before the cut to three, so they take up no place: of
  // four users where the second has none, the first, third and fourth appear.
  const people = useInVisit(roomMetricsProvider, ({ onlineCount, topUsers }) =>
    (onlineCount ?? 0) < 1 ? [] : topUsers.filter(({ avatarUrl }) => avatarUrl?.trim()).slice(0, MOST_SHOWN),
  );
  // Faces are keyed by user, since several people can have the same picture address. Their wrapper
  // is left out when there are none, and the count stands alone.
  return (
    <MvTapSurface
      className={styles.viewers}
      aria-label={pick(`在线观众 ${count}`, `${count} viewers online`)}
      onTap={onTap}
    >
      {people.length > 0 && (
        <span className={styles.faces}>
          {people.map(({ userId, avatarUrl }) => (
            <span key={userId} className={styles.face}>
              <MvAvatar url={avatarUrl?.trim() ?? ''} size={w(30)} />
            </span>
          ))}
        </span>
      )}
      <span className={styles.count}>{count}</span>
    </MvTapSurface>
  );
}
