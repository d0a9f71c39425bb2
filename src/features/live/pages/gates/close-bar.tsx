/*
 * Draws a transparent app bar whose white cross hands the current screen to leaveRoomPage, with
 * the title as a heading beside it. Without a title, or with an empty one, no heading is drawn and
 * the cross stands alone. It keeps no state of its own and has to be rendered where useScreen
 * finds a screen.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvAppBar } from '@/uikit/navigation/app-bar/mv-app-bar';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { leaveRoomPage } from '../../session/leave-room';
import styles from './gates.module.css';

/** The way out of a room that shows no picture, and why it shows none. */
export function CloseBar({ title }: { readonly title?: string }) {
  const screen = useScreen();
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
      titleView={title && <h1 className={styles.title}>{title}</h1>}
    />
  );
}
