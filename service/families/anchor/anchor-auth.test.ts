/*
 * Follows one person from a refused application to an accepted one, on a service of its own. The
 * forms go in through the app's own calls, while the decisions are made directly in the service's
 * world, so each step depends on the one before.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type RunningService, startService } from '../../start-service';
import { liveTestApp, testApp } from '../../test-app';
import { anchorAuths } from '../../world/people/anchor-auths';
import { people } from '../../world/people/people';
import { personalAuths } from '../../world/people/personal-auths';

let service: RunningService;
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
});
afterAll(() => service.stop());

test('whose papers have been accepted applies without showing them again, and begins as an anchor of the first level', async () => {
  const { world } = service;
  // Somebody who hasn't applied yet, or the later checks would find an older application.
  const me = [...world.get(people).keys()].find((id) => !world.get(anchorAuths).of(id)) as string;
  const apply = () =>
    liveTestApp(service, me).live.submitAnchorAuth({
      realName: '',
      identityCardNumber: '',
      identityCardPicFront: null,
      identityCardPicBack: null,
      identityCardPicHold: 'me.jpg',
      talentVideo: 'song.mp4',
    });
  world.get(personalAuths).submit(me, '林小满', '990101200003070029');
  // The papers still wait here, so the form's empty name and number are what is checked.
  await expect(apply()).rejects.toThrow('请检查姓名和身份证号');
  world.get(personalAuths).decide(true);
  await apply();
  expect(world.get(anchorAuths).of(me)).toMatchObject({ realName: '林小满', status: 0 });

  const { level } = testApp(service, me);
  expect(await level.getAnchorLevelInfo()).toBeNull();
  world.get(anchorAuths).decide(true);
  expect(await level.getAnchorLevelInfo()).toMatchObject({ totalGrowth: 0 });
});
