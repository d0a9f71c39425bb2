// @vitest-environment happy-dom

import { readFile } from 'node:fs/promises';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { mountInTest } from '@/uikit/mount-in-test';
import { type MvPagAssetSource, MvPagAssetView } from './mv-pag-asset-view';

let clock: ReturnType<typeof FakeClock.install>;
let fetched: string[];
beforeEach(() => {
  clock = FakeClock.install();
  fetched = [];
  vi.stubGlobal('fetch', async (address: string) => {
    fetched.push(address);
    if (address.startsWith('/assets/')) return new Response(await readFile(`.${address}`));
    return new Response('PAG', { status: address === 'there.pag' ? 200 : 404 });
  });
});
afterEach(() => {
  clock.restore();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  document.body.replaceChildren();
});

const HUASHU: MvPagAssetSource = { type: 'asset', data: 'assets/pag/live_gift/huashu.pag' };

function show(source: MvPagAssetSource) {
  const told: string[] = [];
  const draw = mountInTest(
    <MvPagAssetView
      source={source}
      width={100}
      height={100}
      onEnd={() => told.push('onEnd')}
      onCancel={() => told.push('onCancel')}
    />,
  );
  return { told, draw };
}

const pictures = () => document.querySelectorAll('img').length;
/** The file is read in its own time. */
const isPlaying = () => vi.waitFor(() => expect(pictures()).toBe(1));

it.each<[string, MvPagAssetSource, film: string, ms: number]>([
  ['an animation of the app', HUASHU, 'live_gift/huashu', 3400],
  ['stars for one that the app has not', { type: 'asset', data: 'assets/pag/other.pag' }, 'stars', 2400],
  ['stars for a file on the network', { type: 'network', data: 'there.pag' }, 'stars', 2400],
  ['stars for bytes', { type: 'bytes', data: new Uint8Array([80, 65, 71]) }, 'stars', 2400],
])('plays %s, once and to its end', async (_, source, film, ms) => {
  const { told } = show(source);
  await isPlaying();
  expect(fetched.at(-1)).toBe(`/assets/pag/${film}.avif`);
  await clock.pass(ms - 1);
  expect([told, pictures()]).toEqual([[], 1]);
  await clock.pass(10_000);
  expect([told, pictures()]).toEqual([['onEnd'], 0]);
});

it.each([
  ['a file that is gone', 'gone.pag'],
  ['no address', ' '],
])('tells at once of %s', async (_, data) => {
  const { told } = show({ type: 'network', data });
  await vi.waitFor(() => expect(told).toEqual(['onCancel']));
  expect(pictures()).toBe(0);
});

it('gives up one that never comes', async () => {
  vi.stubGlobal('fetch', () => new Promise(() => {}));
  const { told } = show(HUASHU);
  await clock.pass(60_000);
  expect(told).toEqual(['onCancel']);
});

it('says nothing once it is gone', async () => {
  const { told, draw } = show(HUASHU);
  await isPlaying();
  draw(null);
  await clock.pass(60_000);
  expect(told).toEqual([]);
});
