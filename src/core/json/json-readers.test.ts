import { expect, it } from 'vitest';
import { decodeJson } from './json-codec';
import { JsonObjectReader } from './json-object-reader';
import { jsonAsMapList, jsonParseBool, jsonParseString, jsonParseWholeOrNull } from './json-readers';

/** What each reader makes of one value: a new reader is a new column, a new form a new row. */
const table: [
  json: string,
  string: string,
  int: number | null,
  whole: number | null,
  double: number | null,
  bool: boolean | null,
][] = [
  ['42', '42', 42, 42, 42, true],
  ['42.9', '42.9', 42, 42, 42.9, true],
  ['-42.9', '-42.9', -42, -42, -42.9, true],
  ['0', '0', 0, 0, 0, false],
  ['1e21', '1e+21', 1e21, null, 1e21, true],
  ['"42"', '42', 42, 42, 42, null],
  ['" -42\\n"', ' -42\n', -42, -42, -42, null],
  ['"+0x2A"', '+0x2A', 42, 42, null, null],
  ['"42.0"', '42.0', null, 42, 42, null],
  ['".5"', '.5', null, 0, 0.5, null],
  ['"5."', '5.', null, 5, 5, null],
  ['"1.5e3"', '1.5e3', null, 1500, 1500, null],
  ['"-Infinity"', '-Infinity', null, null, Number.NEGATIVE_INFINITY, null],
  ['"infinity"', 'infinity', null, null, null, null],
  ['"1,000"', '1,000', null, null, null, null],
  ['""', '', null, null, null, null],
  ['"abc"', 'abc', null, null, null, null],
  ['1234567890123456789', '1234567890123456789', null, null, Number('1234567890123456789'), null],
  ['true', 'true', null, null, null, true],
  ['false', 'false', null, null, null, false],
  ['"TRUE"', 'TRUE', null, null, null, true],
  ['" true"', ' true', null, null, null, null],
  ['"1"', '1', 1, 1, 1, true],
  ['"0"', '0', 0, 0, 0, false],
  ['"yes"', 'yes', null, null, null, null],
  ['[1]', '[1]', null, null, null, null],
];

it.each(table)('%s', (json, string, int, whole, double, bool) => {
  const field = new JsonObjectReader({ field: decodeJson(json) });
  expect(field.string('field')).toBe(string);
  expect(field.stringOrNull('field')).toBe(string);
  expect(field.intOrNull('field')).toBe(int);
  expect(field.intValue('field', 7)).toBe(int ?? 7);
  expect(jsonParseWholeOrNull(field.value('field'))).toBe(whole);
  expect(field.doubleOrNull('field')).toBe(double);
  expect(field.doubleValue('field')).toBe(double ?? 0);
  expect(jsonParseBool(field.value('field'), null)).toBe(bool);
  expect(field.boolValue('field')).toBe(bool ?? false);
  expect(field.boolOrNull('field')).toBe(bool ?? false);
});

it.each([{}, { field: null }])('%j has no value', (json) => {
  const field = new JsonObjectReader(json);
  expect([field.value('field'), field.stringOrNull('field'), field.boolOrNull('field')]).toEqual([
    null,
    null,
    null,
  ]);
  expect([field.string('field'), field.intValue('field', 7), field.doubleValue('field')]).toEqual(['', 7, 0]);
  expect([field.intOrNull('field'), field.doubleOrNull('field'), field.boolValue('field')]).toEqual([
    null,
    null,
    false,
  ]);
  expect(jsonParseString(field.value('field'), 'none')).toBe('none');
  expect(jsonParseBool(field.value('field'), true)).toBe(true);
});

it('takes the first field that has a value, however false that is', () => {
  const json = new JsonObjectReader({ a: null, b: 0, c: 1 });
  expect(json.firstValue(['missing', 'a', 'b', 'c'])).toBe(0);
  expect(json.firstValue(['missing', 'a'])).toBeNull();
});

it('keeps the objects of a list', () => {
  expect(jsonAsMapList([{ a: 1 }, 5, null, [], 'x', { b: 2 }])).toEqual([{ a: 1 }, { b: 2 }]);
  expect(jsonAsMapList({ a: 1 })).toEqual([]);
});
