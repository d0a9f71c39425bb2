import { clock } from '@/core/async/clock';
import { BusinessError } from '../business-error';
import type { Ids } from './ids';
import { partners } from './partners';
import { people } from './people';
import { worldPart } from './world';

/** One person's account of one asset. */
export interface Account {
  personId: string;
  type: 'WALLET' | 'INCOME' | 'FAMILY_INCOME' | 'PARTNER_WALLET';
  asset: 'DIAMOND' | 'CASH';
}

/** What leaves one account reaches another. Null is the world outside: a bank, or the house that sells diamonds. */
export interface Move {
  from: Account | null;
  to: Account | null;
  /** Whole: diamonds, or cash in fen. */
  amount: number;
}

export interface Entry {
  id: string;
  at: number;
  /** What it was for, as bills name it: `gift_send`, `pretty_no`, `exchange` and their like. */
  bizType: string;
  /** The number of the order or request behind it. */
  bizNo: string;
  remark: string;
  moves: readonly Move[];
}

/**
 * Everybody's diamonds and cash. An entry is booked whole or not at all, and never takes from an account more than it
 * holds; so every balance is the sum of its moves, and none is below zero.
 */
export class Ledger {
  readonly entries: Entry[] = [];
  private readonly balances = new Map<string, number>();

  constructor(private readonly ids: Ids) {}

  balanceOf(account: Account): number {
    return this.balances.get(nameOf(account)) ?? 0;
  }

  /** How much somebody has given away for something, in whatever was taken. */
  spent(personId: string, bizType: string): number {
    const moves = this.entries.flatMap((entry) => (entry.bizType === bizType ? entry.moves : []));
    return moves.reduce((sum, { from, amount }) => sum + (from?.personId === personId ? amount : 0), 0);
  }

  book(entry: Omit<Entry, 'id' | 'at'>, at = clock.now()): Entry {
    const after = new Map<string, number>();
    const add = (account: Account | null, change: number) => {
      if (account)
        after.set(nameOf(account), (after.get(nameOf(account)) ?? this.balanceOf(account)) + change);
    };
    for (const { from, to, amount } of entry.moves) {
      if (!Number.isSafeInteger(amount) || amount <= 0) throw new BusinessError('400', '金额不正确');
      add(from, -amount);
      add(to, amount);
    }
    for (const { from } of entry.moves) {
      if (from && (after.get(nameOf(from)) ?? 0) < 0) throw tooLittle(from.asset);
    }
    for (const [name, balance] of after) this.balances.set(name, balance);
    const booked = { ...entry, id: this.ids.next(), at };
    this.entries.push(booked);
    return booked;
  }
}

const nameOf = ({ personId, type, asset }: Account) => `${personId}/${type}/${asset}`;

/** The app knows the code for diamonds and offers to buy some. */
function tooLittle(asset: Account['asset']): BusinessError {
  return asset === 'DIAMOND'
    ? new BusinessError('1019001005', '钻石不足')
    : new BusinessError('402', '余额不足');
}

/** What a yuan of income is worth when somebody would rather have diamonds. */
export const DIAMONDS_PER_YUAN = 10;

export const ledger = worldPart('ledger', ({ world, random, ids }) => {
  const all = new Ledger(ids);
  const open = (personId: string, type: Account['type'], asset: Account['asset'], amount: number) => {
    const at = world.birth - random.int(1, 90) * 86_400_000;
    const moves = [{ from: null, to: { personId, type, asset }, amount }];
    const bizType = asset === 'DIAMOND' ? 'recharge' : 'platform_commission';
    all.book({ bizType, bizNo: ids.next(), remark: '', moves }, at);
  };
  for (const { id, level } of world.get(people).values())
    open(id, 'WALLET', 'DIAMOND', 200 + level * random.int(40, 400));
  for (const [id, { withdrawable }] of world.get(partners)) open(id, 'PARTNER_WALLET', 'CASH', withdrawable);
  return all;
});
