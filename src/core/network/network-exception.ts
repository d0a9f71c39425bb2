import { ServiceFailure } from './service-failure';

export type NetworkFailureKind = 'connection' | 'timeout' | 'cancelled' | 'response' | 'other';

/** The exchange itself failed: no answer came, or one whose HTTP status says that it is none. */
export class NetworkException extends ServiceFailure {
  override readonly name = 'NetworkException';

  constructor(
    message: string,
    readonly statusCode: number | null = null,
    readonly kind: NetworkFailureKind = statusCode === null ? 'other' : 'response',
    /** The service's own code, where the answer to a refused request carries one. */
    readonly businessCode: string | null = null,
  ) {
    super(message);
  }

  static badResponse({ status, statusText }: Response, businessCode: string | null = null): NetworkException {
    return new NetworkException(
      `Bad response: ${status} ${statusText}`.trim(),
      status,
      'response',
      businessCode,
    );
  }

  /** The app has taken it back by itself. */
  static cancelled(): NetworkException {
    const failure = new NetworkException('Request cancelled', null, 'cancelled');
    failure.isTold = true;
    return failure;
  }

  /** Nobody is told of it: who asked has signed out, or wants it no more. */
  static isCancelled(error: unknown): boolean {
    return error instanceof NetworkException && error.kind === 'cancelled';
  }

  override toString(): string {
    return `NetworkException(statusCode: ${this.statusCode}, message: ${this.message})`;
  }
}
