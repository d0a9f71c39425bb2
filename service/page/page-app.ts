import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { serveStatic } from '@hono/node-server/serve-static';
import { type Context, Hono } from 'hono';
import { addressesSeenAt } from '../addresses';
import type { Service } from '../service';
import { contentSecurityPolicy } from './content-security-policy';

const FOR_EVER = 'public, max-age=31536000, immutable';

/** Serves the built app from `folder`. Each of its locations is the same page. */
export function pageApp(folder: string, service: Service): Hono {
  const addresses = (context: Context) => addressesSeenAt(context.req.url, service.port);
  const app = new Hono();

  app.use(async (context, next) => {
    await next();
    const { headers } = context.res;
    headers.set('X-Content-Type-Options', 'nosniff');
    // The service tells devices apart by the address of the page that calls.
    headers.set('Referrer-Policy', 'no-referrer-when-downgrade');
    // Workers follow the policy of their own file, not the page's.
    if (!headers.has('Content-Security-Policy'))
      headers.set('Content-Security-Policy', contentSecurityPolicy(addresses(context)));
    headers.set('Cache-Control', isHashed(context) && context.res.ok ? FOR_EVER : 'no-cache');
  });
  app.get('/:file{.+\\..+}', serveStatic({ root: folder }));
  app.get('*', async (context) => {
    if (isHashed(context)) return context.notFound();
    const html = await readFile(join(folder, 'index.html'), 'utf8');
    return context.html(html, 200, {
      'Content-Security-Policy': contentSecurityPolicy(addresses(context), html),
    });
  });
  return app;
}

/** The build names these files by their content. */
const isHashed = (context: Context) => context.req.path.startsWith('/assets/');
