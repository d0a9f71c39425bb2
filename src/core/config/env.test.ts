/*
 * Checks how the build's text selects an environment, and how the development addresses follow
 * from the page's own. Each row of the second test puts its own `location` in place before it
 * reads the settings, and the hook removes it afterwards.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { Env } from './env';

afterEach(() => vi.unstubAllGlobals());

it('takes the environment in any letter case, and nothing but the three', () => {
  expect(['dev', ' PRE', ' Prod '].map((define) => Env.resolve(define).environment)).toEqual([
    'dev',
    'pre',
    'prod',
  ]);
  // The message quotes the text untrimmed, while a blank one counts as missing.
  expect(() => Env.resolve(' Test ')).toThrow('不支持的 APP_ENV=" Test "，仅支持 dev、pre 或 prod。');
  expect(() => Env.resolve(' ')).toThrow(/APP_ENV=dev.+APP_ENV=pre.+APP_ENV=prod/);
});

it.each([
  [undefined, 'localhost', 5170],
  ['about:blank', 'localhost', 5170],
  ['http://192.168.1.7:6100/mall?device=b', '192.168.1.7', 6100],
  ['http://morvane.test/', 'morvane.test', 80],
])('the development service stands beside the page %s', (page, host, port) => {
  // Without a page the stub is undefined, and the origin of `about:blank` is the text "null"; both
  // lead to localhost:5170. An address without a port counts as 80, which gives 81 and 82.
  vi.stubGlobal('location', page && new URL(page));
  const { baseUrl, assetCdnPrefix, shareLandingHost } = Env.resolve('dev');
  expect(baseUrl).toBe(`http://${host}:${port + 1}`);
  expect(assetCdnPrefix).toBe(`http://${host}:${port + 2}/`);
  expect(shareLandingHost).toBe(host);
});
