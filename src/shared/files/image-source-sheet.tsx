/*
 * Shows a bottom sheet with camera, album and cancel, and resolves to the row that was tapped.
 * Each row closes the sheet with its own source, and that value becomes the answer of the promise.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './image-source-sheet.module.css';

export type ImageSource = 'camera' | 'album';

/** Asks where the picture is to come from. Ends with nothing when the user wants none. */
export function askForImageSource(screen: ScreenContext, title: string): Promise<ImageSource | undefined> {
  // The header is off because `Choices` draws the title itself as its first row.
  return MvBottomSheet.show<ImageSource>(screen, <Choices title={title} />, { showHeader: false, title });
}

function Choices({ title }: { title: string }) {
  return (
    <div className={styles.choices}>
      <strong className={styles.row}>{title}</strong>
      <Choice source="camera">{pick('拍照', 'Take Photo')}</Choice>
      <Choice source="album">{pick('从相册选择', 'Choose from Album')}</Choice>
      <div className={styles.gap} />
      <Choice>{pick('取消', 'Cancel')}</Choice>
    </div>
  );
}

/**
 * Without a source, as in the cancel row, the sheet closes with undefined, which callers read as
 * no choice.
 */
function Choice({ source, children }: { source?: ImageSource; children: ReactNode }) {
  const screen = useScreen();
  return (
    <MvTapSurface className={styles.row} onTap={() => screen.close(source)}>
      {children}
    </MvTapSurface>
  );
}
