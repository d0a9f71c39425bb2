/*
 * Checks which source wins when `resolveMvTypographyStyle` merges a look into one style. Each row
 * holds a name, a look and the properties it must lead to.
 */
import { expect, it } from 'vitest';
import { type MvTypographyLook, resolveMvTypographyStyle } from './mv-typography-style';

const ERROR = 'var(--mv-sem-error)';

it.each<[string, MvTypographyLook, object]>([
  [
    'a title without a level is the largest',
    { kind: 'title', size: 'micro' },
    { fontSize: 24, fontWeight: 700 },
  ],
  [
    'strong is bold at any size',
    { kind: 'title', level: 'h3', strong: true },
    { fontSize: 18, fontWeight: 700 },
  ],
  [
    'a link has a line in the colour of its tone',
    { kind: 'link', tone: 'error' },
    { textDecorationColor: ERROR },
  ],
  [
    "the caller's colour wins over the tone",
    { tone: 'error', style: { color: 'black' } },
    { color: 'black' },
  ],
  [
    "the caller's size leaves the tone",
    { tone: 'error', style: { fontSize: 20 } },
    { color: ERROR, fontSize: 20 },
  ],
])('%s', (_, look, style) => {
  // `toMatchObject` compares the listed properties alone; the others that `mvText` brings may
  // change without failing a row.
  expect(resolveMvTypographyStyle(look)).toMatchObject(style);
});
