/*
 * Holds the codec to its rules in both directions, with one host that links are made for and a
 * second that is only accepted. Each result is flattened to its address or its failure, so that
 * one table can hold both.
 */
import { expect, it } from 'vitest';
import { parseUri, type Uri } from '../navigation/protocol/uri';
import { ShareLandingUriCodec, type ShareLandingUriResult } from './share-landing-uri-codec';

const codec = new ShareLandingUriCodec('a.example', ['a.example', 'b.example']);
const uri = (text: string) => parseUri(text) as Uri;
const told = (result: ShareLandingUriResult) => ('uri' in result ? result.uri.text : result.failure);

// The encoded slash in `a%2Fb` has to stay encoded both ways, or one segment would come back as
// two.
it.each([
  ['mv://live/room/123?from=share', 'https://a.example/share/live/room/123?from=share'],
  ['mv://live', 'https://a.example/share/live'],
  ['mv://product/a%2Fb', 'https://a.example/share/product/a%2Fb'],
])('%s is shared as %s, and comes back', (link, page) => {
  expect(told(codec.toLandingPage(uri(link)))).toBe(page);
  expect(told(codec.toNavigationUri(uri(page)))).toBe(link);
});

it.each([
  ['https://live/1', 'invalidScheme'],
  ['mv://live/1#top', 'fragmentNotAllowed'],
  ['mv://%20/1', 'missingResource'],
  ['mv://live:80/1', 'missingResource'],
  [`mv://live/${'x'.repeat(2048)}`, 'tooLong'],
  // Short enough by itself, but not as a web address.
  [`mv://live/${'x'.repeat(2038)}`, 'tooLong'],
])('%.30s can’t be shared: %s', (link, failure) => {
  expect(told(codec.toLandingPage(uri(link)))).toBe(failure);
});

// The `/wechat` forms take exactly four segments and drop the query, so `?x=1` is gone. The last
// case breaks two rules and shows that the fragment is checked before the host.
it.each([
  ['https://b.example/wechat/share/live/88?x=1', 'mv://live/room/88'],
  ['https://b.example/wechat/share/post/5', 'mv://community/post/5'],
  ['https://b.example/wechat/share/live/88/more', 'unsupportedPath'],
  ['https://b.example/wechat/share/drama/1', 'unsupportedPath'],
  ['https://b.example/share', 'unsupportedPath'],
  ['https://b.example/share/%20/x', 'missingResource'],
  ['http://b.example/share/live/1', 'invalidHost'],
  ['https://c.example/share/live/1', 'invalidHost'],
  ['https://b.example:443/share/live/1', 'invalidHost'],
  ['https://me@b.example/share/live/1', 'invalidHost'],
  ['https://c.example/share/live/1#top', 'fragmentNotAllowed'],
])('%s stands for %s', (page, link) => {
  expect(told(codec.toNavigationUri(uri(page)))).toBe(link);
});

it('makes no links to a host that it wouldn’t take any from', () => {
  const stranger = new ShareLandingUriCodec('c.example', ['a.example']);
  expect(told(stranger.toLandingPage(uri('mv://live')))).toBe('invalidHost');
});
