import { Deadline } from '../../async/deadline';
import { randomHex } from '../../crypto/random-hex';
import { isRefusal } from '../refusal';

type Send<T> = (callNumber: string) => Promise<T>;
type Look = () => Promise<boolean>;

interface UnansweredCall {
  readonly callNumber: string;
  readonly hasHappened: Look;
  readonly until: Deadline;
}

/**
 * Calls whose answers were lost: they have happened, are still on their way, or never arrived. Whoever asks for the same
 * again means the same call. It goes out under the same number, and so happens once.
 *
 * `asked` is all that tells a call from others. Two at once are two calls, so the second has to wait for the first.
 */
export class UnansweredCalls {
  private readonly calls = new Map<string, UnansweredCall>();

  /** Whoever asks for the same later than this wants it once more. */
  constructor(private readonly countsMs = 300_000) {}

  get isEmpty(): boolean {
    return [...this.calls.values()].every(({ until }) => until.isOver);
  }

  has(asked: object): boolean {
    return this.find(asked) !== null;
  }

  /** Somebody has heard otherwise how it ended; without `asked`, how all of them did. */
  forget(asked?: object): void {
    if (asked) this.calls.delete(JSON.stringify(asked));
    else this.calls.clear();
  }

  make<T>(asked: object, send: Send<T>): Promise<T>;
  /**
   * Looks whether it has happened, after a lost answer and before it is sent again; while nobody can look, it isn't. Answers
   * null when it has.
   */
  make<T>(asked: object, send: Send<T>, hasHappened: Look): Promise<T | null>;
  async make<T>(asked: object, send: Send<T>, hasHappened: Look = async () => false): Promise<T | null> {
    const earlier = this.find(asked);
    const call = earlier ?? { callNumber: randomHex(16), hasHappened };
    let answer: T | null = null;
    if (!(await earlier?.hasHappened()))
      try {
        answer = await send(call.callNumber);
      } catch (error) {
        // It says nothing of an earlier attempt, which stays in doubt.
        if (isRefusal(error)) throw error;
        this.calls.set(JSON.stringify(asked), { ...call, until: Deadline.in(this.countsMs) });
        if (!(await call.hasHappened().catch(() => false))) throw error;
      }
    this.forget(asked);
    return answer;
  }

  private find(asked: object): UnansweredCall | null {
    const call = this.calls.get(JSON.stringify(asked));
    return call && !call.until.isOver ? call : null;
  }
}
