import { createHash } from 'node:crypto';
import type { Addresses } from '../addresses';

/**
 * What the app's page may load, run and talk to: itself and the service. Inline scripts and styles run only as they
 * stand in `html`. WebAssembly is allowed, since the local database is made of it. Other web pages may be framed, for
 * the web view: its frames are sandboxed and reach nothing here.
 */
export function contentSecurityPolicy({ api, files }: Addresses, html = ''): string {
  return [
    "default-src 'self'",
    ["script-src 'self' 'wasm-unsafe-eval'", ...hashesOf('script', html)].join(' '),
    ["style-src 'self'", ...hashesOf('style', html)].join(' '),
    `connect-src 'self' ${api} ${api.replace('http', 'ws')} ${files} blob:`,
    `img-src 'self' ${files} data: blob:`,
    `media-src 'self' ${files} blob:`,
    "worker-src 'self' blob:",
    'frame-src http: https:',
    "object-src 'none'",
    "base-uri 'none'",
    `frame-ancestors ${api}`,
  ].join('; ');
}

function hashesOf(tag: 'script' | 'style', html: string): string[] {
  const inline = html.matchAll(new RegExp(`<${tag}\\b[^>]*>([^]*?)</${tag}>`, 'g'));
  return [...inline]
    .map(([, content = '']) => content)
    .filter(Boolean)
    .map((content) => `'sha256-${createHash('sha256').update(content).digest('base64')}'`);
}
