// @vitest-environment happy-dom
import { act } from 'react';
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Container, override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { hostBridgeProvider } from '@/host/host-bridge';
import { ScreenAwake } from '@/shared/device/screen-awake';
import { mountInTest } from '@/uikit/mount-in-test';
import { FakeMediaHost } from '../fake-media-host';
import { VodCorePlayerWidget } from './vod-core-player-widget';
import { VodService, vodServiceProvider } from './vod-service';

const clock = testClock();

it('a film begins as soon as the phone has a player for it', async () => {
  const host = new FakeMediaHost();
  // The first request is refused, the second never gets an answer, and the third gets player 1.
  // Each request takes one entry off the list.
  const players = [new Error('all are taken'), new Promise(() => {}), 1];
  // Views are created, too.
  host.answers.create = ({ type }) => (type ? 7 : players.shift());
  const service = new VodService(host.bridge, new ScreenAwake(host.bridge));
  const container = new Container({
    overrides: [override(hostBridgeProvider, () => host.bridge), override(vodServiceProvider, () => service)],
  });
  const token = service.createViewController();
  // The film is asked for before the widget is mounted, so no player exists yet. The start has to
  // wait until one is attached.
  void service.play(token, { appId: 5, fileId: 'one', psign: 'a.b.c', encryptType: 'simple_aes' });
  mountInTest(
    <ContainerScope container={container}>
      <VodCorePlayerWidget controller={token} />
    </ContainerScope>,
  );
  // The widget asks at 0, 4 and 8 seconds, so 20 seconds leave room to spare. Each second has its
  // own `act`, so that React draws before the next one passes.
  for (let second = 0; second < 20; second++) await act(() => clock.pass(1000));
  expect(host.take().filter((call) => call.startsWith('startVodPlay'))).toHaveLength(1);
  // Empty only if the refusal and the silence were both followed by another request.
  expect(players).toEqual([]);
});
