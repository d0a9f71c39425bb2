import { pick } from '@/core/l10n/pick';
import { appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { useWatch } from '@/core/state/react-binding';
import styles from './closed-screen.module.css';

/** In a browser nothing takes the app's page away when the app is closed; this is what remains. */
export function ClosedScreen() {
  const isClosed = useWatch(appLifecycleProvider, (state) => state === 'detached');
  if (!isClosed) return null;
  return (
    <button type="button" className={styles.screen} onClick={() => location.reload()}>
      {pick('应用已关闭，轻触重新打开', 'The app is closed. Tap to open it again.')}
    </button>
  );
}
