/*
 * Sets faults for single devices through the service's development address and checks what a page
 * on such a device then experiences. `set` stores the faults, `seenBy` makes a call as a page of
 * the device would, and plain sockets stand in for its open lines. The tests share one running
 * service, so the faults are reset after each of them.
 */
import { afterAll, afterEach, beforeAll, describe, expect, it } from 'vitest';
import { WebSocket } from 'ws';
import { get } from '../endpoint';
import { type RunningService, startService } from '../start-service';

let service: RunningService;
/**
 * Filled by the endpoint itself, so it shows which calls the service acted on, whether or not
 * their answers arrived.
 */
const told: string[] = [];
beforeAll(async () => {
  const line = { socketPath: '/line', open: () => {} };
  const family = {
    endpoints: [get('/told/:value', 'anybody', ({ path }) => void told.push(path.value ?? ''))],
  };
  service = await startService({ port: 0, app: null, sockets: [line], families: [family] });
});
afterEach(() => fetch(`${service.addresses.api}/dev/reset`, { method: 'POST' }));
afterAll(() => service.stop());

async function set(device: string, ...faults: object[]): Promise<void> {
  const reply = await fetch(`${service.addresses.api}/dev/devices/${device}/faults`, {
    method: 'PUT',
    body: JSON.stringify(faults),
  });
  // Faults that were turned down would otherwise leave the later checks running without them.
  expect(reply.status).toBe(200);
}

/** What a page of that device sees: a status, or that the call failed. */
async function seenBy(
  device: string,
  path: string,
  server: 'api' | 'files' = 'api',
): Promise<number | 'failed'> {
  // The device is named in the referrer alone, as with a page's own calls, whose addresses carry
  // no `?device=`.
  const headers = {
    Referer: `${service.addresses.page}/live?device=${device}`,
    Origin: service.addresses.page,
  };
  // A browser hides an answer that lacks this header from the page, so it counts as failed here
  // too.
  return fetch(service.addresses[server] + path, { headers }).then(
    (reply) => (reply.headers.has('access-control-allow-origin') ? reply.status : 'failed'),
    () => 'failed',
  );
}

describe('Faults', () => {
  it('meet the calls of one device, as often as asked for', async () => {
    // The call to `/` below doesn't match the path and so uses up neither of the two.
    await set('b', { kind: '503', path: '/p/live/*', times: 2 });
    const rooms = '/p/live/liveRoom/liveTypes';
    expect(await seenBy('a', rooms)).toBe(200);
    expect(await seenBy('b', '/')).toBe(200);
    expect([await seenBy('b', rooms), await seenBy('b', rooms), await seenBy('b', rooms)]).toEqual([
      503, 503, 200,
    ]);
  });

  it('lose the answer after the service has acted, for one path and by chance', async () => {
    const tell = (value: unknown) =>
      fetch(`${service.addresses.api}/told/${value}`, { headers: { Referer: `${service.addresses.page}/` } });
    // `tell` names no device in its referrer, and such calls count as those of device `a`.
    await set('a', { kind: 'lost', path: '/told/*', times: 1 });
    await expect(tell(1)).rejects.toThrow();
    expect((await tell(2)).status).toBe(200);
    // The 1 is there although its caller got an error: the endpoint ran before the connection was
    // broken.
    expect(told).toEqual(['1', '2']);

    // Without `times` the fault isn't used up. One in 4 of 80 calls makes about 20, and the wide
    // bounds below leave room for chance.
    await set('b', { kind: '503', oneIn: 4 });
    const ends = await Promise.all(Array.from({ length: 80 }, () => seenBy('b', '/')));
    const failed = ends.filter((end) => end === 503).length;
    expect(failed).toBeGreaterThan(5);
    expect(failed).toBeLessThan(40);
  });

  it('close the connection of one server and leave the other alone', async () => {
    await set('a', { kind: 'refused', server: 'files' });
    expect(await seenBy('a', '/', 'files')).toBe('failed');
    expect(await seenBy('a', '/')).toBe(200);
  });

  it('slow a call down before another fault meets it', async () => {
    // The order counts: faults are met in turn, and a slow one waits and then lets the next decide
    // how the call ends.
    await set('a', { kind: 'slow', ms: 80 }, { kind: '503' });
    const start = performance.now();
    expect(await seenBy('a', '/')).toBe(503);
    // A little less than the 80 asked for, as timers may be slightly off.
    expect(performance.now() - start).toBeGreaterThan(75);
  });

  it('take an offline device off all servers and cut its open lines, but not those for development', async () => {
    const address = service.addresses.api.replace('http', 'ws');
    const open = (path: string) =>
      new Promise<WebSocket>((resolve, reject) => {
        const socket = new WebSocket(address + path);
        socket.once('open', () => resolve(socket)).once('error', reject);
      });
    const line = await open('/line?device=b');
    const hub = await open('/dev/hub?device=b');
    // Listens before the fault is set, or the closing could be missed and the test would wait in
    // vain.
    const cut = new Promise((resolve) => line.once('close', resolve));
    await set('b', { kind: 'offline' });
    await cut;
    expect(hub.readyState).toBe(WebSocket.OPEN);
    expect([await seenBy('b', '/'), await seenBy('b', '/', 'files')]).toEqual(['failed', 'failed']);
    await expect(open('/line?device=b')).rejects.toThrow();
    // Another device can still open a line while `b` is offline.
    await open('/line?device=a');
  });

  it('are refused when nobody knows them', async () => {
    const body = JSON.stringify([{ kind: 'earthquake' }]);
    const reply = await fetch(`${service.addresses.api}/dev/devices/a/faults`, { method: 'PUT', body });
    expect(reply.status).toBe(400);
  });
});
