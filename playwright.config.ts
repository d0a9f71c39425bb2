import { availableParallelism } from 'node:os';
import { defineConfig } from '@playwright/test';

const port = Number(process.env.MORVANE_E2E_PORT ?? 5180);
const executablePath = process.env.MORVANE_CHROMIUM ?? '/usr/bin/chromium';
/** Those who go live with the camera of their phone. They take longest, so they begin. */
const BROADCASTS = /live-anchor|paid-room/;

export default defineConfig({
  testDir: 'e2e',
  outputDir: `test-results/${port}/browser`,
  fullyParallel: true,
  // Of the cores that this process may use: fewer, at times, than the machine has. With half as many workers some cores would
  // idle as soon as the unit tests have ended.
  workers: Math.max(1, Math.round(availableParallelism() * 0.6)),
  retries: 0,
  // They end what hangs: it is a single wait that does, and so a test of many has far more time. A busy machine alone takes
  // ten times as long as an idle one.
  timeout: 900_000,
  expect: { timeout: 60_000, toPass: { timeout: 180_000 } },
  reporter: process.env.PLAYWRIGHT_JSON_OUTPUT_NAME ? [['list'], ['json']] : 'list',
  use: {
    baseURL: `http://localhost:${port}`,
    actionTimeout: 180_000,
    viewport: { width: 390, height: 844 },
    locale: 'zh-CN',
    hasTouch: true,
    // The trace holds each step's page to look into. A film of it as well would take a quarter of the processor time.
    trace: { mode: 'retain-on-failure', screenshots: false },
    screenshot: 'only-on-failure',
    launchOptions: { executablePath },
  },
  projects: [
    {
      name: 'broadcasts',
      testMatch: BROADCASTS,
      use: {
        launchOptions: {
          executablePath,
          args: ['--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream'],
        },
        permissions: ['camera', 'microphone'],
      },
    },
    { name: 'phones', testIgnore: BROADCASTS },
  ],
  webServer: {
    command: 'node scripts/start.mjs',
    env: { MORVANE_PORT: String(port), MORVANE_PACKAGE_MB: '1', MORVANE_TEST_RUN: String(process.pid) },
    url: `http://localhost:${port + 1}/`,
    timeout: 600_000,
    gracefulShutdown: { signal: 'SIGTERM', timeout: 3000 },
  },
});
