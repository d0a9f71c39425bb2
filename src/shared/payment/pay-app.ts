import { inUserWords } from '@/core/errors/in-user-words';
import { isJsonObject } from '@/core/json/json-object';
import { record, trimmed } from '@/core/json/record';
import { Log } from '@/core/log/log';
import type { PayApi } from '@/core/network/api/pay/pay-api';
import { ApiException } from '@/core/network/api-exception';
import type { Container } from '@/core/state/container';
import { HostReportedError, HostUnsupportedError } from '@/host/host-errors';
import { type PayOrderRequest, queryMallOrderAlreadyPaidViaPayApi } from './query-mall-order-already-paid';
import { ThirdPartyPaymentLifecycleGuard } from './third-party-payment-lifecycle-guard';

export interface OrderPayResult {
  readonly status: 'success' | 'cancelled' | 'failed' | 'alreadyPaid';
  /** What the payment app says, or nothing. */
  readonly message: string;
}

/** Whether the user still wants to pay: they may have gone while the payment was being asked for. */
export type IsWanted = () => boolean;

export const alreadyPaid: OrderPayResult = { status: 'alreadyPaid', message: '' };

/** Believes that something wasn't paid, whether told so or by a failure, only when `isPaid` doesn't know better. */
export async function unlessPaid(
  isPaid: () => Promise<boolean>,
  pay: () => Promise<OrderPayResult>,
): Promise<OrderPayResult> {
  try {
    const result = await pay();
    if (result.status === 'success' || result.status === 'alreadyPaid') return result;
    return (await isPaid()) ? alreadyPaid : result;
  } catch (error) {
    if (await isPaid()) return alreadyPaid;
    throw error;
  }
}

const readAnswer = record({
  status: (value): OrderPayResult['status'] => {
    const word = trimmed(value);
    return word === 'success' || word === 'cancelled' ? word : 'failed';
  },
  message: trimmed,
});

/** What the user reads, and what the log says of the same. Chinese in both languages. */
export interface PayAppTexts {
  readonly cancelled: string;
  readonly incomplete: string;
  readonly failed: string;
  readonly unavailable: string;
  readonly notConnected: string;
  readonly log: {
    readonly requestFailed: string;
    readonly failed: string;
    readonly reported: string;
    readonly notConnected: string;
  };
}

/** What WeChat Pay and Alipay have in common. */
export class PayApp {
  constructor(
    private readonly texts: PayAppTexts,
    private readonly container: Container,
  ) {}

  /** Who comes back without having paid may have paid after all, whatever the payment app says: the service knows. */
  payOrder(
    api: PayApi,
    request: PayOrderRequest,
    pay: () => Promise<OrderPayResult>,
  ): Promise<OrderPayResult> {
    return inUserWords(this.texts.log.requestFailed, this.texts.failed, () =>
      unlessPaid(() => queryMallOrderAlreadyPaidViaPayApi(api, request), pay),
    );
  }

  /** Has the host open the payment app, and waits for its answer no longer than a user would. */
  pay(isComplete: boolean, isWanted: IsWanted, askHost: () => Promise<unknown>): Promise<OrderPayResult> {
    const { texts, container } = this;
    return inUserWords(texts.log.failed, texts.failed, async () => {
      if (!isComplete) throw new ApiException(texts.incomplete);
      const cancelled: OrderPayResult = { status: 'cancelled', message: texts.cancelled };
      if (!isWanted()) return cancelled;
      const guard = new ThirdPartyPaymentLifecycleGuard(container, cancelled);
      try {
        const answer = askHost().then((said) => readAnswer.fromJson(isJsonObject(said) ? said : {}));
        return await Promise.race([answer, guard.result]);
      } catch (error) {
        throw this.failureOf(error);
      } finally {
        guard.dispose();
      }
    });
  }

  private failureOf(error: unknown): unknown {
    const { log, unavailable, notConnected } = this.texts;
    if (error instanceof HostReportedError) {
      Log.e(log.reported, error);
      return new ApiException(error.message || unavailable);
    }
    if (!(error instanceof HostUnsupportedError)) return error;
    Log.e(log.notConnected, error);
    return new ApiException(notConnected);
  }
}
