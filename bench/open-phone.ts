/** The built app on a phone-sized page of Chromium, for measurements. */
import { execFileSync } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { type BrowserContext, type CDPSession, chromium, type Page } from '@playwright/test';
import { hurryThroughStart } from '../e2e/phone.ts';
import { type RunningService, startService } from '../service/start-service.ts';

const root = fileURLToPath(new URL('..', import.meta.url));

export interface Phone {
  readonly page: Page;
  readonly cdp: CDPSession;
  readonly url: string;
  readonly service: RunningService;
  close(): Promise<void>;
}

/** Builds the app, unless `MORVANE_BUILT_APP` names a folder that holds one. */
function builtApp(): string {
  const built = process.env.MORVANE_BUILT_APP;
  if (built) return built;
  execFileSync(process.execPath, ['node_modules/vite/bin/vite.js', 'build', '--logLevel', 'error'], {
    cwd: root,
    env: { ...process.env, APP_ENV: 'dev' },
    stdio: 'inherit',
  });
  return `${root}dist/app`;
}

/** `slowed`: so many times slower than this machine's processor. */
export async function openPhone({ slowed = 1 } = {}): Promise<Phone> {
  const service = await startService({ port: 0, app: builtApp() });
  // Not a private window: there, what a page stores costs many times as much.
  const context = await chromium.launchPersistentContext('', {
    executablePath: process.env.MORVANE_CHROMIUM ?? '/usr/bin/chromium',
    baseURL: `http://localhost:${service.port}`,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    locale: 'zh-CN',
  });
  await prepareToMeasure(context);
  const page = await context.newPage();
  const cdp = await context.newCDPSession(page);
  if (slowed !== 1) await cdp.send('Emulation.setCPUThrottlingRate', { rate: slowed });
  return {
    page,
    cdp,
    url: `http://localhost:${service.port}`,
    service,
    async close() {
      await context.close();
      await service.stop();
    },
  };
}

/** Brings the context's pages past the first seconds, and lets them run what a measurement hands them. */
export async function prepareToMeasure(context: BrowserContext): Promise<void> {
  // The compiler wraps named functions in a call that a page doesn't know.
  await context.addInitScript('globalThis.__name = (made) => made');
  await hurryThroughStart(context);
}

export function median(values: readonly number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;
}
