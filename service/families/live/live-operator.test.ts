/*
 * Runs the service under a fake clock and takes one anchor through a whole broadcast by way of the
 * dev endpoints: refused, admitted, live from an encoder, paused, resumed, banned and allowed
 * again. goLive prepares the anchor and returns the helpers with which the test starts again,
 * reads the state and sees what the room was told. The steps build on each other, so their order
 * matters.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { FakeClock } from '@/core/async/fake-clock';
import { decodeJson } from '@/core/json/json-codec';
import { hearCloud } from '../../messaging/hear-cloud';
import type { RunningService } from '../../start-service';
import { startStillService } from '../../start-still-service';
import { liveTestApp } from '../../test-app';
import { rooms } from '../../world/live/rooms';
import { people } from '../../world/people/people';
import { sessions } from '../../world/people/sessions';

let clock: FakeClock;
let service: RunningService;
beforeAll(async () => {
  ({ clock, service } = await startStillService());
});
afterAll(() => service.stop());

/**
 * Throws the text of a failed reply, so that a test can match the reason for a refusal.
 */
const press = async (button: string, body: object = {}) => {
  const reply = await fetch(`${service.addresses.api}/dev/${button}`, {
    method: 'POST',
    body: JSON.stringify(body),
  });
  if (!reply.ok) throw new Error(await reply.text());
};

/** Whoever is signed in on phone A becomes an anchor, and goes live with an encoder. */
async function goLive() {
  const { world, hub } = service;
  // Takes somebody who has no room yet, because the first start below has to fail for want of
  // admission.
  const anchor = [...world.get(people).values()].find(({ id }) => !world.get(rooms).has(id));
  if (!anchor) throw new Error('Everybody is an anchor');
  const app = liveTestApp(service, anchor.id);
  // The session on phone a is what the later devices/a requests find their person by.
  world.get(sessions).begin(anchor.id, '', 'a');
  const roomId = anchor.id;
  const start = () =>
    app.runtime.start({
      roomId,
      title: '电脑开播',
      coverUrl: '',
      category: 4,
      sourceMode: 'OBS',
      restartCurrent: false,
    });
  await expect(start()).rejects.toThrow('请先完成主播认证');
  await press('devices/a/live/anchor');
  const { controlGrant } = await start();
  const heard: { type: string | number; body: Record<string, unknown> }[] = [];
  const { channelId } = world.get(rooms).get(roomId) ?? { channelId: '' };
  hearCloud(hub, channelId, ({ data }) => heard.push(decodeJson(data ?? '') as never));
  const state = async () => (await app.runtime.getAnchorCurrent({})).snapshot?.liveState ?? null;
  return { anchor, start, state, heard, key: controlGrant?.obsPublishCredential?.streamKey ?? '' };
}

it('An encoder sends with the key that the app shows; a ban ends it and keeps the anchor out', async () => {
  const { anchor, start, state, heard, key } = await goLive();
  // The extra 0 spoils the signature in the key, and the encoder endpoint must refuse the address
  // made from it.
  await expect(press('encoder/start', { key: key.replace('txSecret=', 'txSecret=0') })).rejects.toThrow(
    'refuses',
  );
  await press('encoder/start', { key });
  // The picture arrives some time after the request is answered, so the state is polled. Pausing
  // changes the state before the reply, and one look is enough.
  await expect.poll(state).toBe('LIVE');
  await press('encoder/pause');
  expect(await state()).toBe('PAUSED');
  await press('encoder/resume');
  await expect.poll(state).toBe('LIVE');

  // Emptied in place, because the listener goes on pushing into this same array.
  heard.length = 0;
  await press('devices/a/live/activity', { texts: 50, metrics: 1, senders: 20 });
  // 50 texts a second over 4 seconds make about 200, and the bounds below allow 20 either way.
  await clock.pass(4000);
  const texts = heard.filter(({ type }) => type === 1001).length;
  expect(texts).toBeGreaterThan(180);
  expect(texts).toBeLessThan(220);
  // An empty body reads as zero for every activity, which quiets the room before the ban is looked
  // for.
  await press('devices/a/live/activity');

  await press('devices/a/live/ban', { reason: '测试', duration: '1天' });
  const [ban] = heard.filter(({ type }) => type === 'anchor_banned');
  expect(ban?.body).toMatchObject({ targetUserId: anchor.id });
  expect(JSON.parse(String(ban?.body.text))).toMatchObject({ reason: '测试', durationName: '1天' });
  expect(await state()).toBe(null);
  await expect(start()).rejects.toThrow('你已被限制开播');
  await press('devices/a/live/unban');
  expect((await start()).resultType).toBe('CREATED');
});
