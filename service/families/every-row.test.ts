/*
 * Checks that the service has an endpoint for each call found in the app's api files. The calls
 * are read out of the source text by pattern, not by running it, so a path has to be a literal in
 * single quotes to be seen.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import type { Family } from '../endpoint';
import { foundIn, hasMembers } from '../found-in';

const api = new URL('../../src/core/network/api/', import.meta.url);
const methods = { get: 'GET', post: 'POST', put: 'PUT', remove: 'DELETE' } as const;

/** The calls that the app's tables name, written as the service names them. */
function rowsOfTheApp(): string[] {
  const files = readdirSync(api, { recursive: true, encoding: 'utf8' });
  return files
    .filter((name) => name.endsWith('-api.ts'))
    .flatMap((name) => [
      ...readFileSync(new URL(name, api), 'utf8').matchAll(/\b(get|post|put|remove)\(\s*'(\/[^']*)'/g),
    ])
    .map(([, method, path = '']) => `${methods[method as keyof typeof methods]} ${path}`);
}

it('Nothing that the app can ask is answered by nobody', async () => {
  const families = await foundIn(new URL('./', import.meta.url), hasMembers<Family>('endpoints'));
  // A parameter such as :anchorId fits any single path segment, so the two sides may name it
  // differently.
  const answered = families
    .flatMap((family) => family.endpoints)
    .map(({ method, path }) => new RegExp(`^${method} ${path.replace(/:[^/]+/g, '[^/]+')}$`));
  const rows = rowsOfTheApp();
  // Guards the check below, which an empty list would pass.
  expect(rows.length).toBeGreaterThan(200);
  expect(rows.filter((row) => !answered.some((endpoint) => endpoint.test(row)))).toEqual([]);
});
