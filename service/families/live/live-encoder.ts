import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Family, get, post } from '../../endpoint';
import { pathOf, readAddress } from '../../media/stream-addresses';
import { encoder } from '../../world/live/encoder';
import { anchorAuths } from '../../world/people/anchor-auths';
import { behindStream, pause } from './live-broadcasting';

/** What the encoder sends: the moving picture of some room outdoors. */
const CLIP = 'outdoor/';

/** Who may go live with a program on their computer, and such a program for whoever has none. */
export const liveEncoder: Family = {
  endpoints: [
    get('/p/live/obs/eligibility', 'user', ({ world, user }) => {
      const isAnchor = world.get(anchorAuths).admits(user.id);
      return {
        realNameVerified: isAnchor,
        anchorReviewed: isAnchor,
        obsPushEnabled: isAnchor,
        canUseObs: isAnchor,
        blockReason: isAnchor ? null : 'ANCHOR_NOT_REVIEWED',
        serverTime: new Date(clock.now()).toISOString(),
      };
    }),

    get('/dev/encoder', 'anybody', ({ world }) => [
      { state: world.get(encoder).isSending ? 'Sends' : 'Rests' },
    ]),
    post('/dev/encoder/start', 'anybody', ({ world, body, addresses }) => {
      const server = body.string('server') || addresses.api.replace('http', 'ws') + pathOf('push');
      const address = `${server}?${body.string('key').trim()}`;
      if (!readAddress(address)) throw new BusinessError('403', 'The relay refuses this stream key', 403);
      world.get(encoder).start(CLIP, address);
    }),
    post('/dev/encoder/resume', 'anybody', ({ world }) => world.get(encoder).start(CLIP)),
    /** The anchor has pressed pause, which is more than a lost line. */
    post('/dev/encoder/pause', 'anybody', (call) => {
      const found = behindStream(call, call.world.get(encoder).streamId);
      call.world.get(encoder).stop();
      if (found) pause(call, found.broadcast);
    }),
    post('/dev/encoder/stop', 'anybody', ({ world }) => world.get(encoder).stop()),
  ],
};
