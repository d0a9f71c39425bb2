// @vitest-environment happy-dom
import { createServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, it } from 'vitest';
import { uploadTransport } from './upload-transport';

/**
 * Sends 100,000 bytes by PUT to a server that lives for this one upload, and settles as
 * `uploadTransport` does.
 */
async function upload(listener: RequestListener, signal?: AbortSignal): Promise<Response> {
  const server = createServer((request, response) => {
    for (const name of ['origin', 'methods', 'headers'])
      response.setHeader(`access-control-allow-${name}`, '*');
    // A PUT to another origin is preceded by an OPTIONS request. It is answered here, so that a
    // listener sees only the upload itself.
    if (request.method === 'OPTIONS') response.end();
    else listener(request, response);
  });
  await new Promise((resolve) => server.listen(0, () => resolve(null)));
  const url = `http://localhost:${(server.address() as AddressInfo).port}/file`;
  const headers = { 'content-type': 'image/jpg' };
  try {
    const body = new Uint8Array(100_000);
    // The `await` matters: without it `finally` would close the server while the upload is still
    // under way.
    return await uploadTransport(new Request(url, { method: 'PUT', headers, body, signal }), () => {});
  } finally {
    server.closeAllConnections();
    server.close();
  }
}

it('answers as fetch would', async () => {
  const taken = await upload(async (request, response) => {
    const bytes = (await request.toArray()).reduce((sum, piece) => sum + piece.length, 0);
    response
      .writeHead(201, { etag: 'a:b' })
      .end(`${request.method} ${bytes} ${request.headers['content-type']}`);
  });
  expect(taken.status).toBe(201);
  // The value has a colon of its own, so a header line may be split only at its first one.
  expect(taken.headers.get('etag')).toBe('a:b');
  expect(await taken.text()).toBe('PUT 100000 image/jpg');

  const silent = await upload((request, response) =>
    request.resume().on('end', () => response.writeHead(204).end()),
  );
  // `Response` refuses any body with a 204, even an empty one, so the transport has to pass null.
  expect(silent.status).toBe(204);
});

it('fails as fetch would', async () => {
  await expect(upload((request) => request.socket.destroy())).rejects.toThrow(TypeError);
  const cancel = new AbortController();
  // The server aborts once the request has reached it, so the upload is cancelled on its way and
  // not before it starts.
  await expect(upload(() => cancel.abort(), cancel.signal)).rejects.toMatchObject({ name: 'AbortError' });
});
