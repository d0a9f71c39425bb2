/*
 * Shows the draft that the form passed on and sends it when the user confirms. `InvoiceFrame`
 * reads the order afresh, and from it come the amount and the id of an invoice that is already
 * there. A successful submission puts the detail page in this page's place, while the other button
 * closes it and leads back.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { MallOrderInvoiceDetailRoute } from '@/shared/routes/mall-routes';
import { MvButton } from '@/uikit/common/button/mv-button';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import type { MallOrderAfterSaleInvoiceDraft } from '../../../shop/domain/invoice';
import { mallOrderActionsProvider } from '../../data/mall-order-actions';
import type { InvoiceDraft } from '../../domain/invoice-draft';
import styles from './invoice.module.css';
import { InvoiceFrame } from './invoice-frame';
import { InvoiceApplication } from './mall-order-invoice-apply-page';
import { MallOrderInvoiceInfoCard } from './mall-order-invoice-info-card';

/** The second step: what is asked for, once more. Without a draft it is the first one. */
export function MallOrderInvoiceConfirmPage({
  params: { orderId },
  extra: draft,
}: PageProps<{ orderId: string }, InvoiceDraft>) {
  const screen = useScreen();
  const container = useContainer();
  // While this runs, `isSubmitting` disables the way back and shows the submit button as loading.
  const [isSubmitting, submit] = useOneAtATime(async (application: MallOrderAfterSaleInvoiceDraft) => {
    await container.read(mallOrderActionsProvider).applyInvoice(application);
    // Not reached when the application fails, so the page stays with its draft and the user can
    // submit again. Replacing keeps a draft that was already sent from turning up on the way back.
    // If another page is on top by now, the navigator is left alone.
    if (screen.isOnTop) screen.navigator.replace(MallOrderInvoiceDetailRoute.to({ orderId }));
  });
  // This has to come after the hooks, which React needs in the same order on every render.
  if (!draft) return <InvoiceApplication orderNumber={orderId} />;
  const button = { width: Number.POSITIVE_INFINITY, height: 44 };
  return (
    <InvoiceFrame orderNumber={orderId} title={pick('确认发票信息', 'Confirm Invoice')}>
      {({ order }) => (
        <>
          <MvScrollView>
            <MallOrderInvoiceInfoCard draft={draft} amount={order.actualTotal} />
          </MvScrollView>
          <div className={styles.bar}>
            <MvButton
              {...button}
              variant="gray"
              disabled={isSubmitting}
              label={pick('返回修改', 'Edit')}
              onPressed={() => screen.close()}
            />
            <MvButton
              {...button}
              gradient={mvAccentGradient}
              loading={isSubmitting}
              label={pick('确认提交', 'Submit')}
              // Who asks again, perhaps since the answer was lost, changes the one that is there.
              onPressed={() => void submit({ ...draft, orderInvoiceId: order.orderInvoiceId })}
            />
          </div>
        </>
      )}
    </InvoiceFrame>
  );
}

/**
 * Merges into the shared interface, for the type checker only, and ties the name of the route's
 * extra to the draft's type.
 */
declare module '@/shared/routes/passed-records' {
  interface PassedRecords {
    MallOrderInvoiceRouteExtra: InvoiceDraft;
  }
}
