import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvAppBar } from '@/uikit/navigation/app-bar/mv-app-bar';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { leaveRoomPage } from '../../session/leave-room';
import styles from './live-close-app-bar.module.css';

export interface LiveCloseAppBarProps {
  /** A text, or what stands in its place. */
  readonly title?: ReactNode;
  /** Whether the way out stands at the end of the bar. */
  readonly isTrailing?: boolean;
}

/** Over a room's page that has no header: before the broadcast, at a gate, after the end. */
export function LiveCloseAppBar({ title, isTrailing = false }: LiveCloseAppBarProps) {
  const screen = useScreen();
  const close = (
    <MvIconButton
      variant="text"
      dimension={44}
      iconColor="#fff"
      style={{ iconSize: 20 }}
      semanticLabel={pick('关闭', 'Close')}
      icon={<LineGlyph path="M14 14l72 72 M86 14l-72 72" strokeWidth={8} />}
      onPressed={() => leaveRoomPage(screen)}
    />
  );
  return (
    <MvAppBar
      backgroundColor="transparent"
      systemOverlayStyle="lightContent"
      leading={!isTrailing && close}
      actions={isTrailing && close}
      titleView={typeof title === 'string' ? <h1 className={styles.title}>{title}</h1> : title}
    />
  );
}
