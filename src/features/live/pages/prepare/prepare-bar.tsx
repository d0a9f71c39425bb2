/*
 * Puts either a plain title or two mode tabs into the app bar. A tapped tab sets the mode in the
 * encoder's controller, and the new mode comes back from there, so this bar and the scene below it
 * follow the same value.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { useInVisit } from '../../room/visit/use-visit';
import {
  type LivePrepublishMode,
  liveObsPrepublishControllerProvider,
  showObsEntry,
} from '../../session/anchor/encoder';
import { LiveCloseAppBar } from '../scene-parts/live-close-app-bar';
import styles from './prepare-bar.module.css';

/** The way out, and the choice between camera and encoder for who has it. */
export function PrepareBar({ isLocked }: { readonly isLocked: boolean }) {
  // showObsEntry is used as the selector itself and decides on tabs or plain title.
  const hasChoice = useInVisit(liveObsPrepublishControllerProvider, showObsEntry);
  return (
    <LiveCloseAppBar title={hasChoice ? <ModeTabs isLocked={isLocked} /> : pick('预开播设置', 'Pre-live')} />
  );
}

/**
 * Locked tabs still show which mode is on but take no taps, so the mode can't be changed here in
 * the middle of a start.
 */
function ModeTabs({ isLocked }: { readonly isLocked: boolean }) {
  const container = useContainer();
  const mode = useInVisit(liveObsPrepublishControllerProvider, (state) => state.mode);
  // `own` is the mode a tab stands for. With mode "obs", the second tab is selected and the first
  // isn't.
  const tab = (own: LivePrepublishMode, label: string) => (
    <MvTapSurface
      role="tab"
      aria-selected={mode === own}
      disabled={isLocked}
      className={styles.tab}
      onTap={() => container.handle(liveObsPrepublishControllerProvider).select(own)}
    >
      {label}
    </MvTapSurface>
  );
  return (
    <div role="tablist" className={styles.tabs}>
      {tab('mobile', pick('预开播设置', 'Pre-live'))}
      {tab('obs', pick('链接OBS', 'Link OBS'))}
    </div>
  );
}
