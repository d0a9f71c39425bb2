/*
 * Fetches what WeChat needs to pay an order and hands it to the native side over the host bridge.
 * `payOrderWithWechat` gives `PayApp` a callback that asks the API, refuses an empty answer and
 * goes on to `payWithWechatInfo`. A caller that already holds the payment details can start at
 * that second method.
 */
import { Env } from '@/core/config/env';
import { type PayApi, payApiProvider } from '@/core/network/api/pay/pay-api';
import { WechatOrderPayInfo } from '@/core/network/api/pay/pay-order-info';
import { type PayEntry, WechatOrderPayRequest } from '@/core/network/api/pay/pay-order-request';
import { ApiException } from '@/core/network/api-exception';
import { provide } from '@/core/state/provider';
import { type WechatPayment, wechatPayChannel } from '@/host/channels/wechat-pay';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { alreadyPaid, type IsWanted, type OrderPayResult, PayApp, type PayAppTexts } from './pay-app';

const texts: PayAppTexts = {
  cancelled: '用户取消微信支付',
  incomplete: '微信支付信息不完整，请稍后重试',
  failed: '微信支付失败，请稍后重试',
  unavailable: '微信支付暂不可用，请稍后重试',
  notConnected: '微信支付暂未接入，请选择其他支付方式',
  log: {
    requestFailed: '微信支付请求失败',
    failed: '微信支付失败',
    reported: '微信支付原生调用失败',
    notConnected: '微信支付通道未接入',
  },
};

/** Pays an order with WeChat Pay. */
export class WechatOrderPayService {
  constructor(
    private readonly api: PayApi,
    private readonly bridge: HostBridge,
    private readonly app: PayApp,
  ) {}

  payOrderWithWechat(
    orderNumbers: string,
    payEntry?: PayEntry,
    isWanted?: IsWanted,
  ): Promise<OrderPayResult> {
    // Built once, because `PayApp` and the API call inside the callback get the same object.
    const request = WechatOrderPayRequest.toJson(orderNumbers, payEntry);
    return this.app.payOrder(this.api, request, async () => {
      const answer = await this.api.payOrder({ request });
      if (!answer || Object.keys(answer).length === 0) throw new ApiException('微信支付返回为空');
      return this.payWithWechatInfo(WechatOrderPayInfo.fromJson(answer), isWanted);
    });
  }

  async payWithWechatInfo(
    { havePay, ...info }: WechatOrderPayInfo,
    isWanted: IsWanted = () => true,
  ): Promise<OrderPayResult> {
    // Comes before the details are checked, so an order that is already paid may lack them.
    if (havePay) return alreadyPaid;
    const { wechatAppId, wechatUniversalLink } = Env.instance;
    // The app id from the answer wins. `||` lets an empty string, too, fall back to the configured
    // one.
    const needed = { ...info, appId: info.appId || wechatAppId.trim() };
    // The link is added outside `needed`, so an empty one doesn't make the details count as
    // incomplete.
    const payment: WechatPayment = { ...needed, universalLink: wechatUniversalLink.trim() };
    // A single empty field in `needed` makes the first argument false. The bridge call is passed
    // as a function and doesn't start here.
    return this.app.pay(Object.values(needed).every(Boolean), isWanted, () =>
      this.bridge.invoke(wechatPayChannel, 'pay', payment),
    );
  }
}

export const wechatOrderPayServiceProvider = provide(
  'wechatOrderPayServiceProvider',
  (ref) =>
    new WechatOrderPayService(
      ref.handle(payApiProvider),
      ref.handle(hostBridgeProvider),
      new PayApp(texts, ref.container),
    ),
  { keep: 'app' },
);
