/*
 * Runs the engine with made-up handlers and an executor that opens nothing, to pin down when a
 * request moves on to the next handler. Each handler puts its own name in the command's url, and
 * the executor looks up the outcome under that name.
 */
import { expect, it } from 'vitest';
import type { CommandOutcome } from './models/navigation-result';
import { NavigationEngine } from './navigation-engine';
import type { NavigationHandler } from './navigation-handlers';
import { parseUri, type Uri } from './protocol/uri';

const uri = parseUri('mv://live/1') as Uri;
const handler = (name: string, handle: () => void = () => {}): NavigationHandler => ({
  name,
  supports: () => true,
  handle() {
    handle();
    return { kind: 'system', url: name };
  },
});

function navigate(handlers: readonly NavigationHandler[], outcomes: Record<string, CommandOutcome> = {}) {
  // A handler without an outcome of its own succeeds.
  const execute = async ({ url }: { url: string }) => outcomes[url] ?? { status: 'success' };
  return new NavigationEngine([], handlers, { execute } as never).navigate({ uri, source: 'banner' });
}

it('goes on to the next handler only where another might help', async () => {
  const handlers = [handler('a'), handler('b'), handler('c')];
  // "timeout" and "networkError" move on, "unsupported" stops before c, and with no handler left
  // the last failure is the result.
  const results = await Promise.all([
    navigate(handlers, { a: { status: 'timeout' }, b: { status: 'networkError' } }),
    navigate(handlers, { a: { status: 'timeout' }, b: { status: 'unsupported' } }),
    navigate(handlers.slice(0, 1), { a: { status: 'appNotInstalled', error: 'gone' } }),
  ]);
  expect(results).toMatchObject([
    { status: 'success', handlerName: 'c' },
    { status: 'unsupported', handlerName: 'b' },
    { status: 'appNotInstalled', handlerName: 'a', error: 'gone' },
  ]);
});

it('ends with a handler that breaks', async () => {
  const error = new Error('broken');
  const breaks = handler('a', () => {
    throw error;
  });
  // Handler b would have succeeded, so "unsupported" shows that it was never asked.
  expect(await navigate([breaks, handler('b')])).toMatchObject({
    status: 'unsupported',
    handlerName: 'a',
    error,
  });
});
