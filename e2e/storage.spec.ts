/**
 * What the device keeps, in a real browser: databases, ciphers and reloads can't be faked. The page under test is
 * blank and loads the app's own modules, so that their calls can be made one by one.
 */
import { createServer as createHttpServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, type Page, test } from '@playwright/test';
import { createServer, type ViteDevServer } from 'vite';
import type { AppDatabase } from '../src/core/storage/app-database.ts';
import type { OpenedHost } from '../src/host/open-host.ts';

/** One server is enough for all. */
test.describe.configure({ mode: 'default' });

let modules: ViteDevServer;
let server: Server;
let origin: string;

test.beforeAll(async () => {
  process.env.APP_ENV = 'dev';
  // In middleware mode Vite opens no port of its own, and with the custom app type it serves no
  // HTML, so page requests fall through to the handler below.
  modules = await createServer({
    appType: 'custom',
    cacheDir: join(tmpdir(), 'morvane-storage-spec'),
    logLevel: 'error',
    optimizeDeps: { noDiscovery: true },
    server: { middlewareMode: true, hmr: false, ws: false, watch: null, allowedHosts: true },
  });
  server = createHttpServer((request, response) => {
    // Vite answers what it can serve, such as `/src/host/open-host.ts`; the rest, `/?device=a`
    // among it, gets the blank document.
    modules.middlewares(request, response, () => {
      response.setHeader('content-type', 'text/html');
      response.end('<!doctype html><title>blank</title>');
    });
  });
  // Port 0 lets the system pick a free one, so the address can be read only after listening has
  // begun.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});

test.afterAll(async () => {
  server.close();
  await modules.close();
});

/** Opens the host in the page, as the app's start does, and runs `work` with it there. */
function onHost<T, A>(page: Page, work: (host: OpenedHost, argument: A) => T | Promise<T>, argument?: A) {
  // `work` crosses into the browser as source text and is rebuilt there, so it can't use variables
  // from around it: whatever it needs has to come through `argument`, which must be serializable.
  return page.evaluate(
    async ([source, given]) => {
      // The cast to `string` keeps TypeScript from resolving the path, which has a meaning only in
      // the browser, against the page's origin.
      const { openHost } = await import('/src/host/open-host.ts' as string);
      const run = new Function(`return ${source}`)();
      return run(await openHost(), given) as T;
    },
    [work.toString(), argument] as const,
  );
}

const readBoth = (page: Page) =>
  onHost(page, async ({ preferences, secureStore }) => [
    preferences.get('greeting'),
    await secureStore.read('auth_token'),
  ]);

test('values survive a reload, and no device sees those of another', async ({ page, context }) => {
  await page.goto(`${origin}/?device=a`);
  await onHost(page, ({ secureStore }) => secureStore.write('auth_token', 'secret of a'));
  // Listened for before the reload is set off, or the event could pass unseen.
  const reloaded = page.waitForEvent('load');
  // The reload tears down the context in which the call runs, so the call may reject. The write
  // isn't awaited either, and must still be there afterwards.
  await onHost(page, ({ preferences }) => {
    preferences.set('greeting', 'hello');
    location.reload();
  }).catch(() => {});
  await reloaded;
  expect(await readBoth(page)).toEqual(['hello', 'secret of a']);

  // The same browser context, hence the same storage and origin: only the device in the address
  // keeps the two apart.
  const other = await context.newPage();
  await other.goto(`${origin}/?device=b`);
  expect(await readBoth(other)).toEqual([null, null]);
});

test('two pages of one device read what the other writes, and share one key', async ({ page, context }) => {
  const second = await context.newPage();
  await Promise.all([page.goto(origin), second.goto(origin)]);
  // Both pages write into fresh storage at once, each possibly finding no key yet. Had each kept a
  // key of its own, neither could read the other's value further down.
  await Promise.all([
    onHost(page, (host) => {
      // This host stays open for the poll below: a newly opened one could read the stored value at
      // its start and wouldn't show that the change had arrived.
      Object.assign(globalThis, { host });
      return host.secureStore.write('from first', '1');
    }),
    onHost(second, ({ secureStore }) => secureStore.write('from second', '2')),
  ]);
  const seen = await onHost(second, async ({ preferences, secureStore }) => {
    await preferences.set('greeting', 'from second');
    return secureStore.read('from first');
  });
  expect(seen).toBe('1');
  await expect
    .poll(() =>
      page.evaluate(() => (globalThis as unknown as { host: OpenedHost }).host.preferences.get('greeting')),
    )
    .toBe('from second');
  expect(await onHost(page, ({ secureStore }) => secureStore.read('from second'))).toBe('2');
});

test('the database holds no secret in the clear, and no value can take the place of another', async ({
  page,
}) => {
  await page.goto(origin);
  await onHost(page, async ({ secureStore }) => {
    // The same text is written twice, so that only differing vectors, counted below, keep the two
    // entries from being encrypted alike.
    await secureStore.write('auth_token', 'do-not-show-me');
    await secureStore.write('refresh_token', 'do-not-show-me');
  });
  const found = await page.evaluate(async () => {
    const names = (await indexedDB.databases()).map(({ name }) => name as string);
    const database = await new Promise<IDBDatabase>((resolve) => {
      const request = indexedDB.open(names[0] as string);
      request.onsuccess = () => resolve(request.result);
    });
    const all = (store: string) =>
      new Promise<unknown[]>((resolve) => {
        const request = database.transaction(store).objectStore(store).getAll();
        request.onsuccess = () => resolve(request.result);
      });
    const [key] = (await all('keys')) as CryptoKey[];
    const values = (await all('values')) as { iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer }[];
    const change = database.transaction('values', 'readwrite');
    // `getAll` answers in key order, and `auth_token` comes before `refresh_token`: the first
    // entry is the auth token's, now put under the other name. Both hold the same text, so a read
    // that merely decrypted it would look right; only null shows that an entry is bound to its
    // name.
    change.objectStore('values').put(values[0], 'refresh_token');
    await new Promise((resolve) => {
      change.oncomplete = resolve;
    });
    return {
      names,
      extractable: key?.extractable,
      texts: values.map(({ data }) => new TextDecoder('latin1').decode(data)),
      vectors: new Set(values.map(({ iv }) => iv.join())).size,
    };
  });
  expect(found).toMatchObject({ names: ['morvane.a.secrets'], extractable: false, vectors: 2 });
  expect(found.texts).toHaveLength(2);
  expect(found.texts.join()).not.toContain('show');
  // What can't be decrypted is forgotten, and stands in nobody's way.
  const after = onHost(page, async ({ secureStore }) => {
    const swapped = await secureStore.read('refresh_token');
    await secureStore.write('refresh_token', 'new');
    return [swapped, await secureStore.read('refresh_token')];
  });
  expect(await after).toEqual([null, 'new']);
});

test('a full store refuses what is too much and keeps what it has', async ({ page }) => {
  await page.goto(origin);
  // The entries run in order: 'small' is kept, twenty million characters are refused with false,
  // and the last read shows that the refusal left the earlier value standing. After the reload the
  // same is asked of what was stored.
  const outcome = await onHost(page, async ({ preferences }) => [
    await preferences.set('greeting', 'small'),
    await preferences.set('greeting', 'x'.repeat(20_000_000)),
    preferences.get('greeting'),
  ]);
  expect(outcome).toEqual([true, false, 'small']);
  await page.reload();
  expect(await onHost(page, ({ preferences }) => preferences.get('greeting'))).toBe('small');
});

test('a file that a full disk takes only in part isn’t said to be there', async ({ page }) => {
  await page.goto(origin);
  const disk = await page.context().newCDPSession(page);
  // One million bytes for this origin: the first 1000 fit, the two million after them don't.
  await disk.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 1_000_000 });
  const outcome = await onHost(page, async ({ bridge }) => {
    const { hostFiles } = await import('/src/host/host-files.ts' as string);
    const files = hostFiles(bridge);
    // Turns a rejection into a word, so that the size can still be asked for after the refused
    // write.
    const write = (start: number, length: number) =>
      files.write('film', start, new Uint8Array(length)).then(
        () => 'kept',
        () => 'refused',
      );
    return [await write(0, 1000), await write(1000, 2_000_000), await files.size('film')];
  });
  expect(outcome).toEqual(['kept', 'refused', 1000]);
});

test('where storage is forbidden the app starts, and every write says that it failed', async ({ page }) => {
  // Runs before the page's own scripts, so the app's modules meet the throwing getters from their
  // first access.
  await page.addInitScript(() => {
    const forbid = () => {
      throw new DOMException('Forbidden', 'SecurityError');
    };
    Object.defineProperty(globalThis, 'localStorage', { get: forbid });
    Object.defineProperty(globalThis, 'indexedDB', { get: forbid });
  });
  await page.goto(origin);
  const outcome = await onHost(page, async ({ preferences, secureStore }) => [
    preferences.get('greeting'),
    await preferences.set('greeting', 'hello'),
    await secureStore.write('auth_token', 'x').catch((error) => error.code),
    await secureStore.read('auth_token').catch((error) => error.code),
  ]);
  expect(outcome).toEqual([null, false, 'SecurityError', 'SecurityError']);
});

test('a page that may not encrypt keeps its secrets in memory alone', async ({ page }) => {
  await page.route('http://phone.test/**', async (route) => {
    const url = route.request().url().replace('http://phone.test', origin);
    await route.fulfill({ response: await route.fetch({ url }) });
  });
  await page.goto('http://phone.test/');
  const read = await onHost(page, async ({ secureStore }) => {
    await secureStore.write('auth_token', 'secret');
    // IndexedDB itself works in an insecure context, so a count of zero means that no database was
    // made.
    return [isSecureContext, await secureStore.read('auth_token'), (await indexedDB.databases()).length];
  });
  expect(read).toEqual([false, 'secret', 0]);
  await page.reload();
  expect(await onHost(page, ({ secureStore }) => secureStore.read('auth_token'))).toBeNull();
});

/** Writes a value into the page's cache database when there is one to write, and answers what stands there then. */
function cached(page: Page, value: string | null = null) {
  return page.evaluate(async (written) => {
    const { Container } = await import('/src/core/state/container.ts' as string);
    const { appDatabaseProvider } = await import('/src/core/storage/app-database.ts' as string);
    const run = globalThis as unknown as { container?: { read(provider: unknown): AppDatabase } };
    // Kept on the page's global object, so later calls in the same page use the same database. A
    // navigation drops it, and the next call opens the database anew.
    run.container ??= new Container() as NonNullable<typeof run.container>;
    const database = run.container.read(appDatabaseProvider);
    if (written !== null) await database.insertCache({ key: 'greeting', value: written, expiration: 0 });
    return (await database.getCache('greeting'))?.value ?? null;
  }, value);
}

test('two devices use their caches side by side, and a damaged file gives way to an empty one', async ({
  page,
  context,
}) => {
  const other = await context.newPage();
  await Promise.all([page.goto(`${origin}/?device=a`), other.goto(`${origin}/?device=b`)]);
  expect(await Promise.all([cached(page, 'a'), cached(other, 'b')])).toEqual(['a', 'b']);
  expect(await Promise.all([cached(page), cached(other)])).toEqual(['a', 'b']);

  // Leaving ends the page's hold on its files, which could otherwise be locked against writing
  // from the other page.
  await page.goto('about:blank');
  // The origin's private file system is shared by its pages, so the page of device b can reach the
  // files of device a.
  const damaged = await other.evaluate(async () => {
    const root = await navigator.storage.getDirectory();
    const files = await (await root.getDirectoryHandle('morvane.a.database')).getDirectoryHandle('.opaque');
    let count = 0;
    for await (const file of files.values() as AsyncIterable<FileSystemFileHandle>) {
      const { size } = await file.getFile();
      // The first 4096 bytes are the pool's own: they name the file.
      if (size <= 4096) continue;
      // Without the existing data the file would start out empty and lose its first 4096 bytes.
      // With them, a file of 12288 bytes gets 8192 sevens from position 4096 on.
      const writable = await file.createWritable({ keepExistingData: true });
      await writable.write({ type: 'write', position: 4096, data: new Uint8Array(size - 4096).fill(7) });
      await writable.close();
      count++;
    }
    return count;
  });
  expect(damaged).toBeGreaterThan(0);
  await page.goto(`${origin}/?device=a`);
  expect(await cached(page)).toBeNull();
  expect(await cached(page, 'new')).toBe('new');
  expect(await cached(other)).toBe('b');
});
