import type { ReactNode } from 'react';

/** What `entries/<control>.tsx` exports as `entry`: one control with all that it can look like. */
export interface CatalogueEntry {
  readonly title: string;
  /** Made anew for each language. */
  readonly sections: () => readonly CatalogueSection[];
}

export interface CatalogueSection {
  readonly title: string;
  /** They are small, and stand side by side. */
  readonly inRow?: true;
  /** Each case by its name. */
  readonly cases: Readonly<Record<string, ReactNode>>;
}
