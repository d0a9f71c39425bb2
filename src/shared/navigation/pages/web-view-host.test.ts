/*
 * Covers what may be shown in a web view, how the platform's error texts are sorted, and how a
 * WebViewHost gets over a failed opening. The first two are tables run through plain functions;
 * the last uses a HostBridge whose transport just notes the methods called.
 */
import { expect, it } from 'vitest';
import { HostBridge } from '@/host/host-bridge';
import { HostReportedError } from '@/host/host-errors';
import { classifyWebViewError } from './web-view-error';
import { WebViewHost, webViewContent } from './web-view-host';

const html = '<p>x</p>';

// Null means that nothing may be shown. A blank document counts as none, and a real one is shown
// even when its address is refused, under about:blank. Its base falls back to the address and is
// dropped unless it is a web address.
it.each([
  [['https://a.example/b'], { url: 'https://a.example/b', html: null, baseUrl: null }],
  [['about:blank'], { url: 'about:blank', html: null, baseUrl: null }],
  [['https://a.example/b', '  '], { url: 'https://a.example/b', html: null, baseUrl: null }],
  [['https://a.example/b', html], { url: 'https://a.example/b', html, baseUrl: 'https://a.example/b' }],
  [['about:blank', html], { url: 'about:blank', html, baseUrl: null }],
  [['', html, 'https://c.example'], { url: 'about:blank', html, baseUrl: 'https://c.example' }],
  [['javascript:alert(1)', html, 'data:text/html,x'], { url: 'about:blank', html, baseUrl: null }],
  [['javascript:alert(1)'], null],
  [['java\nscript:alert(1)'], null],
  [['data:text/html,x'], null],
  [['file:///etc/hosts'], null],
  [['blob:https://a.example/1'], null],
  [['/mine/settings'], null],
  [[''], null],
] as const)('of %j it shows %j', (asked, shown) => {
  expect(webViewContent(...(asked as unknown as [string]))).toEqual(shown);
});

// The first kind that fits wins, so "404 over ssl" is a certificate error and not a missing page.
it.each([
  ['SSL certificate error', 'lock'],
  ['404 over ssl', 'lock'],
  ['404 Not Found', 'search'],
  ['TIMEOUT', 'noNetwork'],
  ['net::ERR_INTERNET_DISCONNECTED', 'noNetwork'],
  ['net::ERR_FAILED', 'error'],
])('%s is shown as %s', (text, glyph) => {
  expect(classifyWebViewError(text).glyph).toBe(glyph);
});

it('tries once more to open what the host couldn’t, and from then on loads it again', async () => {
  const calls: string[] = [];
  const bridge = new HostBridge({
    listen: () => {},
    async call(_, method) {
      calls.push(method);
      // Only the first opening fails, so the host isn't taken to have the page and the first
      // refresh opens it again. The second refresh can then ask for a reload, which is a move.
      if (calls.length === 1) throw new HostReportedError('busy');
      return null;
    },
  });
  const host = new WebViewHost(bridge, 'view', webViewContent('https://a.example/'));
  for (const act of ['open', 'refresh', 'refresh'] as const) {
    host[act]();
    // Lets the bridge's promises settle before the next act; otherwise the second refresh would
    // not yet know that the page is open.
    await new Promise(setImmediate);
  }
  expect([calls, host.state().failure]).toEqual([['open', 'open', 'move'], null]);
});
