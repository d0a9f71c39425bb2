/*
 * Checks what three calls of the wallet client put on the wire: the verb, the path and the query
 * or JSON body. Each pair holds a call and the exact text expected of it.
 */
import { AlipayRechargePayRequest } from '../pay/pay-order-request';
import { container, ID, testRequests } from '../test-requests';
import { assetWalletApiProvider } from './asset-wallet-api';

const wallet = container.read(assetWalletApiProvider);

// The blank assetCode and the empty month are gone from the expected query, while transactionType
// 0 stays in it.
testRequests([
  [
    () => wallet.payRechargeOrderWithAlipay({ request: AlipayRechargePayRequest.toJson(ID, true) }),
    `POST /p/app/asset/recharge/order/pay {"packageId":${ID},"payType":7,"returnUrl":"","systemType":4,"alipaySandbox":true}`,
  ],
  [
    () => wallet.createRechargeOrder({ packageId: ID, payType: 'BALANCE' }),
    `POST /p/app/asset/recharge/order/create?packageId=${ID}&payType=BALANCE`,
  ],
  [
    () =>
      wallet.pageTransactionBills({
        current: 1,
        size: 20,
        assetCode: ' ',
        accountType: 'INCOME',
        month: '',
        transactionType: 0,
      }),
    'GET /p/app/asset/transaction/bill/page?current=1&size=20&accountTypeCode=INCOME&transactionType=0',
  ],
]);
