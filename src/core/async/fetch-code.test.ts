/*
 * Checks when a repeated failure to fetch code leads to a fresh page. Failed files are remembered
 * across the tests, so each uses its own name.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { fetchCode } from './fetch-code';

afterEach(() => vi.unstubAllGlobals());

/** Fetches a file over a line that lets nothing through for the first tries. */
function fileThatFails(name: string, tries: number) {
  const reload = () => {
    // The real reload leaves a promise that never settles; throwing makes it visible as a
    // rejection.
    throw new Error('a fresh page');
  };
  vi.stubGlobal('location', { reload });
  vi.stubGlobal('fetch', async () => new Response('code'));
  return () =>
    fetchCode(async () => {
      if (tries-- > 0) throw new TypeError(`Failed to fetch https://app.test/${name}.js`);
      return 'code';
    });
}

it('opens no fresh page, which would lose what the user writes, where the code comes without one', async () => {
  const open = fileThatFails('late', 2);
  await expect(open()).rejects.toThrow('Failed to fetch');
  // This call tries twice: the first failure is the file's second, the next try succeeds.
  expect(await open()).toBe('code');
});

it('opens a fresh page where the browser never asks for a file again', async () => {
  const open = fileThatFails('lost', Number.POSITIVE_INFINITY);
  await expect(open()).rejects.toThrow('Failed to fetch');
  await expect(open()).rejects.toThrow('a fresh page');
});
