import { clock } from '@/core/async/clock';
import { BusinessError } from '../business-error';
import { worldPart } from './world';

const MOST_GUESSES = 5;
const GUESSING_MS = 10 * 60_000;

/** How often one person may do a thing that hurts others when it is done all the time. */
export class Limits {
  private readonly counts = new Map<string, { readonly until: number; count: number }>();

  /** False for who has done it `most` times in this while already. The name says whose count it is and of what. */
  allows(name: string, most: number, whileMs: number): boolean {
    const counted = this.counted(name, whileMs);
    counted.count++;
    return counted.count <= most;
  }

  /** Fails for who has done it so often already. */
  expectFew(name: string, most: number, whileMs: number): void {
    if (!this.allows(name, most, whileMs)) throw new BusinessError('429', '操作太频繁，请稍后再试');
  }

  /** Fails for a wrong secret; after five of them nobody is told for ten minutes whether another one is right. */
  expectRight(name: string, isRight: boolean, wrong: BusinessError): void {
    const guesses = this.counted(name, GUESSING_MS);
    if (guesses.count >= MOST_GUESSES) throw new BusinessError('429', '密码错误次数过多，请10分钟后再试');
    if (isRight) return void this.counts.delete(name);
    guesses.count++;
    throw wrong;
  }

  private counted(name: string, whileMs: number) {
    const now = clock.now();
    const known = this.counts.get(name);
    if (known && known.until > now) return known;
    for (const [old, { until }] of this.counts) if (until <= now) this.counts.delete(old);
    const counted = { until: now + whileMs, count: 0 };
    this.counts.set(name, counted);
    return counted;
  }
}

export const limits = worldPart('limits', () => new Limits());
