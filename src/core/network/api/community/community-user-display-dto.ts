import type { JsonObject } from '../../../json/json-object';
import { from, id, ifSent, int, type RecordOf, record, text, textOrNull } from '../../../json/record';

/** A user as comments and follow lists show them. */
export const CommunityUserDisplayDto = record({
  userId: id,
  nickName: textOrNull,
  avatarUrl: textOrNull,
  /** 3: the account has been given up. */
  status: (value) => (value === null ? null : int(value)),
  signature: from(['signature', 'bio', 'intro'], textOrNull),
  level: ifSent(int),
  gender: (_, json) => genderIn(json),
});
export type CommunityUserDisplayDto = RecordOf<typeof CommunityUserDisplayDto>;

/** 1 male, 2 female. */
function genderIn(user: JsonObject): number | null {
  if ('gender' in user) return int(user.gender);
  const sex = text(user.sex).toUpperCase();
  if (sex === '1' || sex === 'M') return 1;
  return sex === '0' || sex === 'F' ? 2 : null;
}
