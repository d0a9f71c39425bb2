/**
 * `npm test [word …]`: checks types and style and runs every test, in Node and in Chromium. With words it runs only the
 * tests that have one of them in their path: `npm test live`.
 */
import { spawn } from 'node:child_process';
import { readFileSync, rmSync } from 'node:fs';
import { createServer } from 'node:net';
import { prepareBrowser, preparePackages, root, run, tool } from './prepare.mjs';

preparePackages();
prepareBrowser();

const words = process.argv.slice(2);

/** Null where somebody else listens. */
const listenOn = (port) =>
  new Promise((resolve) => {
    const server = createServer();
    server.once('error', () => resolve(null));
    server.listen(port, () => resolve(server));
  });

const isFree = async (port) => {
  const server = await listenOn(port);
  if (server) await new Promise((resolve) => server.close(resolve));
  return server !== null;
};

/**
 * The app under test takes this port and the two after it, but only once it is built. Until this run ends, a fourth port says
 * to others that they are taken.
 */
const freePort = async (port) => {
  const mark = await listenOn(port + 3);
  if (mark && (await isFree(port)) && (await isFree(port + 1)) && (await isFree(port + 2))) return port;
  mark?.close();
  return freePort(port + 10);
};

const port = process.env.MORVANE_E2E_PORT ?? (await freePort(5180));
const folder = `${root}test-results/${port}`;
const results = { unit: `${folder}/unit.json`, browser: `${folder}/browser.json` };
for (const file of Object.values(results)) rmSync(file, { force: true });

const read = (file) => {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    return null;
  }
};

const failures = [];

/** Runs a step beside others: what it prints comes in one piece, when it has ended. */
const quietStep = (name, command, args) =>
  new Promise((resolve) => {
    const child = spawn(command, args, { cwd: root, stdio: ['ignore', 'pipe', 'pipe'] });
    const said = [];
    child.stdout.on('data', (part) => said.push(part));
    child.stderr.on('data', (part) => said.push(part));
    child.on('close', (code) => {
      process.stdout.write(`\n── ${name}\n${Buffer.concat(said)}`);
      if (code !== 0) failures.push(name);
      resolve();
    });
  });

const inNode = async () => {
  await quietStep('types', tool('tsc'), ['--noEmit']);
  await quietStep('style', tool('biome'), ['ci', '--error-on-warnings']);
  const report = ['--reporter=default', '--reporter=json', `--outputFile.json=${results.unit}`];
  await quietStep('unit tests', tool('vitest'), ['run', '--passWithNoTests', ...report, ...words]);
};

const inChromium = async () => {
  console.log('\n── build and browser tests');
  // It looks for them in the whole path, and the project's folder may have one in its name.
  const files = words.map((word) => `e2e[/\\\\].*${word}`);
  const code = await run(tool('playwright'), ['test', '--pass-with-no-tests', ...files], {
    PLAYWRIGHT_JSON_OUTPUT_NAME: results.browser,
    MORVANE_E2E_PORT: port,
  });
  if (code !== 0) failures.push('browser tests');
};

await Promise.all([inNode(), inChromium()]);

const unit = read(results.unit);
const browser = read(results.browser)?.stats;
const passed = (unit?.numPassedTests ?? 0) + (browser?.expected ?? 0) + (browser?.flaky ?? 0);
const failed = (unit?.numFailedTests ?? 0) + (browser?.unexpected ?? 0);
if (passed + failed === 0) failures.push(`no test has "${words.join(' ')}" in its path`);
console.log(failures.length > 0 ? `\nFailed: ${failures.join(', ')}` : '\nAll well.');
console.log(`${passed} passed, ${failed} failed`);
process.exit(failures.length > 0 ? 1 : 0);
