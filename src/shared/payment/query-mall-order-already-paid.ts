import type { JsonObject } from '@/core/json/json-object';
import { trimmedFlag } from '@/core/json/record';
import { Log } from '@/core/log/log';
import type { PayApi } from '@/core/network/api/pay/pay-api';

export type PayOrderRequest = JsonObject & { readonly orderNumbers: string };

/**
 * Asks the service for the payment once more: it says so when there is nothing left to pay. Whoever can't find out goes
 * on as if nothing were paid.
 */
export async function queryMallOrderAlreadyPaidViaPayApi(
  api: PayApi,
  request: PayOrderRequest,
): Promise<boolean> {
  if (!request.orderNumbers.trim()) return false;
  try {
    const answer = await api.payOrder({ request });
    return trimmedFlag(answer?.havePay);
  } catch (error) {
    Log.w('商城订单支付状态恢复查询失败', error);
    return false;
  }
}
