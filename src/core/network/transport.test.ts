/*
 * Runs the client on the real transport against a local server, where the requested path picks how
 * the server behaves. Time belongs to a test clock that the handlers move on themselves, so a
 * request runs out of time when its handler says so. The table checks what a `get` comes to on
 * each path, as a value or as the text of its error. The last test watches the sockets, to see
 * that giving up also closes the connection. Server, client and clock are shared by all of these
 * tests.
 */
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { testClock } from '../async/test-clock';
import { Container } from '../state/container';
import { ApiHttpClient } from './api-http-client';
import { transportProvider } from './transport';

/**
 * The client on the real transport against a server that behaves as badly as each path says. The client's patience ends
 * when the server lets time pass, however long the machine takes.
 */
const SILENCE_MS = 15_000;
const clock = testClock();
/**
 * `say` reads the number of these calls as the sign that the client has begun another wait.
 */
const waits = vi.spyOn(clock, 'after');
const envelope = JSON.stringify({ code: '00000', success: true, data: '好'.repeat(1000) });

/** Ends when the client has heard it, and so waits anew. */
async function say(response: ServerResponse, piece: string | Uint8Array): Promise<void> {
  // Counted before the write, so that a wait begun straight after it isn't missed.
  const before = waits.mock.calls.length;
  response.write(piece);
  await expect.poll(() => waits.mock.calls.length).toBeGreaterThan(before);
}

const behaviours: Record<string, (request: IncomingMessage, response: ServerResponse) => void> = {
  '/good': (_, response) => response.end(envelope),
  '/hanging': () => clock.pass(SILENCE_MS),
  '/hanging-body': async (_, response) => {
    await say(response, envelope.slice(0, 100));
    await clock.pass(SILENCE_MS);
  },
  '/resting': (_, response) => response.write('event'),
  '/cut-body': (_, response) => {
    // The header promises 1041 bytes, but only 222 go out before the socket is destroyed: 39 of
    // ASCII and 61 characters of three bytes.
    response.writeHead(200, { 'content-length': envelope.length });
    response.write(envelope.slice(0, 100), () => response.destroy());
  },
  '/cut': (request) => request.socket.destroy(),
  '/slow-body': async (_, response) => {
    const bytes = Buffer.from(envelope);
    // Pieces that end in the middle of a character.
    for (let at = 0; at < bytes.length; at += 700) {
      await say(response, bytes.subarray(at, at + 700));
      // The 3041 bytes make five pieces, so 37.5 seconds pass in all. That is beyond the patience
      // of 15, and the request succeeds only if each piece starts the wait anew.
      await clock.pass(SILENCE_MS / 2);
    }
    response.end();
  },
};

let server: Server;
let client: ApiHttpClient;
beforeAll(async () => {
  server = createServer((request, response) => behaviours[request.url ?? '']?.(request, response));
  // Port 0 lets the system choose a free one, which is read back below.
  await new Promise((resolve) => server.listen(0, '127.0.0.1', () => resolve(null)));
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  client = new ApiHttpClient(address, { transport: new Container().read(transportProvider) }, SILENCE_MS);
});
afterAll(() => {
  // Without this, connections that still hang would keep `close` from finishing.
  server.closeAllConnections();
  server.close();
});

it.each([
  ['/good', '好'.repeat(1000)],
  ['/slow-body', '好'.repeat(1000)],
  ['/hanging', 'NetworkException(statusCode: null, message: Connection timeout)'],
  ['/hanging-body', 'NetworkException(statusCode: null, message: Connection timeout)'],
  ['/cut', 'NetworkException(statusCode: null, message: No internet connection)'],
  ['/cut-body', 'NetworkException(statusCode: null, message: No internet connection)'],
])('%s', async (path, expected) => {
  expect(await client.get(path).catch(String)).toBe(expected);
});

it('lets go of the connection when it gives up, and when the reader of a stream does', async () => {
  const nextClosed = () =>
    new Promise((resolve) => server.once('request', ({ socket }) => socket.once('close', resolve)));
  // Has to be set up before the request goes out, or the server's `request` event would be missed.
  let closed = nextClosed();
  await client.get('/hanging').catch(() => {});
  await closed;

  closed = nextClosed();
  const cancel = new AbortController();
  const stream = await client.raw('/resting', { isStream: true, signal: cancel.signal });
  // 22.5 seconds of silence are more than a plain request is given, yet a stream has to outlast
  // them.
  await clock.pass(1.5 * SILENCE_MS);
  const reader = stream.body?.getReader();
  expect((await reader?.read())?.done).toBe(false);
  cancel.abort();
  await expect(reader?.read()).rejects.toThrow();
  await closed;
});
