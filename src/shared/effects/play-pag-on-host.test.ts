// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { HostBridge } from '@/host/host-bridge';
import { HostUnsupportedError } from '@/host/host-errors';
import { playPagOnHost } from './play-pag-on-host';

it('leaves an animation to the host’s player, and tells where there is none', async () => {
  const calls: unknown[] = [];
  let hear: (event: string, argument: unknown) => void = () => {};
  // Without a player every call throws `HostUnsupportedError`, which must come out as null rather
  // than as a rejection.
  const host = (hasPlayer: boolean) =>
    new HostBridge({
      listen: (tell) => {
        hear = (event, argument) => tell('morvane.pag/player', event, argument);
      },
      async call(channel, method, argument) {
        if (!hasPlayer) throw new HostUnsupportedError(channel, method);
        calls.push([method, argument]);
        return method === 'create' ? 3 : null;
      },
    });
  const events = { onEnd: vi.fn(), onCancel: vi.fn() };
  const view = document.createElement('div');
  // Raw bytes can't be sent as they are, so the `play` call below is expected to carry them as
  // base64 text.
  const file = { type: 'bytes', data: new Uint8Array([80, 65, 71]) } as const;
  expect(await playPagOnHost(host(false), view, file, events)).toBeNull();

  const stop = await playPagOnHost(host(true), view, file, events);
  expect(view.dataset.hostView).toBe('3');
  // Events of all players come over one channel; one for view 4 must not end the animation in view
  // 3.
  hear('playback', { viewId: 4, type: 'end' });
  expect(events.onEnd).not.toHaveBeenCalled();
  hear('playback', { viewId: 3, type: 'end' });
  expect(events.onEnd).toHaveBeenCalledOnce();
  stop?.();
  // The first call is `create`, which is skipped here.
  expect(calls.slice(1)).toEqual([
    ['play', { viewId: 3, type: 'bytes', value: 'UEFH' }],
    ['dispose', { viewId: 3 }],
  ]);
});
