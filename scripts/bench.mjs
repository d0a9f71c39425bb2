/** `npm run bench [name …]`: runs the measurements in bench/ and prints their figures. */
import { readdirSync } from 'node:fs';
import { prepareBrowser, preparePackages, root, run } from './prepare.mjs';

preparePackages();
prepareBrowser();
const wanted = process.argv.slice(2);
const benches = readdirSync(`${root}bench`).filter(
  (file) =>
    file.endsWith('.bench.ts') && (wanted.length === 0 || wanted.some((name) => file.startsWith(name))),
);
let worst = 0;
for (const file of benches) {
  console.log(`\n── ${file.replace('.bench.ts', '')}`);
  worst = Math.max(worst, await run(process.execPath, ['--import', 'tsx', `bench/${file}`]));
}
process.exit(worst);
