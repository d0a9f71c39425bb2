import { createDecipheriv } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { accounts } from '../people/accounts';
import { worldPart } from '../world';

const { payAesKey } = JSON.parse(
  readFileSync(new URL('../../../settings/dev.json', import.meta.url), 'utf8'),
);

const MOST_TRIES = 5;
const LOCK_MS = 10 * 60_000;

interface PayPassword {
  readonly digits: string;
  triesLeft: number;
  lockedUntil: number;
}

/** Without the time that stands before the digits: six for payments, four for youth mode. */
export function readDigits(encrypted: string, count: 4 | 6): string {
  const refusal = new BusinessError('400', '密码无法识别');
  let text: string;
  try {
    const decipher = createDecipheriv('aes-128-ecb', payAesKey, null);
    text = decipher.update(encrypted, 'base64', 'utf8') + decipher.final('utf8');
  } catch {
    throw refusal;
  }
  if (!/^\d+$/.test(text) || text.length !== 13 + count) throw refusal;
  return text.slice(13);
}

/** The six digits that guard people's cash. */
export class PayPasswords {
  private readonly all = new Map<string, PayPassword>();

  has(personId: string): boolean {
    return this.all.has(personId);
  }

  set(personId: string, encrypted: string): void {
    this.keep(personId, readDigits(encrypted, 6));
  }

  keep(personId: string, digits: string): void {
    this.all.set(personId, { digits, triesLeft: MOST_TRIES, lockedUntil: 0 });
  }

  /** Null when it is right, else what to tell its owner. */
  refusalOf(personId: string, encrypted: string): string | null {
    const password = this.all.get(personId);
    if (!password) return '请先设置支付密码';
    if (password.lockedUntil > clock.now()) return '支付密码错误次数过多，请稍后再试';
    if (password.digits === readDigits(encrypted, 6)) {
      password.triesLeft = MOST_TRIES;
      return null;
    }
    password.triesLeft--;
    if (password.triesLeft > 0) return `支付密码错误，还可以输入${password.triesLeft}次`;
    Object.assign(password, { triesLeft: MOST_TRIES, lockedUntil: clock.now() + LOCK_MS });
    return '支付密码错误次数过多，请稍后再试';
  }
}

/** Everybody begins with the one that they sign in with. Who joins later has none. */
export const payPasswords = worldPart('payPasswords', ({ world }) => {
  const all = new PayPasswords();
  for (const { personId, password } of world.get(accounts).everything())
    if (password) all.keep(personId, password);
  return all;
});
