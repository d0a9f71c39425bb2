import { ServiceFailure } from './service-failure';

/** The service answered, and said no; or its answer can't be read. */
export class ApiException extends ServiceFailure {
  override readonly name = 'ApiException';

  /**
   * `message` is made for the user, unless it is technical; `code` is the service's own, absent where the answer had
   * none.
   */
  constructor(
    message: string,
    readonly code: string | null = null,
    readonly isTechnical = false,
  ) {
    super(message);
  }

  /** What reading an answer failed with. The engine quotes JSON that it can't read, which may hold secrets. */
  static whileParsing(error: unknown): ApiException {
    if (error instanceof ApiException) return error;
    const isQuote = error instanceof SyntaxError;
    return new ApiException(`Parsing error: ${isQuote ? 'not valid JSON' : messageOf(error)}`, null, true);
  }

  static of(error: unknown): ApiException {
    return new ApiException(messageOf(error), null, true);
  }

  override toString(): string {
    return `ApiException(code: ${this.code}, message: ${this.message})`;
  }
}

function messageOf(error: unknown): string {
  return error instanceof Error ? error.message : String(error);
}
