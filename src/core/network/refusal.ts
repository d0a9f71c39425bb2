import { ApiException } from './api-exception';

/** The service has answered and said no: nothing was done. Any other failure leaves that open. */
export const isRefusal = (error: unknown): error is ApiException =>
  error instanceof ApiException && !error.isTechnical;
