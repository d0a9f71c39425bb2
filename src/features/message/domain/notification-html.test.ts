// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { Env } from '@/core/config/env';
import { isSafeHtmlUrl, normalizeRichContent } from './notification-html';

// The first row has no markup, as a `<` before a space opens no tag, so it is escaped and its line
// end becomes `<br>`. The encoded address shows that attributes are judged after the parser has
// decoded them. Of an unclosed frame only the tag goes, and the text behind it stays.
it.each([
  ['a < b\nand more', '<div>a &lt; b<br>and more</div>'],
  ['Tom &amp; <b>Li</b>', 'Tom &amp; <b>Li</b>'],
  ['<a href="JavaScript:x()">here</a>', '<a>here</a>'],
  ['<a href="&#106;avascript:x()">here</a>', '<a>here</a>'],
  ['<p style="position:fixed">x</p>', '<p>x</p>'],
  ['<img src="https://evil.test/x.png"><br>', '<img><br>'],
  ['<img src="/a.png"><br>', '<img src="/a.png"><br>'],
  ['<p>a</p><IFRAME src="/b">c<p>d</p>', '<p>a</p>c<p>d</p>'],
])('%s becomes %s', (body, html) => {
  expect(normalizeRichContent(body)).toBe(html);
});

it('leads nowhere but to the service itself', () => {
  const own = Env.instance.shareLandingHost;
  // The colon in `a?b=c:d` stands behind the question mark, so it marks no scheme and the address
  // stays relative.
  const addresses = ['/a', 'a?b=c:d', `https://${own}/x`, `http://img.${own}/x`];
  // `evil` put directly before the own host shows why a subdomain must be matched with its dot.
  const foreign = [
    '',
    '//evil.test',
    '/\\evil.test',
    '/\t/evil.test',
    '\u0001//evil.test',
    'https://evil.test',
    `https://evil${own}`,
    'data:x',
    'mv://x',
  ];
  expect(addresses.map(isSafeHtmlUrl)).toEqual(addresses.map(() => true));
  expect(foreign.map(isSafeHtmlUrl)).toEqual(foreign.map(() => false));
});
