import type { TimeoutProfile } from './timeout-profile';

export type HttpMethod = 'GET' | 'HEAD' | 'OPTIONS' | 'POST' | 'PUT' | 'DELETE';

/** What a caller may ask of the pipeline for one request. */
export interface RequestFlags {
  /** Sent as a guest's, without the access token. */
  readonly skipAuthHeader?: boolean;
  /** It is nobody's: it goes out also while another account takes over, with whatever token there is. */
  readonly isForAnybody?: boolean;
  /** Every failure goes straight to the caller: no new token, no retry, no incident. */
  readonly skipAuthRefresh?: boolean;
  readonly skipHttpRetry?: boolean;
  readonly timeoutProfile?: TimeoutProfile;
  /** The request itself asks whether the network works, so its failure is no news. */
  readonly networkReachabilityProbe?: boolean;
  /** Accepted from callers that must never see an old answer. Nothing is cached here, so it changes nothing. */
  readonly disableBusinessCache?: boolean;
}

/** One request as the pipeline carries it, however often it has to be sent. */
export interface HttpRequest<T = unknown> {
  readonly method: HttpMethod;
  readonly url: URL;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: string | Blob | Uint8Array<ArrayBuffer> | null;
  readonly flags: RequestFlags;
  /** Milliseconds that the server may keep silent. */
  readonly timeout: number;
  readonly signal?: AbortSignal;
  readonly onSendProgress?: (sent: number, total: number) => void;
  /** Turns the answer into the result, or throws what is wrong with it. `bytes` reads the body within the time limit. */
  readonly read: (response: Response, bytes: () => Promise<Uint8Array<ArrayBuffer>>) => Promise<T>;
}
