import { beijingTime } from '../../beijing-time';
import { type Family, get, post } from '../../endpoint';
import { accounts } from '../../world/people/accounts';
import { anchorAuths } from '../../world/people/anchor-auths';
import { people } from '../../world/people/people';
import { sessions } from '../../world/people/sessions';
import { smsCodes } from '../../world/people/sms-codes';

const MOST_SHOWN = 6;

/** What a person at the workbench needs to sign in and to be signed out. */
export const accountTools: Family = {
  endpoints: [
    get('/dev/sms', 'anybody', ({ world }) =>
      world.get(smsCodes).outbox.map((sms) => ({ ...sms, at: beijingTime(sms.at).slice(11) })),
    ),
    /** Some of the accounts, with what they are signed in with. */
    get('/dev/accounts', 'anybody', ({ world }) =>
      world
        .get(accounts)
        .everything()
        .slice(0, MOST_SHOWN)
        .map(({ personId, mobile, password }) => ({
          mobile,
          password,
          name: world.get(people).get(personId)?.nickName,
          mayGoLive: world.get(anchorAuths).admits(personId) ? 'Anchor' : null,
        })),
    ),
    post('/dev/devices/:device/sessions/expire', 'anybody', ({ world, path, body }) => {
      const what = body.string('what') === 'refresh' ? 'refresh' : 'access';
      world.get(sessions).expire(path.device, what);
    }),
  ],
};
