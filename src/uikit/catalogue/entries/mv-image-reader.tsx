/*
 * Shows MvImageReader with and without a title, in both layouts, and with lists that contain
 * blanks, repeats or a missing picture. All cases go through one helper that holds the common
 * props.
 */
import { pick } from '@/core/l10n/pick';
import { MvImageReader, type MvImageReaderProps } from '@/uikit/common/image/mv-image-reader';
import type { CatalogueEntry } from '../catalogue-entry';

const images = ['cat', 'sea', 'coffee', 'flowers', 'city', 'stars'].map(
  (theme) => `/pictures/post/${theme}/1.webp`,
);
/**
 * Props are spread last, so a case replaces single defaults and keeps the others: collapsible
 * false still starts expanded, with tiles of 82.
 */
const reader = (props: Partial<MvImageReaderProps> = {}) => (
  <MvImageReader
    images={images}
    layout="horizontal"
    initiallyExpanded
    collapsible
    spacing={8}
    tileSize={82}
    {...props}
  />
);

export const entry: CatalogueEntry = {
  title: 'MvImageReader',
  sections: () => {
    // Repeated five times for the titleWidth case, 'Photos' becomes 30 characters, meant to be
    // more than 120 holds on one line.
    const title = pick('凭证图片', 'Photos');
    return [
      {
        title: 'with a title',
        cases: {
          'horizontal, collapsible': reader({ title }),
          'collapsed at first': reader({ title, initiallyExpanded: false }),
          'not collapsible': reader({ title, collapsible: false }),
          'titleWidth 120, wrap': reader({ title: title.repeat(5), titleWidth: 120, layout: 'wrap' }),
        },
      },
      {
        title: 'without a title',
        cases: {
          'wrap, runSpacing 16': reader({ layout: 'wrap', runSpacing: 16 }),
          'the same picture twice, one is gone': reader({
            images: [images[0], ' ', images[0], '/pictures/not/there.webp'] as string[],
          }),
          'only blanks': reader({ title, images: [' ', ''] }),
        },
      },
    ];
  },
};
