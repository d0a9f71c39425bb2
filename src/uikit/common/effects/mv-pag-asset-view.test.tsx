// @vitest-environment happy-dom

import { afterEach, expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { configureMvUIKit, mvUIKitConfig } from '@/uikit/foundation/config/mv-uikit-config';
import { mountInTest } from '@/uikit/mount-in-test';
import { MvPagAssetView } from './mv-pag-asset-view';
import type { PagPlayerEvents } from './pag-player';

/**
 * Taken before a test swaps the adapter, so that each test can be followed by putting this one
 * back.
 */
const { hostAdapter } = mvUIKitConfig();
afterEach(() => {
  configureMvUIKit({ hostAdapter });
  document.body.replaceChildren();
});

/** A view on a host whose player comes with `answer`. */
function show() {
  const told: string[] = [];
  // The test decides when the host answers, which lets it draw again or remove the view while the
  // player is still pending.
  const { promise, resolve: answer } = deferred<(() => void) | null>();
  const playPag = vi.fn((_view: HTMLElement, _file: unknown, _events: PagPlayerEvents) => promise);
  configureMvUIKit({ hostAdapter: { ...hostAdapter, playPag } });
  const view = (data: string) => (
    <MvPagAssetView
      source={{ type: 'asset', data }}
      width={100}
      height={100}
      onEnd={() => told.push('onEnd')}
      onCancel={() => told.push('onCancel')}
    />
  );
  const draw = mountInTest(view('zhihe.pag'));
  // Drawing null takes the view away, which runs the cleanup of its effect.
  return { told, answer, playPag, draw: (data: string | null) => draw(data && view(data)) };
}

it('plays a file once, however often it is drawn', async () => {
  const { told, answer, playPag, draw } = show();
  const stop = vi.fn();
  answer(stop);
  // This makes a new source object with the same type and data. The effect depends on those two
  // values, so nothing is played again.
  draw('zhihe.pag');
  playPag.mock.calls[0]?.[2].onEnd();
  expect([playPag.mock.calls.length, told]).toEqual([1, ['onEnd']]);
  draw('huashu.pag');
  // The stop function is handed over in a promise callback, so it can't be expected right after
  // the draw.
  await expect.poll(() => stop).toHaveBeenCalled();
  expect(playPag).toHaveBeenCalledTimes(2);
  // The host may say of the first one late that it could not be played.
  playPag.mock.calls[0]?.[2].onCancel();
  expect(told).toEqual(['onEnd']);
});

it('tells where there is no player', async () => {
  const { told, answer } = show();
  answer(null);
  await expect.poll(() => told).toEqual(['onCancel']);
});

it('stops a player that comes when the view has gone', async () => {
  const { told, answer, draw } = show();
  draw(null);
  const stop = vi.fn();
  // By now the cleanup has marked the playback as stopped, so the late player is stopped on
  // arrival and no event is told.
  answer(stop);
  await expect.poll(() => stop).toHaveBeenCalledOnce();
  expect(told).toEqual([]);
});
