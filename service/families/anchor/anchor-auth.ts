/*
 * Takes applications to be an anchor, tells how they stand and lets all that wait be decided at
 * once. An application draws on the personal papers when these have been accepted, and on the form
 * otherwise; the status is then read from the stored application.
 */
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Family, get, post } from '../../endpoint';
import { anchorAuths } from '../../world/people/anchor-auths';
import { personalAuths } from '../../world/people/personal-auths';

/**
 * The status is the index: 0 waits, 1 is accepted, 2 is refused.
 */
const statusTexts = ['审核中', '已认证', '未通过'];

/** Who may be live. */
export const anchorAuth: Family = {
  digits: ['anchorAuthId'],
  endpoints: [
    get('/p/live/anchorAuth/checkAuthStatus', 'user', ({ world, user }) => {
      const auth = world.get(anchorAuths).of(user.id);
      if (!auth) throw new BusinessError('A00001', '未提交主播认证');
      // Name and number go out masked: 林小满 becomes 林**, and of 18 characters the first three and
      // the last four stay around 11 stars.
      return {
        anchorAuthId: user.id,
        userId: user.id,
        nickName: user.nickName,
        userPic: user.avatar,
        level: user.level,
        realName: auth.realName.replace(/^(.).*/u, '$1**'),
        identityCardNumber: auth.cardNumber.replace(/^(.{3}).*(.{4})$/, '$1***********$2'),
        authStatus: auth.status,
        authStatusDesc: statusTexts[auth.status],
        rejectReason: auth.rejectReason || null,
        createTime: beijingTime(auth.at),
      };
    }),
    post('/p/live/anchorAuth/submit', 'user', ({ world, user, body }) => {
      const shown = world.get(personalAuths).of(user.id);
      // Whose papers have been accepted isn't asked for them again.
      const [realName, cardNumber] =
        shown?.status === 1
          ? [shown.realName, shown.cardNumber]
          : [body.string('realName').trim(), body.string('identityCardNumber').trim()];
      if (!realName || !/^\d{17}[\dXx]$/.test(cardNumber))
        throw new BusinessError('400', '请检查姓名和身份证号');
      // Asked of everybody, even of those whose accepted papers spare them the name and number.
      // Only its presence is checked; it isn't stored with the application.
      if (!body.string('identityCardPicHold')) throw new BusinessError('400', '请上传手持身份证照片');
      world.get(anchorAuths).submit(user.id, realName, cardNumber);
    }),
    /** Somebody has looked at everybody who waits. */
    post('/dev/anchor-auths/decide', 'anybody', ({ world, body }) => {
      world.get(anchorAuths).decide(body.boolValue('granted'));
    }),
  ],
};
