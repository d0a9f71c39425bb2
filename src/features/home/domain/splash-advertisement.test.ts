/*
 * Checks how the splash picks its picture, how the ending of an address decides the media type,
 * and how a banner's settings are read from their JSON string.
 */
import { expect, it } from 'vitest';
import { IndexImgDto } from '@/core/network/api/home/home-api';
import { IndexImg, parseBannerExtra } from './index-img';
import { classifySplashAdMediaType, selectFirstUsableSplashAdvertisement } from './splash-advertisement';

const image = (imgUrl: string) => IndexImg.of(IndexImgDto.fromJson({ imgUrl }));
const [fresh, old] = [image('fresh.png'), image('old.png')];

// The dot must be in the last part of the path, which is why 'ads.gif/sale' is unknown.
// 'constructor' is there because plain objects inherit a property of that name, and it mustn't
// count as an ending.
it.each([
  ['https://cdn.example/a/b.mp4?x=1.gif#c.png', 'video'],
  ['/ads/sale.GIF', 'animatedImage'],
  [' ads/sale.webp ', 'staticImage'],
  ['ads/sale.vap', 'vapEffect'],
  ['ads/sale.pag', 'pagEffect'],
  ['ads.gif/sale', 'unknown'],
  ['ads/sale.', 'unknown'],
  ['ads/sale.constructor', 'unknown'],
  ['', 'unknown'],
])('%j is of the type %s', (address, type) => {
  expect(classifySplashAdMediaType(address)).toBe(type);
});

it('the first picture that has an address counts', () => {
  expect(selectFirstUsableSplashAdvertisement([image('  '), fresh, old])).toBe(fresh);
  expect(selectFirstUsableSplashAdvertisement([image('')])).toBeNull();
});

// One setting of the wrong type becomes null by itself; text that isn't a JSON object makes the
// whole result null.
it.each([
  [
    '{"html":"<p>","preferExternalBrowser":"yes"}',
    { html: '<p>', preferExternalBrowser: null, baseUrl: null },
  ],
  ['{', null],
  ['[1]', null],
  [' ', null],
  [null, null],
])('the settings %j are read as %j', (extra, expected) => {
  expect(parseBannerExtra(extra)).toEqual(expected);
});
