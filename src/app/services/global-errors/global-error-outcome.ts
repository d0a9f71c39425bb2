import type { GlobalErrorState } from '@/core/errors/global-error';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';

/**
 * What the user gets to see of a report:
 * - `checkNetwork`: nothing yet; a check of the network tells more than the request that failed;
 * - `askToSignIn`: a dialog;
 * - `notice`: its message, in passing;
 * - `nothing`: the session is being renewed or ended already, and that speaks for itself.
 */
export type GlobalErrorOutcome = 'checkNetwork' | 'askToSignIn' | 'notice' | 'nothing';

const UNAUTHORIZED_CODES = ['401', 'UNAUTHORIZED', 'A00004'];
const UNAUTHORIZED_WORDS = /unauthorized|未授权/i;

export function outcomeOf(report: GlobalErrorState): GlobalErrorOutcome {
  const { isAuthError, isNetworkError, error } = report;
  if (!isAuthError && saysUnauthorized(report)) return 'nothing';
  if (isNetworkError || (error instanceof NetworkException && error.statusCode !== 401))
    return 'checkNetwork';
  return isAuthError ? 'askToSignIn' : 'notice';
}

function saysUnauthorized({ message, error }: GlobalErrorState): boolean {
  const code = error instanceof ApiException ? (error.code?.trim().toUpperCase() ?? '') : '';
  return (
    UNAUTHORIZED_CODES.includes(code) ||
    (error instanceof NetworkException && error.statusCode === 401) ||
    UNAUTHORIZED_WORDS.test(message)
  );
}
