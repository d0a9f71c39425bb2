import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import type { Ids } from '../ids';
import { worldPart } from '../world';
import type { Account, Ledger } from './ledger';
import type { SettlementAccount } from './settlement-accounts';

export type WithdrawalStatus = 'PENDING' | 'COMPLETED' | 'REJECTED';

export interface Withdrawal {
  id: string;
  orderNo: string;
  from: Account;
  to: SettlementAccount;
  /** In fen. */
  amount: number;
  status: WithdrawalStatus;
  at: number;
  /** When somebody decided about it. */
  endedAt: number | null;
  rejectReason: string | null;
}

/** In fen. */
export const LEAST_WITHDRAWAL = 10_000;
export const MOST_WITHDRAWAL = 5_000_000;

/** Income on its way to a bank. The money leaves the account at once, so that nobody takes it out twice. */
export class Withdrawals {
  readonly all: Withdrawal[] = [];

  constructor(private readonly ids: Ids) {}

  request(from: Account, to: SettlementAccount, amount: number, money: Ledger): Withdrawal {
    if (to.status !== 1) throw new BusinessError('409', '收款账户还没有通过认证');
    if (amount < LEAST_WITHDRAWAL) throw new BusinessError('409', `最低提现${LEAST_WITHDRAWAL / 100}元`);
    if (amount > MOST_WITHDRAWAL) throw new BusinessError('409', `单笔最高提现${MOST_WITHDRAWAL / 100}元`);
    const orderNo = this.ids.next();
    money.book({ bizType: 'withdraw', bizNo: orderNo, remark: '提现', moves: [{ from, to: null, amount }] });
    const withdrawal: Withdrawal = {
      id: this.ids.next(),
      orderNo,
      from,
      to,
      amount,
      status: 'PENDING',
      at: clock.now(),
      endedAt: null,
      rejectReason: null,
    };
    this.all.push(withdrawal);
    return withdrawal;
  }

  /** The newest first. */
  of({ personId, type }: Pick<Account, 'personId' | 'type'>): readonly Withdrawal[] {
    return this.all.filter(({ from }) => from.personId === personId && from.type === type).reverse();
  }

  find(personId: string, orderNo: string): Withdrawal {
    const found = this.all.find((one) => one.from.personId === personId && one.orderNo === orderNo);
    if (!found) throw new BusinessError('404', '提现单不存在');
    return found;
  }

  /** What has left an account and hasn't arrived. */
  underWay(account: Account): number {
    const waiting = this.of(account).filter(
      ({ from, status }) => from.asset === account.asset && status === 'PENDING',
    );
    return waiting.reduce((sum, { amount }) => sum + amount, 0);
  }

  payOutAll(): void {
    for (const withdrawal of this.waiting()) end(withdrawal, 'COMPLETED');
  }

  /** The money goes back to where it came from. */
  rejectAll(rejectReason: string, money: Ledger): void {
    for (const withdrawal of this.waiting()) {
      const { from, orderNo, amount } = withdrawal;
      const moves = [{ from: null, to: from, amount }];
      money.book({ bizType: 'refund', bizNo: orderNo, remark: '提现退回', moves });
      end(withdrawal, 'REJECTED', rejectReason);
    }
  }

  private waiting(): readonly Withdrawal[] {
    return this.all.filter(({ status }) => status === 'PENDING');
  }
}

function end(withdrawal: Withdrawal, status: WithdrawalStatus, rejectReason: string | null = null): void {
  Object.assign(withdrawal, { status, rejectReason, endedAt: clock.now() });
}

export const withdrawals = worldPart('withdrawals', ({ ids }) => new Withdrawals(ids));
