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

function importsOf(file: string): string[] {
  const text = readFileSync(`src/${file}`, 'utf8');
  return [...text.matchAll(/(?:from|import)\s*\(?\s*'([@.][^']*)'/g)].flatMap(([, path = '']) => {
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
  if (feature !== toFeature) return isDomain;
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
