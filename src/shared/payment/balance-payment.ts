import { PayPasswordCipher } from '@/core/crypto/pay-password-cipher';
import { type PayApi, payApiProvider } from '@/core/network/api/pay-api';
import { WechatOrderPayRequest } from '@/core/network/api/pay-order-request';
import { NetworkException } from '@/core/network/network-exception';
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
  private findOut: () => Promise<boolean> = async () => false;

  constructor(
    container: Container,
    readonly context: UnifiedBalancePaymentContext,
  ) {
    this.service = container.read(userBalancePayServiceProvider);
    this.api = container.read(payApiProvider);
  }

  /** Answers null when it is paid, else what the service says against it, which may be nothing. */
  async pay(password: string): Promise<string | null> {
    const attempt = this.attempt(password);
    this.findOut = () =>
      attempt.then(
        (refusal) => refusal === null,
        // The answer was lost, not necessarily the payment.
        (error) => error instanceof NetworkException && this.askAgain(),
      );
    return attempt;
  }

  /** Whether the money has gone in the end. */
  isPaid(): Promise<boolean> {
    return this.findOut();
  }

  private async attempt(password: string): Promise<string | null> {
    const { orderNumbers, payEntry } = this.context;
    const encrypted = PayPasswordCipher.encrypt(password);
    const answer = await this.service.payOrderWithBalance(encrypted, orderNumbers, payEntry);
    return answer.havePay || answer.type === 1 ? null : answer.message;
  }

  private askAgain(): Promise<boolean> {
    const { orderNumbers, payEntry } = this.context;
    return queryMallOrderAlreadyPaidViaPayApi(this.api, WechatOrderPayRequest.toJson(orderNumbers, payEntry));
  }
}
