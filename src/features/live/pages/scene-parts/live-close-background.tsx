import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import styles from './live-close-background.module.css';

/** Behind what is said of a broadcast that is over, to its anchor and to its viewers. */
export function LiveCloseBackground() {
  return (
    <div className={styles.background}>
      <MvSvg icon={AppSvgIcon.liveClosedBj} width="100%" height="auto" />
    </div>
  );
}
