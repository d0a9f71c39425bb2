import { formatReadableCount } from '@/core/format/format-readable-count';
import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './community-action-button.module.css';

export interface CommunityActionButtonProps {
  readonly icon: MvSvgIconSource;
  /** The viewer has done it. */
  readonly isOn?: boolean;
  readonly count: number;
  /** Stands there until somebody has done it; else it is only read out. */
  readonly label: string;
  readonly onTap: () => void;
}

/** One of the column beside a playing picture: an icon over its count. */
export function CommunityActionButton({ icon, isOn, count, label, onTap }: CommunityActionButtonProps) {
  return (
    <MvTapSurface className={styles.button} aria-label={label} aria-pressed={isOn} onTap={onTap}>
      <MvSvg icon={icon} size={36} color={isOn ? '#ff5a5f' : '#fff'} />
      <span className={styles.count}>{count > 0 ? formatReadableCount(count) : label}</span>
    </MvTapSurface>
  );
}
