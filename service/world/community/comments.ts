/*
 * Keeps all comments and replies in one map by id and fills it for a new world. Lists and counts
 * are filtered from that map on each call, so adding or removing has nothing else to keep in step.
 * The generator also goes through `add`, so its comments get their ids and are told as 'commented'
 * in the same way as later ones.
 */
import { clock } from '@/core/async/clock';
import { dramas } from '../films/dramas';
import { type Happenings, happenings } from '../happenings';
import type { Ids } from '../ids';
import { people } from '../people/people';
import { worldPart } from '../world';
import { commentTexts, dramaCommentTexts, replyTexts } from './post-texts';
import { posts, spreadBy } from './posts';
import type { Target } from './target';

export interface Comment {
  id: string;
  target: Target;
  authorId: string;
  content: string;
  at: number;
  /** Null for a comment on the target itself; `isNamed`: it shows whom it answers. */
  reply: { rootId: string; parentId: string; toId: string; isNamed: boolean } | null;
}

/** Comments and the replies under them. A reply to a reply stands under the same comment. */
export class Comments {
  private readonly all = new Map<string, Comment>();

  constructor(
    private readonly ids: Ids,
    private readonly happenings: Happenings,
  ) {}

  /**
   * Includes what was said at exactly `moment`, and replies as well as comments.
   */
  before(moment: number): readonly Comment[] {
    return this.everything().filter(({ at }) => at <= moment);
  }

  find(id: string): Comment | null {
    return this.all.get(id) ?? null;
  }

  /** The comments on the target itself, the newest first. */
  on(target: Target): readonly Comment[] {
    return this.under(target)
      .filter(({ reply }) => !reply)
      .sort((a, b) => b.at - a.at);
  }

  /** The oldest first, as in a talk. */
  repliesTo(rootId: string): readonly Comment[] {
    return this.everything()
      .filter(({ reply }) => reply?.rootId === rootId)
      .sort((a, b) => a.at - b.at);
  }

  /**
   * Works because replies carry the target of their comment: five entries, two of them with a
   * `reply`, give 3 comments and 2 replies.
   */
  countsOf(target: Target): { comments: number; replies: number } {
    const all = this.under(target);
    const replies = all.filter(({ reply }) => reply).length;
    return { comments: all.length - replies, replies };
  }

  /**
   * `at` may lie in the past, so the map's order is that of adding, not of time, and the lists
   * above have to sort. The comment is stored before it is told, so a listener can already find
   * it.
   */
  add(comment: Omit<Comment, 'id' | 'at'>, at = clock.now()): Comment {
    const added = { ...comment, id: this.ids.next(), at };
    this.all.set(added.id, added);
    this.happenings.tell('commented', added);
    return added;
  }

  /** With all that was said under it. */
  remove(id: string): void {
    // Goes by `rootId`, so removing a comment clears all its replies, while removing a reply
    // leaves the answers to it standing.
    for (const reply of this.repliesTo(id)) this.all.delete(reply.id);
    this.all.delete(id);
  }

  private everything(): Comment[] {
    return [...this.all.values()];
  }

  private under({ type, id }: Target): Comment[] {
    // An id names a target only together with its type.
    return this.everything().filter(({ target }) => target.id === id && target.type === type);
  }
}

export const comments = worldPart('comments', ({ world, random, ids }) => {
  const all = new Comments(ids, world.get(happenings));
  const everybody = [...world.get(people).keys()];
  /** Nobody talks to themselves. */
  const somebodyBut = (personId: string | null) =>
    random.pick(everybody.filter((otherId) => otherId !== personId));
  // Uses each entry of `texts` at most once, so a `count` beyond their number gives only as many
  // comments as there are texts. `ownerId` is null where nobody answers as the owner.
  const talk = (
    target: Target,
    texts: readonly string[],
    count: number,
    since: number,
    ownerId: string | null,
  ) => {
    for (const content of random.shuffled(texts).slice(0, count)) {
      const at = random.int(since, world.birth);
      const authorId = somebodyBut(ownerId);
      const root = all.add({ target, authorId, content, reply: null }, at);
      let last = root;
      // Each further answer has a chance of 0.3: about 30 comments in 100 get one, and about 9 get
      // a second.
      while (random.chance(0.3)) {
        // An owner who hasn't just spoken answers with a chance of 0.6; otherwise it is anybody
        // but the last speaker. The first answer isn't `isNamed`, as it replies to the comment
        // that it stands under.
        const answer = {
          target,
          authorId:
            ownerId && last.authorId !== ownerId && random.chance(0.6) ? ownerId : somebodyBut(last.authorId),
          content: random.pick(replyTexts),
          reply: { rootId: root.id, parentId: last.id, toId: last.authorId, isNamed: last !== root },
        };
        // Drawn from the last entry's time onwards, so sorting by time keeps each answer after
        // what it answers.
        last = all.add(answer, random.int(last.at, world.birth));
      }
    }
  };
  for (const post of world.get(posts).before(world.birth)) {
    const { id, authorId, at } = post;
    // The spread scales the pick: 8 at a spread of 0.5 gives 4 comments.
    const count = Math.round(random.pick([0, 1, 2, 3, 5, 8, 24]) * spreadBy(world.birth, post));
    talk({ type: 'POST', id }, commentTexts, count, at, authorId);
  }
  // Only the first three episodes get comments, dated within the 60 days before the world's birth.
  for (const { episodes } of world.get(dramas).values())
    for (const { id } of episodes.slice(0, 3))
      talk({ type: 'VIDEO', id }, dramaCommentTexts, random.int(0, 9), world.birth - 60 * 86_400_000, null);
  return all;
});
