/** What every command needs before it can begin, on a machine that has nothing but Node.js and npm. */
import { execFileSync, spawn, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));

export function fail(message) {
  console.error(`\n${message}\n`);
  process.exit(1);
}

/** Installs the packages when the lock file has changed since the last time. */
export function preparePackages() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19)) {
    fail(`Morvane needs Node.js 20.19 or newer; this is ${process.versions.node}.`);
  }
  const mark = `${root}node_modules/.morvane-installed`;
  const wanted = createHash('sha256')
    .update(readFileSync(`${root}package-lock.json`))
    .digest('hex');
  if (existsSync(mark) && readFileSync(mark, 'utf8') === wanted) return;
  console.log('Installing packages …');
  const npm = process.platform === 'win32' ? 'npm.cmd' : 'npm';
  const { status } = spawnSync(npm, ['ci', '--no-fund', '--no-audit', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (status !== 0) fail('The packages could not be installed; npm says why above.');
  writeFileSync(mark, wanted);
}

/** Without windows it takes a quarter less of the processor, and shows the same. */
const HEADLESS = 'chromium-headless-shell';

const BROWSERS = [
  HEADLESS,
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
];

function findBrowser() {
  for (const name of [process.env.MORVANE_CHROMIUM, ...BROWSERS]) {
    if (!name) continue;
    if (name.includes('/')) {
      if (existsSync(name)) return name;
      continue;
    }
    const { status, stdout } = spawnSync('which', [name], { encoding: 'utf8' });
    if (status === 0) return stdout.trim();
  }
  return null;
}

/** Chromium for the browser tests: on the path or in MORVANE_CHROMIUM; on Debian root installs it. */
export function prepareBrowser() {
  let browser = findBrowser();
  if (!browser && process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
    console.log('Installing Chromium …');
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
    try {
      execFileSync('apt-get', ['update', '-qq'], { stdio: 'inherit', env });
      execFileSync('apt-get', ['install', '-y', '-qq', HEADLESS, 'fonts-noto-cjk'], {
        stdio: ['ignore', 'ignore', 'inherit'],
        env,
      });
    } catch {
      fail('Chromium could not be installed; apt-get says why above.');
    }
    browser = findBrowser();
  }
  if (!browser) {
    fail('The browser tests need Chromium. Install it, or name its program in MORVANE_CHROMIUM.');
  }
  process.env.MORVANE_CHROMIUM = browser;
}

/** Runs one of the project's tools and answers its exit code. */
export function run(command, args, env = {}) {
  return new Promise((resolve) => {
    const child = spawn(command, args, { cwd: root, stdio: 'inherit', env: { ...process.env, ...env } });
    const stop = (signal) => child.kill(signal);
    process.on('SIGINT', stop);
    process.on('SIGTERM', stop);
    child.on('exit', (code) => {
      process.off('SIGINT', stop);
      process.off('SIGTERM', stop);
      resolve(code ?? 1);
    });
  });
}

export const tool = (name) => `${root}node_modules/.bin/${name}`;
