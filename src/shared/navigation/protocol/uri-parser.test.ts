/*
 * Pins how links into the app are split, how their query is read and which texts are turned down.
 * The parts are matched loosely, so a row names just the fields it is about.
 */
import { expect, it } from 'vitest';
import { UriParser } from './uri-parser';

// The version is looked for before the action, so in 'preview/v2/live/1' the v2 is already the
// resource.
it.each([
  ['mv://live/123', { resource: 'live', id: '123', version: null, action: null, segments: [] }],
  ['mv://live//123/', { resource: 'live', id: '123', segments: [] }],
  ['MV:live/1', { resource: 'live', id: '1' }],
  ['mv://v2/live/room/88', { version: 'v2', resource: 'live', id: 'room', segments: ['88'] }],
  ['mv://v2/preview/live', { version: 'v2', action: 'preview', resource: 'live', id: null }],
  ['mv://preview/v2/live/1', { action: 'preview', resource: 'v2', id: 'live', segments: ['1'] }],
  ['mv://v2', { version: null, resource: 'v2' }],
  ['mv://preview', { action: null, resource: 'preview' }],
  ['mv://vx/live', { version: null, resource: 'vx', id: 'live' }],
  // A path that climbs ends within the link.
  ['mv://live/room/../../../user', { resource: 'live', id: 'user', segments: [] }],
])('%s', (link, expected) => {
  expect(UriParser.parse(link)).toMatchObject(expected);
});

it('decodes the query, and takes the last of several values', () => {
  const query = UriParser.parse('mv://search?from=share&from=push&q=a+%E6%9D%AF')?.query;
  expect(query).toEqual(
    new Map([
      ['from', 'push'],
      ['q', 'a 杯'],
    ]),
  );
});

// The port is no number, so each at sign is tried as the end of the user info before the pattern
// gives up. That stays quick because the host may not contain another one.
it('isn’t held up by a link that was made to do so', () => {
  expect(UriParser.parse(`mv://${'@'.repeat(100_000)}:x`)).toBeNull();
});

// Among these, a lone percent sign can't be decoded, and x is no port.
it.each(['', 'mv://', 'mv:', 'https://live/1', 'mv://live/%', 'mv://live:x/1'])('%s is no link', (text) => {
  expect(UriParser.parse(text)).toBeNull();
});
