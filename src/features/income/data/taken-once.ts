import { randomHex } from '@/core/crypto/random-hex';
import { NetworkException } from '@/core/network/network-exception';

/** `earlier`: by a request that had seemed to fail, and nothing more was asked for now. */
export type Taken = 'now' | 'earlier';

interface Doubt {
  readonly callNumber: string;
  readonly hasArrived: () => Promise<boolean>;
}

/**
 * Takes something from an account of the user's, once, though an answer gets lost: the account's bills tell whether it was
 * taken. While nobody can say, the next attempt looks there first, and is the same call to the service, since the first
 * one may still be on its way.
 */
export class TakenOnce {
  private doubt: Doubt | null = null;

  /** `readBills` answers the ids of the newest bills of this kind and amount. */
  constructor(private readonly readBills: (amount: number) => Promise<readonly string[]>) {}

  async take(amount: number, send: (callNumber: string) => Promise<unknown>): Promise<Taken> {
    if (await this.doubt?.hasArrived()) {
      this.doubt = null;
      return 'earlier';
    }
    const before = await this.readBills(amount);
    const hasArrived = async () => (await this.readBills(amount)).some((id) => !before.includes(id));
    const callNumber = this.doubt?.callNumber ?? randomHex(16);
    try {
      await send(callNumber);
    } catch (error) {
      // Whoever refuses has taken nothing.
      if (!(error instanceof NetworkException)) throw error;
      this.doubt = { callNumber, hasArrived };
      if (!(await hasArrived().catch(() => false))) throw error;
    }
    this.doubt = null;
    return 'now';
  }
}
