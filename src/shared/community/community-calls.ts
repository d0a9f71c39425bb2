import { type GlobalError, globalErrorProvider } from '@/core/errors/global-error';
import { Log } from '@/core/log/log';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import type { Ref } from '@/core/state/provider';

/** What a call is called in the log, and what the user reads when it fails without words of the service's own. */
export interface CommunityCall {
  readonly name: string;
  /** Nobody is told of a call without one. */
  readonly message?: string | undefined;
  /** The caller has words for what the service or the network says; only what else fails is reported. */
  readonly onlyUnexpected?: boolean;
  /** The failure of an answer that carries nothing; without one, nothing is an answer too. */
  readonly empty?: string;
}

/** How every call to the community fails: it is logged, the user hears of it where the call says so, and so does the caller. */
export class CommunityCalls {
  private readonly errors: GlobalError;

  constructor(ref: Ref) {
    this.errors = ref.handle(globalErrorProvider);
  }

  async make<T>(call: CommunityCall, ask: () => Promise<T | null>): Promise<T> {
    try {
      const answer = await ask();
      if (answer === null && call.empty) throw new ApiException(call.empty);
      return answer as T;
    } catch (error) {
      log(call.name, error);
      const isExpected = error instanceof ApiException || error instanceof NetworkException;
      if (call.message && !(isExpected && call.onlyUnexpected))
        this.errors.reportFailure(error, call.message);
      throw error;
    }
  }
}

function log(name: string, error: unknown): void {
  if (error instanceof ApiException) Log.w(`${name}失败: ${error.message}`, error);
  else if (error instanceof NetworkException) Log.w(`${name}网络失败: ${error.message}`, error);
  else Log.e(`${name}失败`, error);
}
