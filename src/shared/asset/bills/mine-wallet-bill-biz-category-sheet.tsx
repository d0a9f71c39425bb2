/*
 * Shows the kinds of bills as chips in a bottom sheet and hands the tapped code back to whoever
 * opened it. A tap closes the screen with the code, and that settles the promise of show. The
 * sheet keeps no choice of its own: the caller says which chip is marked and acts on the answer.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mine-wallet-bill-biz-category-sheet.module.css';
import type { MineWalletTransactionTypeOption } from './transaction-types';

/**
 * Code 0 is an answer like any other, so callers must compare the result with undefined and not
 * just test whether it is truthy.
 */
export interface MineWalletBillBizCategorySheetProps {
  readonly options: readonly MineWalletTransactionTypeOption[];
  /**
   * If it isn't among the options, no chip is marked.
   */
  readonly selectedCode: number;
}

export function MineWalletBillBizCategorySheet({
  options,
  selectedCode,
}: MineWalletBillBizCategorySheetProps) {
  const screen = useScreen();
  return (
    <div className={styles.chips} role="radiogroup">
      {options.map((option) => (
        <MvTapSurface
          key={option.code}
          role="radio"
          aria-checked={option.code === selectedCode}
          className={`${styles.chip} ${option.code === selectedCode ? styles.selected : ''}`}
          onTap={() => screen.close(option.code)}
        >
          {option.label}
        </MvTapSurface>
      ))}
    </div>
  );
}

/** Lets the user choose what kind of bills to see. Ends with its code, or with nothing. */
MineWalletBillBizCategorySheet.show = (
  screen: ScreenContext,
  choice: MineWalletBillBizCategorySheetProps,
): Promise<number | undefined> =>
  MvBottomSheet.show<number>(screen, <MineWalletBillBizCategorySheet {...choice} />, {
    title: pick('选择交易类型', 'Select transaction type'),
    minHeightFactor: 0.35,
    maxHeightFactor: 0.7,
  });
