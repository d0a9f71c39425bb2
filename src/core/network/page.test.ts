/*
 * Checks how the two page readers treat odd input: `Page` fills in absent fields but throws on a
 * wrong type, while `EsPage` turns what it can't use into an empty list or zero.
 */
import { expect, it } from 'vitest';
import { EsPage } from './es-page';
import { Page } from './page';

const readName = (json: { readonly name?: unknown }) => String(json.name);
const empty = Page.of([], { total: 0, size: 10, current: 1 });

it('a page has a default for every field', () => {
  expect(Page.fromJson({}, readName)).toEqual(empty);
  // Null is taken like an absent field, so the total still becomes 0 and the records an empty
  // list.
  expect(Page.fromJson({ records: null, total: null, countId: null }, readName)).toEqual(empty);
});

it('a page comes through reading, converting and writing with all its fields', () => {
  const json = {
    records: [{ name: 'a' }, { name: 'b' }],
    total: 12.9,
    size: 2,
    current: 3,
    optimizeCountSql: false,
    searchCount: false,
    optimizeJoinOfCountSql: false,
    maxLimit: 500,
    countId: 'count',
  };
  const page = Page.convert(Page.fromJson(json, readName), (name) => name.toUpperCase());
  expect(page).toEqual({ ...json, records: ['A', 'B'], total: 12 });
  const written = Page.convert(page, (name) => ({ name }));
  // Comparing the text also pins the order of the fields, which `toEqual` ignores: `fromJson` has
  // to build them in the order of `json`.
  expect(JSON.stringify(written)).toBe(
    JSON.stringify({ ...json, records: [{ name: 'A' }, { name: 'B' }], total: 12 }),
  );
});

it.each([
  { total: '12' },
  { searchCount: 1 },
  { countId: 7 },
  { records: {} },
  { records: [null] },
  { records: ['a'] },
])('%j is no page', (json) => expect(() => Page.fromJson(json, readName)).toThrow(TypeError));

it('a search page takes numbers as text, and whatever is no list as an empty one', () => {
  const page = { records: [{ name: 'a' }, null], pages: '12', total: 3.9 };
  // The null record is read as {}, whose missing name `String` turns into 'undefined'; 3.9 is cut
  // to 3.
  expect(EsPage.fromJson(page, readName)).toEqual({ records: ['a', 'undefined'], pages: 12, total: 3 });
  for (const records of [null, {}, 'a']) {
    expect(EsPage.fromJson({ records, pages: 'x' }, readName)).toEqual({ records: [], pages: 0, total: 0 });
  }
});
