/**
 * How every call to the service fails: it is logged, the user hears of it unless the call says otherwise, and so does the
 * caller, who needn't catch it. A repository is mostly a table of words:
 *
 *     const words = { cancelOrder: ['取消订单', 'cancel the order'], deleteOrder: ['删除订单', 'delete the order'] } as const;
 *     return { ...calls.of(api, words), … };
 */
import { type GlobalError, globalErrorProvider } from '../errors/global-error';
import { pick } from '../l10n/pick';
import { Log } from '../log/log';
import type { Ref } from '../state/provider';
import { ApiException } from './api-exception';
import { NetworkException } from './network-exception';
import { isRefusal } from './refusal';

const SIGNED_OUT = 'A00004';

export interface ServiceCall {
  /** For the log. */
  readonly name: string;
  /** What the user reads when neither the service nor the network has words for the failure. Nobody is told without one. */
  readonly message?: string | undefined;
  /** The failure of an answer that carries nothing; without one, nothing is an answer too. */
  readonly empty?: string;
  /**
   * What the user doesn't hear of: what the caller has words for (refusals and a lost line), all but a session that has
   * ended, or everything.
   */
  readonly quiet?: 'ifExpected' | 'butSignedOut' | 'always' | undefined;
  /**
   * Somebody has pressed for it and waits. Of a lost line the app only says that the network is gone; where it's there
   * again, nobody would hear that nothing was done.
   */
  readonly isAct?: boolean;
  /** Refusals that the caller goes on from, which makes them no failures. */
  readonly outcome?: (refusal: ApiException) => boolean;
}

/** What a call does, in both languages. The log may have another name for it. */
export type CallWords = readonly [zh: string, en: string, name?: string];

export const serviceCall = (...[zh, en, name = zh]: CallWords): ServiceCall => ({
  name,
  message: pick(`${zh}失败，请稍后重试`, `Failed to ${en}, please try again later`),
});

/** The same for what somebody has pressed for. */
export const actCall = (...words: CallWords): ServiceCall => ({ ...serviceCall(...words), isAct: true });

export class ServiceCalls {
  private readonly errors: GlobalError;

  /** `asksToSignIn`: whoever isn't signed in any more is offered to, and doesn't only see the session end. */
  constructor(
    ref: Pick<Ref, 'handle'>,
    private readonly how: { readonly asksToSignIn?: boolean } = {},
  ) {
    this.errors = ref.handle(globalErrorProvider);
  }

  /** These calls of an API as they are, with words for each that fails. */
  of<Api extends object, Name extends keyof Api>(
    api: Api,
    words: Readonly<Record<Name, CallWords>>,
    how: Pick<ServiceCall, 'isAct'> = {},
  ): Pick<Api, Name> {
    const calls = Object.entries<CallWords>(words).map(([name, row]) => {
      const ask = api[name as Name] as (ask: unknown) => Promise<unknown>;
      return [name, (given: unknown) => this.make({ ...serviceCall(...row), ...how }, () => ask(given))];
    });
    return Object.fromEntries(calls) as Pick<Api, Name>;
  }

  async make<T>(call: ServiceCall, ask: () => Promise<T | null>): Promise<T> {
    try {
      const answer = await ask();
      if (answer === null && call.empty) throw new ApiException(call.empty);
      return answer as T;
    } catch (error) {
      this.report(call, error);
      throw error;
    }
  }

  private report({ name, message, quiet, isAct, outcome }: ServiceCall, error: unknown): void {
    const refusal = error instanceof ApiException ? error : null;
    if (refusal && outcome?.(refusal)) return Log.i(`${name}：交由调用方处理 code=${refusal.code}`);
    // Anything else is a fault of the app or of the service, and a crash if nobody catches it.
    if (isRefusal(error) || error instanceof NetworkException) error.isTold = true;
    if (refusal) Log.w(`${name}失败: ${refusal.message}`, error);
    else if (error instanceof NetworkException) Log.w(`${name}网络失败: ${error.message}`, error);
    else Log.e(`${name}失败`, error);
    if (this.how.asksToSignIn && refusal?.code === SIGNED_OUT && quiet !== 'always')
      return this.errors.reportAuthError(refusal.message);
    if (NetworkException.isCancelled(error)) return;
    const isExpected = refusal !== null || error instanceof NetworkException;
    if (!message || (quiet && (quiet !== 'ifExpected' || isExpected))) return;
    // Where a session has ended the login page speaks for itself.
    const isLost = error instanceof NetworkException && error.statusCode !== 401;
    if (isAct && isLost) this.errors.reportError(message);
    else this.errors.reportFailure(error, message);
  }
}
