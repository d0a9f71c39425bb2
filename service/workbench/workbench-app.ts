/*
 * Serves the workbench's two pages with their styles and scripts, and the panels as JSON. Files
 * are read from `page/` anew for each request, so a changed one shows at the next load. The
 * policies sent with the pages are built from the address at which the request came in.
 */
import { readFile } from 'node:fs/promises';
import { Hono } from 'hono';
import { addressesSeenAt } from '../addresses';
import { foundIn, hasMembers } from '../found-in';
import type { Service } from '../service';
import type { Panel } from './panel';

const read = (name: string) => readFile(new URL(`./page/${name}`, import.meta.url), 'utf8');

/** The workbench: two phones side by side, what a person needs to try things on them, and the desk of customer service. */
export function workbenchApp(service: Service): Hono {
  const app = new Hono();

  // With the slash at the end, relative addresses in the page resolve under `/workbench/`.
  app.get('/workbench', (context) => context.redirect('/workbench/'));
  app.get('/workbench/', async (context) => {
    const { page } = addressesSeenAt(context.req.url, service.port);
    const html = (await read('workbench.html')).replace('{page}', page);
    // Without `frame-src`, `default-src 'self'` would decide for frames too and keep out an app
    // served from another origin.
    const policy = `default-src 'self'; img-src data:; frame-src ${page}`;
    return context.html(html, 200, { 'Content-Security-Policy': policy });
  });
  app.get('/workbench/service-desk', async (context) => {
    const { files } = addressesSeenAt(context.req.url, service.port);
    const policy = `default-src 'self'; img-src data: ${files}`;
    return context.html(await read('service-desk.html'), 200, { 'Content-Security-Policy': policy });
  });
  for (const page of ['workbench', 'service-desk']) {
    app.get(`/workbench/${page}.css`, async (context) =>
      context.body(await read(`${page}.css`), 200, { 'Content-Type': 'text/css' }),
    );
    app.get(`/workbench/${page}.js`, async (context) => {
      // Imported here so that this route loads Vite only when a script is asked for.
      const { transformWithOxc } = await import('vite');
      const { code } = await transformWithOxc(await read(`${page}.ts`), `${page}.ts`);
      return context.body(code, 200, { 'Content-Type': 'text/javascript' });
    });
  }
  // Panels are found by their members in the modules of `panels/`, not from a list kept here.
  app.get('/workbench/panels', async (context) =>
    context.json(
      await foundIn(new URL('./panels/', import.meta.url), hasMembers<Panel>('title', 'controls')),
    ),
  );
  return app;
}
