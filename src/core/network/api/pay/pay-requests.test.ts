/*
 * Holds a WeChat payment to the body it posts. Without an entry, "payEntry" is undefined and JSON
 * leaves it out; with diamondRecharge it goes out as 3. The empty texts are sent all the same.
 */
import { container, ID, testRequests } from '../test-requests';
import { payApiProvider } from './pay-api';
import { payEntry, WechatOrderPayRequest } from './pay-order-request';

testRequests([
  [
    () => container.read(payApiProvider).payOrder({ request: WechatOrderPayRequest.toJson(ID) }),
    `POST /p/order/pay {"payType":8,"orderNumbers":"${ID}","returnUrl":"","systemType":"4","payPassword":""}`,
  ],
  [
    () =>
      container
        .read(payApiProvider)
        .payOrder({ request: WechatOrderPayRequest.toJson('7', payEntry.diamondRecharge) }),
    'POST /p/order/pay {"payType":8,"orderNumbers":"7","returnUrl":"","systemType":"4","payPassword":"","payEntry":3}',
  ],
]);
