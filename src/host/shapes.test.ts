/*
 * Runs each reader over values it must hand back equal and values it must refuse with a
 * `ShapeError`; the readers that turn a value into something else are checked apart.
 */
import { expect, test } from 'vitest';
import {
  listOf,
  mapOf,
  nothing,
  number,
  oneOf,
  orNull,
  record,
  type Shape,
  ShapeError,
  text,
  truth,
} from './shapes';

// A row holds the name, the reader, what it takes and what it refuses.
test.each<[string, Shape<unknown>, unknown[], unknown[]]>([
  ['text', text, ['', 'x'], [null, undefined, 1]],
  ['truth', truth, [true, false], [0, 'true', null]],
  ['number', number, [0, -1.5], ['1', Number.NaN, null]],
  ['oneOf', oneOf('a', 'b'), ['a', 'b'], ['c', null]],
  ['orNull', orNull(text), ['x', null], [1]],
  ['listOf', listOf(number), [[], [1, 2]], [{}, [1, '2'], null]],
  ['record', record({ a: text }), [{ a: 'x' }], [{}, { a: 1 }, [], null, 'a']],
  ['mapOf', mapOf(number), [{}, { x: 1 }], [{ x: '1' }, [], null]],
])('%s takes its own and nothing else', (_, shape, good, bad) => {
  for (const value of good) expect(shape(value)).toEqual(value);
  for (const value of bad) expect(() => shape(value)).toThrow(ShapeError);
});

test('an absent text is null, and no answer is as good as any', () => {
  // Undefined comes back as null, so it can't stand in the table.
  expect(orNull(text)(undefined)).toBeNull();
  expect(nothing({ anything: 1 })).toBeUndefined();
});
