/*
 * Runs the beauty service against a fake host that records its calls and gives prepared answers.
 * Each test starts with a fresh host, a pusher made on it and a phone of level 4. The tests then
 * compare the recorded calls, often in their exact order, with what switching, changing effects,
 * losing the ground and closing the camera should send.
 */
import { beforeEach, expect, it } from 'vitest';
import { HostReportedError } from '@/host/host-errors';
import { FakeMediaHost } from '../fake-media-host';
import { V2TXLivePusher } from '../live/v2-tx-live-pusher';
import { LiveServiceBeauty } from './live-service-beauty';

let host: FakeMediaHost;
let beauty: LiveServiceBeauty;

beforeEach(async () => {
  host = new FakeMediaHost();
  host.answers.initXmagic = () => true;
  host.answers.getDeviceLevel = () => 4;
  const pusher = await V2TXLivePusher.create(host.bridge);
  beauty = new LiveServiceBeauty(
    host.bridge,
    () => pusher,
    async () => {},
  );
});

const paused = () => host.take().filter((call) => call.startsWith('setProcessingPaused'));

it('looks at pictures only while an effect is in use', async () => {
  expect((await beauty.setEnabled(true)).success).toBe(true);
  expect(paused()).toEqual(['setProcessingPaused true']);
  await beauty.setEffectValue('whiten', 60);
  // Processing wakes before the effect is sent, and isn't told a second time afterwards.
  expect(host.take()).toEqual(['setProcessingPaused false', 'setEffect beauty.lutFoundationAlpha 60']);
  await beauty.setEffectValue('filterBaixi', 60);
  await beauty.setEffectValue('filterMoren', 40);
  expect(host.take().at(-1)).toBe('setEffect lut 40 xmagic/light_material/lut/moren_lf.png');
  await beauty.setEffectValue('whiten', 0);
  // A filter is still in use, so taking `whiten` away pauses nothing.
  expect(paused()).toEqual([]);
  await beauty.setEffectValue('filterNone', 0);
  expect(paused()).toEqual(['setProcessingPaused true']);
});

it('refuses what is too much for a weak phone', async () => {
  // Levels from 6 up count as unknown and so as weak, which rules out `denoise` even before beauty
  // is switched on.
  host.answers.getDeviceLevel = () => 6;
  expect((await beauty.setEffectValue('denoise', 5)).message).toBe('This phone doesn’t support this effect');
});

it('tries again with an engine that wasn’t there yet, and starts it anew when it is lost', async () => {
  // The first try fails as not there yet, the second answers 0, and so does each one after that.
  const answers = [new HostReportedError('-1004', 'beautyInstance is null'), 0];
  host.answers.enableCustomVideoProcess = () => answers.shift() ?? 0;
  expect((await beauty.setEnabled(true)).success).toBe(true);
  beauty.markInterruptedByGlContext();
  host.take();
  // Beauty is still wanted but no longer active, so the effect switches it on again first.
  expect((await beauty.setEffectValue('smooth', 60)).success).toBe(true);
  expect(host.take()).toEqual(
    expect.arrayContaining(['enableCustomVideoProcess true', 'setEffect smooth.smooth 60']),
  );
});

it('gives an engine that has begun anew all effects again, by itself', async () => {
  await beauty.setEnabled(true);
  await beauty.setEffectValue('whiten', 60);
  await beauty.setEffectValue('filterBaixi', 40);
  host.take();
  const effects = () => host.take().filter((call) => call.startsWith('setEffect '));
  const all = [
    'setEffect beauty.lutFoundationAlpha 60',
    'setEffect lut 40 xmagic/light_material/lut/baixi_lf.png',
  ];
  host.tell('tencent_effect', 'onCreated');
  // Six calls make up the whole set-up: the enhanced mode, two features, the pause state and two
  // effects.
  while (host.calls.length < 6) await Promise.resolve();
  expect(effects()).toEqual(all);
  beauty.markInterruptedByGlContext();
  await beauty.resumeAfterGlContext();
  expect(effects()).toEqual(all);
  // Closing forgets both the wish and the effects, so new ground brings nothing back.
  await beauty.disableIfNeeded();
  await beauty.resumeAfterGlContext();
  expect(effects()).toEqual([]);
});

it('begins anew for the next camera when the last one was closed while it began', async () => {
  let answer = (_: number) => {};
  host.answers.enableCustomVideoProcess = () =>
    new Promise((resolve) => {
      answer = resolve;
    });
  const enabled = beauty.setEnabled(true);
  while (!host.calls.includes('enableCustomVideoProcess true')) await Promise.resolve();
  // The service isn't active yet, so the pusher is told to stop only once the late answer has
  // come.
  await beauty.disableIfNeeded();
  host.answers.enableCustomVideoProcess = () => 0;
  answer(0);
  expect((await enabled).success).toBe(false);
  expect(host.take().at(-1)).toBe('enableCustomVideoProcess false');
  await beauty.setEnabled(true);
  expect(host.take()).toContain('resume');
});

it('says why nothing can be made prettier', async () => {
  host.answers.enableCustomVideoProcess = () => -3;
  // A plain error code is no reason for a second try.
  expect((await beauty.setEnabled(true)).message).toBe('Beauty could not be set: code=-3');
  host.answers.initXmagic = () => false;
  const other = new LiveServiceBeauty(
    host.bridge,
    () => null,
    async () => {},
  );
  expect(await other.preparePipeline()).toMatchObject({
    ready: false,
    deviceProfile: { deviceClass: 'high' },
  });
  // The missing pusher is noticed before the resources are, so the words are about the preview.
  expect((await other.setEnabled(true)).message).toBe('Please open the camera preview first');
});
