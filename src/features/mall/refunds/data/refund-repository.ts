/** The refunds' way to the service. */
import { SingleFlight } from '@/core/async/single-flight';
import { sleep } from '@/core/async/sleep';
import type { JsonObject } from '@/core/json/json-object';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { mallApiProvider } from '@/core/network/api/mall/mall-api';
import type { MallDeliveryCompanyDto } from '@/core/network/api/mall/mall-delivery-api';
import type { MallOrderApi } from '@/core/network/api/mall/mall-order-api';
import { ApiException } from '@/core/network/api-exception';
import { actCall, ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import type { MallRefundApplication, MallRefundSummary, MallReturnShipment } from '../../shop/domain/refund';
import type { RefundRepository } from '../../shop/domain/repositories';

/**
 * What a list gets when the service answers with null. Having 0 pages, it also tells RefundList
 * that there is nothing more to load.
 */
const nothing = { records: [], current: 1, pages: 0, total: 0 };

export const refundRepositoryProvider = provide(
  'refundRepositoryProvider',
  (ref): RefundRepository => {
    const { order, delivery } = ref.handle(mallApiProvider);
    const calls = new ServiceCalls(ref);
    // Made once per repository: the running requests and the pauses are remembered inside, and
    // have to be shared by all who ask.
    const carriers = seldom((dvyName: string) =>
      calls.make(serviceCall('加载物流公司列表', 'load the couriers'), () =>
        delivery.listDeliveryCompanies({ dvyName }),
      ),
    );
    return {
      // RefundList passes its keyword as refundSn, so this can be any search text, or empty for
      // the whole list.
      loadRefundOrderPage: async (current, refundSn) =>
        (await calls.make(serviceCall('加载售后列表', 'load your refunds'), () =>
          order.refundOrders({ current, refundSn }),
        )) ?? nothing,
      loadRefundDetail: (refundSn) =>
        calls.make(serviceCall('加载售后详情', 'load the refund'), async () => {
          const refund = await order.refundDetail({ refundSn });
          // Any one of number, order number or items is enough to count as a refund. The error is
          // thrown inside the call, so it takes the same way as a failed request.
          if (!refund || !(refund.refundSn || refund.orderNumber || refund.items.length > 0))
            throw new ApiException(pick('售后详情为空', 'There is no such refund'));
          // The number that was asked for fills in for a missing one. Without it RefundList.take
          // would find no card to replace.
          const named = { ...refund, refundSn: refund.refundSn || refundSn };
          // The order is read, as a second request, only when the refund brings no items itself.
          return named.items.length > 0 ? named : withItemsOfOrder(order, named);
        }),
      async submitRefundApplication(application) {
        await calls.make(actCall('提交售后申请', 'submit the request'), () =>
          order.applyRefund(bodyOfApplication(application)),
        );
      },
      async updateRefundAmount(refundSn, refundAmount) {
        await calls.make(actCall('修改退款金额', 'change the amount'), () =>
          order.updateRefundAmount({ refundSn, refundAmount }),
        );
      },
      async cancelRefundApplication(refundSn) {
        await calls.make(actCall('撤销售后申请', 'withdraw the request'), () =>
          order.cancelRefund({ refundSn }),
        );
      },
      // Both ways send the same body; a correction differs in the endpoint and in the name of the
      // act.
      async submitReturnShipment(shipment, isCorrection) {
        const body = bodyOfShipment(shipment);
        await (isCorrection
          ? calls.make(actCall('修改退货物流', 'change the return shipping'), () =>
              order.resubmitRefundExpress(body),
            )
          : calls.make(actCall('提交退货物流', 'submit the return shipping'), () =>
              order.submitRefundExpress(body),
            ));
      },
      async listDeliveryCompanies(query) {
        // The trimmed text is the key for sharing requests, so a query with spaces around it and
        // one without go out as one.
        const found = (await carriers(query.trim())) ?? [];
        return found.filter(({ id, name }) => id !== '0' && name !== '');
      },
    };
  },
  { keep: 'app' },
);

/** What is given back, as the order has it. Without that a refund is shown all the same. */
async function withItemsOfOrder(api: MallOrderApi, refund: MallRefundSummary): Promise<MallRefundSummary> {
  const { orderNumber, orderItemId, refundSn, refundType, goodsNum } = refund;
  if (!orderNumber) return refund;
  try {
    const lines = (await api.orderDetail({ orderNumber }))?.orderItemDtos ?? [];
    // Type 2 is what bodyOfApplication writes when a single line was chosen. A line number other
    // than '0' says the same.
    const isOfOne = refundType === 2 || orderItemId !== '0';
    // The check for an empty number matters: otherwise a refund without one would match every line
    // whose own number is empty.
    const own = lines.filter(
      (line) => line.orderItemId === orderItemId || (refundSn !== '' && line.refundSn === refundSn),
    );
    // A refund of the whole order takes all lines. For a single one without a match, an order of
    // one line leaves no doubt; among several lines none is taken, rather than a wrong one.
    const taken = !isOfOne ? lines : own.length > 0 ? own : lines.length === 1 ? lines : [];
    // The refund's own count wins when one line is given back: goodsNum 3 turns a line of 1 into
    // 3, while 0 leaves the 1. A line with price 0 shows its actualTotal.
    const items = taken.map((line) => ({
      ...line,
      specText: line.properties,
      prodCount: isOfOne && goodsNum > 0 ? goodsNum : line.prodCount,
      price: line.price > 0 ? line.price : line.actualTotal,
    }));
    return { ...refund, items };
  } catch (error) {
    Log.w('补全售后商品信息失败', error);
    return refund;
  }
}

/**
 * With an item, refundType is 2 and its orderItemId goes along; without one, refundType is 1 and
 * the field is left out altogether. Photos become one text with commas between them, which is
 * empty when there are none.
 */
function bodyOfApplication({
  orderDetail,
  item,
  way,
  photoFiles,
  ...form
}: MallRefundApplication): JsonObject {
  return {
    refundId: form.refundId,
    orderId: orderDetail.orderId,
    orderNumber: orderDetail.orderNumber,
    applyType: way === 'goods' ? 2 : 1,
    isReceiver: form.hasGoods ? 1 : 0,
    buyerReason: form.buyerReason,
    goodsNum: form.goodsNum,
    refundAmount: form.amount,
    buyerMobile: form.mobile,
    buyerDesc: form.description,
    photoFiles: photoFiles.join(),
    refundType: item ? 2 : 1,
    giveawayItemIds: [],
    ...(item && { orderItemId: item.orderItemId }),
  };
}

function bodyOfShipment(shipment: MallReturnShipment): JsonObject {
  return {
    refundSn: shipment.refundSn,
    expressId: shipment.carrier.id,
    expressName: shipment.carrier.name,
    expressNo: shipment.trackingNumber,
    imgs: shipment.images.join(),
    mobile: shipment.mobile,
    senderRemarks: shipment.remarks,
  };
}

/**
 * Counted from when a request goes out, not from when its answer comes.
 */
const APART_MS = 1000;

/** The same question goes out once a second at most, and once for all who ask it meanwhile. */
function seldom(ask: (query: string) => Promise<readonly MallDeliveryCompanyDto[] | null>) {
  const flights = new SingleFlight();
  const rests = new Map<string, Promise<unknown>>();
  return (query: string) =>
    flights.run(query, async () => {
      // Asked at 0 ms and again at 100 ms, a query waits here until 1000 ms. Those who ask the
      // same during the wait join this flight. Other queries have their own entry and aren't held
      // up.
      await rests.get(query);
      // The entry is gone before a waiting call goes on, so it can't remove the entry which that
      // call sets next.
      const rest = sleep(APART_MS).then(() => rests.delete(query));
      // Set before asking, so a request that fails is followed by the same pause.
      rests.set(query, rest);
      return ask(query);
    });
}
