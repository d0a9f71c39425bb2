import type { CatalogueEntry } from '@/uikit/catalogue/catalogue-entry';
import { CataloguePage } from '@/uikit/catalogue/catalogue-page';

/** What `shared/` shows of itself, found by name like the design system's own entries. */
const entries = Object.values(
  import.meta.glob<CatalogueEntry>('/src/shared/**/catalogue/*.tsx', { eager: true, import: 'entry' }),
);

export function WholeCataloguePage({ params }: { params: { control?: string } }) {
  return <CataloguePage params={params} more={entries} />;
}
