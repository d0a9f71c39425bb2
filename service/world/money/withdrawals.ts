import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Happenings, happenings } from '../happenings';
import type { Ids } from '../ids';
import { worldPart } from '../world';
import type { Account, Ledger } from './ledger';
import type { SettlementAccount } from './settlement-accounts';

/** `PROCESSING`: the operators have said yes, and the bank has it. Only the bank lets one fail. */
export type WithdrawalStatus = 'PENDING' | 'PROCESSING' | 'COMPLETED' | 'REJECTED' | 'FAILED';

export interface Withdrawal {
  id: string;
  orderNo: string;
  from: Account;
  to: SettlementAccount;
  /** In fen. */
  amount: number;
  status: WithdrawalStatus;
  at: number;
  /** When the operators looked at it, and when it ended. */
  auditedAt: number | null;
  endedAt: number | null;
  rejectReason: string | null;
}

/** In fen. */
export const LEAST_WITHDRAWAL = 10_000;
export const MOST_WITHDRAWAL = 5_000_000;

/** Income on its way to a bank. The money leaves the account at once, so that nobody takes it out twice. */
export class Withdrawals {
  readonly all: Withdrawal[] = [];

  constructor(
    private readonly ids: Ids,
    private readonly happenings: Happenings,
  ) {}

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
      auditedAt: null,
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
    const open = this.of(account).filter((one) => one.from.asset === account.asset && isOpen(one));
    return open.reduce((sum, { amount }) => sum + amount, 0);
  }

  acceptAll(): void {
    for (const withdrawal of this.all)
      if (withdrawal.status === 'PENDING')
        Object.assign(withdrawal, { status: 'PROCESSING', auditedAt: clock.now() });
  }

  payOutAll(): void {
    this.acceptAll();
    for (const withdrawal of this.all) if (isOpen(withdrawal)) this.end(withdrawal, 'COMPLETED');
  }

  /** The operators refuse what they haven't accepted, the bank sends the rest back. The money returns to its account. */
  refuseAll(by: 'operators' | 'bank', rejectReason: string, money: Ledger): void {
    if (by === 'bank') this.acceptAll();
    const [refused, status] =
      by === 'bank' ? (['PROCESSING', 'FAILED'] as const) : (['PENDING', 'REJECTED'] as const);
    for (const withdrawal of this.all.filter((one) => one.status === refused)) {
      const { from, orderNo, amount } = withdrawal;
      const moves = [{ from: null, to: from, amount }];
      money.book({ bizType: 'refund', bizNo: orderNo, remark: '提现退回', moves });
      this.end(withdrawal, status, rejectReason);
    }
  }

  private end(withdrawal: Withdrawal, status: WithdrawalStatus, rejectReason: string | null = null): void {
    const endedAt = clock.now();
    Object.assign(withdrawal, {
      status,
      rejectReason,
      auditedAt: withdrawal.auditedAt ?? endedAt,
      endedAt,
    });
    this.happenings.tell('withdrawalEnded', withdrawal);
  }
}

const isOpen = ({ status }: Withdrawal) => status === 'PENDING' || status === 'PROCESSING';

/** Withheld from what a person gets, in fen: a fifth, of which small sums are spared. Companies pay their own. */
export function taxOn({ to, amount }: Withdrawal): number {
  if (to.auditType === 1) return 0;
  const spared = amount <= 400_000 ? 80_000 : amount / 5;
  return Math.max(0, Math.round((amount - spared) / 5));
}

export const withdrawals = worldPart(
  'withdrawals',
  ({ world, ids }) => new Withdrawals(ids, world.get(happenings)),
);
