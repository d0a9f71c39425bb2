import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import type { Plugin } from 'vite';
import { themeCss } from '../src/uikit/foundation/theme/theme-css.ts';
import { pictureAddresses } from './picture-addresses.ts';
import { pictureCatalogues } from './picture-catalogues.ts';

/**
 * Source files that follow from others. They are committed, so that types and tests need no build; each start of the
 * build or of the development server brings them up to date, and a test tells when somebody forgot.
 */
export function staleFiles(): Map<string, string> {
  const files = { 'src/uikit/foundation/theme/theme-tokens.css': themeCss(), ...pictureCatalogues() };
  return new Map(
    Object.entries(files).filter(([path, text]) => !existsSync(path) || readFileSync(path, 'utf8') !== text),
  );
}

export function generatedFiles(): Plugin[] {
  return [
    {
      name: 'generated-files',
      config: () => ({
        build: {
          rolldownOptions: {
            // Writes a picture's address where it is used; else each picture that two pages share is a file of its own.
            optimization: { inlineConst: { mode: 'all' } },
          },
        },
      }),
      buildStart() {
        for (const [path, text] of staleFiles()) writeFileSync(path, text);
      },
    },
    pictureAddresses(),
  ];
}
