import { type RecordOf, record, strictInt, strictText, textOrNull } from '../../../json/record';

/** Where somebody stands who has asked to become an anchor. */
export const UserAnchorAuthVO = record({
  anchorAuthId: textOrNull,
  userId: strictText,
  nickName: strictText,
  userPic: strictText,
  userMobile: strictText,
  level: strictInt,
  levelName: strictText,
  levelType: strictInt,
  realName: strictText,
  identityCardNumber: strictText,
  identityCardPicFront: strictText,
  identityCardPicBack: strictText,
  identityCardPicHold: strictText,
  /** 1 for who has been let in. */
  authStatus: strictInt,
  authStatusDesc: strictText,
  rejectReason: strictText,
  auditUserId: strictText,
  auditTime: strictText,
  createTime: strictText,
  updateTime: strictText,
});
export type UserAnchorAuthVO = RecordOf<typeof UserAnchorAuthVO>;
