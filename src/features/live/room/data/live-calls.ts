/** How every call about live rooms fails: it is logged, the user hears of it unless the call says otherwise, and so does the caller. */
import { type GlobalError, globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import type { Ref } from '@/core/state/provider';

const SIGNED_OUT = 'A00004';

export interface LiveCall {
  /** For the log. */
  readonly name: string;
  /** What the user reads when neither the service nor the network has words for the failure. */
  readonly message?: string;
  /** The user only hears of a session that has ended, or of nothing at all. */
  readonly quiet?: 'butSignedOut' | 'always' | undefined;
  /** Refusals that the caller goes on from, which makes them no failures. */
  readonly outcome?: (refusal: ApiException) => boolean;
}

/** What a call does, in both languages. The log may have another name for it. */
type Words = readonly [zh: string, en: string, name?: string];

export const liveCall = (...[zh, en, name = zh]: Words): LiveCall => ({
  name,
  message: pick(`${zh}失败，请稍后重试`, `Failed to ${en}, please try again later`),
});

export class LiveCalls {
  private readonly errors: GlobalError;

  constructor(ref: Ref) {
    this.errors = ref.handle(globalErrorProvider);
  }

  /** These calls of an API as they are, with words for each that fails. */
  of<Api extends object, Name extends keyof Api>(
    api: Api,
    words: Readonly<Record<Name, Words>>,
  ): Pick<Api, Name> {
    const calls = Object.entries<Words>(words).map(([name, row]) => {
      const ask = api[name as Name] as (ask: unknown) => Promise<unknown>;
      return [name, (given: unknown) => this.make(liveCall(...row), () => ask(given))];
    });
    return Object.fromEntries(calls) as Pick<Api, Name>;
  }

  async make<T>(call: LiveCall, ask: () => Promise<T>): Promise<T> {
    try {
      return await ask();
    } catch (error) {
      this.report(call, error);
      throw error;
    }
  }

  private report({ name, message, quiet, outcome }: LiveCall, error: unknown): void {
    const refusal = error instanceof ApiException ? error : null;
    if (refusal && outcome?.(refusal)) return Log.i(`${name}：交由调用方处理 code=${refusal.code}`);
    if (refusal?.code === SIGNED_OUT && quiet !== 'always')
      return this.errors.reportAuthError(refusal.message);
    if (refusal) Log.w(`${name}失败 code=${refusal.code}`, error);
    else if (error instanceof NetworkException) Log.w(`${name}网络异常`, error);
    else Log.e(`${name}未知异常`, error);
    if (!quiet && message) this.errors.reportFailure(error, message);
  }
}
