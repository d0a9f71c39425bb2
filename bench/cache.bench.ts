/** What the cache costs on the page: its first use, and then pages of a thousand products, each 145 kB of JSON. */
import { openPhone } from './open-phone.ts';

const names: Readonly<Record<string, string>> = {
  first: 'first use, with loading SQLite',
  write: 'writing a page',
  read: 'reading a page into its records',
  records: 'of which from JSON to records',
  burst: 'writing 25 pages at once',
};

const { page, url, close } = await openPhone();
await page.goto(`${url}/workshop/device`);
await page.getByText('测量缓存').click();
const outcome = page.locator('[data-trial="测量缓存"]');
await outcome.getByText('burst').waitFor();
for (const figure of (await outcome.innerText()).split(', ')) {
  const [name = '', ms] = figure.split(' ');
  console.log(`${names[name]}: ${ms} ms`);
}
await close();
