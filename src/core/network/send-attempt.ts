import { type Cancel, clock } from '../async/clock';
import { deferred } from '../async/deferred';
import type { HttpRequest } from './http-request';
import { NetworkException } from './network-exception';
import type { Transport } from './transport';

/**
 * Sends a request once and reads its answer. It always ends: with the result, when the caller cancels, or when the
 * server has kept silent for too long, whether or not the transport gives up too. A result that is a stream lives on
 * until its reader or the caller's signal ends it, and may rest as long as it likes.
 */
export async function sendAttempt<T>(
  transport: Transport,
  request: HttpRequest<T>,
  headers: Readonly<Record<string, string>>,
): Promise<T> {
  const { signal, timeout, onSendProgress } = request;
  if (signal?.aborted) throw NetworkException.cancelled();
  const stop = new AbortController();
  const giveUp = deferred<never>();
  const cancel = () => giveUp.reject(NetworkException.cancelled());
  let cancelTimer: Cancel = () => {};
  const hearFromServer = () => {
    cancelTimer();
    cancelTimer = clock.after(timeout, () =>
      giveUp.reject(new NetworkException('Connection timeout', null, 'timeout')),
    );
  };
  const hearOfBytesSent = (sent: number, total: number) => {
    hearFromServer();
    onSendProgress?.(sent, total);
  };

  const exchange = async (): Promise<T> => {
    const sending = fetchRequest(
      request,
      headers,
      signal ? AbortSignal.any([stop.signal, signal]) : stop.signal,
    );
    const isUpload = request.body !== null && typeof request.body !== 'string';
    const response = await orNetworkFailure(async () =>
      transport(sending, isUpload ? hearOfBytesSent : undefined),
    );
    hearFromServer();
    return request.read(response, () => orNetworkFailure(() => readBytes(response, hearFromServer)));
  };

  hearFromServer();
  signal?.addEventListener('abort', cancel);
  try {
    return await Promise.race([giveUp.promise, exchange()]);
  } catch (error) {
    stop.abort();
    throw error;
  } finally {
    cancelTimer();
    signal?.removeEventListener('abort', cancel);
  }
}

function fetchRequest(
  request: HttpRequest,
  headers: Readonly<Record<string, string>>,
  signal: AbortSignal,
): Request {
  const { url, method, body } = request;
  try {
    return new Request(url, { method, headers, body, signal, cache: 'no-store', credentials: 'omit' });
  } catch {
    // The engine's own text quotes the header that it refuses, which may be the token.
    throw new Error(`${method} ${url.pathname} has a header or a body that can't be sent`);
  }
}

async function orNetworkFailure<T>(work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    if (error instanceof TypeError) throw new NetworkException('No internet connection', null, 'connection');
    throw new NetworkException(`Network error: ${error instanceof Error ? error.message : error}`);
  }
}

async function readBytes(response: Response, hearFromServer: () => void): Promise<Uint8Array<ArrayBuffer>> {
  const pieces: Uint8Array[] = [];
  let length = 0;
  const reader = response.body?.getReader();
  for (let read = await reader?.read(); read?.value; read = await reader?.read()) {
    hearFromServer();
    pieces.push(read.value);
    length += read.value.length;
  }
  const bytes = new Uint8Array(length);
  let at = 0;
  for (const piece of pieces) {
    bytes.set(piece, at);
    at += piece.length;
  }
  return bytes;
}
