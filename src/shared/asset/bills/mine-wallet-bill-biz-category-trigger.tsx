/*
 * Shows the current kind of bills as a label that opens the sheet with all kinds when tapped. The
 * label and the sheet draw on the same dictionary provider, which gives an empty list when loading
 * failed. The chosen code isn't kept here: it goes out through onChanged and comes back as a
 * property.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { r, w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { MineWalletBillBizCategorySheet } from './mine-wallet-bill-biz-category-sheet';
import styles from './mine-wallet-bill-biz-category-trigger.module.css';
import { mineWalletTransactionTypeDictProvider } from './transaction-types';

export interface MineWalletBillBizCategoryTriggerProps {
  /** 0 for all. */
  readonly code: number;
  /**
   * Also called when the kind already shown is tapped again, but not when the sheet ends without a
   * choice.
   */
  readonly onChanged: (code: number) => void;
  /** Kinds that never occur in these bills. */
  readonly hidden?: readonly number[];
  /**
   * Stands in as well while the name of a chosen code isn't known.
   */
  readonly allLabel?: string;
}

/** Says what kind of bills is shown, and lets the user choose another. */
export function MineWalletBillBizCategoryTrigger({
  code,
  onChanged,
  hidden = [],
  allLabel = pick('全部交易类型', 'All transaction types'),
}: MineWalletBillBizCategoryTriggerProps) {
  const screen = useScreen();
  const container = useContainer();
  const known = useWatch(mineWalletTransactionTypeDictProvider);
  // False for 0 and undefined for a code without an entry; both fall back to allLabel below.
  const label = code !== 0 && known.data?.find((option) => option.code === code)?.label;

  const choose = async () => {
    const found = await container.future(mineWalletTransactionTypeDictProvider);
    // There are none either when they couldn't be had.
    const all = found.length > 0 ? found : await container.refresh(mineWalletTransactionTypeDictProvider);
    // May leave nothing even after a successful load, if every kind is hidden; that ends in the
    // same message.
    const options = all.filter((option) => !hidden.includes(option.code));
    // Loading may have taken a while. If another screen is on top by now, neither the sheet nor
    // the message should cover it.
    if (!screen.isOnTop) return;
    if (options.length === 0)
      return MvToast.show(
        screen,
        pick('交易类型加载失败，请稍后重试', 'Failed to load the types. Please try again'),
        { type: 'error' },
      );
    const chosen = await MineWalletBillBizCategorySheet.show(screen, { options, selectedCode: code });
    // Compared with undefined because 0, for all kinds, is a valid choice.
    if (chosen !== undefined) onChanged(chosen);
  };
  return (
    <MvTapSurface className={styles.trigger} borderRadius={r(4)} onTap={() => void choose()}>
      {label || allLabel}
      <MvSvg icon={AppSvgIcon.downArrow} size={w(5)} color="#333333" />
    </MvTapSurface>
  );
}
