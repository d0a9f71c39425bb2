/*
 * Provides the back and more buttons of a profile page, both drawn by Control so that size, color
 * and labelling stay alike. BackControl finds its screen and leaves it by itself, while
 * MoreControl hands the tap to its caller.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { popRouteSafely } from '@/shared/navigation/pop-route-safely';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './top-controls.module.css';

interface ControlProps {
  readonly icon: string;
  readonly label: string;
  readonly onTap: () => void;
}

/**
 * There is only an icon to see, so the label goes into aria-label, where a screen reader finds it.
 */
function Control({ icon, label, onTap }: ControlProps) {
  return (
    <MvTapSurface className={styles.control} aria-label={label} onTap={onTap}>
      <MvSvg icon={icon} size={w(16)} color="#fff" />
    </MvTapSurface>
  );
}

export function BackControl() {
  const screen = useScreen();
  return (
    <Control
      icon={AppSvgIcon.userProfileCircleBack}
      label={pick('返回', 'Back')}
      // A page on its way out can still be hit, and would take the one beneath along.
      onTap={() => screen.isShown && popRouteSafely(screen)}
    />
  );
}

export function MoreControl({ onTap }: Pick<ControlProps, 'onTap'>) {
  return <Control icon={AppSvgIcon.userProfileCircleMore} label={pick('更多', 'More')} onTap={onTap} />;
}
