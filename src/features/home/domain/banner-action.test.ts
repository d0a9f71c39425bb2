/*
 * Sends raw banners the whole way from the service's fields through `IndexImg` and
 * `toBannerAction` to the navigation request, and checks where each leads. Both conversions are
 * therefore tested together, including what becomes of links and settings that can't be read.
 */
import { expect, it } from 'vitest';
import { IndexImgDto } from '@/core/network/api/home/home-api';
import { toBannerAction, toNavigationRequest } from './banner-action';
import { IndexImg } from './index-img';

/**
 * The address is replaced by its text so that the cases can compare plain strings.
 */
function requestOf(banner: Record<string, unknown>) {
  const image = IndexImg.of(IndexImgDto.fromJson({ ...banner }));
  const { uri, ...request } = toNavigationRequest(toBannerAction(image), image.relation);
  return { ...request, uri: uri.text };
}

/**
 * 'yes' is a string and not a boolean, so this setting is read as null while the document beside
 * it still counts.
 */
const html = JSON.stringify({ html: '<p>Hello</p>', preferExternalBrowser: 'yes' });

it.each([
  ['a word in small letters', { businessType: 'product', link: 'mv://product/1' }, 'mv://none', 'none'],
  ['a product', { businessType: 'PRODUCT', link: 'mv://product/1' }, 'mv://product/1', 'product'],
  ['a product without a link', { businessType: 'PRODUCT', relation: 123 }, '', 'product'],
  ['a link that can’t be read', { businessType: 'DRAMA', link: 'mv://%E0%A4%A' }, 'mv://none', 'none'],
  ['a web link that can’t be read', { businessType: 'H5_PAGE', link: 'https://%ZZ' }, 'mv://none', 'none'],
  [
    'an address without a scheme',
    { businessType: 'H5_PAGE', link: 'a.example/b' },
    'https://a.example/b',
    'h5Page',
  ],
  ['a document', { businessType: 'H5_PAGE', extra: html }, 'about:blank', 'h5Page'],
  ['neither', { businessType: 'H5_PAGE' }, '', 'h5Page'],
])('leads where %s says', (_, banner, uri, businessType) => {
  expect(requestOf(banner)).toMatchObject({ uri, businessType, source: 'banner' });
});

// 'abc' still serves as the banner's own id, but it isn't a whole number and so can't name what
// the banner leads to.
it('knows what it is related to by its number, and itself by the words', () => {
  const context = (relation: unknown) => requestOf({ businessType: 'PRODUCT', relation }).context;
  expect(context(' 123 ')).toEqual({ bannerId: '123', relation: '123' });
  expect(context('abc')).toEqual({ bannerId: 'abc', relation: null });
});

// Either the mode 3 or a setting that is really `true` is enough; neither can overrule the other.
it.each([
  [3, { preferExternalBrowser: false }, true],
  [0, { preferExternalBrowser: true }, true],
  [0, { preferExternalBrowser: 'yes' }, false],
  [0, null, false],
])('with the mode %j and the settings %j it goes to the browser: %j', (openMode, extra, isOutside) => {
  const banner = { businessType: 'EXTERNAL_URL', link: 'https://a.example', openMode };
  const { options } = requestOf({ ...banner, extra: extra && JSON.stringify(extra) });
  expect(options?.preferExternalBrowser).toBe(isOutside);
});

it('gives a page only what there is to show', () => {
  const payload = (more: object) => requestOf({ businessType: 'H5_PAGE', ...more }).payload;
  // A title of blanks counts as none, and without a document there is no payload at all.
  expect(payload({ title: '  ' })).toBeUndefined();
  expect(payload({ title: ' Hello ', extra: html })).toEqual({
    title: 'Hello',
    html: '<p>Hello</p>',
    baseUrl: null,
  });
});
