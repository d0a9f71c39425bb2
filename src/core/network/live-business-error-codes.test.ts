/*
 * Runs each refusal through all tests of `LiveBusinessErrorCodes` and compares the names of those
 * that match, so a row also fails when a second outcome claims its refusal.
 */
import { expect, test } from 'vitest';
import { ApiException } from './api-exception';
import { LiveBusinessErrorCodes } from './live-business-error-codes';

type Outcome = keyof typeof LiveBusinessErrorCodes;

// A code is trimmed before it is compared, and a message matches by a part of it; with a null code
// the words alone decide.
test.each<[string, string | null, Outcome | null]>([
  ['', ' 1019002038 ', 'isKickedFromRoom'],
  ['抱歉，您已被踢出直播间，请离开', null, 'isKickedFromRoom'],
  ['请先输入直播间密码后再进入', '500', 'isEncryptPasswordRequired'],
  ['', '1019007039', 'isFanClubHomeUnavailable'],
  ['购票处理中，请稍候', null, 'isLiveTicketPurchaseProcessing'],
  ['', '1019001005', 'isInsufficientDiamondBalance'],
  ['', '1018007011', 'isInsufficientDiamondBalance'],
  ['', '1017112002', 'isAccountDestroyCooling'],
  ['服务开小差了', '500', null],
  ['', null, null],
])('%j with the code %j is %s', (message, code, expected) => {
  const refusal = new ApiException(message, code);
  const names = Object.keys(LiveBusinessErrorCodes) as Outcome[];
  const found = names.filter((name) => LiveBusinessErrorCodes[name](refusal));
  expect(found).toEqual(expected ? [expected] : []);
});
