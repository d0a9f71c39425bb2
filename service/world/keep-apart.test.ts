/*
 * Builds a whole world and measures how far apart things that look alike stand in its lists of
 * posts and rooms.
 */
import { expect, test } from 'vitest';
import { postScene } from '../pictures/post-picture';
import { posts } from './community/posts';
import { rooms } from './live/rooms';
import { World } from './world';

/** `pictures/post/sea/12.3-0.webp` */
function sceneOf(url = ''): string | null {
  // The example gives `sea` and `12.3-0`; an address that doesn't match gives null, and the post
  // then counts by its text.
  const [, theme, seed] = /post\/(\w+)\/([\d.]+-\d+)/.exec(url) ?? [];
  return theme && seed ? postScene(theme as 'sea', seed) : null;
}

/** The least way from one to the next that looks the same. */
const nearest = (looks: readonly string[]) =>
  Math.min(
    ...looks.map((look, at) => looks.indexOf(look, at + 1) - at).filter((way) => way > 0),
    looks.length,
  );

test('no scene stands twice among the ten newest posts that one sees, nor a kind of room among the hottest', () => {
  const world = new World(0);
  const scenes = world
    .get(posts)
    .newest()
    .filter(({ visibility }) => visibility === 1)
    .slice(0, 100)
    .map(({ content, media }) => sceneOf(media[0]?.url) ?? content);
  // At least ten places apart. Posts are spread with a wider distance, because the hidden ones
  // filtered out here bring the others closer together.
  expect(nearest(scenes)).toBeGreaterThan(9);
  const hottest = [...world.get(rooms).values()].sort((a, b) => b.heat - a.heat).slice(0, 20);
  expect(nearest(hottest.map(({ category }) => `${category}`))).toBeGreaterThan(5);
});
