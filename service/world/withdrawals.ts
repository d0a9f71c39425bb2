/*
 * Takes requests to pay out income to a settlement account: a request is checked, booked in the
 * ledger and then kept as PENDING. A refused one draws no id and moves no money, as both checks
 * come before the first step that changes something.
 */
import { clock } from '@/core/async/clock';
import { BusinessError } from '../business-error';
import type { Ids } from './ids';
import type { Account, Ledger } from './ledger';
import type { SettlementAccount } from './settlement-accounts';
import { worldPart } from './world';

export interface Withdrawal {
  id: string;
  orderNo: string;
  from: Account;
  to: SettlementAccount;
  /** In fen. */
  amount: number;
  status: 'PENDING' | 'COMPLETED' | 'REJECTED';
  at: number;
}

/** In fen. */
export const LEAST_WITHDRAWAL = 10_000;

/** Income on its way to a bank. The money leaves the account at once, so that nobody takes it out twice. */
export class Withdrawals {
  readonly all: Withdrawal[] = [];

  constructor(private readonly ids: Ids) {}

  request(from: Account, to: SettlementAccount, amount: number, money: Ledger): Withdrawal {
    if (to.status !== 1) throw new BusinessError('409', '收款账户还没有通过认证');
    // 9,999 fen is refused and 10,000 passes; the message shows the limit as 10,000 / 100 = 100
    // yuan.
    if (amount < LEAST_WITHDRAWAL) throw new BusinessError('409', `最低提现${LEAST_WITHDRAWAL / 100}元`);
    // Drawn before the booking, because the ledger entry and the withdrawal both carry it.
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
    };
    // Comes after the booking, so that no withdrawal is listed if the ledger throws.
    this.all.push(withdrawal);
    return withdrawal;
  }
}

export const withdrawals = worldPart('withdrawals', ({ ids }) => new Withdrawals(ids));
