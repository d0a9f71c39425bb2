/*
 * Lets the user pick one number of seconds from a bottom sheet. The opener passes the choices and
 * the current value through previewDurations, and the list that comes back becomes the radio rows.
 * A row closes the sheet with its value, Cancel closes it with nothing, and that result settles
 * the promise the opener handed out.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { previewDurations } from '../../domain/preview-durations';
import styles from './preview-duration-sheet.module.css';

/** Asks how many seconds viewers may look on for nothing. Ends with none when the anchor doesn't say. */
export const showLiveStreamingPaidSettingsPreviewDurationSheet = (
  screen: ScreenContext,
  choices: readonly number[],
  current: number,
): Promise<number | undefined> =>
  openSheet<number>(screen, {
    label: pick('免费观看时长', 'Free watch duration'),
    children: <PreviewDurations seconds={previewDurations(choices, current)} current={current} />,
  });

interface PreviewDurationsProps {
  /**
   * Each value is also the React key of its row, so none may occur twice. When empty, a line of
   * text takes the place of the rows, and Cancel stays.
   */
  readonly seconds: readonly number[];
  readonly current: number;
}

function PreviewDurations({ seconds, current }: PreviewDurationsProps) {
  // The content is drawn inside the sheet, so this is the sheet's own screen rather than the one
  // that opened it; closing it answers the caller.
  const sheet = useScreen();
  return (
    <div className={styles.sheet}>
      <MvScrollView role="radiogroup">
        {seconds.map((value) => (
          <MvTapSurface
            key={value}
            role="radio"
            aria-checked={value === current}
            className={styles.row}
            onTap={() => sheet.close(value)}
          >
            {pick(`${value}秒`, `${value}s`)}
          </MvTapSurface>
        ))}
        {seconds.length === 0 && (
          <p className={`${styles.row} ${styles.none}`}>
            {pick('暂无可用门票价格', 'No ticket prices available')}
          </p>
        )}
      </MvScrollView>
      <MvTapSurface className={styles.row} onTap={() => sheet.close()}>
        {pick('取消', 'Cancel')}
      </MvTapSurface>
    </div>
  );
}
