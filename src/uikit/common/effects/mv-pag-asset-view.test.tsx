// @vitest-environment happy-dom

import { act } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { mountInTest } from '@/uikit/mount-in-test';
import { type MvPagAssetSource, MvPagAssetView } from './mv-pag-asset-view';

let clock: ReturnType<typeof FakeClock.install>;
beforeEach(() => {
  clock = FakeClock.install();
});
afterEach(() => {
  clock.restore();
  vi.unstubAllGlobals();
  document.body.replaceChildren();
});

const pictures = () => document.querySelectorAll('img').length;
const SVG = '<svg xmlns="http://www.w3.org/2000/svg" data-ms="500"/>';

it.each<[string, MvPagAssetSource, string, ms: number]>([
  ['an animation of the app', { type: 'asset', data: 'assets/pag/live_gift/huashu.pag' }, 'onEnd', 3400],
  ['one that the app has not', { type: 'asset', data: 'assets/pag/other.pag' }, 'onEnd', 2400],
  ['bytes that move for a while', { type: 'bytes', data: new TextEncoder().encode(SVG) }, 'onEnd', 500],
  ['bytes that nobody here can read', { type: 'bytes', data: new Uint8Array([80, 65, 71]) }, 'onEnd', 2400],
  ['a file that is gone', { type: 'network', data: 'gone.pag' }, 'onCancel', 0],
  ['no address', { type: 'network', data: ' ' }, 'onCancel', 0],
])('plays %s, and always comes to an end', async (_, source, end, ms) => {
  vi.stubGlobal('fetch', async () => new Response('', { status: 404 }));
  const told: string[] = [];
  const view = (
    <MvPagAssetView
      source={source}
      width={100}
      height={100}
      onEnd={() => told.push('onEnd')}
      onCancel={() => told.push('onCancel')}
    />
  );
  const draw = mountInTest(view);
  // The drawings' code arrives in its own time.
  await act(() => vi.waitFor(() => expect(told.length + pictures()).toBe(1)));
  draw(view);
  await act(() => clock.pass(ms - 1));
  expect(told).toEqual(ms > 0 ? [] : [end]);
  await act(() => clock.pass(10_000));
  expect(told).toEqual([end]);
});

it('says nothing once it is gone', async () => {
  const end = vi.fn();
  const source = { type: 'asset', data: 'zhihe.pag' } as const;
  const draw = mountInTest(
    <MvPagAssetView source={source} width={1} height={1} onEnd={end} onCancel={end} />,
  );
  await act(() => vi.waitFor(() => expect(pictures()).toBe(1)));
  draw(null);
  await clock.pass(10_000);
  expect(end).not.toHaveBeenCalled();
});
