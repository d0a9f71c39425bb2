import type { ApiException } from './api-exception';

type Test = (refusal: ApiException) => boolean;

/** By the service's code, or by words of its message, since it doesn't tell every outcome in one way. */
function outcome(codes: readonly string[], words: readonly string[] = []): Test {
  return ({ code, message }) =>
    codes.includes(code?.trim() ?? '') || words.some((word) => message.includes(word));
}

/** Refusals that aren't failures to report but outcomes that the live room and its neighbours act on. */
export const LiveBusinessErrorCodes = {
  isEncryptPasswordRequired: outcome([], ['请输入直播间密码', '需要输入直播间密码', '请先输入直播间密码']),
  isKickedFromRoom: outcome(['1019002038'], ['您已被踢出本场直播间', '您已被踢出直播间']),
  isFanClubHomeUnavailable: outcome(['1019007039']),
  isLiveTicketPurchaseProcessing: outcome(['1019003057'], ['购票处理中']),
  isInsufficientDiamondBalance: outcome(['1019001005', '1018007011']),
  /** The account is about to be deleted and can still be kept. */
  isAccountDestroyCooling: outcome(['1017112002']),
};
