/** What is sent before the first page, and when it is seen with the processor slowed four times. */
import { readdirSync, readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { median, openPhone } from './open-phone.ts';

const phone = await openPhone({ slowed: 4 });
// Runs in each new document before the page's own scripts, so the observer is there when the
// splash picture is inserted. It stops at the first sighting, which keeps the list to what was
// fetched up to then and leaves out what the main shell loads later.
await phone.page.addInitScript(() => {
  new MutationObserver((_, watching) => {
    if (!document.querySelector('[data-location="/splash"] img')) return;
    watching.disconnect();
    Object.assign(window, {
      fetchedByThen: performance.getEntriesByType('resource').map(({ name }) => name),
    });
  }).observe(document, { childList: true, subtree: true });
});
await phone.page.goto(phone.url);
await phone.page.locator('[role=tablist]').first().waitFor();
const fetched = await phone.page.evaluate(() => (window as { fetchedByThen?: string[] }).fetchedByThen ?? []);

const dist = new URL('../dist/app/', import.meta.url);
const html = readFileSync(new URL('index.html', dist), 'utf8');
for (const kind of ['js', 'css']) {
  // Without its leading slash, a path like `/assets/a.js` resolves inside the built folder instead
  // of at the root of the disk.
  const files = fetched
    .map((address) => new URL(address).pathname.slice(1))
    .filter((file) => file.endsWith(kind));
  const sizes = files.map((file) => [file, gzipSync(readFileSync(new URL(file, dist))).length] as const);
  const sum = (some: typeof sizes) => (some.reduce((total, [, size]) => total + size, 0) / 1000).toFixed(1);
  // Files that index.html names itself are asked for at once; the others are found only as scripts
  // run.
  const named = sizes.filter(([file]) => html.includes(file));
  console.log(`before the first page: ${sum(sizes)} kB ${kind} compressed, ${sum(named)} kB of it at once`);
}
console.log(`${readdirSync(new URL('assets/', dist)).length} files in all`);

const paints: number[] = [];
const pages: number[] = [];
// Five runs, so the median is the third when sorted, and one slow run doesn't shift it.
for (let run = 0; run < 5; run++) {
  await phone.page.goto(phone.url);
  await phone.page.locator('[role=tablist]').first().waitFor();
  // Both numbers count from the start of this navigation, so they can be set side by side. A paint
  // that was never recorded counts as 0.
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
