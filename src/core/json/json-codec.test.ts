/*
 * Checks that integers too large for a number survive as strings when JSON is read, and can be
 * written as bare digits again. Fixed examples pin the borders; then random texts, whole and
 * spoiled, go both through `decodeJson` and through a simple reader made of a regular expression
 * and `JSON.parse`, and the outcomes are compared.
 */
import { describe, expect, it } from 'vitest';
import { decodeJson, encodeJson } from './json-codec';

describe('decodeJson', () => {
  // The border is that of the safe integers: 9007199254740991 stays a number, one more becomes a
  // string. With a fraction or an exponent it stays a number, however many digits it has.
  it.each([
    ['9007199254740991', Number.MAX_SAFE_INTEGER],
    ['-9007199254740991', Number.MIN_SAFE_INTEGER],
    ['9007199254740992', '9007199254740992'],
    ['-9223372036854775808', '-9223372036854775808'],
    ['{"id":1234567890123456789,"n":1}', { id: '1234567890123456789', n: 1 }],
    ['{"编号" : 1234567890123456789 }', { 编号: '1234567890123456789' }],
    ['[12345678901234568.0,1.2345678901234567e3]', [Number('12345678901234568'), 1234.5678901234567]],
    ['{"text":"a\\":1234567890123456789,"}', { text: 'a":1234567890123456789,' }],
    ['{"path":"c:\\\\","id":1234567890123456789}', { path: 'c:\\', id: '1234567890123456789' }],
  ])('%s', (json, value) => expect(decodeJson(json)).toEqual(value));

  it('agrees with a slow and simple reader on random texts, whole and broken', () => {
    // The seed is fixed, so each run tests the same texts and a failure can be repeated.
    const { pick, value, spoil } = randomJson(20260101);
    let large = 0;
    let broken = 0;
    for (let round = 0; round < 30_000; round++) {
      const json = pick([value, spoil])();
      const expected = outcome(() => readSlowly(json));
      if (outcome(() => decodeJson(json)) !== expected) expect.fail(`read otherwise: ${json}`);
      // `large` counts the valid texts that plain `JSON.parse` reads otherwise, which are those
      // where the conversion mattered.
      if (expected === 'invalid') broken++;
      else if (expected !== outcome(() => JSON.parse(json))) large++;
    }
    // Guards the test itself: if a change to the generator made large integers or broken texts
    // rare, the comparison would prove little.
    expect(Math.min(large, broken)).toBeGreaterThan(1000);
  });
});

describe('encodeJson', () => {
  it('writes digits only in the named fields, and only where they are a number', () => {
    const body = {
      id: '1234567890123456789',
      list: [{ id: '-5' }, { id: '007' }, { id: '' }, { id: '12a' }, { id: 8 }, { id: null }],
      other: '42',
      ids: ['1', '9007199254740993'],
      mixed: ['1', 'x'],
    };
    // An array under a named field changes as a whole or not at all: the 'x' in `mixed` keeps the
    // quotes on its '1' too. '007' stays a string because JSON allows no leading zeros.
    expect(encodeJson(body, ['id', 'ids', 'mixed'])).toBe(
      '{"id":1234567890123456789,"list":[{"id":-5},{"id":"007"},{"id":""},{"id":"12a"},{"id":8},{"id":null}],' +
        '"other":"42","ids":[1,9007199254740993],"mixed":["1","x"]}',
    );
    expect(encodeJson(body)).toBe(JSON.stringify(body));
  });

  it('never touches what only looks like a field', () => {
    // Once encoded, each of these has something like the field in it: the key `x"id` is written
    // with an escaped quote, and what follows that looks like the start of `id`.
    const body = { text: '{"id":"12"}', 'x"id': '12', tail: ['"id":', 'a,"id":"12"'], end: '\\' };
    expect(encodeJson(body, ['id'])).toBe(JSON.stringify(body));
  });

  it('leads back to the same texts', () => {
    // Only values beyond the safe range come back as strings; an id of '5' would return as the
    // number 5.
    const body = { id: '1234567890123456789', ids: ['9007199254740993', '-9223372036854775808'] };
    expect(decodeJson(encodeJson(body, ['id', 'ids']))).toEqual(body);
  });
});

function outcome(read: () => unknown): string {
  try {
    return JSON.stringify(read());
  } catch {
    // Can't be mistaken for a value, since the JSON of a string has quotes around it.
    return 'invalid';
  }
}

/** Token by token: strings stay as they are, integers that a number can't hold become strings. */
function readSlowly(json: string): unknown {
  // Broken text must throw before the rewriting, which could mend it: a large integer with a
  // leading zero, or one used as a key without quotes, would become a valid string.
  JSON.parse(json);
  // Strings come first, so that digits inside them are consumed with the string and never matched
  // as a number.
  const token = /"(?:[^"\\]|\\.)*"|-?\d+(?:\.\d+)?(?:e[+-]?\d+)?/gi;
  return JSON.parse(
    json.replace(token, (found) =>
      /^-?\d+$/.test(found) && !Number.isSafeInteger(Number(found)) ? `"${found}"` : found,
    ),
  );
}

/** Makes random JSON in which digits stand wherever they can, and the same with a fault or two. */
function randomJson(seed: number) {
  let state = seed;
  const below = (n: number) => {
    // `Math.imul` and the unsigned shift keep the state within 32 bits, from 0 to 2 ** 32 - 1, so
    // the division below gives less than 1.
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return Math.floor((state / 2 ** 32) * n);
  };
  const pick = <T>(from: readonly T[]): T => from[below(from.length)] as T;
  // The count runs from 0 up to and including `most`.
  const some = (most: number, make: () => string) => Array.from({ length: below(most + 1) }, make);
  const digits = (count: number) => Array.from({ length: count }, () => below(10)).join('');
  const blank = () => pick(['', '', '', ' ', '\n', '\t ', ' '.repeat(17)]);

  const edges = ['0', '9007199254740991', '9007199254740992', '9999999999999999'];
  // The first digit is 1 to 9 and up to 24 follow, so there is no leading zero and the lengths lie
  // on both sides of the safe limit.
  const integer = () => pick(['', '-']) + pick([...edges, `${1 + below(9)}${digits(below(25))}`]);
  const fraction = () => pick(['', `.${digits(1 + below(20))}`]);
  const exponent = () => pick(['', `${pick(['e', 'E-', 'e+'])}${digits(pick([1, 2, 18]))}`]);
  // Pieces of syntax that may mislead a reader about where a string ends or a field begins;
  // `JSON.stringify` escapes them where needed.
  const pieces = [',', ':', '[', ']', ' ', '"', '\\', '\\"', 'id', '"id":', '直播', '😀', '\n', '\u0001'];
  const text = () => JSON.stringify(some(8, () => pick([integer(), pick(pieces)])).join(''));
  const item = (depth: number) => blank() + value(depth + 1) + blank();
  const kinds = [
    integer,
    () => integer() + fraction() + exponent(),
    text,
    () => pick(['true', 'false', 'null', '""', '[]', '{}']),
    (depth: number) => `[${some(5, () => item(depth)).join(',')}]`,
    (depth: number) =>
      `{${some(5, () => `${blank()}${pick([text(), '"id"'])}${blank()}:${item(depth)}`).join(',')}}`,
  ];
  // The first four kinds contain no further values, so from depth 4 on nothing nests deeper and
  // the recursion ends. Their order in `kinds` matters.
  const value = (depth = 0): string => pick(depth > 3 ? kinds.slice(0, 4) : kinds)(depth);

  const spoil = (): string => {
    let json = value();
    for (let faults = 1 + below(2); faults > 0; faults--) {
      const at = below(json.length + 1);
      // Puts one character or nothing at a random place, and drops the character there or keeps
      // it. The result may still be valid, which is why the simple reader judges it.
      json = json.slice(0, at) + pick(['', ...'",:[]{}\\-.e0 1']) + json.slice(at + below(2));
    }
    return json;
  };
  // This `value` takes no depth, so callers start at the top, and blanks also stand around the
  // whole text.
  return { pick, value: () => blank() + value() + blank(), spoil };
}
