import { clock } from '@/core/async/clock';
import { postPicture, postPictureSize, postScene } from '../../pictures/post-picture';
import type { Ids } from '../ids';
import { keepApart } from '../keep-apart';
import { people } from '../people/people';
import { worldPart } from '../world';
import { postTexts } from './post-texts';

export interface PostMedia {
  id: string;
  /** 1 an image, 2 a video. */
  type: number;
  url: string;
  /** 0 where nobody knows. */
  width: number;
  height: number;
}

export interface Post {
  id: string;
  authorId: string;
  content: string;
  media: readonly PostMedia[];
  /** 1 everybody, 2 followers, 3 nobody but the author. */
  visibility: 1 | 2 | 3;
  at: number;
}

/** What people share, by id. */
export class Posts {
  private readonly all = new Map<string, Post>();

  constructor(private readonly ids: Ids) {}

  find(id: string): Post | null {
    return this.all.get(id) ?? null;
  }

  /** The newest first. */
  newest(): readonly Post[] {
    return [...this.all.values()].sort((a, b) => b.at - a.at);
  }

  before(moment: number): readonly Post[] {
    return this.newest().filter(({ at }) => at <= moment);
  }

  add(
    post: Omit<Post, 'id' | 'at' | 'media'>,
    media: readonly Omit<PostMedia, 'id'>[],
    at = clock.now(),
  ): Post {
    const added = {
      ...post,
      media: media.map((one) => ({ ...one, id: this.ids.next() })),
      id: this.ids.next(),
      at,
    };
    this.all.set(added.id, added);
    return added;
  }

  remove(id: string): void {
    this.all.delete(id);
  }
}

/** Among so many posts no scene is seen twice, also where some are hidden. */
const NEIGHBOURS = 12;

const TIME_TO_SPREAD = 8 * 3_600_000;

/** What part of its readers something has found by then. */
export const spreadBy = (now: number, { at }: { at: number }): number =>
  Math.min(Math.sqrt((now - at) / TIME_TO_SPREAD), 1);

export const posts = worldPart('posts', ({ world, random, ids }) => {
  const all = new Posts(ids);
  const authors = [...world.get(people).keys()];
  const plans = postPicture.themes.flatMap((theme) => {
    const { begin, go } = postTexts[theme];
    return begin.flatMap((beginnings, moment) =>
      beginnings.flatMap((first) =>
        random
          .shuffled(go)
          .slice(0, 3)
          .map((second, at) => ({ theme, moment, content: at === 0 ? first : `${first}${second}` })),
      ),
    );
  });
  // Some people share a lot, most now and then.
  const author = () => authors[Math.floor(authors.length * random.next() ** 1.7)] as string;
  const drafts = random.shuffled(plans).map((plan, at) => ({
    ...plan,
    look: `${at}.${plan.moment}`,
    wanted: random.pick([0, 1, 1, 1, 2, 3, 3, 4, 6, 9]),
    // Most is from the last days, the oldest months ago.
    age: Math.floor(100 * 24 * 60 * random.next() ** 2) + 2,
  }));
  const ages = drafts.map(({ age }) => age).sort((a, b) => a - b);
  const inOrder = keepApart(drafts, NEIGHBOURS, ({ theme, look }) => postScene(theme, `${look}-0`));
  for (const [place, { theme, content, look, wanted }] of inOrder.entries()) {
    const age = ages[place] as number;
    // The newest, which everybody sees first, all have a picture.
    const count = wanted || Number(age < 30 * 24 * 60);
    const media = Array.from({ length: count }, (_, picture) => ({
      type: 1,
      url: postPicture.path(theme, `${look}-${picture}`),
      ...postPictureSize(theme, `${look}-${picture}`),
    }));
    const visibility = random.chance(0.94) ? 1 : random.pick([2, 3] as const);
    all.add({ authorId: author(), content, visibility }, media, world.birth - age * 60_000);
  }
  return all;
});
