/*
 * Lays out the user's orders as tabs under a search box and a button for more. The pager
 * controller holds which tab is shown, and its index decides what the search box says and where it
 * searches. `listOf` builds the content for the tabs and for the search sheet alike: the tabs pass
 * an empty keyword, the sheet the one that was typed. After-sales goes to the `RefundList` handed
 * in, the other tabs to `MallOrderList`.
 */
import type { ComponentType, ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { SearchBox } from '@/shared/text-field/search-box';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvTabPages } from '@/uikit/pager/mv-tab-pages';
import { usePagerController, usePagerIndex } from '@/uikit/pager/use-pager-controller';
import { type MallOrderTab, mallOrderTabs } from '../../../shop/domain/order';
import { MallOrderMoreSheet } from '../acts/mall-order-more-sheet';
import { MallOrderList } from './mall-order-list';
import styles from './mall-order-page.module.css';
import { MallOrderSearchSheet } from './mall-order-search-sheet';

/**
 * Functions, so that the language is picked at drawing time. A tab without a label does not
 * compile.
 */
const labels: Readonly<Record<MallOrderTab, () => string>> = {
  all: () => pick('全部', 'All'),
  pendingPayment: () => pick('待付款', 'Pending Payment'),
  pendingShipment: () => pick('待发货', 'Pending Shipment'),
  pendingReceipt: () => pick('待收货', 'Pending Receipt'),
  pendingReview: () => pick('评价', 'Pending Review'),
  afterSales: () => pick('售后', 'After-Sales'),
};
/**
 * The order of the keys is the order of the tabs. The controller's index counts in this same
 * array, so both `indexOf` and the lookup by index depend on it.
 */
const tabs = Object.keys(mallOrderTabs) as MallOrderTab[];

export interface MallOrderPageProps {
  readonly initialTab: MallOrderTab;
  /** The last tab, and what it finds. Refunds know orders, and not the other way round. */
  readonly RefundList: ComponentType<{ readonly keyword: string }>;
}

/** All that the user has ordered, by how far it is. */
export function MallOrderPage({ initialTab, RefundList }: MallOrderPageProps) {
  const screen = useScreen();
  const controller = usePagerController(tabs.indexOf(initialTab));
  const isRefunds = tabs[usePagerIndex(controller)] === 'afterSales';
  const listOf = (tab: MallOrderTab, keyword: string): ReactNode =>
    tab === 'afterSales' ? <RefundList keyword={keyword} /> : <MallOrderList tab={tab} keyword={keyword} />;
  const hint = isRefunds
    ? pick('搜索售后订单', 'Search after-sales orders')
    : pick('搜索我的订单', 'Search orders');
  // A search is not bound to the open tab: from Pending Payment it goes through all orders, and
  // from After-Sales through the refunds. The choice is made as the sheet opens, together with its
  // hint.
  const search = () =>
    void MallOrderSearchSheet.show(screen, hint, (keyword) =>
      listOf(isRefunds ? 'afterSales' : 'all', keyword),
    );
  return (
    <MvAppScaffold
      backgroundMode="mallOrder"
      backgroundColor="#f5f5f5"
      titleView={
        <div className={styles.search}>
          <SearchBox placeholder={hint} onTap={search} />
        </div>
      }
      titleCentered={false}
      appBarTitleSpacing={4}
      actions={
        <MvIconButton
          icon={MvSvgIcon.more}
          semanticLabel={pick('更多', 'More')}
          onPressed={() => void MallOrderMoreSheet.show(screen)}
        />
      }
      body={
        <MvTabPages
          controller={controller}
          type="bar"
          isScrollable
          selectedFontWeight={600}
          indicatorGradient={INDICATOR}
          labelPadding="0 10px"
          padding="0 6px"
          tabs={tabs.map((tab) => ({ label: labels[tab](), page: listOf(tab, '') }))}
        />
      }
    />
  );
}

const INDICATOR = 'linear-gradient(90deg, #ff6f75, #ff3344)';
