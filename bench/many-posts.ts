import type { Locator, Page } from '@playwright/test';
import type { RunningService } from '../service/start-service.ts';
import { posts } from '../service/world/community/posts.ts';

/** Adds so many posts that look like the others, by whoever `authorOf` names. */
export function addPosts(
  { world }: Pick<RunningService, 'world'>,
  count: number,
  authorOf: (at: number) => string,
): void {
  const known = world.get(posts).newest();
  for (let at = 0; at < count; at++) {
    const { content = '', media = [] } = known[at % known.length] ?? {};
    world.get(posts).add({ authorId: authorOf(at), content: `${at} ${content}`, visibility: 1 }, media);
  }
}

/** Goes to the end of a list again and again, until its height stays. */
export async function readToEnd(page: Page, list: Locator): Promise<void> {
  const readOn = () =>
    list.evaluate((feed) => {
      feed.scrollTo(0, feed.scrollHeight);
      return feed.scrollHeight;
    });
  for (let height = 0, next = 1; next !== height; ) {
    height = next;
    for (let look = 0; look < 20 && next === height; look++) {
      await page.waitForTimeout(100);
      next = await readOn();
    }
  }
}
