import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';
import { envHolders } from './build/env-holders.ts';
import { pictureAddresses } from './build/picture-addresses.ts';

export default defineConfig({
  plugins: [envHolders('dev'), pictureAddresses()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  test: {
    include: ['src/**/*.test.{ts,tsx}', 'service/**/*.test.ts', 'build/**/*.test.ts'],
    environment: 'node',
    css: false,
    setupFiles: ['build/after-each-test-file.ts'],
    // Each worker loads the app's modules once for all of its files: a third of the processor time. `vi.mock` comes too
    // late for a module that another file has loaded; `vi.spyOn` does not.
    pool: 'threads',
    isolate: false,
    maxWorkers: '50%',
    // They end what hangs. A busy machine alone takes ten times as long as an idle one, and some tests take seconds there.
    testTimeout: 300_000,
    hookTimeout: 300_000,
    // What a test waits for: `expect.poll` has this patience, and `vi.waitFor` would have a second.
    expect: { poll: { timeout: 60_000, interval: 10 } },
    silent: 'passed-only',
    // Failures that the user has been told of are let go, as in the app. And a worker that ends loses what is being logged at
    // that moment, and says so as if a test had failed.
    onUnhandledError: (error) =>
      !('isTold' in error && error.isTold) &&
      (error.name !== 'EnvironmentTeardownError' || !error.message.includes('onUserConsoleLog')),
  },
});
