/*
 * Checks `outcomeOf` row by row, each laying its details over a plain report that would be a
 * notice.
 */
import { expect, it } from 'vitest';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { outcomeOf } from './global-error-outcome';

const report = { message: '点赞失败', isNetworkError: false, isAuthError: false };

// ' a00004 ' is trimmed and put in upper case before it is compared. '未授权的访问' gives `nothing`
// alone but `askToSignIn` with `isAuthError`, which is looked at before the words.
it.each([
  [{}, 'notice'],
  [{ message: '' }, 'notice'],
  [{ error: new ApiException('No', 'B0001') }, 'notice'],
  [{ error: new ApiException('No', ' a00004 ') }, 'nothing'],
  [{ error: new NetworkException('No', 401) }, 'nothing'],
  [{ message: 'You are UnAuthorized' }, 'nothing'],
  [{ message: '未授权的访问' }, 'nothing'],
  [{ message: '未授权的访问', isAuthError: true }, 'askToSignIn'],
  [{ error: new NetworkException('No', 500) }, 'checkNetwork'],
  [{ error: new NetworkException('No answer') }, 'checkNetwork'],
  [{ isNetworkError: true }, 'checkNetwork'],
] as const)('%o: %s', (details, outcome) => {
  expect(outcomeOf({ ...report, ...details })).toBe(outcome);
});
