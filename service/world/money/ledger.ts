import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Happenings, happenings } from '../happenings';
import type { Ids } from '../ids';
import { clans } from '../people/clans';
import { partners } from '../people/partners';
import { people } from '../people/people';
import { worldPart } from '../world';
import { pastSpendings } from './past-spendings';
import { recharges } from './recharges';
import { bookSpending } from './spendings';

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

/** What an entry did to one account. */
export interface Bill {
  entry: Entry;
  /** Below zero for what was taken. */
  change: number;
  balance: number;
}

/**
 * Everybody's diamonds and cash. An entry is booked whole or not at all, and never takes from an account more than it
 * holds; so every balance is the sum of its moves, and none is below zero.
 */
export class Ledger {
  readonly entries: Entry[] = [];
  private readonly balances = new Map<string, number>();
  private readonly incomes = new Map<string, number>();

  constructor(
    private readonly ids: Ids,
    private readonly happenings: Happenings,
  ) {}

  balanceOf(account: Account): number {
    return this.balances.get(nameOf(account)) ?? 0;
  }

  /** All that ever came in. What only comes back has been counted before. */
  incomeOf(account: Account): number {
    return this.incomes.get(nameOf(account)) ?? 0;
  }

  /** How much somebody has given away for such things, in whatever was taken. */
  spent(personId: string, bizTypes: readonly string[]): number {
    const moves = this.entries.flatMap((entry) => (bizTypes.includes(entry.bizType) ? entry.moves : []));
    return moves.reduce((sum, { from, amount }) => sum + (from?.personId === personId ? amount : 0), 0);
  }

  /** The newest first. */
  billsOf(account: Account): readonly Bill[] {
    const name = nameOf(account);
    let balance = 0;
    return this.entries
      .map((entry) => ({ entry, change: changeOf(entry, name) }))
      .filter(({ change }) => change !== 0)
      .sort((a, b) => a.entry.at - b.entry.at)
      .map((bill) => {
        balance += bill.change;
        return { ...bill, balance };
      })
      .reverse();
  }

  /** Who else had to do with what a bill was for; null when nobody had. */
  otherThan(personId: string, { bizNo }: Entry): string | null {
    const related = bizNo ? this.entries.filter((entry) => entry.bizNo === bizNo) : [];
    const accounts = related.flatMap(({ moves }) => moves.flatMap(({ from, to }) => [from, to]));
    return accounts.find((account) => account && account.personId !== personId)?.personId ?? null;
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
    for (const [name, balance] of after) {
      const income = entry.bizType === 'refund' ? 0 : balance - (this.balances.get(name) ?? 0);
      if (income > 0) this.incomes.set(name, (this.incomes.get(name) ?? 0) + income);
      this.balances.set(name, balance);
    }
    const booked = { ...entry, id: this.ids.next(), at };
    this.entries.push(booked);
    this.happenings.tell('booked', booked);
    return booked;
  }
}

const nameOf = ({ personId, type, asset }: Account) => `${personId}/${type}/${asset}`;

function changeOf({ moves }: Entry, name: string): number {
  const ifIts = (account: Account | null, amount: number) =>
    account && nameOf(account) === name ? amount : 0;
  return moves.reduce((sum, { from, to, amount }) => sum + ifIts(to, amount) - ifIts(from, amount), 0);
}

/** The app knows the code for diamonds and offers to buy some. */
function tooLittle(asset: Account['asset']): BusinessError {
  return asset === 'DIAMOND'
    ? new BusinessError('1019001005', '钻石不足')
    : new BusinessError('402', '余额不足');
}

/** What a yuan of income is worth when somebody would rather have diamonds. */
export const DIAMONDS_PER_YUAN = 10;

export const ledger = worldPart('ledger', ({ world, random, ids }) => {
  const all = new Ledger(ids, world.get(happenings));
  const someDay = () => world.birth - random.int(1, 90) * 86_400_000;
  const giveCash = (personId: string, type: Account['type'], amount: number) => {
    const moves = [{ from: null, to: { personId, type, asset: 'CASH' } as const, amount }];
    const [bizType, remark] = type === 'WALLET' ? ['refund', ''] : ['platform_commission', '团队分成'];
    all.book({ bizType, bizNo: ids.next(), remark, moves }, someDay());
  };
  /** A share of what others spend comes every few weeks. */
  const earn = (personId: string, type: Account['type'], amount: number) => {
    const shares = [0.21, 0.28, 0.24].map((part) => Math.floor(amount * part));
    const rest = shares.reduce((left, share) => left - share, amount);
    for (const share of [...shares, rest]) giveCash(personId, type, share);
  };
  /** Diamonds come in packages and in no other number. */
  const buyDiamonds = (personId: string, atLeast: number, at: number) => {
    const offered = world.get(recharges).packages.map(({ diamonds, bonus }) => diamonds + bonus);
    for (let missing = atLeast; missing > 0; ) {
      const amount = offered.find((amount) => amount >= missing) ?? Math.max(...offered);
      const moves = [{ from: null, to: { personId, type: 'WALLET', asset: 'DIAMOND' } as const, amount }];
      all.book({ bizType: 'recharge', bizNo: ids.next(), remark: '', moves }, at);
      missing -= amount;
    }
  };
  for (const { id, level } of world.get(people).values()) {
    buyDiamonds(id, level * random.int(10, 200), someDay());
    giveCash(id, 'WALLET', random.int(2_000, 120_000));
  }
  for (const spendings of pastSpendings(world)) {
    const [{ personId, at }] = spendings;
    const diamonds = spendings.reduce((sum, spending) => sum + spending.diamonds, 0);
    buyDiamonds(personId, diamonds, at - 600_000);
    for (const spending of spendings) bookSpending(all, spending);
  }
  for (const [id, { withdrawable }] of world.get(partners)) earn(id, 'PARTNER_WALLET', withdrawable);
  for (const [id, anchors] of world.get(clans))
    earn(id, 'FAMILY_INCOME', anchors.length * random.int(3_000, 20_000));
  return all;
});
