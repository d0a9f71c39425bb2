/** `npm run bench [name …]`: runs the measurements in bench/ and prints their figures. */
import { readdirSync } from 'node:fs';
import { fail, prepareBrowser, preparePackages, root, run } from './prepare.mjs';

// Packages come first because every measurement is loaded through tsx, and prepareBrowser leaves
// the browser's path in MORVANE_CHROMIUM, which the child processes inherit.
preparePackages();
prepareBrowser();
const wanted = process.argv.slice(2);
const ENDING = '.bench.ts';
const names = readdirSync(`${root}bench`).flatMap((file) =>
  file.endsWith(ENDING) ? file.slice(0, -ENDING.length) : [],
);
const unknown = wanted.find((word) => !names.some((name) => name.startsWith(word)));
if (unknown) fail(`No measurement is called "${unknown}". There are: ${names.join(', ')}`);

let worst = 0;
for (const name of names.filter(
  (one) => wanted.length === 0 || wanted.some((word) => one.startsWith(word)),
)) {
  console.log(`\n── ${name}`);
  // Awaited one at a time, so that measurements don't compete for the processor; exit codes 0, 1,
  // 0 end in 1.
  worst = Math.max(worst, await run(process.execPath, ['--import', 'tsx', `bench/${name}${ENDING}`]));
}
process.exit(worst);
