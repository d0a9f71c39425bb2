/*
 * Shows the typography component by title level, text size, tone, and kind or line limit. The
 * first three sections are built from the arrays below, one case per name, while the last is
 * written out because its cases mix several props. One short and one long text serve all cases, so
 * that only the look differs.
 */
import { pick } from '@/core/l10n/pick';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import type {
  MvTypographyTextSize,
  MvTypographyTitleLevel,
  MvTypographyTone,
} from '@/uikit/data-display/typography/mv-typography-style';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * Each name is both the case's title and the prop's value, and the cases keep the array's order. A
 * name added here gets its case without further change.
 */
const levels: MvTypographyTitleLevel[] = ['h1', 'h2', 'h3', 'h4', 'h5', 'h6'];
const sizes: MvTypographyTextSize[] = [
  'bodyLarge',
  'bodyMedium',
  'bodySmall',
  'caption',
  'assistive',
  'micro',
];
const tones: MvTypographyTone[] = [
  'primary',
  'secondary',
  'tertiary',
  'disabled',
  'success',
  'warning',
  'error',
  'info',
];

export const entry: CatalogueEntry = {
  title: 'MvTypography',
  sections: () => {
    const text = pick('今晚八点，一起看星星', 'Tonight at eight we watch the stars');
    // The English sentence ends in a space, so its four copies don't run together. Four copies
    // give the line limits below something to cut.
    const long = pick(
      '风从海上来，灯火一盏一盏亮起来。',
      'The wind comes in from the sea and lamps light up. ',
    ).repeat(4);
    const copy = pick('复制', 'Copy');
    // One object for both copyable cases. The 'too long' case displays `long` but passes this same
    // object, whose `text` is the short line.
    const copyable = { text, tooltip: copy, semanticsLabel: copy, toastMessage: pick('已复制', 'Copied') };
    return [
      {
        title: 'titles',
        cases: Object.fromEntries(
          levels.map((level) => [level, <MvTypography key={level} kind="title" level={level} text={text} />]),
        ),
      },
      {
        title: 'sizes',
        cases: Object.fromEntries(
          sizes.map((size) => [size, <MvTypography key={size} size={size} text={text} />]),
        ),
      },
      {
        title: 'tones',
        cases: Object.fromEntries(
          tones.map((tone) => [tone, <MvTypography key={tone} tone={tone} text={text} />]),
        ),
      },
      {
        title: 'kinds and lines',
        cases: {
          link: <MvTypography kind="link" tone="info" text={text} />,
          strong: <MvTypography strong text={text} />,
          'one line': <MvTypography text={long} ellipsis={{ maxLines: 1 }} />,
          'two lines': <MvTypography text={long} ellipsis={{ maxLines: 2 }} />,
          'two lines, cut': <MvTypography text={long} ellipsis={{ maxLines: 2, overflow: 'clip' }} />,
          free: <MvTypography text={long} />,
          copyable: <MvTypography text={text} copyable={copyable} />,
          'copyable, too long': <MvTypography text={long} copyable={copyable} ellipsis={{ maxLines: 2 }} />,
        },
      },
    ];
  },
};
