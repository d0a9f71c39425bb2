import { expect, it, vi } from 'vitest';
import type { AlphaVideoOptions } from '@/host/alpha-video/alpha-video';
import { filesChannel } from '@/host/channels/files';
import { HostBridge } from '@/host/host-bridge';
import { HostUnsupportedError } from '@/host/host-errors';
import { MvVapEffectPlaybackAdapter } from './mv-vap-effect-playback-adapter';

const painted: (AlphaVideoOptions & { isHidden?: boolean; isOver?: boolean })[] = [];
vi.mock('@/host/alpha-video/alpha-video', () => ({
  AlphaVideo: class {
    constructor(_: HTMLElement, options: AlphaVideoOptions) {
      // Copies the options onto the instance, so the test can read them and call `tell` as the
      // player would.
      Object.assign(this, options);
      painted.push(this as unknown as AlphaVideoOptions);
    }
    async dispose() {
      Object.assign(this, { isOver: true });
    }
  },
}));

it('paints the film in the page where the host has no player', async () => {
  const bridge = new HostBridge({
    listen: () => {},
    async call(channel, method) {
      if (channel === filesChannel.name) return 'blob:film';
      // Only the file lookup succeeds; every other call is unsupported, which forces the fallback.
      throw new HostUnsupportedError(channel, method);
    },
  });
  const told: string[] = [];
  const film = new MvVapEffectPlaybackAdapter(bridge, {} as HTMLElement, ({ type }) => told.push(type));
  await film.play(
    { type: 'file', value: 'a.mp4' },
    { contentMode: 'scaleToFill', hideVisual: true, loop: false, mute: true },
  );
  expect(painted).toMatchObject([{ address: 'blob:film', loop: false, mute: true, isHidden: true }]);
  painted[0]?.tell('started');
  // The player's `complete` must come out as the adapter's `completed`.
  painted[0]?.tell('complete');
  await film.dispose();
  expect(told).toEqual(['started', 'completed']);
  expect(painted[0]?.isOver).toBe(true);
});
