import { randomHex } from '../../crypto/random-hex';
import { isRefusal } from '../refusal';

/**
 * Whoever tries again after a lost answer means the same call: it goes out under the same number, and so happens once. What
 * was answered is over, and what asks for something else is another call.
 */
export class UnansweredCall {
  private last: { readonly asked: string; readonly callNumber: string } | null = null;

  async make<T>(ask: object, send: (callNumber: string) => Promise<T>): Promise<T> {
    const asked = JSON.stringify(ask);
    if (this.last?.asked !== asked) this.last = { asked, callNumber: randomHex(16) };
    try {
      const answer = await send(this.last.callNumber);
      this.last = null;
      return answer;
    } catch (error) {
      if (isRefusal(error)) this.last = null;
      throw error;
    }
  }
}
