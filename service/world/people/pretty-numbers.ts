/*
 * Sells memorable numbers for a limited time. The world part builds the priced stock and puts some
 * numbers in people's hands; after that, order notes what somebody wants, and pay books the
 * diamonds and creates or lengthens a Holding. Whether a number is free is stored nowhere: it
 * follows from the end times of the holdings, read through current(), which still counts one
 * during its grace week. A number can therefore go to somebody else between order and payment, so
 * pay looks again.
 */
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import type { Random } from '../../random';
import type { Ids } from '../ids';
import type { Ledger } from '../money/ledger';
import { worldPart } from '../world';
import { type Person, people } from './people';

const DAY = 86_400_000;
/** A number that has run out stays its holder's for so long. */
const GRACE = 7 * DAY;
/**
 * Counted back from the end of a holding, while GRACE is counted on from it; the two only happen
 * to be equally long.
 */
const SOON = 7 * DAY;

export interface Package {
  id: string;
  code: 'MONTH' | 'QUARTER' | 'HALF_YEAR' | 'YEAR';
  name: string;
  months: number;
  /**
   * Days that pay adds on top of the calendar months.
   */
  giftDays: number;
  /** In diamonds. */
  price: number;
}

export interface PrettyNumber {
  id: string;
  number: string;
  /**
   * Numbers marked AAA cost double; the other patterns don't change the price.
   */
  pattern: string;
  packages: readonly Package[];
}

/** A number in somebody's hands. */
export interface Holding {
  id: string;
  number: PrettyNumber;
  ownerId: string;
  from: number;
  until: number;
  /**
   * Stays true when the number runs out, so it counts only together with `until`, as in wornBy.
   */
  isWorn: boolean;
  isGift: boolean;
}

export interface NumberOrder {
  id: string;
  no: string;
  ownerId: string;
  number: PrettyNumber;
  package: Package;
  /** What is made longer; null for a number that is bought. */
  renews: Holding | null;
  paidAt: number | null;
  /**
   * The end of the holding as this payment left it; a later renewal moves the holding's end but
   * not this one.
   */
  until: number | null;
}

/** Numbers that people like to be called by: each belongs to one person at a time, and is paid for in diamonds. */
export class PrettyNumbers {
  private readonly holdings: Holding[] = [];
  private readonly orders = new Map<string, NumberOrder>();

  constructor(
    readonly all: readonly PrettyNumber[],
    private readonly ids: Ids,
  ) {}

  find(number: string): PrettyNumber | null {
    return this.all.find((one) => one.number === number) ?? null;
  }

  /**
   * At most one can match, since pay refuses a number that somebody else's holding, or another one
   * of the buyer's, still covers.
   */
  holdingOf({ id }: PrettyNumber): Holding | null {
    return this.current().find(({ number }) => number.id === id) ?? null;
  }

  /** The worn one first, then the newest. */
  heldBy(ownerId: string): readonly Holding[] {
    // current() answers a fresh array, so sorting in place leaves the order of `holdings` alone.
    return this.current()
      .filter((holding) => holding.ownerId === ownerId)
      .sort((a, b) => Number(b.isWorn) - Number(a.isWorn) || b.from - a.from);
  }

  /**
   * Null during the grace week too: the number is still held then, but no longer shown.
   */
  wornBy(ownerId: string): string | null {
    return (
      this.heldBy(ownerId).find(({ isWorn, until }) => isWorn && until > clock.now())?.number.number ?? null
    );
  }

  /** What others look for somebody by: their name, the number that they were given, and the one that they wear. */
  wordsFor({ id, nickName, userNo }: Person): string {
    return `${nickName} ${userNo} ${this.wornBy(id) ?? ''}`;
  }

  /** One at a time, or none. */
  wear(ownerId: string, holdingId: string, isWorn: boolean): void {
    const chosen = this.own(ownerId, holdingId);
    // Only putting a number on needs time left; one in its grace week can still be taken off.
    if (isWorn && chosen.until <= clock.now()) throw new BusinessError('409', '靓号已过期，续费后才能佩戴');
    for (const holding of this.heldBy(ownerId)) holding.isWorn = isWorn && holding === chosen;
  }

  /**
   * Moves no money and reserves nothing: several people may have orders for one number, and the
   * first to pay gets it.
   */
  order(ownerId: string, number: PrettyNumber, packageId: string, renews: Holding | null): NumberOrder {
    const chosen = number.packages.find(({ id }) => id === packageId);
    if (!chosen) throw new BusinessError('404', '套餐不存在');
    // A renewal skips this, as the number is normally held by the very holding that it renews.
    if (!renews && this.holdingOf(number)) throw new BusinessError('409', '来晚了，这个靓号已售出');
    const [id, no] = [this.ids.next(), this.ids.next()];
    const order = { id, no, ownerId, number, package: chosen, renews, paidAt: null, until: null };
    this.orders.set(no, order);
    return order;
  }

  /** Asked again for an order that is paid, it takes nothing more. */
  pay(ownerId: string, no: string, money: Ledger): NumberOrder {
    const order = this.orders.get(no);
    // An unknown order and somebody else's get the same answer.
    if (order?.ownerId !== ownerId) throw new BusinessError('404', '订单不存在');
    if (order.paidAt) return order;
    const { number, renews, package: chosen } = order;
    // What ran out between order and payment may be somebody else's by now.
    const holder = this.holdingOf(number);
    if (holder && holder !== renews) throw new BusinessError('409', '来晚了，这个靓号已售出');
    const wallet = { personId: ownerId, type: 'WALLET', asset: 'DIAMOND' } as const;
    // Booked before anything changes: if this throws, no number is given and the order stays
    // unpaid, so it can be tried again.
    money.book({
      bizType: 'pretty_no',
      bizNo: no,
      remark: `${renews ? '续费' : '购买'}靓号${number.number}`,
      moves: [{ from: wallet, to: null, amount: chosen.price }],
    });
    const now = clock.now();
    // A new holding starts with its end at now, so that the next line can lengthen new and renewed
    // ones alike.
    const holding = renews ?? this.give(ownerId, number, now, now, false);
    // Renewing early adds to the time that is left, renewing late counts from now. With 10 days
    // left, a MONTH package ends a month after those 10 days; 3 days into grace, it ends a month
    // from today.
    holding.until = monthsLater(Math.max(holding.until, now), chosen.months) + chosen.giftDays * DAY;
    // Changes the very object that `orders` holds, which is how a second call finds paidAt set.
    Object.assign(order, { paidAt: now, until: holding.until });
    return order;
  }

  /**
   * Looks only among what the person currently holds, so a holding past its grace week is as
   * unknown as somebody else's.
   */
  own(ownerId: string, holdingId: string): Holding {
    const holding = this.heldBy(ownerId).find(({ id }) => id === holdingId);
    if (!holding) throw new BusinessError('404', '靓号不存在');
    return holding;
  }

  /**
   * Doesn't check whether the number is free; that is up to the caller.
   */
  give(ownerId: string, number: PrettyNumber, from: number, until: number, isGift: boolean): Holding {
    const holding = { id: this.ids.next(), number, ownerId, from, until, isWorn: false, isGift };
    this.holdings.push(holding);
    return holding;
  }

  private current(): Holding[] {
    // Holdings that are over are only left out, never deleted. A renewal that is paid after the
    // grace week can thus bring its old holding back, provided nobody else has taken the number.
    return this.holdings.filter(({ until }) => until + GRACE > clock.now());
  }
}

/** 1 valid, 2 about to run out, 3 past it. */
export function holdingStatus({ until }: Holding): 1 | 2 | 3 {
  const left = until - clock.now();
  // Exactly 7 days left is already 2, and exactly none is 3.
  return left > SOON ? 1 : left > 0 ? 2 : 3;
}

/**
 * At this very moment the number is free again, by the same sum as in current().
 */
export const graceEnd = ({ until }: Holding): number => until + GRACE;

function monthsLater(at: number, months: number): number {
  const date = new Date(at);
  // setUTCMonth answers the new time in milliseconds and carries months past December into the
  // next year.
  return date.setUTCMonth(date.getUTCMonth() + months);
}

/**
 * `share` is the part of the full monthly price that is charged; it goes into the price and isn't
 * kept in the Package.
 */
const packages: readonly (Omit<Package, 'id' | 'price'> & { share: number })[] = [
  { code: 'MONTH', name: '月卡', months: 1, giftDays: 0, share: 1 },
  { code: 'QUARTER', name: '季卡', months: 3, giftDays: 0, share: 0.95 },
  { code: 'HALF_YEAR', name: '半年卡', months: 6, giftDays: 7, share: 0.9 },
  { code: 'YEAR', name: '年卡', months: 12, giftDays: 30, share: 0.8 },
];

/** The fewer digits, the dearer; what a month costs in diamonds. */
const monthly: Record<number, number> = { 3: 6_888, 4: 2_888, 5: 1_288, 6: 588, 7: 288, 8: 188 };

export const prettyNumbers = worldPart('prettyNumbers', ({ world, random, ids }) => {
  const numbers = Object.keys(monthly).flatMap((digits) => numbersWith(Number(digits), random));
  const all = random.shuffled(numbers).map(
    ({ number, pattern }): PrettyNumber => ({
      id: ids.next(),
      number,
      pattern,
      packages: packages.map(({ share, ...one }) => {
        // Four digits of pattern AAA for a QUARTER: 2,888 × 2 × 3 × 0.95 = 16,461.6, rounded to
        // 16,462. Each number gets package ids of its own, so order can't be given a package of
        // another number.
        const price = (monthly[number.length] ?? 0) * (pattern === 'AAA' ? 2 : 1) * one.months * share;
        return { ...one, id: ids.next(), price: Math.round(price) };
      }),
    }),
  );
  const store = new PrettyNumbers(all, ids);
  const owners = random.shuffled([...world.get(people).keys()]);
  for (const number of random.shuffled(all).slice(0, 24)) {
    // Begun 20 days before the world's birth, a holding of 60 days has 40 left.
    const from = world.birth - random.int(1, 50) * DAY;
    // pop takes each owner once, so nobody starts with two numbers and at most one is worn.
    const holding = store.give(owners.pop() ?? '', number, from, from + 60 * DAY, random.chance(0.2));
    holding.isWorn = random.chance(0.8);
  }
  return store;
});

/** Numbers that are easy to remember, or that say something: 520 sounds like "I love you". */
function numbersWith(digits: number, random: Random): { number: string; pattern: string }[] {
  // Repeats and cuts to length: 520 becomes 5205 for four digits, and 1314 becomes 131 for three.
  const repeated = (part: string) => part.repeat(digits).slice(0, digits);
  // The 10 keeps a falling row from going below zero: 6 with step -1 gives 65432109 for eight
  // digits.
  const row = (first: number, step: number) =>
    Array.from({ length: digits }, (_, at) => (first + at * step + 10) % 10).join('');
  const pairs = Array.from({ length: 14 }, () => repeated(`${random.int(1, 9)}${random.int(0, 9)}`));
  // Keyed by number, so each exists once and the later pattern wins: a pair of 1 and 1 gives 111
  // as ABAB, which the last group turns into AAA.
  const all = new Map([
    ...pairs.map((number) => [number, 'ABAB'] as const),
    ...[1, 2, 3].flatMap((first) =>
      [row(first, 1), row(9 - first, -1)].map((number) => [number, 'ABCD'] as const),
    ),
    ...['520', '1314', '5201314', '1314520', '521', '168', '1688', '52013', '131452'].map(
      (part) => [repeated(part), 'LOVE'] as const,
    ),
    ...[1, 2, 3, 5, 6, 7, 8, 9].map((digit) => [repeated(String(digit)), 'AAA'] as const),
  ]);
  return [...all].map(([number, pattern]) => ({ number, pattern }));
}
