/*
 * Lets a user search their orders in a bottom sheet and send one of them into the customer service
 * chat as a card. The search field's keyword selects the list that is shown, and a tap on a row
 * sends that order through the chat handle. isTaken then decides what follows: an accepted card
 * closes the sheet, and anything else leaves it open so that the user can try again.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import { orderCardPayload } from '@/features/mall/orders/domain/order-card-payload';
import { orderStatusText } from '@/features/mall/orders/domain/order-state';
import {
  type MallOrderSummary,
  resolveOrderLineSkuName,
  totalCountOf,
} from '@/features/mall/shop/domain/order';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { SearchField } from '@/shared/text-field/search-field';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvPagedList } from '@/uikit/data-display/list/mv-paged-list';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { mvColor, mvText } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { orderSearchProvider } from '../../data/order-search';
import { CardPicture } from '../cards/card-picture';
import styles from '../cards/cards.module.css';
import { customerServiceProvider } from '../chat/customer-service-notifier';
import { isTaken } from '../chat/is-taken';
import own from './mall-orders-sheet.module.css';

/**
 * Opened by a plain call with the caller's screen. The promise is the bottom sheet's own and
 * carries no word on whether a card was sent, which the row deals with itself.
 */
export const CustomerServiceMallOrdersSheet = {
  /** The user looks for one of their orders and shows it to customer service. */
  show: (screen: ScreenContext): Promise<unknown> =>
    MvBottomSheet.show(screen, <Orders />, {
      title: pick('选择订单', 'Choose an order'),
      expand: true,
      maxHeightFactor: 0.88,
      avoidKeyboard: true,
      contentPulls: true,
    }),
};

function Orders() {
  // The empty keyword is in force from the first render, so a list is asked for before anything is
  // typed. Each new keyword goes through orderSearchProvider and so picks the list that belongs to
  // it.
  const [keyword, setKeyword] = useState('');
  return (
    <div className={own.sheet}>
      <SearchField hint={pick('搜索我的订单', 'Search orders')} onSearch={setKeyword} />
      <div className={own.orders}>
        <MvPagedList
          list={orderSearchProvider(keyword)}
          itemKey={({ orderNumber }) => orderNumber}
          itemBuilder={(order) => <Order order={order} />}
          failedMessage={pick('订单加载失败', 'Failed to load orders')}
          emptyView={
            <EmptyView
              picture={AppSvgIcon.noOrder}
              message={pick('没找到订单，试试查看全部~', 'No orders found. Try viewing all orders.')}
            />
          }
        />
      </div>
    </div>
  );
}

/**
 * The picture, name and unit price are those of the order's first line alone, while the count and
 * the amount paid are for the whole order. The status text comes from statusOf: 4 reads the same
 * as 3, and 0 or 7 leaves the place blank.
 */
function Order({ order }: { readonly order: MallOrderSummary }) {
  const screen = useScreen();
  const chat = useHandle(customerServiceProvider);
  const [first] = order.orderItemDtos;
  // The row's tap goes through this wrapper and not straight to sendCard, because sending takes
  // time and a second tap may come before the answer.
  const [, send] = useOneAtATime(async () => {
    // The order of the steps matters: the card is sent first, and the screen closes only on
    // 'accepted'. With another outcome isTaken shows its toast on this same screen, which must
    // still be open for that.
    if (isTaken(screen, await chat.sendCard('order', orderCardPayload(order)))) screen.close();
  });
  // An order without lines has nothing to show and gives no row. This return has to stay below the
  // hooks, since React needs the same hooks to run on every render.
  if (!first) return null;
  const count = totalCountOf(order);
  return (
    <MvTapSurface className={own.order} onTap={() => void send()}>
      <div className={styles.row}>
        <CardPicture url={first.pic} />
        <div className={styles.words}>
          <div className={own.top}>
            <span className={styles.name}>{first.prodName}</span>
            <span className={own.status}>{statusOf(order)}</span>
          </div>
          <span className={styles.cut}>{resolveOrderLineSkuName(first)}</span>
          <div className={styles.line}>
            <MvPrice price={first.price} style={PRICE} />
            <span>x{first.prodCount}</span>
          </div>
        </div>
      </div>
      <div className={`${styles.line} ${own.total}`}>
        <span>{pick(`共${count}件`, `Total ${count} ${count === 1 ? 'item' : 'items'}`)}</span>
        <span>
          {pick('实付：', 'Total: ')}
          <MvPrice price={order.actualTotal} style={PRICE} />
        </span>
      </div>
    </MvTapSurface>
  );
}

/** It has been sent, by either of two numbers; what has none of these numbers says nothing of itself. */
const statusOf = ({ status }: MallOrderSummary): string =>
  status >= 1 && status <= 6 ? orderStatusText(status === 4 ? 3 : status) : '';

/**
 * Shared by the unit price and the total. It may stand below Order because it is read only when a
 * row renders, after the module has been evaluated.
 */
const PRICE = { ...mvText.bodyMedium, color: mvColor.textPrimary };
