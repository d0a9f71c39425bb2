/*
 * Builds the web app that hands out pictures, PDF documents, clips, the app package and uploads,
 * and takes uploads in. A request passes the cross-origin rules, then the faults set for its
 * device, then a wrapper that adds headers to the answer on its way back, and reaches a route
 * last. Pictures and documents are drawn on request from the given list, while uploads go through
 * the service's shared `storage`. Hono runs handlers in the order of their registration, so the
 * middleware has to stay above the routes.
 */
import { Readable } from 'node:stream';
import type { ReadableStream } from 'node:stream/web';
import { fileURLToPath } from 'node:url';
import type { HttpBindings } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { Hono } from 'hono';
import { cors } from 'hono/cors';
import { clock } from '@/core/async/clock';
import { deviceOf } from '../http/device-of';
import { faults } from '../http/faults';
import type { Picture } from '../pictures/picture';
import type { Service } from '../service';
import { devices } from '../world/people/devices';
import { appPackage } from './app-package';
import { paint } from './painted-pictures';
import { pictureDocument } from './picture-document';

/** Of a picture that is asked for in a width of its own. */
const WIDEST = 1440;

/**
 * A year in seconds, and `immutable` keeps a browser from asking again: what is sent with this
 * must not change under its address.
 */
const FOR_EVER = 'public, max-age=31536000, immutable';

/**
 * The address of pictures, clips and uploads. Everybody may read and nobody is asked who they are; a file can't run
 * anything, even when it is opened as a page.
 */
export function filesApp(service: Service, pictures: readonly Picture[]): Hono<{ Bindings: HttpBindings }> {
  const { storage } = service;
  const app = new Hono<{ Bindings: HttpBindings }>();
  app.use(cors({ maxAge: 600 }));
  app.use(faults(service, 'files'));
  app.use(async (context, next) => {
    // The route's answer exists after `next`, so the headers are set here once instead of in the
    // routes.
    await next();
    context.res.headers.set('X-Content-Type-Options', 'nosniff');
    context.res.headers.set(
      'Content-Security-Policy',
      "default-src 'none'; style-src 'unsafe-inline'; sandbox",
    );
  });
  app.get('/', (context) => context.text('Morvane files'));

  app.get('/pictures/:kind/:theme/:file{.+\\.webp}', async (context) => {
    const { kind, theme, file } = context.req.param();
    const picture = pictures.find((picture) => picture.kind === kind);
    if (!picture?.themes.includes(theme)) return context.notFound();
    // Previews can be seen for a while only.
    const until = context.req.query('until');
    // Once `until` has passed the answer is 410. Until then the picture goes out as `no-store`, or
    // a cached copy could outlive it.
    if (until && Number(until) < clock.now()) return context.body(null, 410);
    // What is no number counts as 0, which leaves the size to `paint`; a minus is dropped and
    // large widths are capped. So `x` gives 0, `-200` gives 200 and `9999` gives 1440.
    const width = Math.min(Math.abs(Number(context.req.query('width')) || 0), WIDEST);
    const drawing = picture.draw(theme, file.slice(0, -'.webp'.length));
    return context.body(Uint8Array.from(await paint(drawing, width)), 200, {
      'Content-Type': 'image/webp',
      'Cache-Control': until ? 'no-store' : FOR_EVER,
    });
  });

  app.get('/documents/:kind/:theme/:file{.+\\.pdf}', async (context) => {
    const { kind, theme, file } = context.req.param();
    const picture = pictures.find((picture) => picture.kind === kind);
    if (!picture?.themes.includes(theme)) return context.notFound();
    const document = await pictureDocument(picture.draw(theme, file.slice(0, -'.pdf'.length)));
    return context.body(Uint8Array.from(document), 200, {
      'Content-Type': 'application/pdf',
      'Cache-Control': FOR_EVER,
    });
  });

  app.get('/clips/:file{.+\\.mp4}', serveStatic({ root: fileURLToPath(new URL('..', import.meta.url)) }));

  app.get(appPackage.path, (context) => {
    const { size, type } = appPackage;
    // Open-ended ranges such as `bytes=600-` are understood; other forms leave `from` undefined
    // and get the whole package with 200. Of 1000 bytes, that example sends 400, marked `bytes
    // 600-999/1000`.
    const from = /^bytes=(\d+)-$/.exec(context.req.header('range') ?? '')?.[1];
    const start = Number(from ?? 0);
    if (start >= size) return context.body(null, 416, { 'Content-Range': `bytes */${size}` });
    const device = service.world.get(devices).of(deviceOf(context.req.url, context.req.header('referer')));
    const bytesWhileOnline = async function* () {
      for await (const bytes of appPackage.bytesFrom(start)) {
        // The middleware looked at the faults before the download began. They are read again
        // before each piece, so that a device going offline midway loses its connection.
        if (device.faults.some(({ kind }) => kind === 'offline')) return context.env.incoming.destroy();
        yield bytes;
      }
    };
    const body = Readable.toWeb(Readable.from(bytesWhileOnline())) as globalThis.ReadableStream;
    return context.body(body, from === undefined ? 200 : 206, {
      'Accept-Ranges': 'bytes',
      'Content-Length': String(size - start),
      'Content-Type': type,
      ...(from !== undefined && { 'Content-Range': `bytes ${start}-${size - 1}/${size}` }),
    });
  });

  app.put('/storage/:name', async (context) => {
    const { req } = context;
    const type = req.header('content-type') ?? 'application/octet-stream';
    const body = req.raw.body as ReadableStream | null;
    const outcome = await storage.take(req.param('name'), req.query(), type, body);
    return context.body(null, ({ stored: 200, refused: 403, 'too large': 413 } as const)[outcome]);
  });
  app.get('/storage/:name', async (context, next) => {
    // Unknown names end here. For a known one `next` lets the static handler below send the bytes,
    // and the type kept with the upload then replaces the one that handler set. This route has to
    // stay above it for that.
    const file = storage.find(context.req.path);
    if (!file) return context.notFound();
    await next();
    context.res.headers.set('Content-Type', file.type);
    context.res.headers.set('Cache-Control', FOR_EVER);
  });
  app.get(
    '/storage/*',
    serveStatic({ root: storage.folder, rewriteRequestPath: (path) => path.replace('/storage', '') }),
  );
  return app;
}
