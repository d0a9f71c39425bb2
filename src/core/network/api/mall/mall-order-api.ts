import type { JsonObject } from '../../../json/json-object';
import { one, text } from '../../../json/record';
import { type ApiOf, get, post, put, remove } from '../endpoint';
import { MallOrderConfirmResponseDto, MallOrderSubmitResponseDto } from './mall-order-confirm-response-dto';
import { MallOrderDetailDto } from './mall-order-detail-dto';
import { MallOrderPageDto, MallOrderPayInfoDto } from './mall-order-page-dto';
import { MallRefundPageDto, MallRefundSummaryDto } from './mall-refund-summary-dto';

type OrderNumber = { orderNumber: string };
type RefundSn = { refundSn: string };

const digitsIfWhole = ['shopId', 'prodId', 'skuId', 'roomId'];

/** Checkout, orders and refunds. Bodies are the mall's; their identifiers go out as numbers. */
export const mallOrderRows = {
  orderDetail: get('/p/myOrder/orderDetail', {
    query: ({ orderNumber }: OrderNumber) => ({ orderNumber }),
    read: one(MallOrderDetailDto),
  }),
  confirm: post('/p/order/confirm', {
    changesNothing: true,
    body: (order: JsonObject) => order,
    digits: ['addrId', 'stationId', 'couponUserId', 'basketIds'],
    digitsIfWhole,
    read: one(MallOrderConfirmResponseDto),
  }),
  submit: post('/p/order/submit', {
    happensOnce: true,
    body: (order: JsonObject) => order,
    digits: ['addrId', 'stationId'],
    digitsIfWhole,
    read: one(MallOrderSubmitResponseDto),
  }),
  getOrderPayInfoByOrderNumber: get('/p/order/getOrderPayInfoByOrderNumber', {
    query: ({ orderNumbers }: { orderNumbers: string }) => ({ orderNumbers }),
    read: one(MallOrderPayInfoDto),
  }),
  /** Status 0 is every status. */
  myOrders: get('/p/myOrder/myOrder', {
    query: ({ current, status, prodName }: { current: number; status: number; prodName?: string }) => ({
      current,
      size: 10,
      status,
      prodName: prodName ?? null,
    }),
    read: one(MallOrderPageDto),
  }),
  /** Answers what to tell the user. */
  deleteOrder: remove('/p/myOrder/{orderNumber}', { sameWhenAskedAgain: true, read: text }),
  receipt: put('/p/myOrder/receipt/{orderNumber}', { sameWhenAskedAgain: true }),
  cancel: put('/p/myOrder/cancel/{orderNumber}', { sameWhenAskedAgain: true }),

  refundOrders: get('/p/orderRefund/list', {
    query: ({ current, refundSn }: { current: number; refundSn?: string }) => ({
      current,
      size: 10,
      startTime: '',
      endTime: '',
      refundSn: refundSn || undefined,
    }),
    read: one(MallRefundPageDto),
  }),
  refundDetail: get('/p/orderRefund/info', {
    query: ({ refundSn }: RefundSn) => ({ refundSn }),
    read: one(MallRefundSummaryDto),
  }),
  applyRefund: post('/p/orderRefund/apply', {
    sameWhenAskedAgain: true,
    body: (application: JsonObject) => application,
    digits: ['refundId', 'orderId', 'orderItemId', 'giveawayItemIds'],
  }),
  updateRefundAmount: put('/p/orderRefund/updateRefundAmount', {
    body: ({ refundSn, refundAmount }: RefundSn & { refundAmount: number }) => ({ refundSn, refundAmount }),
  }),
  cancelRefund: put('/p/orderRefund/cancel', {
    sameWhenAskedAgain: true,
    body: ({ refundSn }: RefundSn) => refundSn,
  }),
  submitRefundExpress: post('/p/orderRefund/submitExpress', {
    sameWhenAskedAgain: true,
    body: (shipment: JsonObject) => shipment,
    digits: ['expressId'],
  }),
  resubmitRefundExpress: put('/p/orderRefund/reSubmitExpress', {
    body: (shipment: JsonObject) => shipment,
    digits: ['expressId'],
  }),
};

export type MallOrderApi = ApiOf<typeof mallOrderRows>;
