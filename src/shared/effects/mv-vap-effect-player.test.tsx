// @vitest-environment happy-dom

import { act } from 'react';
import { afterEach, expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Container, override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { type VapPlaybackEventType, vapPlayerChannel } from '@/host/channels/vap-player';
import { HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { mountInTest } from '@/uikit/mount-in-test';
import { MvVapEffectPlayer, type MvVapEffectPlayerProps } from './mv-vap-effect-player';

/**
 * The player starts a film only after a frame, so nothing is played in these tests until this
 * shared clock is moved on.
 */
const clock = testClock();
afterEach(() => {
  document.body.replaceChildren();
});

/** A view on a host whose players do what `calls` shows, and an owner that notes in `told` what it hears. */
function watch() {
  // Both lists belong to one `watch()`, and tests empty or compare them directly. Order matters in
  // both, except where a test sorts first.
  const calls: string[] = [];
  const told: string[] = [];
  let count = 0;
  // Does nothing until the bridge hands over its `tell`; from then on it sends events to the page
  // as the host would.
  let hear: (event: string, argument: unknown) => void = () => {};
  const bridge = new HostBridge({
    listen: (tell) => {
      hear = (event, argument) => tell(vapPlayerChannel.name, event, argument);
    },
    async call(_, method, argument) {
      // Players are numbered from 1 in the order they are asked for, so a second film gets view 2
      // and a test can speak as the old player or the new one.
      if (method === 'create') return ++count;
      // `setHideVisual` passes an array, which has none of these names and is written out whole:
      // `[1, false]` becomes `hide 1,false`. For the other methods value and mute run together, as
      // in `play 1 a.mp4false`, and `trim` drops the space left when both are missing.
      const { viewId, value = '', mute = '' } = Object(argument);
      calls.push(
        method === 'setHideVisual' ? `hide ${argument}` : `${method} ${viewId} ${value}${mute}`.trim(),
      );
      return null;
    },
  });
  const container = new Container({ overrides: [override(hostBridgeProvider, () => bridge)] });
  const view = (props: Partial<MvVapEffectPlayerProps> | null) => (
    <ContainerScope container={container}>
      {props && (
        <MvVapEffectPlayer
          source={{ type: 'file', value: 'a.mp4' }}
          width="100%"
          height="100%"
          onStart={() => told.push('start')}
          onCompleted={() => told.push('completed')}
          onCanceled={() => told.push('canceled')}
          onFailure={({ error, errorCode }) => told.push(`${(error as Error).message} ${errorCode}`)}
          onNativeDisposed={() => told.push('disposed')}
          {...props}
        />
      )}
    </ContainerScope>
  );
  const draw = mountInTest(view({}));
  return {
    calls,
    told,
    // Null keeps the scope but takes the player out of it, which runs the cleanup that releases
    // the film.
    draw: (props: Partial<MvVapEffectPlayerProps> | null) => draw(view(props)),
    pass: () => act(() => clock.pass(100)),
    play: (viewId: number, ...types: VapPlaybackEventType[]) => {
      // No message is sent along, so a failure is told with the player's own default text,
      // followed by the code 7.
      for (const type of types) hear('playback', { viewId, type, code: type === 'failed' ? 7 : null });
    },
  };
}

// The first end closes the film, and whatever the player says afterwards is dropped: in the first
// row neither `failed` nor `destroyed` is told after `complete`. `configReady` and `frame` have no
// counterpart for the owner and stay silent.
it.each<[VapPlaybackEventType[], string[]]>([
  [
    ['configReady', 'started', 'frame', 'complete', 'failed', 'destroyed'],
    ['start', 'completed'],
  ],
  [
    ['started', 'stopped', 'complete'],
    ['start', 'canceled'],
  ],
  [['failed', 'complete'], ['VAP 播放失败 7']],
])('%j ends once: %j', async (events, ends) => {
  const { told, pass, play } = watch();
  await pass();
  play(1, ...events);
  expect(told).toEqual(ends);
});

it('plays on through changes, and begins anew only with another film', async () => {
  const { calls, told, draw, pass, play } = watch();
  await pass();
  expect(calls).toEqual(['play 1 a.mp4false', 'hide 1,false']);
  // Emptied so that the next check sees only what the changed props cause.
  calls.length = 0;
  // The source is a new object with the same type and value, so the film isn't restarted and only
  // the two changed settings reach the host. They travel separately, hence the sorting below.
  draw({ source: { type: 'file', value: 'a.mp4' }, mute: true, hideVisual: true });
  await pass();
  expect(calls.toSorted()).toEqual(['hide 1,true', 'setMute 1 true']);
  // Another value releases the first film, which tells `disposed`, and creates player 2. A late
  // `complete` from player 1 must then reach nobody.
  draw({ source: { type: 'file', value: 'b.mp4' } });
  await pass();
  play(1, 'complete');
  expect(told).toEqual(['disposed']);
  play(2, 'complete');
  expect(told).toEqual(['disposed', 'completed']);
});

it('a view that goes before the first frame never plays, and still says when the file is free', async () => {
  const { calls, told, draw, pass } = watch();
  // Goes before the clock moves, so the start is cancelled. The host's player was already asked
  // for when the view was mounted, and so still has to be disposed of.
  draw(null);
  await pass();
  expect(calls).toEqual(['dispose 1']);
  expect(told).toEqual(['disposed']);
});
