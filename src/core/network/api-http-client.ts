/**
 * The one way to the service's API. Every failure that leaves it is an `ApiException` (the service said no, or its
 * answer can't be read) or a `NetworkException` (no answer came).
 */
import { Env } from '../config/env';
import { encodeJson } from '../json/json-codec';
import { Log } from '../log/log';
import { provide } from '../state/provider';
import { ApiException } from './api-exception';
import { readApiResponse } from './api-response';
import { composeAppUserAgent } from './app-user-agent';
import { authStepProvider } from './auth-step';
import { connectivityServiceProvider } from './connectivity-service';
import { type HttpPipeline, sendThrough } from './http-pipeline';
import type { HttpMethod, HttpRequest, RequestFlags } from './http-request';
import { incidentStep } from './incident-step';
import { NetworkException } from './network-exception';
import { networkIncidentSignalBusProvider } from './network-incident-signal-bus';
import { retryStep } from './retry-step';
import { timeoutProfiles } from './timeout-profile';
import { transportProvider } from './transport';

export interface ApiRequest<T> {
  /** Undefined values are left out. */
  readonly query?: Readonly<Record<string, string | number | boolean | null | undefined>>;
  /** Sent as JSON; a text is sent as it stands. */
  readonly data?: unknown;
  /** Fields of the data whose digits are sent as a number. */
  readonly digitFields?: readonly string[];
  readonly headers?: Readonly<Record<string, string>>;
  /** Null for the endpoints that take none. */
  readonly contentType?: string | null;
  readonly flags?: RequestFlags;
  readonly signal?: AbortSignal;
  /** Reads the answer's data, which is never null here. Without it the data is the result as it came. */
  readonly parser?: (data: unknown) => T;
}

export interface RawRequest {
  readonly method?: HttpMethod;
  readonly headers?: Readonly<Record<string, string>>;
  readonly body?: HttpRequest['body'];
  readonly flags?: RequestFlags;
  readonly signal?: AbortSignal;
  /** Milliseconds that the server may keep silent. */
  readonly timeout?: number;
  readonly onSendProgress?: (sent: number, total: number) => void;
  /** The statuses that are an answer; by default those from 200 to 299. */
  readonly accepts?: (status: number) => boolean;
  /** Answers as soon as the body begins and lets it come as slowly as it likes. */
  readonly isStream?: boolean;
}

type ApiRead<T> = Omit<ApiRequest<T>, 'data' | 'digitFields'>;
/** PUT and DELETE take neither flags nor headers: they are always the signed-in user's, with the usual limits. */
type ApiWrite<T> = Pick<ApiRequest<T>, 'data' | 'digitFields' | 'parser'>;

export class ApiHttpClient {
  private userAgent = composeAppUserAgent('unknown', '0.0.0');

  /** Without steps in its pipeline a client is a bare one: no token, no renewal, no retries, no incidents. */
  constructor(
    private readonly baseUrl: string,
    private readonly pipeline: HttpPipeline,
    private readonly timeout: number = timeoutProfiles.default_,
  ) {}

  get<T = unknown>(path: string, request: ApiRead<T> = {}): Promise<T | null> {
    return this.request('GET', path, request);
  }

  post<T = unknown>(path: string, request: ApiRequest<T> = {}): Promise<T | null> {
    return this.request('POST', path, request);
  }

  put<T = unknown>(path: string, request: ApiWrite<T> = {}): Promise<T | null> {
    return this.request('PUT', path, request);
  }

  delete<T = unknown>(path: string, request: ApiWrite<T> = {}): Promise<T | null> {
    return this.request('DELETE', path, request);
  }

  getWithoutContentTypeHeader<T = unknown>(path: string, request: ApiRead<T> = {}): Promise<T | null> {
    return this.request('GET', path, { ...request, contentType: null });
  }

  /** The answer's data as the parser reads it, or null when there is none. */
  async request<T>(method: HttpMethod, path: string, request: ApiRequest<T> = {}): Promise<T | null> {
    const {
      query = {},
      data,
      digitFields,
      contentType = 'application/json',
      flags = {},
      signal,
      parser,
    } = request;
    const url = this.locate(path);
    for (const [name, value] of Object.entries(query)) {
      if (value !== undefined) url.searchParams.append(name, String(value ?? ''));
    }
    const answer = await this.send({
      method,
      url,
      headers: {
        ...(contentType && { 'content-type': contentType }),
        'user-agent': this.userAgent,
        ...request.headers,
      },
      body: data === undefined ? null : typeof data === 'string' ? data : encodeJson(data, digitFields),
      flags,
      signal,
      read: async (response, bytes) => readApiResponse(response, await bytes()),
    });
    if (answer.data === null) return null;
    if (!parser) return answer.data as T;
    try {
      return parser(answer.data);
    } catch (error) {
      throw ApiException.whileParsing(error);
    }
  }

  /**
   * For what isn't an answer in the API's envelope: bytes, files, event streams. `location` is a path of the API or a
   * whole address. Sent as it stands, with nothing added but the token where that may go.
   */
  raw(location: string, request: RawRequest = {}): Promise<Response> {
    const { method = 'GET', headers = {}, body = null, flags = {}, timeout, accepts, isStream } = request;
    const read: HttpRequest<Response>['read'] = async (response, bytes) => {
      if (!(accepts?.(response.status) ?? response.ok)) throw NetworkException.badResponse(response);
      if (isStream) return response;
      const content = await bytes();
      // An answer without content may not even have an empty body.
      return new Response(content.length > 0 ? content : null, response);
    };
    const { signal, onSendProgress } = request;
    const url = this.locate(location);
    return this.send({ method, url, headers, body, flags, signal, onSendProgress, read }, timeout);
  }

  /** Names the installed version to the service as soon as the host tells it. Until then a placeholder stands. */
  async refreshUserAgent(packageInfo: Promise<{ version: string; buildNumber: string }>): Promise<void> {
    try {
      const { version, buildNumber } = await packageInfo;
      if (version.trim()) this.userAgent = composeAppUserAgent(buildNumber, version);
    } catch (error) {
      Log.w(
        '[ApiHttpClient] The package information is not readable, the user agent stays a placeholder',
        error,
      );
    }
  }

  private send<T>(request: Omit<HttpRequest<T>, 'timeout'>, timeout = this.timeout): Promise<T> {
    const { timeoutProfile } = request.flags;
    const limit = timeoutProfile ? timeoutProfiles[timeoutProfile] : timeout;
    return sendThrough(this.pipeline, { ...request, timeout: limit });
  }

  private locate(location: string): URL {
    return new URL(/^https?:/i.test(location) ? location : this.baseUrl.replace(/\/$/, '') + location);
  }
}

export const apiHttpClientProvider = provide(
  'apiHttpClientProvider',
  (ref) => {
    const auth = ref.handle(authStepProvider);
    const connectivity = ref.handle(connectivityServiceProvider);
    return new ApiHttpClient(Env.instance.baseUrl, {
      transport: ref.handle(transportProvider),
      authorize: auth.authorize,
      failureSteps: [
        auth.onFailure,
        retryStep(() => connectivity.hasConnection()),
        incidentStep(ref.handle(networkIncidentSignalBusProvider)),
      ],
    });
  },
  { keep: 'app' },
);
