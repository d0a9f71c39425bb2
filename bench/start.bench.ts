/** What is sent before the first page, and when it is seen with the processor slowed four times. */
import { readdirSync, readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { median, openPhone } from './open-phone.ts';

const phone = await openPhone({ slowed: 4 });
const dist = new URL('../dist/app/', import.meta.url);
const html = readFileSync(new URL('index.html', dist), 'utf8');
const loaded = [...html.matchAll(/(?:src|href)="\/(assets\/[^"]+\.(?:js|css))"/g)].map(
  (match) => match[1] as string,
);
for (const kind of ['js', 'css']) {
  const bytes = loaded
    .filter((file) => file.endsWith(kind))
    .reduce((sum, file) => sum + gzipSync(readFileSync(new URL(file, dist))).length, 0);
  console.log(`before the first page: ${(bytes / 1000).toFixed(1)} kB ${kind} compressed`);
}
console.log(`${readdirSync(new URL('assets/', dist)).length} files in all`);

const paints: number[] = [];
const pages: number[] = [];
for (let run = 0; run < 5; run++) {
  await phone.page.goto(phone.url);
  await phone.page.locator('[role=tablist]').waitFor();
  const [paint, shown] = await phone.page.evaluate(() => [
    performance.getEntriesByName('first-contentful-paint')[0]?.startTime ?? 0,
    performance.now(),
  ]);
  paints.push(paint as number);
  pages.push(shown as number);
}
await phone.close();
console.log(
  `first picture after ${median(paints).toFixed(0)} ms, main shell after ${median(pages).toFixed(0)} ms`,
);
