/*
 * Sends one write through the real bridge and transport to a fake port, which records it and
 * answers at once.
 */
import { expect, test } from 'vitest';
import { HostBridge } from './host-bridge';
import { hostFiles } from './host-files';
import { type HostPort, NativeTransport } from './native-transport';

test('bytes reach a native host whole, as base64', async () => {
  // Long enough for seven of the transport's chunks of 16,384 bytes, which isn't a multiple of
  // three: encoded one by one, they would leave padding inside the text.
  const bytes = Uint8Array.from({ length: 100_000 }, (_, at) => at % 256);
  const written: { path: string; start: number; bytes: string }[] = [];
  const port: HostPort = {
    onmessage: null,
    postMessage(message) {
      const { id, arguments: write } = JSON.parse(message);
      written.push(write);
      port.onmessage?.({ data: JSON.stringify({ id }) });
    },
  };
  await hostFiles(new HostBridge(new NativeTransport(port))).write('a/b.apk', 7, bytes);
  expect(written).toEqual([{ path: 'a/b.apk', start: 7, bytes: Buffer.from(bytes).toString('base64') }]);
});
