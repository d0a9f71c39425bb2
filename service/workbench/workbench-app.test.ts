/*
 * Starts one service for both tests and asks it over HTTP, as a browser would, for the panels, the
 * page and the script.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type RunningService, startService } from '../start-service';
import type { Panel } from './panel';

let service: RunningService;
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
});
afterAll(() => service.stop());

it('shows nothing that the service doesn’t have', async () => {
  const { api } = service.addresses;
  const panels: Panel[] = await (await fetch(`${api}/workbench/panels`)).json();
  // Actions drop out as empty arrays, so nothing is set off here. A control with `to` gives that
  // address, any other its `at`.
  const shown = panels
    .flatMap(({ controls }) => controls)
    .flatMap((control) => (control.kind === 'action' ? [] : 'to' in control ? control.to : control.at));
  // Without this, an empty list would pass the loop below unnoticed.
  expect(shown.length).toBeGreaterThan(0);
  // The address stands beside the status so that a failure names it.
  for (const at of shown)
    expect([at, (await fetch(api + at.replace(':device', 'a'))).status]).toEqual([at, 200]);
});

it('is a page for the address that it was reached at, with its script', async () => {
  const { api, page } = service.addresses;
  const html = await (await fetch(`${api}/workbench`)).text();
  expect(html).toContain(`data-app="${page}"`);
  const script = await fetch(`${api}/workbench/workbench.js`);
  expect(script.headers.get('content-type')).toBe('text/javascript');
  // A type import would still be there if the TypeScript were served as it is.
  expect(await script.text()).not.toContain('import type');
});
