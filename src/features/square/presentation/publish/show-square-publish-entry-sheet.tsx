/*
 * Puts up a bottom sheet with three ways to begin a post and a row to cancel. A tapped row closes
 * the sheet with its action, and the caller's promise resolves to that value; acting on it is left
 * to the caller.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './show-square-publish-entry-sheet.module.css';

/** How a new post begins. */
export type SquarePublishEntryAction = 'album' | 'camera' | 'writeText';

/** Asks for it; ends with nothing when the user would rather not. */
export function showSquarePublishEntrySheet(
  screen: ScreenContext,
): Promise<SquarePublishEntryAction | undefined> {
  return MvBottomSheet.show(screen, <Choices />, { title: pick('发动态', 'Post'), showHeader: false });
}

function Choices() {
  // Inside the sheet this is the sheet itself, so closing it leaves the page beneath open.
  const sheet = useScreen();
  // A row without an action closes with undefined, which is how Cancel answers.
  const row = (label: string, action?: SquarePublishEntryAction) => (
    <MvTapSurface className={styles.row} onTap={() => sheet.close(action)}>
      {label}
    </MvTapSurface>
  );
  return (
    <div className={styles.sheet}>
      <div className={styles.group}>
        {row(pick('从相册选择', 'Choose from Album'), 'album')}
        {row(pick('相机', 'Camera'), 'camera')}
        {row(pick('写文字', 'Write Text'), 'writeText')}
      </div>
      <div className={styles.group}>{row(pick('取消', 'Cancel'))}</div>
    </div>
  );
}
