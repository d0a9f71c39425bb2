/*
 * Runs the carousel's pure helpers on plain values, with nothing rendered: which pages are fetched
 * ahead, which addresses are videos, what a gallery opens with, and how pages are keyed.
 */
import { expect, it } from 'vitest';
import { galleryAt, isVideoAddress, MvCarouselImageSource, pageKeys, pagesToWarm } from './carousel-pictures';

const sources = ['a.mp4', 'b.png', 'c.png'].map(MvCarouselImageSource.network);

it.each([
  [5, 0, true, [0, 1, 2, 3, 4]],
  [5, 2, false, [1, 2, 3]],
  [10, 0, true, [0, 1]],
  [10, 9, false, [8, 9]],
])('of %i pages, with %i shown (new: %s), fetches %j', (count, shown, isNew, pages) => {
  expect(pagesToWarm(count, shown, isNew)).toEqual(pages);
});

it.each([
  ['/clips/SEA.MP4?size=2', true],
  ['https://cdn/a.m3u8', true],
  ['https://cdn/a.png?from=b.mp4', false],
  ['http://[broken/a.mov', true],
])('%s is a video: %s', (address, isVideo) => expect(isVideoAddress(address)).toBe(isVideo));

it('opens the gallery with the pictures alone, at the one that was tapped', () => {
  const gallery = galleryAt(
    2,
    sources,
    (url, index) => `${index}:${url}`,
    (index) => index === 0,
  );
  expect(gallery.images.map(({ url }) => url)).toEqual(['b.png', 'c.png']);
  expect(gallery.heroTags).toEqual(['1:b.png', '2:c.png']);
  // Counts the pictures before the tapped page 2: page 0 is a video, so only page 1 counts.
  expect(gallery.initialIndex).toBe(1);
});

it('tells pages of the same picture apart', () => {
  // The repeated three get a suffix, and the one without a url is named by its index, 6.
  const twice = [...sources, ...sources, MvCarouselImageSource.network()];
  expect(new Set(pageKeys(twice)).size).toBe(7);
});
