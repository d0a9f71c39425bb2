/*
 * Answers a buyer's requests about refunds, from listing and applying to withdrawing and reporting
 * the parcel sent back. The handlers turn request fields into arguments for the refunds store of
 * the world, which holds the state and decides whether a step is allowed. Before a refund is
 * changed it is looked up by the user's id together with its number. Amounts travel in yuan and
 * are kept in fen. List and info share refundRecord, so both give a refund the same shape.
 */
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post, put } from '../../endpoint';
import { pageOf } from '../../page-of';
import { carriers, orders } from '../../world/mall/orders';
import { type Refund, refundStatus, refunds } from '../../world/mall/refunds';
import { shops } from '../../world/mall/shops';
import { fen, yuan } from '../../world/money/money';
import { accounts } from '../../world/people/accounts';
import { type Person, people } from '../../world/people/people';
import type { World } from '../../world/world';
import { lineFields } from './mall-order';

/**
 * A code without an entry leaves buyerReasonText undefined, so a new code needs its text here. An
 * application that names no reason falls back to 3.
 */
const reasons: Record<number, string> = {
  1: '不想要了',
  2: '商品质量问题',
  3: '其他原因',
  6: '商品质量问题',
};

const SIGNED = 4;
const TRANSIT = 2;

/**
 * updateTime takes the entry of times named by the current status, so each status needs its own
 * key there. goodsNum adds up pieces, not lines: counts of 2 and 1 give 3. returnAddress is an
 * object just for a refund with goods that has been granted.
 */
function refundRecord(world: World, refund: Refund) {
  const { order, line, lines, times, shipment, status } = refund;
  const shop = world.get(shops).get(order.shopId);
  const owner = world.get(people).get(shop?.ownerId ?? '');
  return {
    refundSn: refund.sn,
    orderNumber: order.number,
    orderPayTime: beijingTime(order.paidAt),
    shopName: shop?.name,
    applyType: refund.withGoods ? 2 : 1,
    returnMoneySts: refundStatus[status],
    refundAmount: yuan(refund.amount),
    maxRefundAmount: yuan(refund.most),
    orderAmount: yuan(order.total),
    refundType: line ? 2 : 1,
    orderItemId: line?.id ?? 0,
    goodsNum: lines.reduce((sum, { count }) => sum + count, 0),
    isCancel: status === 'asked' || status === 'refused',
    refundTimeOutType: 1,
    maxRefundApplyTime: 7,
    buyerReason: refund.reason,
    buyerReasonText: reasons[refund.reason],
    buyerDesc: refund.description,
    buyerMobile: refund.mobile,
    photoFiles: refund.photos,
    rejectMessage: status === 'refused' ? '商品已影响二次销售，暂不支持退款' : '',
    refundAccount: '',
    applyTime: beijingTime(times.asked),
    handelTime: beijingTime(times.granted ?? times.refused),
    shipTime: beijingTime(times.returned),
    receiveTime: beijingTime(times.arrived),
    refundTime: beijingTime(times.paid),
    cancelTime: beijingTime(times.withdrawn),
    rejectTime: beijingTime(times.refused),
    updateTime: beijingTime(times[status]),
    returnAddress: refund.withGoods &&
      times.granted && {
        name: shop?.name,
        mobile: owner && world.get(accounts).of(owner.id).mobile,
        addr: `${owner?.province}${owner?.city}晚风路18号退货仓`,
      },
    senderAddress: shipment && {
      name: order.address.receiver,
      mobile: shipment.mobile || order.address.mobile,
      addr: [order.address.province, order.address.city, order.address.area, order.address.street].join(''),
    },
    refundDelivery: shipment && {
      refundDeliveryId: shipment.id,
      deyId: shipment.carrierId,
      deyName: shipment.carrier,
      deyNu: shipment.number,
      imgs: shipment.photos,
      mobile: shipment.mobile,
      senderRemarks: shipment.remarks,
    },
    deliveryDto: shipment && {
      companyName: shipment.carrier,
      dvyFlowId: shipment.number,
      state: 0,
      status: times.arrived ? SIGNED : TRANSIT,
      traces: [{ acceptTime: beijingTime(times.returned), acceptStation: `【${shipment.carrier}】已揽收` }],
    },
    orderItems: lines.map(lineFields),
  };
}

/**
 * Serves the first report of a return parcel and its correction alike, so telling them apart is
 * left to the store. Blank input is refused before the refund is even looked up.
 */
function ship({ world, user, body }: Call<Person>): void {
  const number = body.string('expressNo').trim();
  const carrier = body.string('expressName').trim();
  if (!number || !carrier) throw new BusinessError('400', '请填写物流公司和单号');
  world.get(refunds).ship(world.get(refunds).find(user.id, body.string('refundSn')), {
    carrierId: body.string('expressId'),
    carrier,
    number,
    photos: body.string('imgs'),
    mobile: body.string('mobile'),
    remarks: body.string('senderRemarks'),
  });
}

/** What buyers do about a refund; the shop's answers come from the workbench. */
export const mallRefund: Family = {
  digits: ['orderItemId', 'prodId', 'skuId', 'refundDeliveryId'],
  endpoints: [
    get('/p/orderRefund/list', 'user', ({ world, user, query }) => {
      // A search of nothing but spaces trims to an empty string, which every text includes, so the
      // whole list stays.
      const wanted = query.string('refundSn').trim();
      const found = world
        .get(refunds)
        .of(user.id)
        .filter(
          ({ sn, order }) =>
            sn.includes(wanted) ||
            order.number.includes(wanted) ||
            order.lines.some(({ name }) => name.toLowerCase().includes(wanted.toLowerCase())),
        );
      return pageOf(found, query, (refund) => refundRecord(world, refund));
    }),
    get('/p/orderRefund/info', 'user', ({ world, user, query }) =>
      refundRecord(world, world.get(refunds).find(user.id, query.string('refundSn'))),
    ),
    post('/p/orderRefund/apply', 'user', ({ world, user, body }) => {
      const order = world.get(orders).find(user.id, body.string('orderNumber'));
      // A null line means the whole order, and an id that matches no line becomes null as well.
      // The next check keeps a request for one item from turning into one for everything.
      const line = order.lines.find(({ id }) => id === body.string('orderItemId')) ?? null;
      if (body.intValue('refundType') === 2 && !line) throw new BusinessError('404', '订单里没有这件商品');
      // No upper limit is checked here; ask() refuses an amount above what is left.
      world.get(refunds).ask({
        order,
        line,
        withGoods: body.intValue('applyType') === 2,
        amount: fen(body.doubleValue('refundAmount')),
        reason: body.intValue('buyerReason', 3),
        description: body.string('buyerDesc').trim().slice(0, 500),
        mobile: body.string('buyerMobile'),
        photos: body.string('photoFiles'),
      });
    }),
    put('/p/orderRefund/updateRefundAmount', 'user', ({ world, user, body }) => {
      const refund = world.get(refunds).find(user.id, body.string('refundSn'));
      world.get(refunds).changeAmount(refund, fen(body.doubleValue('refundAmount')));
    }),
    /** The body is the refund's number and nothing else. */
    put('/p/orderRefund/cancel', 'user', ({ world, user, wholeBody }) => {
      world.get(refunds).withdraw(world.get(refunds).find(user.id, String(wholeBody)));
    }),
    post('/p/orderRefund/submitExpress', 'user', ship),
    put('/p/orderRefund/reSubmitExpress', 'user', ship),
    get('/p/delivery/list', 'user', ({ query }) => {
      const wanted = query.string('dvyName');
      // The id is the place in carriers counted from 1 and is given before the filter, so the
      // third carrier stays 3 even as the single match. Inserting a name mid-list shifts the ids
      // after it.
      const all = carriers.map((dvyName, at) => ({ dvyId: at + 1, dvyName }));
      return pageOf(
        all.filter(({ dvyName }) => dvyName.includes(wanted)),
        query,
        (carrier) => carrier,
      );
    }),
  ],
};
