/*
 * Shows MvFileCard for a range of file types and sizes, and for a name too long to fit.
 */
import { pick } from '@/core/l10n/pick';
import { MvFileCard } from '@/uikit/form/file-card/mv-file-card';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * The sizes 1023 and 1024, and 1,048,575 and 1,048,576, lie on either side of 1024 and of 1024
 * squared. The last entry joins a two-part extension with zero bytes.
 */
const files: [extension: string, bytes: number][] = [
  ['PDF', 1023],
  ['docx', 1024],
  ['xls', 48_000],
  ['pptx', 1_048_575],
  ['zip', 1_048_576],
  ['mp3', 3_500_000],
  ['mov', 88_000_000],
  ['tar.gz', 0],
];

export const entry: CatalogueEntry = {
  title: 'MvFileCard',
  sections: () => {
    // The name is also the key, so names within one section must differ.
    const card = (name: string, bytes: number) => (
      <MvFileCard key={name} fileName={name} fileSize={bytes} onTap={() => {}} onRemove={() => {}} />
    );
    const invoice = pick('电子发票', 'invoice');
    return [
      {
        title: 'kind',
        cases: Object.fromEntries(
          files.map(([extension, bytes]) => [extension, card(`${invoice}.${extension}`, bytes)]),
        ),
      },
      { title: 'name', cases: { 'too long': card(`${`${invoice}-`.repeat(12)}2026.pdf`, 52_000) } },
    ];
  },
};
