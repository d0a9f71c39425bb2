/*
 * Checks which changes to an address leave the stream the same, and how its expiry is read from
 * the query.
 */
import { expect, it } from 'vitest';
import { isSameSource } from './live-playback-source';
import { pullUrlExpiry } from './pull-url-expiry';

const stream = 'wss://host/live/1.flv?a=1';

// Credentials may change or be added, but an odd spelling, a repeated key or an unparsable address
// makes two sources.
it.each([
  [`${stream}&txSecret=x&txTime=5`, `${stream}&txSecret=y&txTime=6&auth_key=1-2`, true],
  [`${stream}&txSecret=x`, 'wss://host/live/1.flv?a=2&txSecret=x', false],
  [`${stream}&txSecret=x`, 'wss://host/live/2.flv?a=1&txSecret=x', false],
  [`${stream}&txTIME=5`, `${stream}&txTIME=6`, false],
  [`${stream}&%74xTime=5`, `${stream}&%74xTime=6`, false],
  [`${stream}&txTime=5&txTime=6`, `${stream}&txTime=6&txTime=6`, false],
  ['nonsense?txTime=5', 'nonsense?txTime=6', false],
])('%s and %s: the same source is %s', (one, other, same) => expect(isSameSource(one, other)).toBe(same));

// `txTime` is hexadecimal seconds: 5f5e1000 is 1600000000, times 1000 for milliseconds. Zero or
// unreadable, it yields to the number that leads `auth_key`.
it.each([
  ['txTime=5f5e1000', 1_600_000_000_000],
  ['txTime=0&auth_key=1600000000-x', 1_600_000_000_000],
  ['txTime=tomorrow&auth_key=12', 12_000],
  ['txTime=&auth_key=x-1', null],
])('an address with %s is good until %s', (query, until) =>
  expect(pullUrlExpiry(`wss://host/1?${query}`)).toBe(until),
);
