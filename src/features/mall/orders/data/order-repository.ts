/** The orders' way to the service: lists, single orders and their parcels, reviews and invoices. */
import { clock } from '@/core/async/clock';
import type { JsonObject } from '@/core/json/json-object';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { mallApiProvider } from '@/core/network/api/mall/mall-api';
import { ApiException } from '@/core/network/api-exception';
import { isRefusal } from '@/core/network/refusal';
import { actCall, type CallWords, ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import { uploadServiceProvider } from '@/shared/files/upload-service';
import type { MallOrderAfterSaleInvoiceDraft } from '../../shop/domain/invoice';
import type { OrderRepository } from '../../shop/domain/repositories';
import type { MallProductReviewSubmission } from '../../shop/domain/review';

/** The service knows no such order. */
const isGone = (error: unknown) => error instanceof ApiException && error.code === '404';

/** There is a review already, from another phone or from a try whose answer was lost. */
export const isReviewedAlready = (error: unknown) => error instanceof ApiException && error.code === '409';

/**
 * Used for an empty answer to a list request: with 0 pages, page 1 is the last, and the list asks
 * for no more.
 */
const nothing = { records: [], current: 1, pages: 0, total: 0 };

export const orderRepositoryProvider = provide(
  'orderRepositoryProvider',
  (ref): OrderRepository => {
    const { order, delivery, orderInvoice, prods } = ref.handle(mallApiProvider);
    const files = ref.handle(uploadServiceProvider);
    const calls = new ServiceCalls(ref);

    /** An answer that isn't yes is a no. */
    const agreed = async (words: CallWords, ask: () => Promise<boolean>) => {
      const call = actCall(...words);
      // A false turns into null, which counts as an empty answer and fails with the act's own
      // message.
      await calls.make({ ...call, empty: call.message }, async () => (await ask()) || null);
    };
    // The path looked up by the file's id wins over the one that the invoice carries. The known
    // one is used when there is no id, when the lookup finds nothing or only blanks, and when it
    // fails, which is merely logged, so the invoice can still be shown.
    const pathOf = async (fileId: string, known: string) => {
      try {
        return (fileId && (await files.getFilePathById(fileId))?.trim()) || known;
      } catch (error) {
        Log.w('根据 fileId 解析发票文件路径失败', error);
        return known;
      }
    };

    return {
      loadOrderPage: async (current, status, prodName) =>
        (await calls.make(serviceCall('加载订单列表', 'load your orders'), () =>
          order.myOrders({ current, status, prodName }),
        )) ?? nothing,
      loadOrderDetail: (orderNumber) =>
        calls.make(
          {
            ...serviceCall('加载订单详情', 'load the order'),
            empty: pick('订单详情为空', 'There is no such order'),
          },
          () => order.orderDetail({ orderNumber }),
        ),
      async confirmReceipt(orderNumber) {
        await calls.make(actCall('确认收货', 'confirm the receipt'), () => order.receipt({ orderNumber }));
      },
      async deleteOrder(orderNumber) {
        // Deleting counts as done when the order is gone, whoever did it. If the answer is lost,
        // the order is asked for: a 404 means it is gone, and null leads to the words below. The
        // catch with Object turns an error into a value to look at.
        const said = await calls.make(actCall('删除订单', 'delete the order'), () =>
          order.deleteOrder({ orderNumber }).catch(async (error) => {
            // Without an answer the order itself tells.
            const said = isRefusal(error) ? error : await order.orderDetail({ orderNumber }).catch(Object);
            if (isGone(said)) return null;
            // The first error, not what the second question brought, so the user hears of the
            // deletion that failed.
            throw error;
          }),
        );
        return said?.trim() || pick('删除成功', 'Deleted');
      },
      async submitProductReviews(submission) {
        await calls.make(actCall('提交评价', 'submit the review', '提交商品评价'), () =>
          prods.submitProdComm({ reviews: reviewsOf(submission) }),
        );
      },
      loadOrderDeliveryPackages: (orderNumber) =>
        calls
          .make({ name: '加载物流信息', quiet: 'always' }, () => delivery.orderInfo({ orderNumber }))
          .then((parcels) => parcels ?? []),

      loadOrderInvoiceInfo: (orderInvoiceId) =>
        calls.make(serviceCall('加载发票详情', 'load the invoice'), async () => {
          const invoice = await orderInvoice.info({ orderInvoiceId });
          // Thrown within the call, so a missing invoice fails like a request that went wrong.
          if (!invoice) throw new Error('There is no such invoice');
          return { ...invoice, filePath: await pathOf(invoice.fileId.trim(), invoice.filePath) };
        }),
      applyOrderInvoice: (draft) =>
        draft.orderInvoiceId.trim()
          ? agreed(['申请换开', 'change the invoice'], () => orderInvoice.reissue(applicationOf(draft)))
          : agreed(['申请开票', 'ask for the invoice'], () => orderInvoice.apply(applicationOf(draft))),
      cancelOrderInvoice: (orderInvoiceId) =>
        agreed(['撤销开票申请', 'withdraw the request'], () => orderInvoice.cancel({ orderInvoiceId })),
    };
  },
  { keep: 'app' },
);

/**
 * Makes one review for each line, all with the same words, score and pictures. Scores of 4 and 5
 * become 0, 3 becomes 1 and lower ones 2; pictures a and b are sent as the text a,b.
 */
function reviewsOf({ lines, content, score, showIdentity, pics }: MallProductReviewSubmission): JsonObject[] {
  return lines.map(({ orderItemId, prodId }) => ({
    content,
    score,
    evaluate: score >= 4 ? 0 : score === 3 ? 1 : 2,
    isAnonymous: showIdentity ? 0 : 1,
    orderItemId,
    prodId,
    pics: pics.join(),
    recTime: now(),
  }));
}

function applicationOf(draft: MallOrderAfterSaleInvoiceDraft): JsonObject {
  // A tax number left over from the company form isn't sent for a person.
  const isCompany = draft.header === 'company';
  // A blank id is left out of the body altogether, as spreading an empty text adds nothing.
  const orderInvoiceId = draft.orderInvoiceId.trim();
  return {
    orderNumber: draft.orderNumber.trim(),
    headerName: draft.headerName.trim(),
    applicationTime: now(),
    invoiceType: 1,
    headerType: isCompany ? 1 : 2,
    invoiceTaxNumber: isCompany ? draft.taxNumber.trim() : '',
    email: draft.email.trim(),
    invoiceContext: 1,
    ...(orderInvoiceId && { orderInvoiceId }),
  };
}

/** 2026-01-05 09:07:03, in Beijing, where the service takes such a text to be. */
function now(): string {
  // Shifts the time by eight hours and reads it as UTC, so the phone's own time zone plays no
  // part: 01:07:03 UTC becomes 09:07:03. The first 19 characters leave out the milliseconds and
  // the Z.
  return new Date(clock.now() + 8 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ');
}
