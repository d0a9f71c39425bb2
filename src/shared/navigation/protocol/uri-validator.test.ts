/*
 * Checks which typed texts get https put before them and which are left as they are.
 */
import { expect, it } from 'vitest';
import { UriValidator } from './uri-validator';

// 'a.example:8080/b' first reads as having the scheme 'a.example'. 'word' has no dot, and
// 'alert(1)' would be no port, so both stay.
it.each([
  [' HTPS://a.example/b ', 'https://a.example/b'],
  ['a.example/b?c=d', 'https://a.example/b?c=d'],
  ['a.example:8080/b', 'https://a.example:8080/b'],
  ['//a.example/b', 'https://a.example/b'],
  ['localhost/b', 'https://localhost/b'],
  ['http://a.example', 'http://a.example'],
  ['tel:10086', 'tel:10086'],
  ['weixin://dl/scan', 'weixin://dl/scan'],
  ['about:blank', 'about:blank'],
  ['word', 'word'],
  ['javascript:alert(1)', 'javascript:alert(1)'],
])('%s is meant as %s', (text, address) => {
  expect(UriValidator.normalizeWebLink(text).text).toBe(address);
});

it('fails for what can be no address', () => {
  expect(() => UriValidator.normalizeWebLink('https://a.example/%')).toThrow(SyntaxError);
});
