import { hash, Random } from '../random';

/**
 * Identifiers of 19 digits, growing with each one handed out. They are odd, and so far beyond 2^53 that any code which
 * takes them for plain numbers changes them and is found out at once.
 */
export class Ids {
  private last: bigint;
  private readonly steps: Random;

  constructor(owner: string) {
    this.last = 10n ** 18n + BigInt(hash(owner)) * 10n ** 9n + 1n;
    this.steps = new Random(owner);
  }

  next(): string {
    this.last += BigInt(this.steps.int(1, 99_999) * 2);
    return String(this.last);
  }
}
