/*
 * Gives the workbench what it needs to play with accounts: the SMS that were sent, accounts to
 * sign in with, and ways to mute them, give them up or let their sessions expire. The endpoints
 * work directly on the records in the world and ask for no signed-in caller. Accounts are named by
 * their mobile number, devices by the name in the path.
 */
import { clock } from '@/core/async/clock';
import type { JsonObjectReader } from '@/core/json/json-object-reader';
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Family, get, post } from '../../endpoint';
import { happenings } from '../../world/happenings';
import { broadcasts } from '../../world/live/broadcasts';
import { type Account, accounts } from '../../world/people/accounts';
import { anchorAuths } from '../../world/people/anchor-auths';
import { people } from '../../world/people/people';
import { sessions } from '../../world/people/sessions';
import { smsCodes } from '../../world/people/sms-codes';
import type { World } from '../../world/world';

const MOST_SHOWN = 6;
const MINUTE = 60_000;

/**
 * Throws when nobody has the number, so the endpoints that use it can change the result without a
 * check.
 */
function accountNamed(world: World, body: JsonObjectReader): Account {
  const account = world.get(accounts).withMobile(body.string('mobile'));
  if (!account) throw new BusinessError('404', '账号不存在');
  return account;
}

/** What a person at the workbench needs to sign in and to be signed out. */
export const accountTools: Family = {
  endpoints: [
    get('/dev/sms', 'anybody', ({ world }) =>
      world.get(smsCodes).outbox.map((sms) => ({ ...sms, at: beijingTime(sms.at).slice(11) })),
    ),
    /** Some of the accounts, with what they are signed in with, and anchors who aren't on air. */
    get('/dev/accounts', 'anybody', ({ world }) => {
      const all = world.get(accounts).everything();
      const isAnchor = ({ personId }: Account) => world.get(anchorAuths).admits(personId);
      const isFree = ({ personId }: Account) => !world.get(broadcasts).of(personId);
      const first = all.slice(0, MOST_SHOWN);
      // The first six are listed whoever they are. Up to two anchors who aren't on air are added
      // from the rest, so the list has eight entries at the most and none of them twice.
      const some = [
        ...first,
        ...all
          .slice(MOST_SHOWN)
          .filter((one) => isAnchor(one) && isFree(one))
          .slice(0, 2),
      ];
      return some.map((account) => ({
        mobile: account.mobile,
        password: account.password,
        name: world.get(people).get(account.personId)?.nickName,
        mayGoLive: isAnchor(account) ? 'Anchor' : null,
      }));
    }),
    post('/dev/accounts/mute', 'anybody', ({ world, body }) => {
      const account = accountNamed(world, body);
      // Counted from now and put in place of an earlier end, not added to it: 5 minutes give a
      // time 300,000 ms ahead.
      account.mutedUntil = clock.now() + body.intValue('minutes') * MINUTE;
      world.get(happenings).tell('muteChanged', account.personId);
    }),
    post('/dev/accounts/give-up', 'anybody', ({ world, body }) => {
      // Only the mark is set. Unlike a deletion by the person themselves, this leaves the
      // sessions, the WeChat binding and a running broadcast alone.
      accountNamed(world, body).deletedAt = clock.now();
    }),
    post('/dev/devices/:device/sessions/expire', 'anybody', ({ world, path, body }) => {
      // Anything other than refresh, a missing value included, expires the access side.
      const what = body.string('what') === 'refresh' ? 'refresh' : 'access';
      world.get(sessions).expire(path.device, what);
    }),
  ],
};
