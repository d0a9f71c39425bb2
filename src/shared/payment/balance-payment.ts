import { PayPasswordCipher } from '@/core/crypto/pay-password-cipher';
import { type PayApi, payApiProvider } from '@/core/network/api/pay/pay-api';
import { WechatOrderPayRequest } from '@/core/network/api/pay/pay-order-request';
import type { Container } from '@/core/state/container';
import { queryMallOrderAlreadyPaidViaPayApi } from './query-mall-order-already-paid';
import type { UnifiedBalancePaymentContext } from './unified-payment';
import { type UserBalancePayService, userBalancePayServiceProvider } from './user-balance-pay-service';

/**
 * One payment from the balance, from the first password to what came of it. It goes on when its sheet has been closed,
 * since the money may be on its way by then.
 */
export class BalancePayment {
  private readonly service: UserBalancePayService;
  private readonly api: PayApi;
  private lastAttempt: Promise<unknown> = Promise.resolve();
  /** `unclear`: an answer was lost, but not necessarily the payment. */
  private outcome: 'unpaid' | 'unclear' | 'paid' = 'unpaid';

  constructor(
    container: Container,
    readonly context: UnifiedBalancePaymentContext,
  ) {
    this.service = container.read(userBalancePayServiceProvider);
    this.api = container.read(payApiProvider);
  }

  /** Answers null when it is paid, else what the service says against it, which may be nothing. */
  pay(password: string): Promise<string | null> {
    const attempt = this.attempt(password);
    this.lastAttempt = attempt.catch(() => {});
    return attempt;
  }

  /** Whether the money has gone in the end. */
  async isPaid(): Promise<boolean> {
    await this.lastAttempt;
    return this.outcome === 'paid' || (this.outcome === 'unclear' && this.askAgain());
  }

  private async attempt(password: string): Promise<string | null> {
    const { orderNumbers, payEntry } = this.context;
    const encrypted = PayPasswordCipher.encrypt(password);
    try {
      const answer = await this.service.payOrderWithBalance(encrypted, orderNumbers, payEntry);
      if (!answer.havePay && answer.type !== 1) return answer.message;
      this.outcome = 'paid';
      return null;
    } catch (error) {
      this.outcome = (await this.askAgain()) ? 'paid' : 'unclear';
      if (this.outcome === 'paid') return null;
      throw error;
    }
  }

  private askAgain(): Promise<boolean> {
    const { orderNumbers, payEntry } = this.context;
    return queryMallOrderAlreadyPaidViaPayApi(this.api, WechatOrderPayRequest.toJson(orderNumbers, payEntry));
  }
}
