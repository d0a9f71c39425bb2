import { randomHex } from '@/core/crypto/random-hex';
import { isRefusal } from '@/core/network/refusal';

/** Attempts that nobody knows the end of, under the number that they share. */
export interface Doubts {
  readonly callNumber: string;
  /** Each with the bills that there were before it. */
  readonly attempts: readonly { readonly amount: number; readonly before: readonly string[] }[];
}

/** Where they outlive the app, which its user may close and open again to try once more. */
export interface DoubtsKept {
  readonly read: () => Doubts | null;
  readonly write: (doubts: Doubts | null) => void;
}

/** `earlier`: by a request that had seemed to fail, and nothing more was asked for now. */
export type Taken = 'now' | 'earlier';

/**
 * Takes something from an account of the user's, once, though an answer gets lost: the account's bills tell whether it was
 * taken. While nobody can say, the next attempt looks there first, and is the same call to the service, since the first
 * one may still be on its way.
 *
 * It keeps more than `UnansweredCalls` do: another amount is the same call, too, and the app may be closed in between.
 */
export class TakenOnce {
  /**
   * The attempts that nobody knows the end of: the bills that there were before them, by amount. They all have one number,
   * under which the service does only one of them.
   */
  private readonly doubts: Map<number, readonly string[]>;
  private callNumber: string;
  private underWay: Promise<Taken> | null = null;

  /** `readBills` answers the ids of the newest bills of this kind and amount. */
  constructor(
    private readonly readBills: (amount: number) => Promise<readonly string[]>,
    private readonly kept?: DoubtsKept,
  ) {
    const { callNumber = '', attempts = [] } = kept?.read() ?? {};
    this.callNumber = callNumber;
    this.doubts = new Map(attempts.map(({ amount, before }) => [amount, before]));
  }

  /** Whoever has left while one was under way and asks again doesn't know its end either: that comes first. */
  async take(amount: number, send: (callNumber: string) => Promise<unknown>): Promise<Taken> {
    if (this.underWay) {
      const wasTaken = await this.underWay.then(
        () => true,
        () => false,
      );
      return wasTaken ? 'earlier' : this.take(amount, send);
    }
    this.underWay = this.attempt(amount, send).finally(() => {
      this.underWay = null;
    });
    return this.underWay;
  }

  private async attempt(amount: number, send: (callNumber: string) => Promise<unknown>): Promise<Taken> {
    for (const [tried, bills] of this.doubts) {
      if (!(await this.hasArrived(tried, bills))) continue;
      this.change(() => this.doubts.clear());
      return 'earlier';
    }
    const wasInDoubt = this.doubts.has(amount);
    const before = this.doubts.get(amount) ?? (await this.readBills(amount));
    if (this.doubts.size === 0) this.callNumber = randomHex(16);
    // From the moment that it is sent: the app may be closed before there is an answer.
    this.change(() => this.doubts.set(amount, before));
    try {
      await send(this.callNumber);
    } catch (error) {
      if (isRefusal(error)) {
        if (!wasInDoubt) this.change(() => this.doubts.delete(amount));
        throw error;
      }
      if (!(await this.hasArrived(amount, before).catch(() => false))) throw error;
    }
    this.change(() => this.doubts.clear());
    return 'now';
  }

  private change(act: () => unknown): void {
    act();
    const attempts = [...this.doubts].map(([amount, before]) => ({ amount, before }));
    this.kept?.write(attempts.length > 0 ? { callNumber: this.callNumber, attempts } : null);
  }

  private async hasArrived(amount: number, before: readonly string[]): Promise<boolean> {
    return (await this.readBills(amount)).some((id) => !before.includes(id));
  }
}
