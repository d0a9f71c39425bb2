/*
 * Draws the round-up picture of a bill row: the diamond for bills whose target asset is DIAMOND,
 * the income icon for every other code, with an optional image behind it.
 */
import type { Bill } from '@/shared/asset/bills/bill';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import styles from './bill-icon.module.css';

/** Whether a bill was about diamonds or money. */
export function BillIcon({ bill, ground }: { bill: Bill; ground?: string }) {
  // Without a ground no inline style is set, so the background is left to the stylesheet.
  return (
    <div className={styles.icon} style={ground ? { background: `url(${ground}) center / cover` } : undefined}>
      {bill.targetAssetCode === 'DIAMOND' ? (
        <MvLocalImage image={AppLocalImageEnum.diamond} width={20} height={20} />
      ) : (
        <MvSvg icon={AppSvgIcon.partnerIncome} size={20} color="#c25e00" />
      )}
    </div>
  );
}
