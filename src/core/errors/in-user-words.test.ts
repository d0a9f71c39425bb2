/*
 * Pairs failures with the words that the user reads, or with null where there are none. A refusal
 * by the service keeps its own message, while a network failure gets fixed words for its kind,
 * whatever its message says.
 */
import { expect, it } from 'vitest';
import { ApiException } from '../network/api-exception';
import { NetworkException } from '../network/network-exception';
import { userWordsOf } from './in-user-words';

it.each([
  [new ApiException('余额不足', '1018007011'), '余额不足'],
  [ApiException.whileParsing(new SyntaxError('{"token":"…')), null],
  [ApiException.of(new TypeError('x is undefined')), null],
  [
    new NetworkException('No internet connection', null, 'connection'),
    'No network connection. Please check your network.',
  ],
  [
    new NetworkException('Bad response: 503 Service Unavailable', 503),
    'The service is unavailable. Please try again later',
  ],
  [NetworkException.cancelled(), null],
  [new Error('broken'), null],
])('%s says to the user: %s', (error, words) => {
  // The network rows expect English, so they hold only while `pick` chooses its second text.
  expect(userWordsOf(error)).toBe(words);
});
