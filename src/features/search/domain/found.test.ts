/*
 * Runs foundOf on items made from plain JSON, and hasFurtherPage on bare page objects. A row names
 * the fields that differ and the part of the answer that matters; null means that the item must be
 * dropped.
 */
import { expect, test } from 'vitest';
import { SearchFusionItemDto } from '@/core/network/api/search/search-fusion-api';
import { foundOf, hasFurtherPage } from './found';

/**
 * The fields of a row win over the id and the cover given here, so a row has to blank the id
 * itself to try an item without one.
 */
const read = (json: object) => foundOf(SearchFusionItemDto.fromJson({ id: '7', cover: 'c', ...json }));

test.each<[string, object, object | null]>([
  ['a product counts its sales as heat', { dataType: 1, hot: 5 }, { kind: 'product', salesCount: 5 }],
  ['but for its own count', { dataType: 1, hot: 5, ext: { sales: '12.8' } }, { salesCount: 12 }],
  [
    'the first word decides',
    { dataType: 2, ext: { isFinish: 'NO', isCompleted: '', completed: 1 } },
    { isCompleted: true },
  ],
  ['also a no', { dataType: 2, ext: { completed: ' No ', finish: true } }, { isCompleted: false }],
  ['episodes may be its stock', { dataType: 2, stock: 30 }, { episodeCount: 30, firstEpisodeId: null }],
  [
    'a host without a name has the room’s',
    { dataType: 3, title: 'Songs' },
    { kind: 'room', anchorName: 'Songs' },
  ],
  [
    'a user without an id has another one',
    { id: '', dataType: 4, ext: { userId: 9 } },
    { userId: '9', nickname: '9' },
  ],
  ['nobody', { id: '', dataType: 4 }, null],
  ['nothing', { id: ' ', dataType: 1 }, null],
  ['something new', { dataType: 9 }, null],
])('%s', (_, json, expected) => {
  const found = read(json);
  if (expected) expect(found).toMatchObject(expected);
  else expect(found).toBe(null);
});

test('what has no cover has a picture of its own, always the same, and fetched from nobody', () => {
  const picture = (id: string) => (read({ id, dataType: 1, cover: '' }) as { imageUrl: string }).imageUrl;
  expect(picture('1')).toBe(picture('1'));
  expect(picture('1')).not.toBe(picture('2'));
  expect(picture('1')).toMatch(/^data:/);
});

// Each row lies over a first page of 20. Page 2 of 20 ends at 40, short of 45, so it goes on;
// without any counts 20 records fill the page and 19 don't.
test.each([
  [{ pages: 3, current: 3 }, false],
  [{ pages: 0, total: 45, current: 2 }, true],
  [{ pages: 0, total: 0, records: Array(20) }, true],
  [{ pages: 0, total: 0, records: Array(19) }, false],
])('%o goes on: %s', (page, goesOn) => {
  expect(hasFurtherPage({ current: 1, size: 20, total: 0, records: [], ...page } as never)).toBe(goesOn);
});
