/** Who may import whom. The editor shows nothing of it, so each row that this prints names both files. */
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path/posix';
import { expect, it } from 'vitest';

/** Each may use what stands after it. */
const layers: Readonly<Record<string, readonly string[]>> = {
  app: ['features', 'shared', 'uikit', 'router', 'host', 'core'],
  features: ['shared', 'uikit', 'router', 'host', 'core'],
  shared: ['uikit', 'router', 'host', 'core'],
  uikit: ['router', 'core'],
  router: ['core'],
  host: ['core'],
  core: [],
};

/** The areas of a feature, from left to right: those of one line know only each other's `domain/`. */
const areas: Readonly<Record<string, readonly (readonly string[])[]>> = {
  mall: [['shop'], ['goods'], ['addresses', 'cart'], ['checkout'], ['orders'], ['refunds']],
  live: [['room'], ['chat', 'media', 'gifts', 'clubs', 'tickets'], ['session'], ['pages']],
};

const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((name) => /\.tsx?$/.test(name) && !/\.test\.tsx?$/.test(name))
  .map((name) => name.replaceAll('\\', '/'));
const known = new Set(files);

/** What is imported for its types alone, or fetched late, isn't there when a file runs first. */
const ANY = /(?:from|import)\s*\(?\s*'([@.][^']*)'/g;
const AT_ONCE = /^(?:import|export) (?!type )(?!\{(?:\s*type \w+,?)+\s*\})[^;]*?from '([@.][^']*)'/gm;

function importsOf(file: string, which = ANY): string[] {
  const text = readFileSync(`src/${file}`, 'utf8');
  return [...text.matchAll(which)].flatMap(([, path = '']) => {
    const target = path.startsWith('@/') ? path.slice(2) : join(dirname(file), path);
    return [target, `${target}.ts`, `${target}.tsx`].find((name) => known.has(name)) ?? [];
  });
}

function mayImport(from: string, to: string): boolean {
  const [layer = '', feature = '', area = ''] = from.split('/');
  const [toLayer = '', toFeature = '', toArea = ''] = to.split('/');
  if (layer !== toLayer) return layer === 'main.tsx' || (layers[layer]?.includes(toLayer) ?? false);
  if (layer !== 'features') return true;
  const isDomain = to.includes('/domain/');
  if (feature !== toFeature || from.includes('/domain/')) return isDomain;
  const lineOf = (name: string) => areas[feature]?.findIndex((line) => line.includes(name)) ?? -1;
  const [line, toLine] = [lineOf(area), lineOf(toArea)];
  return line === -1 || area === toArea || toLine < line || (isDomain && toLine === line);
}

it('imports point one way', () => {
  const wrong = files.flatMap((file) =>
    importsOf(file).flatMap((target) => (mayImport(file, target) ? [] : `${file} → ${target}`)),
  );
  expect(wrong).toEqual([]);
});

it('no file needs itself by way of others', () => {
  let left = new Map(files.map((file) => [file, importsOf(file, AT_ONCE)]));
  for (let count = Infinity; left.size < count; ) {
    count = left.size;
    const needed = new Set([...left.values()].flat());
    left = new Map(
      [...left].filter(([file, needs]) => needed.has(file) && needs.some((one) => left.has(one))),
    );
  }
  expect([...left].map(([file, needs]) => `${file} → ${needs.filter((one) => left.has(one))}`)).toEqual([]);
});
