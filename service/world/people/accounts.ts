import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import type { Ids } from '../ids';
import { worldPart } from '../world';
import { newcomer, type Person, people } from './people';

/** What somebody signs in with, and what goes with it. */
export interface Account {
  personId: string;
  mobile: string;
  /** Null until its owner sets one. */
  password: string | null;
  /** The identity at WeChat that signs in to it. */
  wechatId: string | null;
  freeRenames: number;
  renameCards: number;
  /** When its owner asked for it to be deleted. */
  deletedAt: number | null;
  /** Until then the platform lets them say nothing to anybody. */
  mutedUntil: number;
}

/** For so long a deleted account lets nobody in, and its owner can still have it back. */
const COOLING_OFF_MS = 7 * 86_400_000;

export class Accounts {
  constructor(
    private readonly all: Account[],
    private readonly everybody: Map<string, Person>,
    private readonly ids: Ids,
  ) {}

  of(personId: string): Account {
    const account = this.living().find((account) => account.personId === personId);
    if (!account) throw new BusinessError('404', '账号不存在');
    return account;
  }

  withMobile(mobile: string): Account | null {
    return this.living().find((account) => account.mobile === mobile) ?? null;
  }

  withWechat(wechatId: string): Account | null {
    return this.living().find((account) => account.wechatId === wechatId) ?? null;
  }

  /** The number's account; whoever has none gets one. */
  withMobileOrNew(mobile: string): Account {
    return this.withMobile(mobile) ?? this.open(mobile);
  }

  isMuted(personId: string): boolean {
    return this.all.some((one) => one.personId === personId && one.mutedUntil > clock.now());
  }

  everything(): readonly Account[] {
    return this.all;
  }

  /** The code that the app knows for somebody's account: 1 in use, 3 given up. */
  statusOf(personId: string): 1 | 3 {
    return this.all.some((one) => one.personId === personId && one.deletedAt !== null) ? 3 : 1;
  }

  private open(mobile: string): Account {
    const userNo = Math.max(...[...this.everybody.values()].map((person) => person.userNo)) + 1;
    const person = newcomer(this.ids.next(), userNo);
    this.everybody.set(person.id, person);
    const account = accountOf(person.id, mobile, null);
    this.all.push(account);
    return account;
  }

  private living(): readonly Account[] {
    const isGone = ({ deletedAt }: Account) =>
      deletedAt !== null && deletedAt + COOLING_OFF_MS <= clock.now();
    return this.all.filter((account) => !isGone(account));
  }
}

const accountOf = (personId: string, mobile: string, password: string | null): Account => ({
  personId,
  mobile,
  password,
  wechatId: null,
  freeRenames: 3,
  renameCards: 0,
  deletedAt: null,
  mutedUntil: 0,
});

/** Everybody's numbers follow each other from 13800138000 on; a password is the end of its number. */
export const accounts = worldPart('accounts', ({ world, ids }) => {
  const everybody = world.get(people);
  const all = [...everybody.keys()].map((personId, at) => {
    const mobile = String(13_800_138_000 + at);
    // They have used two of their free ones.
    return { ...accountOf(personId, mobile, mobile.slice(-6)), freeRenames: 1, renameCards: at % 3 };
  });
  const [first] = all;
  if (first) first.wechatId = KNOWN_WECHAT_ID;
  return new Accounts(all, everybody, ids);
});

/** The identity that is bound to an account from the start. */
export const KNOWN_WECHAT_ID = 'known';
