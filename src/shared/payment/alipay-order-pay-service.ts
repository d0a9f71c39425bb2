/*
 * Gets the payment details for an order from the pay API and hands them to Alipay through the host
 * bridge. `PayApp` runs both steps: it receives the request together with a callback that fetches
 * the details, and then a second callback that makes the native call. An order reported as paid
 * ends before that second step. The provider puts the API, the bridge and a `PayApp` with Alipay's
 * own texts together.
 */
import { type PayApi, payApiProvider } from '@/core/network/api/pay/pay-api';
import type { AlipayOrderPayInfo } from '@/core/network/api/pay/pay-order-info';
import { AlipayOrderPayRequest } from '@/core/network/api/pay/pay-order-request';
import { provide } from '@/core/state/provider';
import { alipayPayChannel } from '@/host/channels/alipay-pay';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { alreadyPaid, type IsWanted, type OrderPayResult, PayApp, type PayAppTexts } from './pay-app';

/** The scheme by which Alipay finds back here. */
const appScheme = 'morvanevo';

const texts: PayAppTexts = {
  cancelled: '用户取消支付宝支付',
  incomplete: '支付宝支付信息不完整，请稍后重试',
  failed: '支付宝支付失败，请稍后重试',
  unavailable: '支付宝支付暂不可用，请稍后重试',
  notConnected: '支付宝支付暂未接入，请选择其他支付方式',
  log: {
    requestFailed: '支付宝支付请求失败',
    failed: '支付宝支付失败',
    reported: '支付宝支付原生调用失败',
    notConnected: '支付宝支付通道未接入',
  },
};

/** Pays an order with Alipay, or in its sandbox. */
export class AlipayOrderPayService {
  constructor(
    private readonly api: PayApi,
    private readonly bridge: HostBridge,
    private readonly app: PayApp,
  ) {}

  payOrderWithAlipay(
    orderNumbers: string,
    alipaySandbox: boolean,
    isWanted?: IsWanted,
  ): Promise<OrderPayResult> {
    const request = AlipayOrderPayRequest.toJson(orderNumbers, alipaySandbox);
    // `PayApp` gets the same request that the callback sends. An `isWanted` left out arrives below
    // as undefined and so takes its default, which always says yes.
    return this.app.payOrder(this.api, request, async () =>
      this.payWithAlipayInfo(await this.api.createAlipayOrderPayInfo({ request }), alipaySandbox, isWanted),
    );
  }

  async payWithAlipayInfo(
    { orderInfo, havePay }: AlipayOrderPayInfo,
    alipaySandbox: boolean,
    isWanted: IsWanted = () => true,
  ): Promise<OrderPayResult> {
    // Has to come before the native call, or Alipay would be opened for an order that is already
    // paid.
    if (havePay) return alreadyPaid;
    return this.app.pay(orderInfo !== '', isWanted, () =>
      this.bridge.invoke(alipayPayChannel, 'pay', { orderInfo, appScheme, alipaySandbox }),
    );
  }
}

export const alipayOrderPayServiceProvider = provide(
  'alipayOrderPayServiceProvider',
  (ref) =>
    new AlipayOrderPayService(
      ref.handle(payApiProvider),
      ref.handle(hostBridgeProvider),
      new PayApp(texts, ref.container),
    ),
  { keep: 'app' },
);
