/*
 * Takes a person's name, card number and photos for the real-name check, and tells how that
 * stands. A submission waits until the development endpoint decides on all that wait; applications
 * to be an anchor then use the accepted papers.
 */
import { BusinessError } from '../../business-error';
import { type Family, get, post } from '../../endpoint';
import { personalAuths } from '../../world/people/personal-auths';

/** The certification centre's real-name check. */
export const personalAuth: Family = {
  endpoints: [
    get('/p/user/auth/status', 'user', ({ world, user }) => {
      const auth = world.get(personalAuths).of(user.id);
      if (!auth) throw new BusinessError('A00001', '未提交实名认证');
      return { status: auth.status, remarks: auth.rejectReason || null };
    }),
    post('/p/user/auth/submit', 'user', ({ world, user, body }) => {
      const [name, number] = [body.string('realName').trim(), body.string('cardNumber').trim()];
      // Only the form of the number is checked: 17 digits, then a digit or an X.
      if (!name || !/^\d{17}[\dXx]$/.test(number)) throw new BusinessError('400', '请检查姓名和身份证号');
      // The photos have to be there, but they aren't passed on to the store.
      if (!body.string('cardFrontUrl') || !body.string('cardBackUrl'))
        throw new BusinessError('400', '请上传身份证照片');
      world.get(personalAuths).submit(user.id, name, number);
    }),
    /** Somebody has looked at everybody who waits. */
    post('/dev/personal-auths/decide', 'anybody', ({ world, body }) => {
      world.get(personalAuths).decide(body.boolValue('granted'));
    }),
  ],
};
