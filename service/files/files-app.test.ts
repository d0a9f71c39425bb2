/*
 * Asks a running service for files over HTTP: uploads, drawn pictures, clips and the app's
 * package. All tests share one service and its storage, which the reset test empties. Offers are
 * taken straight from `service.storage`, so the tests can choose the largest size and need no
 * account.
 */
import { request } from 'node:http';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { type RunningService, startService } from '../start-service';
import { appPackage } from './app-package';

let service: RunningService;
beforeAll(async () => {
  // Port 0 lets the system choose a free port, so the tests read the address from the service.
  service = await startService({ port: 0, app: null });
});
afterAll(() => service.stop());

const offer = (name: string, largest?: number) =>
  service.storage.offer(service.addresses.files, name, largest);
const upload = (url: string, body: BodyInit, type = 'image/png') =>
  fetch(url, { method: 'PUT', body, headers: { 'Content-Type': type } });

/** Asks for exactly this path; a URL object would tidy it up first. */
function statusOf(path: string): Promise<number | undefined> {
  return new Promise((resolve, reject) => {
    const { hostname, port } = new URL(service.addresses.files);
    // Nobody reads the body, so `resume` lets it drain; otherwise the reply would never come to
    // its end.
    request({ hostname, port, path }, (reply) => resolve(reply.resume().statusCode))
      .on('error', reject)
      .end();
  });
}

describe('Stored files', () => {
  it('come back as they were sent, whole and in part', async () => {
    // Of this name only the ending survives, in lower case; the rest of the path is a random name
    // of the storage's own.
    const { path, uploadUrl } = offer('猫 和 花.PNG');
    expect(path).toMatch(/^\/storage\/[\w-]+\.png$/);
    expect((await upload(uploadUrl, 'a picture')).status).toBe(200);
    expect(service.storage.find(path)).toEqual({ type: 'image/png', size: 9 });

    const whole = await fetch(service.addresses.files + path);
    expect(await whole.text()).toBe('a picture');
    expect(whole.headers.get('content-type')).toBe('image/png');
    expect(whole.headers.get('access-control-allow-origin')).toBe('*');
    // Both ends of a range are included, so 2-4 is three bytes: `pic` out of `a picture`.
    const part = await fetch(service.addresses.files + path, { headers: { Range: 'bytes=2-4' } });
    expect([part.status, await part.text()]).toEqual([206, 'pic']);
  });

  // Name, end and size are all signed, so a change to one of them spoils the signature. The added
  // 9 makes the number larger, 209715200 becoming 9209715200, so the refusal can't come from an
  // offer that has run out or is too small. An x is no hexadecimal digit and therefore always
  // changes the name.
  it.each([
    ['another name', (url: string) => url.replace(/storage\/./, 'storage/x')],
    ['a later end', (url: string) => url.replace('expires=', 'expires=9')],
    ['a larger size', (url: string) => url.replace('largest=', 'largest=9')],
    ['no signature', (url: string) => url.replace(/signature=\w+/, '')],
  ])('are not taken with %s than was signed', async (_, change) => {
    expect((await upload(change(offer('a.png').uploadUrl), 'x')).status).toBe(403);
  });

  it('are not taken after their time, nor above their size', async () => {
    const clock = FakeClock.install();
    try {
      const { uploadUrl } = offer('a.png');
      // An offer is still good at exactly ten minutes, since only an end before now is refused;
      // hence the one millisecond more.
      await clock.pass(10 * 60_000 + 1);
      expect((await upload(uploadUrl, 'x')).status).toBe(403);
    } finally {
      // Put back even if a check fails, or the tests after this one would run on the fake clock.
      clock.restore();
    }
    // Five bytes against a limit of four: the upload breaks off on the way, and no entry is left
    // behind.
    const { path, uploadUrl } = offer('a.png', 4);
    expect((await upload(uploadUrl, '12345')).status).toBe(413);
    expect(service.storage.find(path)).toBeNull();
  });

  it.each([
    '/storage/../../etc/passwd',
    '/storage/%2e%2e/%2e%2e/etc/passwd',
    '/storage/..%2f..%2fetc%2fpasswd',
    '/storage/',
  ])('are all that %s can reach', async (path) => {
    // Either status will do, as long as no file comes back.
    expect([400, 404]).toContain(await statusOf(path));
  });

  it('are gone after a reset', async () => {
    const { path, uploadUrl } = offer('a.txt');
    await upload(uploadUrl, 'x');
    await fetch(`${service.addresses.api}/dev/reset`, { method: 'POST' });
    expect((await fetch(service.addresses.files + path)).status).toBe(404);
  });
});

describe('Pictures', () => {
  it('are drawn the same each time and kept for ever', async () => {
    const read = async (path: string) => (await fetch(service.addresses.files + path)).text();
    const reply = await fetch(`${service.addresses.files}/pictures/avatar/woman/17.webp`);
    expect(reply.headers.get('content-type')).toBe('image/webp');
    expect(reply.headers.get('cache-control')).toContain('immutable');
    // A picture read as text loses bytes that aren't valid UTF-8, but it still serves to compare
    // two replies and their rough sizes.
    const picture = await reply.text();
    expect(await read('/pictures/avatar/woman/17.webp')).toBe(picture);
    expect(await read('/pictures/avatar/woman/18.webp')).not.toBe(picture);
    expect((await read('/pictures/avatar/woman/17.webp?width=40')).length).toBeLessThan(picture.length / 2);
  });

  // Plain objects inherit `toString`, so a lookup by bare key would find something there;
  // `nothing` is simply an unknown kind.
  it.each(['/pictures/avatar/toString/1.webp', '/pictures/nothing/woman/1.webp'])(
    'don’t exist at %s',
    async (path) => {
      expect((await fetch(service.addresses.files + path)).status).toBe(404);
    },
  );
});

it('Clips can be played from the middle', async () => {
  const reply = await fetch(`${service.addresses.files}/clips/sea.mp4`, {
    headers: { Range: 'bytes=1000-' },
  });
  expect([reply.status, reply.headers.get('content-type')]).toEqual([206, 'video/mp4']);
  // Only the start is checked, so the clip may change its length.
  expect(reply.headers.get('content-range')).toMatch(/^bytes 1000-/);
});

it('The package of a new version can be fetched from any place in it', async () => {
  const rest = (start: number) =>
    fetch(service.addresses.files + appPackage.path, { headers: { Range: `bytes=${start}-` } });
  // The package has 50 blocks of 1048576 bytes, 52428800 in all, unless MORVANE_PACKAGE_MB says
  // otherwise, and the numbers below hold for that size only. The last 100 bytes lie in the last
  // block, so the reply waits for one block and not for fifty.
  const reply = await rest(appPackage.size - 100);
  expect([reply.status, reply.headers.get('content-range')]).toEqual([
    206,
    'bytes 52428700-52428799/52428800',
  ]);
  expect((await reply.arrayBuffer()).byteLength).toBe(100);
  // Bytes count from 0, so a start equal to the size is already one past the last byte.
  expect((await rest(appPackage.size)).status).toBe(416);
});
