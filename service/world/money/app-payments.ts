import { createHmac, randomUUID } from 'node:crypto';
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { worldPart } from '../world';
import type { Payable } from './payables';

export type PayApp = 'wechat' | 'alipay';

/** Signs what the payment apps must find unchanged; a new one for each start. */
const KEY = randomUUID();

/** One request for money at WeChat Pay or Alipay, as they know it. */
export interface AppPayment {
  readonly id: string;
  readonly app: PayApp;
  readonly subject: string;
  /** In fen. */
  readonly amount: number;
  readonly at: number;
  isPaid: boolean;
  /** What went back to the payer, because it wasn't owed any more. */
  refunded: number;
}

/**
 * The servers of WeChat Pay and Alipay, as far as this service sees them. It asks them for a payment and gives the app
 * what they have signed; they tell it when the money has come. That may be late, and more than once.
 */
export class AppPayments {
  private readonly open = new Map<string, { readonly payment: AppPayment; owed: readonly Payable[] }>();

  /** The newest first. */
  get all(): readonly AppPayment[] {
    return [...this.open.values()].map(({ payment }) => payment).reverse();
  }

  ask(app: PayApp, owed: readonly Payable[]): AppPayment {
    const payment: AppPayment = {
      id: randomUUID().replaceAll('-', ''),
      app,
      subject: owed.map(({ subject }) => subject).join('、'),
      amount: owed.reduce((sum, { amount }) => sum + amount, 0),
      at: clock.now(),
      isPaid: false,
      refunded: 0,
    };
    this.open.set(payment.id, { payment, owed });
    return payment;
  }

  find(id: string): AppPayment {
    return this.known(id).payment;
  }

  /** Whoever has this can show that these are the fields that were sent. */
  sign(fields: readonly string[]): string {
    return createHmac('sha256', KEY).update(JSON.stringify(fields)).digest('hex');
  }

  /**
   * The payer pays, and the service is told; whoever pays again only has it told again. What nobody owes any more, since
   * it was paid in another way or cancelled, goes back.
   */
  pay(id: string): void {
    const known = this.known(id);
    const { payment, owed } = known;
    payment.isPaid = true;
    known.owed = [];
    for (const payable of owed) {
      if (payable.status === 'unpaid') payable.pay(null);
      else payment.refunded += payable.amount;
    }
  }

  private known(id: string) {
    const known = this.open.get(id);
    if (!known) throw new BusinessError('404', '支付单不存在', 404);
    return known;
  }
}

export const appPayments = worldPart('appPayments', () => new AppPayments());
