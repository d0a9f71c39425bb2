/*
 * Pins down the layout rules of a post's page: the room for pictures, the choice of pictures, the
 * split of the text and the window of dots. Nothing is rendered; posts are built from JSON and
 * dots are turned into short strings.
 */
import { expect, it } from 'vitest';
import { CommunityPostDto } from '@/core/network/api/community/community-post-dto';
import { carouselDots } from './carousel-dots-window';
import { communityPostDetailImageUrls, mediaAspectRatio, splitCommunityPostContent } from './post-layout';

const post = (...mediaList: object[]) => CommunityPostDto.fromJson({ mediaList });

// In order: 0.5625 is raised to 0.75, 2 is lowered to 1.4, 1 is kept, and a zero width falls back
// to 0.75.
it.each([
  [{ width: 1080, height: 1920 }, 0.75],
  [{ width: 1080, height: 540 }, 1.4],
  [{ width: 400, height: 400 }, 1],
  [{ width: 0, height: 400 }, 0.75],
])('gives the pictures room by the first: %o', (media, ratio) => {
  expect(mediaAspectRatio(post(media))).toBe(ratio);
});

it('shows pictures only', () => {
  const media = [{ url: ' a ' }, { mediaType: 2, url: 'film' }, { coverUrl: 'b', url: 'c' }, { url: ' ' }];
  expect(communityPostDetailImageUrls(post(...media))).toEqual(['a', 'b']);
});

it.each([
  ['一行\n\n更多\n\n还有', '一行', '更多\n\n还有'],
  ['一行\n更多', '', '一行\n更多'],
  ['  ', '', ''],
])('takes a first paragraph for the title: %j', (content, title, body) => {
  expect(splitCommunityPostContent(content)).toEqual({ title, body });
});

it('shows five dots of many, small where more images lie beyond', () => {
  // Prints the window's start, then one sign per picture: ● for the current one, o for full size,
  // a point for any other size.
  const drawn = (index: number, count: number) => {
    const { start, dots } = carouselDots(index, count);
    return `${start} ${dots.map((size, at) => (at === index ? '●' : size === 'full' ? 'o' : '.')).join('')}`;
  };
  expect([0, 3, 4, 5].map((index) => drawn(index, 6))).toEqual([
    '0 ●ooo..',
    '0 ooo●..',
    '1 ..oo●o',
    '1 ..ooo●',
  ]);
  expect([drawn(4, 9), drawn(8, 9), drawn(1, 3)]).toEqual(['1 ..oo●....', '4 .....ooo●', '0 o●o']);
});
