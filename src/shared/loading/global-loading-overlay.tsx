import { useWatch } from '@/core/state/react-binding';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { globalLoadingProvider } from './global-loading';
import styles from './global-loading-overlay.module.css';

/** Lies over every page while the app is busy with something that must not be disturbed. */
export function GlobalLoadingOverlay() {
  if (!useWatch(globalLoadingProvider)) return null;
  return (
    <div className={styles.layer}>
      <div className={styles.card} role="status">
        <MvSpinner size={32} color={mvAccent} />
        <MvTypography text={MvUikitTexts.loading} textAlign="center" />
      </div>
    </div>
  );
}
