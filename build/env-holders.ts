import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

/** Builds the app for one environment, with its values from `settings/` in a form that no search of the files finds. */
export function envHolders(appEnv = ''): Plugin {
  const chosen = appEnv.trim().toLowerCase();
  return {
    name: 'env-holders',
    load(id) {
      if (!id.endsWith('/src/core/config/env-holders.ts')) return;
      const holder = (environment: string) => {
        const file = fileURLToPath(new URL(`../settings/${environment}.json`, import.meta.url));
        this.addWatchFile(file);
        const settings: [name: string, value: string][] = Object.entries(
          JSON.parse(readFileSync(file, 'utf8')),
        );
        // Links that were shared from another environment are still ours; nothing else of it goes into the build.
        const held = settings.filter(([name]) => environment === chosen || name === 'shareLandingHost');
        return JSON.stringify(Object.fromEntries(held.map(([name, value]) => [name, scramble(value)])));
      };
      return `
        export const APP_ENV = ${JSON.stringify(appEnv)};
        export const EnvDev = ${holder('dev')};
        export const EnvPre = ${holder('pre')};
        export const EnvProd = ${holder('prod')};`;
    },
  };
}

/** Comes out the same in every build, so that an unchanged app keeps its file names. */
function scramble(text: string): [codes: number[], mask: number[]] {
  const maskAt = (i: number) => createHash('sha256').update(`${i}${text}`).digest().readUInt8();
  const mask = Array.from({ length: text.length }, (_, i) => maskAt(i));
  return [mask.map((bits, i) => bits ^ text.charCodeAt(i)), mask];
}
