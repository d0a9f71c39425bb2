/*
 * Draws a small tappable pill with an icon and a label. Leaving out `isOn` sets no `aria-pressed`,
 * so it isn't announced as a toggle; true or false makes it one, and true also colours the icon.
 */
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './interaction-rows.module.css';

interface PillProps {
  readonly icon: string;
  readonly label: string;
  readonly isOn?: boolean;
  readonly onTap: () => void;
}

/** Something that can be done at once beneath a comment. */
export function Pill({ icon, label, isOn, onTap }: PillProps) {
  return (
    <MvTapSurface className={styles.pill} {...(isOn !== undefined && { 'aria-pressed': isOn })} onTap={onTap}>
      <MvSvg icon={icon} size={w(12)} color={isOn ? '#ff0c71' : 'currentColor'} />
      {label}
    </MvTapSurface>
  );
}
