import { isJsonObject } from '../../../json/json-object';
import { type RecordOf, real, record, trimmed, whole } from '../../../json/record';

/** Whether an account elsewhere signs in to the user's. An unbound one has no name, whatever was sent. */
const binding = (value: unknown) => {
  const bound = isJsonObject(value) && value.bound === true;
  const nickName = bound && typeof value.nickName === 'string' ? value.nickName.trim() : '';
  return { bound, nickName: nickName || null };
};

export const SocialAccountBindingsDto = record({ wechatApp: binding, appleApp: binding });
export type SocialAccountBindingsDto = RecordOf<typeof SocialAccountBindingsDto>;

const payTypes = ['free', 'diamond', 'card'] as const;

/** What the next change of the nickname costs, and in what. */
export const UserNickNameChangePreviewDto = record({
  remainingFreeCount: whole,
  cardCount: whole,
  nextPayType: (value) => payTypes.find((type) => type === trimmed(value).toLowerCase()) ?? 'unknown',
  nextChangeFee: real,
  feeAssetCode: trimmed,
});
export type UserNickNameChangePreviewDto = RecordOf<typeof UserNickNameChangePreviewDto>;

export const UserNickNameChangeResDto = record({ nickName: trimmed, payType: trimmed, cost: real });
export type UserNickNameChangeResDto = RecordOf<typeof UserNickNameChangeResDto>;
