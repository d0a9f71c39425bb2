import type { PayEntry } from '@/core/network/api/pay/pay-order-request';

export type UnifiedPaymentIntentType = 'diamondRecharge' | 'mallOrderPayment';
/** `appleIap` is a purchase in the platform's store, which this client never offers. */
export type UnifiedPaymentMethod = 'wechat' | 'alipay' | 'balance' | 'appleIap';
/** `orderCreated`: there is an order now, which still has to be paid elsewhere. */
export type UnifiedPaymentStatus =
  'success' | 'cancelled' | 'failed' | 'alreadyPaid' | 'unavailable' | 'orderCreated';

/** What is to be paid. */
export interface UnifiedPaymentIntent {
  readonly type: UnifiedPaymentIntentType;
  /** In yuan. */
  readonly amount: number;
  /** Of a recharge; null for an order of the mall. */
  readonly packageId: string | null;
  /** Of an order of the mall, or of several with commas between them; empty for a recharge. */
  readonly orderNumber: string;
  readonly appleProductId: string;
  readonly appleIapEnabled: boolean;
  readonly appleProductAvailable: boolean;
}

export interface UnifiedPaymentResult {
  readonly status: UnifiedPaymentStatus;
  readonly method: UnifiedPaymentMethod;
  /** For the user; empty when there is nothing to say. */
  readonly message: string;
  /** Of the order that a recharge has made, as far as it is known. */
  readonly rechargeOrderId: string | null;
  readonly orderNo: string;
}

/** A payment from the balance that only waits for the password. */
export interface UnifiedBalancePaymentContext {
  readonly intent: UnifiedPaymentIntent;
  /** A recharge's is its id. */
  readonly orderNumbers: string;
  readonly amount: number;
  readonly balance: number;
  readonly payEntry: PayEntry;
  /** Empty for an order of the mall. */
  readonly rechargeOrderNo: string;
}

export const mallOrderIntent = (orderNumber: string, amount: number): UnifiedPaymentIntent => ({
  type: 'mallOrderPayment',
  amount,
  packageId: null,
  orderNumber,
  appleProductId: '',
  appleIapEnabled: false,
  appleProductAvailable: false,
});

export const paymentResult = (
  method: UnifiedPaymentMethod,
  status: UnifiedPaymentStatus,
  message = '',
): UnifiedPaymentResult => ({ status, method, message, rechargeOrderId: null, orderNo: '' });
