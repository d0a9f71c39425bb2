/*
 * Shows the parcels of an order, with tabs when there are several, and the timeline of the chosen
 * one above the order's lines and prices. Packages and order are handed over by whoever opens the
 * page; nothing is loaded here for them. The index of the chosen tab picks the parcel, and with it
 * the header and the timeline.
 */
import { useRef, useState } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { pick } from '@/core/l10n/pick';
import type { PageProps } from '@/router/page-route';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { GuessYouLikeSliver } from '../../../goods/presentation/guess-you-like/guess-you-like-sliver';
import type { MallOrderDetail } from '../../../shop/domain/order';
import type { MallOrderDeliveryPackage } from '../../../shop/domain/parcel';
import cards from '../../../shop/presentation/mall-card.module.css';
import { primaryParcelIn } from '../../domain/parcel-status';
import { parcelTimeline } from '../../domain/parcel-timeline';
import { MallOrderPaymentPriceDetailCard } from '../order/mall-order-payment-price-detail-card';
import { OrderLines } from '../order/order-parts';
import { ParcelHeader } from './parcel-header';
import { ParcelTimeline } from './parcel-timeline-list';
import styles from './parcels.module.css';

/**
 * Both have to be passed along on opening; without them the page draws nothing.
 */
export interface MallOrderLogisticsRouteExtra {
  readonly packages: readonly MallOrderDeliveryPackage[];
  readonly order: MallOrderDetail;
}

/** Where an order's parcels are, and all that has happened to them. */
export function MallOrderLogisticsPage({ extra }: PageProps<object, MallOrderLogisticsRouteExtra>) {
  const scroller = useRef<HTMLDivElement>(null);
  // `primaryParcelIn` picks the tab to start with, once, and taps decide from then on. The empty
  // list stands in when nothing was passed, since hooks must run before the early return below.
  const [chosen, choose] = useState(() => primaryParcelIn(extra?.packages ?? []));
  if (!extra) return null;
  const { packages, order } = extra;
  // Null when there are no packages. The header is then left out, but the timeline is still made,
  // from the order and no parcel.
  const parcel = packages[chosen] ?? null;
  // Waits for a frame so that the collapsed, shorter list is in place before the page scrolls up.
  // The timeline itself is keyed by the chosen tab, so another parcel starts collapsed again.
  const backToTop = () => afterFrame(() => scroller.current?.scrollTo(0, 0));
  return (
    <MvAppScaffold
      title={pick('物流详情', 'Logistics Details')}
      backgroundColor="#f5f5f5"
      body={
        <MvScrollView ref={scroller}>
          {packages.length > 1 && (
            <div className={styles.parcels} role="tablist">
              {packages.map((_, at) => (
                <MvTapSurface
                  // biome-ignore lint/suspicious/noArrayIndexKey: They stay as they were passed along.
                  key={at}
                  className={styles.parcel}
                  role="tab"
                  aria-selected={at === chosen}
                  onTap={() => choose(at)}
                >
                  {pick(`包裹${at + 1}`, `Parcel ${at + 1}`)}
                </MvTapSurface>
              ))}
            </div>
          )}
          <section className={cards.card}>
            {parcel && <ParcelHeader parcel={parcel} />}
            <ParcelTimeline key={chosen} entries={parcelTimeline(parcel, order)} onCollapse={backToTop} />
          </section>
          <OrderLines order={order} detailed />
          <MallOrderPaymentPriceDetailCard order={order} />
          <GuessYouLikeSliver />
        </MvScrollView>
      }
    />
  );
}

/**
 * Merges this page's record into the shared interface, so that the routes can name its type
 * without importing the page.
 */
declare module '@/shared/routes/passed-records' {
  interface PassedRecords {
    MallOrderLogisticsRouteExtra: MallOrderLogisticsRouteExtra;
  }
}
