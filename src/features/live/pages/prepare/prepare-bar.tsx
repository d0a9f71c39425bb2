import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvAppBar } from '@/uikit/navigation/app-bar/mv-app-bar';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { useInVisit } from '../../room/visit/use-visit';
import {
  type LivePrepublishMode,
  liveObsPrepublishControllerProvider,
  showObsEntry,
} from '../../session/anchor/encoder';
import { leaveRoomPage } from '../../session/leave-room';
import styles from './prepare-bar.module.css';

/** The way out, and the choice between camera and encoder for who has it. */
export function PrepareBar({ isLocked }: { readonly isLocked: boolean }) {
  const screen = useScreen();
  const hasChoice = useInVisit(liveObsPrepublishControllerProvider, showObsEntry);
  return (
    <MvAppBar
      backgroundColor="transparent"
      systemOverlayStyle="lightContent"
      leading={
        <MvIconButton
          variant="text"
          dimension={44}
          iconColor="#fff"
          style={{ iconSize: 20 }}
          semanticLabel={pick('关闭', 'Close')}
          icon={<LineGlyph path="M14 14l72 72 M86 14l-72 72" strokeWidth={8} />}
          onPressed={() => leaveRoomPage(screen)}
        />
      }
      titleView={
        hasChoice ? (
          <ModeTabs isLocked={isLocked} />
        ) : (
          <h1 className={styles.title}>{pick('预开播设置', 'Pre-live')}</h1>
        )
      }
    />
  );
}

function ModeTabs({ isLocked }: { readonly isLocked: boolean }) {
  const container = useContainer();
  const mode = useInVisit(liveObsPrepublishControllerProvider, (state) => state.mode);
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
