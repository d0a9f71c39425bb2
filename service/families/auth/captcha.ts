import { type Family, get, post } from '../../endpoint';
import { captchas } from '../../world/people/captchas';

/** Puzzles come in an envelope of their own, inside the usual one. */
export const captcha: Family = {
  endpoints: [
    post('/captcha/get', 'anybody', async ({ world, device }) => ({
      repCode: '0000',
      repData: await world.get(captchas).create(device),
    })),
    post('/captcha/check', 'anybody', ({ world, body }) =>
      world.get(captchas).isSolved(body.string('token'), body.string('pointJson'))
        ? { repCode: '0000' }
        : { repCode: '6111', repMsg: '验证失败' },
    ),
    get('/dev/devices/:device/captcha-gap', 'anybody', ({ world, path }) =>
      world.get(captchas).gapOf(path.device),
    ),
  ],
};
