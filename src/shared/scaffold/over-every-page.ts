import type { ComponentType } from 'react';

/**
 * What a feature, an area or a part of `shared/` draws over all pages, whichever is open. It exports one of these as
 * `overEveryPage` from a file `over-every-page.ts(x)`, which is found by its name.
 */
export interface OverEveryPage {
  readonly View: ComponentType;
  /** Higher ones lie over lower ones. 10: the loading sign. 20: toasts and cards. 30: the closed app. */
  readonly order: number;
}
