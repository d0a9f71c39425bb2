import { expect, test } from 'vitest';
import { appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { Container } from '@/core/state/container';
import { channel, method } from '../channel';
import { appLifecycleChannel } from '../channels/app-lifecycle';
import { packageInfoChannel } from '../channels/package-info';
import { followHostLifecycle } from '../follow-host-lifecycle';
import { HostBridge } from '../host-bridge';
import { HostUnsupportedError } from '../host-errors';
import { nothing } from '../shapes';
import { answerFileName, StandIn } from './stand-in';

// Only a leading "morvane/" or "morvane." is dropped; then each run of other signs becomes one
// dash, so "morvane.vap/visual_hide" gives "vap-visual-hide".
test.each([
  ['morvane/app_update', 'app-update'],
  ['morvane/device_environment/events', 'device-environment-events'],
  ['morvane.vap/visual_hide', 'vap-visual-hide'],
  ['shanyan', 'shanyan'],
])('%s is answered by %s', (name, file) => {
  expect(answerFileName(name)).toBe(file);
});

test('answers follow the switches of the device', async () => {
  // Null, unlike undefined, keeps the default hub address out, so this device joins no hub.
  const standIn = new StandIn(null);
  const bridge = new HostBridge(standIn);
  standIn.switches.set('package.version', '2.5.0');
  expect(await bridge.invoke(packageInfoChannel, 'read')).toEqual({ version: '2.5.0', buildNumber: '1' });

  const { lifecycle, seen } = watchedLifecycle();
  // Awaited before the switch moves, so that the pause finds the lifecycle already followed.
  await followHostLifecycle(bridge, lifecycle);
  standIn.switches.set('app.paused', true);
  standIn.switches.set('app.paused', null);
  await bridge.invoke(appLifecycleChannel, 'close');
  expect(seen).toEqual(['resumed', 'paused', 'resumed', 'detached']);
});

function watchedLifecycle() {
  const container = new Container();
  const seen: unknown[] = [];
  container.listen(appLifecycleProvider, (state) => seen.push(state));
  return { lifecycle: container.handle(appLifecycleProvider), seen };
}

test('a channel that nobody plays is unsupported', async () => {
  // No answer file is called "unheard-of", so the channel starts with an empty record and the
  // method lookup throws.
  const unknown = channel('morvane/unheard_of', { call: method<void, void>(nothing) });
  await expect(new HostBridge(new StandIn(null)).invoke(unknown, 'call')).rejects.toThrow(
    HostUnsupportedError,
  );
});
