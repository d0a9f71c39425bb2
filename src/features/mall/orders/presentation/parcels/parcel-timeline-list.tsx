/*
 * Lists the stops of a parcel and folds them down to the newest one until the buyer asks for more.
 * Entries of other kinds, such as the address, stay in view in both states. The order of the
 * entries is taken as it comes, so the caller has to put the newest stop first.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { TimelineEntry } from '../../domain/parcel-timeline';
import styles from './parcels.module.css';

export interface ParcelTimelineProps {
  readonly entries: readonly TimelineEntry[];
  /** What stood beneath it moves up. */
  readonly onCollapse: () => void;
}

/** The road of a parcel, the newest stop first; of several stops only that one until somebody wants them all. */
export function ParcelTimeline({ entries, onCollapse }: ParcelTimelineProps) {
  const [isExpanded, setExpanded] = useState(false);
  const traces = entries.filter(({ kind }) => kind === 'trace');
  // Compares the entry itself with the first trace. An address, three traces and a shipped entry
  // make five rows when expanded and three when collapsed.
  const shown = entries.filter((entry) => isExpanded || entry.kind !== 'trace' || entry === traces[0]);
  const toggle = () => {
    setExpanded(!isExpanded);
    // `isExpanded` still holds the value from before the tap, so `onCollapse` runs on closing and
    // not on opening.
    if (isExpanded) onCollapse();
  };
  // The current entry takes its own style in place of that of its kind. The toggle comes last and
  // only with two traces or more, as a single one hides nothing.
  return (
    <ol className={styles.road}>
      {shown.map((entry, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: They come and go together.
        <li key={at} className={entry.isCurrent ? styles.current : styles[entry.kind]}>
          <Marker kind={entry.kind} />
          <strong>{entry.title}</strong>
          {entry.subtitle && <span>{entry.subtitle}</span>}
          {entry.time && <time>{entry.time}</time>}
        </li>
      ))}
      {traces.length > 1 && (
        <li>
          <i className={styles.dot} />
          <MvTapSurface className={styles.toggle} role="button" aria-expanded={isExpanded} onTap={toggle}>
            {isExpanded ? pick('收起', 'Collapse') : pick('查看更多物流信息', 'View more logistics info')}
            <MvSvg icon={AppSvgIcon.down} size={14} color="currentColor" />
          </MvTapSurface>
        </li>
      )}
    </ol>
  );
}

/**
 * Address and shipped get a badge; every other kind, traces included, gets the plain dot.
 */
function Marker({ kind }: Pick<TimelineEntry, 'kind'>) {
  if (kind === 'address') return <i className={styles.badge}>{pick('收', 'To')}</i>;
  if (kind === 'shipped')
    return (
      <i className={styles.badge}>
        <MvSvg icon={AppSvgIcon.mallOrder} size={12} />
      </i>
    );
  return <i className={styles.dot} />;
}
