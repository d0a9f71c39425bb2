/*
 * Draws the row above the gifts: a tab bar on one side and the diamond balance on the other. The
 * bar shares its controller with the sheet's pager, so a tapped tab and a swiped page move the
 * same index. The balance is watched, so it follows what is displayed elsewhere, and a tap on it
 * leads to recharging.
 */
import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { displayedDiamondBalanceProvider } from '@/shared/asset/diamond-balance';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { h, w } from '@/uikit/foundation/design-units';
import { MvTabBar } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import type { PagerController } from '@/uikit/pager/pager-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { GiftCategory } from '../../domain/gift-catalog';
import styles from './live-gift-select-sheet-tabs.module.css';
import { openRecharge } from './use-gift-troubles';

export interface LiveGiftSelectSheetTabsProps {
  /**
   * Their order has to be that of the pages, since tab and page are matched by index alone.
   */
  readonly categories: readonly GiftCategory[];
  readonly pages: PagerController;
}

/** The kinds of gifts, and what the viewer can spend on them. */
export function LiveGiftSelectSheetTabs({ categories, pages }: LiveGiftSelectSheetTabsProps) {
  // Without categories the bar is left out, but its container stays, and so does the balance.
  return (
    <div className={styles.row}>
      <div className={styles.tabs}>
        {categories.length > 0 && (
          <MvTabBar
            tabs={categories.map(({ name }) => name)}
            controller={pages}
            isScrollable
            type="custom"
            height={h(38)}
            labelPadding="0 10px"
            labelColor="#fff"
            unselectedLabelColor="rgb(255 255 255 / 0.54)"
            labelStyle={{ fontWeight: 600 }}
            indicatorColor="#fff"
            indicatorWidth={w(14)}
            indicatorHeight={2}
            indicatorRadius={1}
          />
        )}
      </div>
      <DiamondBalance />
    </div>
  );
}

/**
 * Kept as a component of its own, so that its watch on the balance renders this part again and not
 * the tabs.
 */
function DiamondBalance() {
  const screen = useScreen();
  const balance = useWatch(displayedDiamondBalanceProvider);
  // A balance of 12.6 is rounded to 13 before it is formatted. At 0 or below, the words for
  // topping up take the number's place.
  return (
    <MvTapSurface
      className={styles.balance}
      aria-label={pick(`余额 ${balance} 钻石，充值`, `${balance} diamonds, top up`)}
      onTap={() => void openRecharge(screen)}
    >
      <MvLocalImage image={AppLocalImageEnum.diamond} width={16} height={16} />
      {balance > 0 ? (
        <span>{formatReadableCount(Math.round(balance))}</span>
      ) : (
        <span className={styles.topUp}>{pick('充值', 'Top up')}</span>
      )}
      <MvSvg icon={AppSvgIcon.rightArrow} size={10} color="rgb(255 255 255 / 0.7)" />
    </MvTapSurface>
  );
}
