import { clock } from '@/core/async/clock';
import { filled, intOrNull, type RecordOf, record, textOrNull, trimmed } from '@/core/json/record';

/** With what the signed-in user signs in to the messaging cloud. Lives in memory only and stands in no log. */
export const ImSessionCredentials = record({
  /** The user's id there: `u_10086`. */
  uid: trimmed,
  token: trimmed,
  nickName: textOrNull,
  avatarUrl: textOrNull,
  provider: filled,
  sdkAppId: intOrNull,
  userSig: filled,
  /** In seconds since the epoch; null or 0 for never. */
  userSigExpireAt: intOrNull,
});
export type ImSessionCredentials = RecordOf<typeof ImSessionCredentials>;

export const isValid = ({ uid, userSig }: ImSessionCredentials): boolean => uid !== '' && userSig !== null;

export function isReusable(credentials: ImSessionCredentials): boolean {
  const { userSigExpireAt } = credentials;
  const isExpired = userSigExpireAt !== null && userSigExpireAt > 0 && clock.now() / 1000 >= userSigExpireAt;
  return isValid(credentials) && !isExpired;
}
