/*
 * Runs the whole service over a small built app in a temporary folder and asks for its pages over
 * HTTP. One test goes through locations and compares status, type and caching; the other takes the
 * page's policy apart. Both share the one service, started once the files are written and stopped
 * before the folder goes.
 */
import { createHash } from 'node:crypto';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { type RunningService, startService } from '../start-service';

const app = mkdtempSync(join(tmpdir(), 'morvane-app-'));
/**
 * The last script has a `src` and no content, so it gets no hash: the policy lists one for `go()`
 * alone.
 */
const html = '<style>p{}</style><script>go()</script><script type="module" src="/assets/main-1.js"></script>';

let service: RunningService;
beforeAll(async () => {
  mkdirSync(join(app, 'assets'));
  writeFileSync(join(app, 'index.html'), html);
  writeFileSync(join(app, 'assets/main-1.js'), 'start()');
  writeFileSync(join(app, 'mark.svg'), '<svg/>');
  service = await startService({ port: 0, app });
});
afterAll(async () => {
  await service.stop();
  rmSync(app, { recursive: true });
});

describe('The app’s page', () => {
  // `/user-profile/a.b` looks like a file because of its dot, but none is found and the page
  // answers. A missing asset gets 404 instead of the page, and isn't cached for ever.
  it.each([
    ['/', 200, 'text/html; charset=UTF-8', 'no-cache'],
    ['/live/room/17?device=b', 200, 'text/html; charset=UTF-8', 'no-cache'],
    ['/user-profile/a.b', 200, 'text/html; charset=UTF-8', 'no-cache'],
    ['/mark.svg', 200, 'image/svg+xml; charset=utf-8', 'no-cache'],
    ['/assets/main-1.js', 200, 'text/javascript; charset=utf-8', 'public, max-age=31536000, immutable'],
    ['/assets/gone-2.js', 404, 'text/plain; charset=UTF-8', 'no-cache'],
  ])('answers %s with %i, %s, %s', async (path, status, type, caching) => {
    const reply = await fetch(service.addresses.page + path);
    const { headers } = reply;
    expect([reply.status, headers.get('content-type'), headers.get('cache-control')]).toEqual([
      status,
      type,
      caching,
    ]);
  });

  it('may run what stands in it, and talk to the service alone', async () => {
    const policy = (await fetch(`${service.addresses.page}/`)).headers.get('content-security-policy') ?? '';
    const { api, files } = service.addresses;
    const hash = (content: string) => `'sha256-${createHash('sha256').update(content).digest('base64')}'`;
    // Keyed by the first word of each directive, with the whole directive as value.
    const directives = new Map(policy.split('; ').map((line) => [line.split(' ')[0], line]));
    expect(directives.get('script-src')).toBe(`script-src 'self' 'wasm-unsafe-eval' ${hash('go()')}`);
    expect(directives.get('style-src')).toBe(`style-src 'self' ${hash('p{}')}`);
    expect(directives.get('connect-src')).toBe(
      `connect-src 'self' ${api} ${api.replace('http', 'ws')} ${files} blob:`,
    );
    expect(directives.get('frame-ancestors')).toBe(`frame-ancestors ${api}`);
  });
});
