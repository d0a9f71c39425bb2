/*
 * Two gates for a viewer who has nothing to watch yet. The first follows the state of the viewer's
 * entry and adds a retry when that is 'unreachable'; the retry calls enter on the same controller,
 * whose state then decides what is drawn. The second only tells that the host is preparing and
 * offers no action besides its app bar.
 */
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { useInVisit } from '../../room/visit/use-visit';
import { viewerEntryProvider } from '../../session/entry/viewer-entry';
import { HintLayer } from '../scene-parts/hint-layer';
import { LiveCloseAppBar } from '../scene-parts/live-close-app-bar';
import styles from './gates.module.css';

/** The room is being read; or it can't be, and the viewer may try again. */
export function CheckingGate() {
  const screen = useScreen();
  const entry = useHandle(viewerEntryProvider);
  // Selects a boolean, so in any other state of the entry the app bar with its joining title
  // stands alone.
  const isUnreachable = useInVisit(viewerEntryProvider, (state) => state === 'unreachable');
  return (
    <div className={`${styles.gate} ${styles.dimmed}`}>
      <LiveCloseAppBar title={pick('正在加入直播间', 'Joining live room')} />
      {isUnreachable && (
        <div className={styles.question} data-mv-theme="dark">
          <MvStateView
            state="error"
            message={pick('网络不给力，请重试', 'Network unavailable. Please try again.')}
            onAction={() => void entry.enter(screen)}
          />
        </div>
      )}
    </div>
  );
}

/** The host is about to begin. The room opens by itself. */
export function PreparingGate() {
  return (
    <div className={`${styles.gate} ${styles.dimmed}`}>
      <HintLayer
        title={pick('直播准备中', 'Live stream starting')}
        text={pick('主播正在准备开播，请稍候', 'The host is preparing the live stream. Please wait.')}
      />
      <LiveCloseAppBar title={pick('直播准备中', 'Live stream starting')} />
    </div>
  );
}
