/*
 * Draws each theme of the pictures found in this folder with several seeds, and checks that the
 * result is complete, repeatable and readable as SVG.
 */
import sharp from 'sharp';
import { expect, it } from 'vitest';
import { foundIn, hasMembers } from '../found-in';
import type { Picture } from './picture';
import { seedOfText } from './written';

const pictures = await foundIn(new URL('./', import.meta.url), hasMembers<Picture>('themes', 'draw'));
const seeds = ['17', 'woman-17', '1200000017-3', seedOfText('今晚八点 <&>\n听一首老歌')];

it.each(pictures.flatMap(({ kind, themes, draw }) => themes.map((theme) => ({ kind, theme, draw }))))(
  '$kind/$theme is the same whole drawing each time',
  async ({ theme, draw }) => {
    for (const seed of seeds) {
      const drawn = draw(theme, seed);
      // A missing colour or a failed sum would end up as one of these words in the text.
      expect(drawn).not.toMatch(/NaN|undefined|Infinity|null|\[object/);
      expect(draw(theme, seed)).toBe(drawn);
      await expect(sharp(Buffer.from(drawn)).metadata()).resolves.toMatchObject({ format: 'svg' });
    }
  },
);
