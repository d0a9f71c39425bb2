/** `npm test`: checks types and style and runs every test, in Node and in Chromium. */
import { readFileSync, rmSync } from 'node:fs';
import { prepareBrowser, preparePackages, root, run, tool } from './prepare.mjs';

preparePackages();
prepareBrowser();

const results = { unit: `${root}test-results/unit.json`, browser: `${root}test-results/browser.json` };
for (const file of Object.values(results)) rmSync(file, { force: true });

const read = (file) => {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    return null;
  }
};

const failures = [];
const step = async (name, command, args, env) => {
  console.log(`\n── ${name}`);
  if ((await run(command, args, env)) !== 0) failures.push(name);
};

await step('types', tool('tsc'), ['--noEmit']);
await step('style', tool('biome'), ['ci', '--error-on-warnings']);
await step('unit tests', tool('vitest'), [
  'run',
  '--reporter=default',
  '--reporter=json',
  `--outputFile.json=${results.unit}`,
]);
await step('browser tests', tool('playwright'), ['test'], { PLAYWRIGHT_JSON_OUTPUT_NAME: results.browser });

const unit = read(results.unit);
const browser = read(results.browser)?.stats;
const passed = (unit?.numPassedTests ?? 0) + (browser?.expected ?? 0) + (browser?.flaky ?? 0);
const failed = (unit?.numFailedTests ?? 0) + (browser?.unexpected ?? 0);
console.log(failures.length > 0 ? `\nFailed: ${failures.join(', ')}` : '\nAll well.');
console.log(`${passed} passed, ${failed} failed`);
process.exit(failures.length > 0 ? 1 : 0);
