/*
 * Mutes an account over the service's HTTP address and checks which commands reach its owner over
 * the messaging cloud.
 */
import { expect, it } from 'vitest';
import { decodeJson } from '@/core/json/json-codec';
import type { JsonObject } from '@/core/json/json-object';
import { cloudIdOf } from '../messaging/cloud-ids';
import { hearCloud } from '../messaging/hear-cloud';
import { startService } from '../start-service';
import { accounts } from '../world/people/accounts';

it('whom the platform mutes hears of it at once, and of its end', async () => {
  const { world, hub, addresses, stop } = await startService({ port: 0, app: null });
  const [account] = world.get(accounts).everything();
  const told: unknown[] = [];
  // Listens before the first request, as a command sent earlier would be missed.
  hearCloud(hub, cloudIdOf(account?.personId ?? ''), ({ data }) =>
    told.push((decodeJson(data ?? '') as JsonObject).cmd),
  );
  const mute = (minutes: number) =>
    fetch(`${addresses.api}/dev/accounts/mute`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ mobile: account?.mobile, minutes }),
    });
  await mute(5);
  await mute(0);
  // Start and end send the same command, and nothing waits here: both must have arrived once the
  // requests are answered.
  expect(told).toEqual(['userMuteChanged', 'userMuteChanged']);
  await stop();
});
