import { isJsonObject, type JsonObject } from '../../../json/json-object';
import { type RecordOf, record, trimmed, trimmedFlag } from '../../../json/record';

/** The first of these fields that isn't blank. */
const firstFilled =
  (...keys: readonly string[]) =>
  (_: unknown, json: JsonObject): string =>
    keys.map((key) => trimmed(json[key])).find(Boolean) ?? '';

/** What WeChat Pay takes to ask for a payment, signed by the service. */
export const WechatOrderPayInfo = record({
  appId: firstFilled('appId', 'appid'),
  partnerId: firstFilled('partnerId', 'partnerid'),
  prepayId: firstFilled('prepayId', 'prepayid'),
  packageValue: firstFilled('packageValue', 'package'),
  nonceStr: firstFilled('nonceStr', 'noncestr'),
  timeStamp: firstFilled('timeStamp', 'timestamp'),
  sign: trimmed,
  /** Paid already: there is nothing to ask for. */
  havePay: trimmedFlag,
});
export type WechatOrderPayInfo = RecordOf<typeof WechatOrderPayInfo>;

const AlipayOrder = record({
  /** The signed text that Alipay takes. */
  orderInfo: firstFilled('orderInfo', 'payInfo', 'payParams', 'payParam', 'body', 'data'),
  havePay: trimmedFlag,
});
export type AlipayOrderPayInfo = RecordOf<typeof AlipayOrder>;

/** The service sends the text for Alipay alone, or in an object. */
export const AlipayOrderPayInfo = {
  fromJson: (data: unknown): AlipayOrderPayInfo => {
    if (typeof data === 'string') return { orderInfo: data.trim(), havePay: false };
    return AlipayOrder.fromJson(isJsonObject(data) ? data : {});
  },
};
