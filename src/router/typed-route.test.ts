/*
 * Checks that a typed route writes parameters into a location and gets them back from it. Every
 * text passes through `parseLocation`, so the encoding of path and query is tested together with
 * its decoding.
 */
import { expect, it } from 'vitest';
import { type ParsedLocation, parseLocation } from './location';
import { needed, neededOneOf, query, queryFlag, queryInteger, segment, segmentInteger } from './route-fields';
import { typedRoute } from './typed-route';

const Chat = typedRoute('/chat/:room', {
  room: segment(),
  user: needed('target-user-id'),
  page: queryInteger('page'),
  forced: queryFlag('force-form'),
  note: query('note'),
});
const Club = typedRoute('/club/:anchor', {
  anchor: segmentInteger(),
  kind: neededOneOf('kind', 'day', 'month'),
});
const at = (text: string) => parseLocation(text) as ParsedLocation;

it.each([
  [{ room: 'a/b c', user: '7' }, '/chat/a%2Fb%20c?target-user-id=7'],
  [
    { room: '1', user: 'x+y&z', page: 2, forced: true, note: '' },
    '/chat/1?target-user-id=x%2By%26z&page=2&force-form=true&note=',
  ],
  [{ room: '1', user: '小 明', forced: false }, '/chat/1?target-user-id=%E5%B0%8F+%E6%98%8E'],
])('writes %j as %s and reads it back', (params, text) => {
  expect(Chat.at(params)).toBe(text);
  // `forced: false` doesn't come back: an optional field that writes an empty text is left out
  // unless its value is a string. That is why `note: ''` survives as `note=`.
  expect(Chat.read(at(text))).toEqual(
    'forced' in params && !params.forced ? { room: '1', user: '小 明' } : params,
  );
});

// An unreadable optional value is dropped, as `page=two` is, while an unreadable required one
// makes the whole result null. The long anchor exceeds `Number.MAX_SAFE_INTEGER`.
it.each([
  [Chat, '/chat/1', null],
  [Chat, '/chat/1?target-user-id=7&page=two', { room: '1', user: '7' }],
  [Club, '/club/12?kind=day', { anchor: 12, kind: 'day' }],
  [Club, '/club/12?kind=year', null],
  [Club, '/club/twelve?kind=day', null],
  [Club, '/club/1234567890123456789?kind=day', null],
] as const)('%o reads %s as %j', (route, text, params) => {
  expect(route.read(at(text))).toEqual(params);
});

it('also leads there with a text that was cut within an emoji', () => {
  // The emoji takes two UTF-16 units, so three units end in a lone surrogate, on which a bare
  // `encodeURIComponent` would throw.
  const cut = '加油💪'.slice(0, 3);
  expect(Chat.read(at(Chat.at({ room: cut, user: cut })))).toEqual({
    room: '加油\ufffd',
    user: '加油\ufffd',
  });
});
