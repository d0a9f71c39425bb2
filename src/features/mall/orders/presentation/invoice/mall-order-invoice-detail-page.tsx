/*
 * Shows how an order's invoice stands, with its details and the acts that fit. `invoiceStateOf`
 * gives one state, which picks the words from `told` and the buttons in `Acts`, so a new state has
 * to be thought of in both. The preview and the download button open the same file through
 * `openInvoiceFile`. Editing and applying again both lead to the form's page.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import type { MallOrderInvoiceInfoDto } from '@/core/network/api/mall/mall-order-invoice-info-dto';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { MallOrderInvoiceApplyRoute } from '@/shared/routes/mall-routes';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import type { InvoiceState } from '../../../shop/domain/invoice';
import type { MallOrderDetail } from '../../../shop/domain/order';
import { mallOrderActionsProvider } from '../../data/mall-order-actions';
import { mallOrderDetailProvider } from '../../data/mall-order-detail-provider';
import { draftOf, invoiceStateOf } from '../../domain/invoice-draft';
import { MallOrderActionButton } from '../acts/mall-order-action-button';
import styles from './invoice.module.css';
import { InvoiceFrame } from './invoice-frame';
import { InvoicePreview } from './invoice-preview';
import { InvoiceApplication } from './mall-order-invoice-apply-page';
import { MallOrderInvoiceInfoCard } from './mall-order-invoice-info-card';
import { openInvoiceFile } from './open-invoice-file';

/** What has become of an invoice that was asked for. Where none was, it can be here. */
export function MallOrderInvoiceDetailPage({ params: { orderId } }: PageProps<{ orderId: string }>) {
  // True only for a loaded order with a blank id. Without data the comparison is undefined === '',
  // which is false, so loading and failure are left to `InvoiceFrame` and the form doesn't flash
  // up first.
  const hasNone = useWatch(
    mallOrderDetailProvider(orderId),
    ({ data }) => data?.orderInvoiceId.trim() === '',
  );
  if (hasNone) return <InvoiceApplication orderNumber={orderId} />;
  return (
    <InvoiceFrame orderNumber={orderId} title={pick('发票详情', 'Invoice Details')}>
      {({ order, invoice }) => invoice && <Invoice order={order} invoice={invoice} />}
    </InvoiceFrame>
  );
}

/**
 * Drawn only when there is an invoice; for null the page above leaves the frame's body empty.
 */
function Invoice({ order, invoice }: { order: MallOrderDetail; invoice: MallOrderInvoiceInfoDto }) {
  const screen = useScreen();
  const state = invoiceStateOf(invoice);
  // The entry is a function and is called on each render, so the words follow the current
  // language.
  const { title, words } = told[state]();
  // The printer shows for an issued invoice only. If that has no file path, the printer stays
  // empty and no preview is tried.
  const isIssued = state === 'issued';
  // For taps on the preview, one opening at a time. The busy flag is dropped, as the preview has
  // no loading look.
  const [, open] = useOneAtATime(() => openInvoiceFile(screen, invoice.filePath));
  return (
    <>
      <MvScrollView>
        <header className={styles.status}>
          <h2>{title}</h2>
          <p>{words}</p>
        </header>
        {isIssued && (
          <div className={styles.printer}>
            {invoice.filePath && <InvoicePreview path={invoice.filePath} onOpen={() => void open()} />}
          </div>
        )}
        <MallOrderInvoiceInfoCard
          draft={draftOf(order.orderNumber, invoice)}
          amount={order.actualTotal}
          appliedAt={invoice.applicationTime}
          issuedAt={invoice.uploadTime}
          showEmail
        />
      </MvScrollView>
      <div className={styles.bar}>
        <Acts state={state} order={order} invoice={invoice} />
      </div>
    </>
  );
}

interface ActsProps {
  readonly state: InvoiceState;
  readonly order: MallOrderDetail;
  readonly invoice: MallOrderInvoiceInfoDto;
}

function Acts({ state, order: { orderNumber }, invoice }: ActsProps) {
  const screen = useScreen();
  const container = useContainer();
  // Ends as soon as the page is pushed and doesn't wait for the user to come back. The form reads
  // the invoice on record and starts from its values.
  const change = async () => void screen.push(MallOrderInvoiceApplyRoute.to({ orderId: orderNumber }));
  // Asks first, then withdraws the application and leaves the page.
  const revoke = async () => {
    const isMeant = await MvModal.showConfirm(
      screen,
      pick(
        '发票申请中，撤销后可重新发起申请',
        'You can re-apply after cancellation while the invoice is being processed.',
      ),
      {
        preset: 'splitAction',
        title: pick('确认要撤销申请吗', 'Cancel this application?'),
        cancelText: pick('我再想想', 'Not now'),
        confirmText: pick('确认撤销', 'Confirm Cancel'),
      },
    );
    // The screen may have gone while the question was up; then nothing is withdrawn.
    if (!isMeant || !screen.isShown) return;
    // A failure here skips the closing below, so the user stays on the page and can try again.
    await container.read(mallOrderActionsProvider).cancelInvoice(orderNumber, invoice.orderInvoiceId);
    screen.close();
  };
  // An issued invoice can be downloaded, a failed or revoked one asked for anew, and the rest
  // withdrawn or edited. A state that isn't named here gets those last two buttons.
  switch (state) {
    case 'issued':
      return (
        <MallOrderActionButton
          wide
          look="primary"
          label={pick('下载发票', 'Download Invoice')}
          act={() => openInvoiceFile(screen, invoice.filePath)}
        />
      );
    // There is no running application to withdraw in these states, so the form is the one way on.
    // It is the same act as editing, under another label.
    case 'failed':
    case 'revoked':
      return (
        <MallOrderActionButton
          wide
          look="primary"
          label={pick('申请开票', 'Apply for Invoice')}
          act={change}
        />
      );
    // Both `applying` and `unknown` end here, in step with `told`, which gives them the same
    // words.
    default:
      return (
        <>
          <MallOrderActionButton wide label={pick('撤销申请', 'Cancel Application')} act={revoke} />
          <MallOrderActionButton wide label={pick('修改申请', 'Edit Application')} act={change} />
        </>
      );
  }
}

/**
 * Stands before `told`, which reads it while the module loads; further down it would not be set
 * yet.
 */
const applying = () => ({
  title: pick('申请中', 'Applying'),
  words: pick(
    '电子普通发票将在1-3个工作日内开具，开票成功后将发送您的邮箱。',
    'E-invoices are usually issued within 1-3 business days and will be sent to your email after issuance.',
  ),
});

/**
 * The record type demands an entry for each state, so a state added to `InvoiceState` doesn't
 * compile until it has words here.
 */
const told: Readonly<Record<InvoiceState, () => { readonly title: string; readonly words: string }>> = {
  applying,
  unknown: applying,
  issued: () => ({
    title: pick('已申请', 'Issued'),
    words: pick(
      '发票已发送至您的邮箱，可获取 PDF 格式文件',
      'The invoice has been sent to your email. A PDF file is available.',
    ),
  }),
  failed: () => ({
    title: pick('开票失败', 'Failed'),
    words: pick('开票失败，请修改信息后重新申请。', 'Issuance failed. Please edit the info and apply again.'),
  }),
  revoked: () => ({
    title: pick('已撤销', 'Cancelled'),
    words: pick(
      '发票申请已撤销，可重新发起申请',
      'The invoice application was cancelled. You can apply again.',
    ),
  }),
};
