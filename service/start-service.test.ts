/*
 * Starts services on real ports to check that a taken one is named and that a failed start closes
 * what it had opened.
 */
import { existsSync } from 'node:fs';
import { createServer } from 'node:http';
import { expect, it } from 'vitest';
import { startService } from './start-service';

it('names the taken port and leaves the others free', async () => {
  const first = await startService({ port: 0, app: null });
  const { port } = first;
  // Without an app the page's port stays unopened, so the API gets `port` and the files meet the
  // first service's API at `port + 1`.
  await expect(startService({ port: port - 1, app: null })).rejects.toThrow(`Port ${port + 1} is taken`);
  await first.stop();
  expect(existsSync(first.storage.folder)).toBe(false);

  const blocker = createServer();
  await new Promise<void>((resolve) => blocker.listen(port + 2, 'localhost', resolve));
  await expect(startService({ port, app: null })).rejects.toThrow(`Port ${port + 2} is taken`);
  await new Promise((resolve) => blocker.close(resolve));
  const second = await startService({ port, app: null });
  await second.stop();
});
