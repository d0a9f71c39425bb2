import type { ContentfulStatusCode } from 'hono/utils/http-status';

/** A refusal that the caller is told about: its code and message go out in the envelope. */
export class BusinessError extends Error {
  constructor(
    readonly code: string,
    message: string,
    readonly status: ContentfulStatusCode = 200,
  ) {
    super(message);
  }
}
