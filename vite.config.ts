import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { designUnitsInCss } from './build/design-units-css.ts';

export default defineConfig({
  plugins: [react()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { postcss: { plugins: [designUnitsInCss()] }, modules: { localsConvention: 'camelCaseOnly' } },
  build: { target: 'es2022', outDir: 'dist/app', emptyOutDir: true },
});
