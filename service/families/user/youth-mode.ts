/*
 * Sets the password of youth mode and switches the mode with it. The state is kept in the world's
 * youthModes by the caller's id.
 */
import { BusinessError } from '../../business-error';
import { type Family, post, put } from '../../endpoint';
import { readDigits } from '../../world/money/pay-passwords';
import { youthModes } from '../../world/people/youth-modes';

/** Youth mode, as far as the service knows of it: the lock itself is the phone's. */
export const youthMode: Family = {
  endpoints: [
    post('/p/user/setTeenPassword', 'user', ({ world, user, body }) => {
      // The cast tells the compiler that two names give two strings.
      const [digits, again] = ['teenPassword', 'confirmTeenPassword'].map((name) =>
        readDigits(body.string(name), 4),
      ) as [string, string];
      if (digits !== again) throw new BusinessError('400', '两次输入的密码不一致');
      world.get(youthModes).setPassword(user.id, digits);
    }),
    put('/p/user/setTeen', 'user', ({ world, user, body }) => {
      // The request doesn't say on or off; turn gets just the password.
      world.get(youthModes).turn(user.id, readDigits(body.string('teenPassword'), 4));
    }),
  ],
};
