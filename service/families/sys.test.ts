/*
 * Reads documents, switches, lists, the home page and the update check through the app's own API
 * classes, to show that the service's answers fit them. One service and one client without a
 * session serve all tests. Nothing is reset in between, so the update switch set in the last test
 * stays set.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { appUpdateApiProvider } from '@/core/network/api/app-update/app-update-api';
import { homeApiProvider } from '@/core/network/api/home/home-api';
import { sysApiProvider } from '@/core/network/api/sys/sys-api';
import { ApiHttpClient, apiHttpClientProvider } from '@/core/network/api-http-client';
import { Container, override } from '@/core/state/container';
import { type RunningService, startService } from '../start-service';
import { documents } from '../world/documents';
import { devices } from '../world/people/devices';

let service: RunningService;
let app: Container;
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  const client = new ApiHttpClient(service.addresses.api, { transport: (request) => fetch(request) });
  app = new Container({ overrides: [override(apiHttpClientProvider, () => client)] });
});
afterAll(() => service.stop());

it('keeps every document in a form that the app can read', async () => {
  const sys = app.read(sysApiProvider);
  // The keys come from the world itself, so a newly added document is tested without a change
  // here.
  const keys = [...service.world.get(documents).keys()];
  const texts = await Promise.all(keys.map(async (key) => (await sys.getSysConfig({ key }))?.content ?? ''));
  // A text passes if a Chinese character comes before any opening brace: '<p>你好' does, while
  // '{"a":"你好"}' and an empty text don't. The filter keeps the failing keys, so a failure names
  // the documents.
  expect(keys.filter((_, at) => !/^[^{]*[\u4e00-\u9fff]/.test(texts[at] ?? ''))).toEqual([]);
  expect(await sys.getSysConfig({ key: 'nothing' })).toBeNull();
});

it('has the switches and lists that the app asks for', async () => {
  const sys = app.read(sysApiProvider);
  // The whole answer is compared, so a switch added to it has to be added here too.
  expect(await sys.getWebConfig()).toEqual({
    prettyNoRenewNoticeSwitch: true,
    prettyNoRenewNoticeAdvanceDays: 15,
  });
  for (const type of ['LIVE_WARNING_MESSAGE_CONFIG', 'user_pretty_no_digits', 'asset_app_transaction_type'])
    expect(await sys.listEnabledDictItems({ type })).not.toEqual([]);
});

it('has banners, a picture for the splash, and rooms of each type', async () => {
  const home = app.read(homeApiProvider);
  expect((await home.getIndexImgs({ imgType: 0 })).length).toBeGreaterThan(2);
  expect(await home.getIndexImgs({ imgType: 3 })).toHaveLength(1);
  const types = await home.getHomeLiveTypeOptions();
  // The codes offered as options must work as filters: each room returned for a code has to carry
  // that same code.
  for (const { code } of types) {
    const { records } = await home.getHomeLiveRooms({ current: 1, size: 5, category: code });
    expect(records.every(({ category, roomId }) => category === code && roomId)).toBe(true);
  }
});

it('offers a new version only to who has an older one', async () => {
  const { checkUpdate } = app.read(appUpdateApiProvider);
  const check = (versionCode: number) =>
    checkUpdate({ platform: 1, versionName: '1.0.0', versionCode, checkSource: 1 });
  // The same version is asked about before and after the switch is set, so the offer can come only
  // from the switch.
  expect(await check(1)).toMatchObject({ hasUpdate: false });
  service.world.get(devices).of('a').switches.set('update.offer', 'forced');
  expect(await check(1)).toMatchObject({ hasUpdate: true, updateType: 2, minSupportedBuild: 2 });
  // Build 2 already meets the minimum of 2, so even a forced update isn't offered to it.
  expect(await check(2)).toMatchObject({ hasUpdate: false });
});
