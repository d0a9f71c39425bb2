import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { designUnitsInCss } from './build/design-units-css.ts';
import { envHolders } from './build/env-holders.ts';
import { generatedFiles } from './build/generated-files.ts';

/** `npm start` prints two addresses, and no list of what took how long. */
const rolldownOptions = { checks: { bundlerTimings: false } };

export default defineConfig({
  plugins: [envHolders(process.env.APP_ENV), generatedFiles(), react()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { postcss: { plugins: [designUnitsInCss()] }, modules: { localsConvention: 'camelCaseOnly' } },
  // The local service tells a phone's calls by the page that they come from.
  server: { headers: { 'Referrer-Policy': 'no-referrer-when-downgrade' } },
  // Several can serve at once, each on its own port.
  cacheDir: `node_modules/.vite/${process.env.MORVANE_PORT ?? ''}`,
  worker: { rolldownOptions },
  build: {
    rolldownOptions,
    target: 'es2022',
    outDir: 'dist/app',
    emptyOutDir: true,
    modulePreload: {
      polyfill: false,
      // What stands in for the host is asked for before the first page, and the names of all its files would come with it.
      resolveDependencies: (_, files, { hostId }) => (hostId.includes('/stand-in-') ? [] : files),
    },
  },
});
