/*
 * Runs a real Vite build of the configuration module with the plugin under test, imports the
 * emitted text and compares its Env with the JSON files that the plugin read. Every test starts
 * from its own build, so the chosen environment is fixed at build time.
 */
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { build, type Rollup } from 'vite';
import { expect, it } from 'vitest';
import type { Env } from '../src/core/config/env';
import { envHolders } from './env-holders';

const settingsOf = (environment: string): Record<string, string> =>
  JSON.parse(readFileSync(new URL(`../settings/${environment}.json`, import.meta.url), 'utf8'));

/** Builds the app's configuration alone and runs what comes out. */
async function built(appEnv?: string): Promise<{ code: string; Env: typeof Env }> {
  const [result] = (await build({
    configFile: false,
    logLevel: 'error',
    plugins: [envHolders(appEnv)],
    build: {
      write: false,
      lib: { entry: fileURLToPath(new URL('../src/core/config/env.ts', import.meta.url)), formats: ['es'] },
    },
  })) as Rollup.RollupOutput[];
  const code = result?.output[0].code ?? '';
  // A data: address has no folder to resolve relative imports from, so the build has to come out
  // as one self-contained chunk.
  return { code, ...(await import(`data:text/javascript,${encodeURIComponent(code)}`)) };
}

it.each(['pre', 'prod'])(
  'a build for %s has its settings, and nobody can read them in the file',
  async (name) => {
    // Spaces and capitals go in on purpose: ' PRE ' has to select pre.
    const { code, Env } = await built(` ${name.toUpperCase()} `);
    const settings = settingsOf(name);
    const { instance } = Env;
    expect(instance.environment).toBe(name);
    for (const [key, value] of Object.entries(settings)) {
      expect(instance[key as keyof Env]).toBe(value);
      expect(code).not.toContain(value);
    }
    expect(Env.resolve('pre').shareLandingHost).toBe(settingsOf('pre').shareLandingHost);
    // Of the environment not chosen, only shareLandingHost is held, so reading another setting
    // throws.
    expect(() => Env.resolve(name === 'pre' ? 'prod' : 'pre').loginAesKey).toThrow('no loginAesKey');
  },
);

it('a build for nowhere says so', async () => {
  const { Env } = await built();
  expect(() => Env.instance).toThrow('APP_ENV=dev');
});
