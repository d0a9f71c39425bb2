import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { Container } from '../state/container';
import { ApiHttpClient } from './api-http-client';
import { transportProvider } from './transport';

/** The client on the real transport against a server that behaves as badly as each path says. */
const SILENCE_MS = 300;
const envelope = JSON.stringify({ code: '00000', success: true, data: '好'.repeat(1000) });

const behaviours: Record<string, (request: IncomingMessage, response: ServerResponse) => void> = {
  '/good': (_, response) => response.end(envelope),
  '/hanging': () => {},
  '/hanging-body': (_, response) => response.write(envelope.slice(0, 100)),
  '/cut-body': (_, response) => {
    response.writeHead(200, { 'content-length': envelope.length });
    response.write(envelope.slice(0, 100), () => response.destroy());
  },
  '/cut': (request) => request.socket.destroy(),
  '/slow-body': (_, response) => {
    const bytes = Buffer.from(envelope);
    // Pieces that end in the middle of a character.
    const send = (at: number) => {
      if (at >= bytes.length) return response.end();
      response.write(bytes.subarray(at, at + 700));
      setTimeout(send, SILENCE_MS / 2, at + 700);
    };
    send(0);
  },
};

let server: Server;
let client: ApiHttpClient;
beforeAll(async () => {
  server = createServer((request, response) => behaviours[request.url ?? '']?.(request, response));
  await new Promise((resolve) => server.listen(0, '127.0.0.1', () => resolve(null)));
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  client = new ApiHttpClient(address, { transport: new Container().read(transportProvider) }, SILENCE_MS);
});
afterAll(() => {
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
  let closed = nextClosed();
  await client.get('/hanging').catch(() => {});
  await closed;

  closed = nextClosed();
  const cancel = new AbortController();
  const stream = await client.raw('/hanging-body', { isStream: true, signal: cancel.signal });
  await new Promise((resolve) => setTimeout(resolve, 1.5 * SILENCE_MS));
  const reader = stream.body?.getReader();
  expect((await reader?.read())?.done).toBe(false);
  cancel.abort();
  await expect(reader?.read()).rejects.toThrow();
  await closed;
});
