import { randomInt } from 'node:crypto';
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { worldPart } from '../world';

/** What a code is good for, and for nothing else. */
export type SmsPurpose = 'signIn' | 'changePassword' | 'deleteAccount' | 'payPassword';

export interface SentSms {
  at: number;
  mobile: string;
  text: string;
}

interface Code {
  readonly digits: string;
  readonly until: number;
  triesLeft: number;
}

const LIFE_MINUTES = 5;
const MOST_TRIES = 5;
const MOST_KEPT = 50;

/**
 * The codes that are out, one for each number and purpose: the newest. Each lets somebody in once. Who is in already may
 * give theirs again while it lives, since they may not have heard that it was right.
 */
export class SmsCodes {
  /** What would have gone to real phones, the newest first. */
  readonly outbox: SentSms[] = [];
  private readonly codes = new Map<string, Code>();

  /** A code that nobody is sent; who asks for it shows it. */
  issue(mobile: string, purpose: SmsPurpose): string {
    const digits = String(randomInt(1_000_000)).padStart(6, '0');
    const until = clock.now() + LIFE_MINUTES * 60_000;
    this.codes.set(`${purpose}/${mobile}`, { digits, until, triesLeft: MOST_TRIES });
    return digits;
  }

  send(mobile: string, purpose: SmsPurpose): void {
    const digits = this.issue(mobile, purpose);
    const text = `【墨凡】验证码${digits}，${LIFE_MINUTES}分钟内有效，请勿告诉他人。`;
    this.outbox.unshift({ at: clock.now(), mobile, text });
    this.outbox.length = Math.min(this.outbox.length, MOST_KEPT);
  }

  /** Ends quietly when the code is right, and takes it out of use. */
  spend(mobile: string, purpose: SmsPurpose, digits: string): void {
    this.check(mobile, purpose, digits);
    this.codes.delete(`${purpose}/${mobile}`);
  }

  /** The same, and it stays in use. */
  check(mobile: string, purpose: SmsPurpose, digits: string): void {
    const code = this.codes.get(`${purpose}/${mobile}`);
    if (!code || code.until <= clock.now() || code.triesLeft === 0)
      throw new BusinessError('A00016', '验证码已过期，请重新获取');
    if (code.digits !== digits) {
      code.triesLeft--;
      throw new BusinessError('A00006', '验证码错误');
    }
  }
}

export const smsCodes = worldPart('smsCodes', () => new SmsCodes());
