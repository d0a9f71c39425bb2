/*
 * Checks three rules of the product page without rendering it: the address a film is played at,
 * the toolbar's look at a scroll offset, and what a shared product falls back to.
 */
import { expect, it } from 'vitest';
import { lookOfToolbar } from './look-of-toolbar';
import { playableVideoUrl } from './playable-video-url';
import { resolveMallProductShareContent } from './share-product';

// 172.32 and 192.169 lie just outside the private ranges and move to https, while 172.20 and
// 192.168 keep http.
it.each([
  ['//cdn.example/a.mp4', 'https://cdn.example/a.mp4'],
  ['http://cdn.example/a.mp4', 'https://cdn.example/a.mp4'],
  ['HTTP://172.32.0.1/a.mp4', 'https://172.32.0.1/a.mp4'],
  ['http://192.169.0.1/a.mp4', 'https://192.169.0.1/a.mp4'],
  ['http://localhost:7/a.mp4', 'http://localhost:7/a.mp4'],
  ['http://10.0.0.8/a.mp4', 'http://10.0.0.8/a.mp4'],
  ['http://172.20.1.1/a.mp4', 'http://172.20.1.1/a.mp4'],
  ['http://192.168.1.5/a.mp4', 'http://192.168.1.5/a.mp4'],
  [' ', ''],
])('plays %s at %s', (url, address) => expect(playableVideoUrl(url)).toBe(address));

// At 300, halfway between 240 and 360, asBar is halfway between 0 and 1.
it.each([
  [0, { collapsed: 0, overGallery: 1, asBar: 0, ink: 'rgb(255, 255, 255)' }],
  [160, { overGallery: 0, asBar: 0 }],
  [240, { asBar: 0 }],
  [300, { asBar: 0.5 }],
  [360, { asBar: 1 }],
  [400, { collapsed: 1, asBar: 1, ink: 'rgb(39, 39, 39)' }],
])('scrolled by %i of 400, the toolbar is %j', (offset, look) => {
  const now = lookOfToolbar(offset, 400);
  // Compares only the fields that a row names, the numbers with room for rounding.
  for (const [name, value] of Object.entries(look)) {
    const is = now[name as keyof typeof now];
    if (typeof value === 'number') expect(is).toBeCloseTo(value, 5);
    else expect(is).toBe(value);
  }
});

it('shares a product with whatever it has', () => {
  // The id loses its spaces, the blank name gives way to the general one, the empty brief to the
  // title, and a gallery with only a film gives no thumbnail.
  const bare = { prodId: ' 7 ', prodName: ' ', brief: '', galleryUrls: ['https://a/b.mp4'] };
  expect(resolveMallProductShareContent(bare)).toMatchObject({
    navigationUri: { text: 'mv://product/7' },
    title: 'Morvane Product',
    description: 'Morvane Product',
    thumbnail: null,
  });
  const whole = { ...bare, prodName: '杯子', galleryUrls: [...bare.galleryUrls, 'https://a/b.png'] };
  expect(resolveMallProductShareContent(whole)).toMatchObject({
    title: '杯子',
    thumbnail: { text: 'https://a/b.png' },
  });
});
