import { defineConfig } from '@playwright/test';

const port = Number(process.env.MORVANE_E2E_PORT ?? 5180);

export default defineConfig({
  testDir: 'e2e',
  outputDir: 'test-results/browser',
  fullyParallel: true,
  workers: '50%',
  retries: 0,
  // They end what hangs. A busy machine alone takes ten times as long as an idle one.
  timeout: 180_000,
  expect: { timeout: 60_000 },
  reporter: process.env.PLAYWRIGHT_JSON_OUTPUT_NAME ? [['list'], ['json']] : 'list',
  use: {
    baseURL: `http://localhost:${port}`,
    viewport: { width: 390, height: 844 },
    locale: 'zh-CN',
    hasTouch: true,
    trace: 'retain-on-failure',
    launchOptions: { executablePath: process.env.MORVANE_CHROMIUM ?? '/usr/bin/chromium' },
  },
  webServer: {
    command: 'node scripts/start.mjs',
    env: { MORVANE_PORT: String(port), MORVANE_PACKAGE_MB: '1' },
    url: `http://localhost:${port + 1}/`,
    timeout: 600_000,
    gracefulShutdown: { signal: 'SIGTERM', timeout: 3000 },
  },
});
