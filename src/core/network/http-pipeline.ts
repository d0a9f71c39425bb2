import { ApiException } from './api-exception';
import type { HttpRequest } from './http-request';
import { NetworkException } from './network-exception';
import { sendAttempt } from './send-attempt';
import type { Transport } from './transport';

/**
 * The way of every request: add the token, send, check the answer; and on a failure the steps in their order, of which
 * the first that doesn't pass decides. Whatever is sent again goes the whole way again, so no attempt escapes a check.
 */
export interface HttpPipeline {
  readonly transport: Transport;
  /** The headers that the session adds to an attempt. */
  readonly authorize?: (exchange: Exchange) => Promise<Readonly<Record<string, string>>>;
  readonly failureSteps?: readonly FailureStep[];
}

export type Failure = ApiException | NetworkException;

/** `pass`: the next step may see to it. `again`: send once more. `reject`: the caller gets the failure. */
export type Verdict = 'pass' | 'again' | 'reject';

export type FailureStep = (exchange: Exchange, failure: Failure) => Verdict | Promise<Verdict>;

/** A request on its way, with what the steps have to remember of it. */
export interface Exchange {
  readonly request: HttpRequest;
  retries: number;
  /** The newest attempt went out after the token had been refused. */
  isReplay: boolean;
  /** The token that the newest attempt carried, and whose; null when it was none of the session's business. */
  session: { readonly token: string | null; readonly userId: string | null } | null;
}

export async function sendThrough<T>(pipeline: HttpPipeline, request: HttpRequest<T>): Promise<T> {
  const exchange: Exchange = { request, retries: 0, isReplay: false, session: null };
  for (;;) {
    try {
      const headers = { ...request.headers, ...(await pipeline.authorize?.(exchange)) };
      return await sendAttempt(pipeline.transport, request, headers);
    } catch (error) {
      const failure =
        error instanceof NetworkException || error instanceof ApiException ? error : ApiException.of(error);
      if ((await verdictOn(failure, exchange, pipeline.failureSteps ?? [])) !== 'again') throw failure;
    }
  }
}

async function verdictOn(
  failure: Failure,
  exchange: Exchange,
  steps: readonly FailureStep[],
): Promise<Verdict> {
  for (const step of steps) {
    const verdict = await step(exchange, failure);
    if (verdict !== 'pass') return verdict;
  }
  return 'reject';
}
