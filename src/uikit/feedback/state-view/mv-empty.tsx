import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import styles from './mv-empty.module.css';

/** "No content yet", under a picture that makes do with the room that the text leaves. */
export function MvEmpty({ maxWidth = 160 }: { readonly maxWidth?: number }) {
  return (
    <div className={styles.empty} style={{ maxWidth }}>
      <div className={styles.picture}>
        <MvSvg icon={MvSvgIcon.emptyState} size="100%" />
      </div>
      <div className={styles.gap} />
      <div className={styles.text}>{MvUikitTexts.empty}</div>
    </div>
  );
}
