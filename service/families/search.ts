/*
 * Answers one search over rooms, products, dramas and people. For each request `everything` lists
 * anew what can be found, `closeness` scores each thing against the words asked for, and the best
 * are returned page by page. There is no index, so changes in the world show at once, and the work
 * grows with its size.
 */
import type { Call, Family } from '../endpoint';
import { get } from '../endpoint';
import { pageOf } from '../page-of';
import { dramas } from '../world/films/dramas';
import { broadcasts } from '../world/live/broadcasts';
import { products } from '../world/mall/products';
import { yuan } from '../world/money/money';
import { accounts } from '../world/people/accounts';
import { type Person, people } from '../world/people/people';
import { prettyNumbers } from '../world/people/pretty-numbers';

/** What a found thing is, by the codes that the app knows. */
const kinds = { product: 1, drama: 2, room: 3, person: 4 } as const;
/**
 * The account status that keeps a person out of the results.
 */
const GONE = 3;

/**
 * The common form of all four kinds: `closeness` sees only name, words and fame, while `record` is
 * what the app gets.
 */
interface Found {
  /** What it is called, and what else is said of it. */
  readonly name: string;
  readonly words: string;
  /** Among things that fit alike, from 0 to 1. */
  readonly fame: number;
  readonly record: object;
}

/** How well something fits: its whole name first, then how a name begins, what is in a name, what is said of it. */
function closeness({ name, words, fame }: Found, asked: readonly string[]): number {
  const [own, all] = [name.toLowerCase(), `${name} ${words}`.toLowerCase()];
  // Every word must occur somewhere, in the name or beside it. `asked` has to be in lower case
  // already, and the caller has to rule out an empty list, which would fit everything.
  if (!asked.every((word) => all.includes(word))) return 0;
  const whole = asked.join(' ');
  // For 'red tea', the name 'Red Tea' gets 4, 'Red Tea Set' 3 and 'Tea, red' 2; a thing with the
  // words only in its description gets 1.
  const level =
    own === whole ? 4 : own.startsWith(whole) ? 3 : asked.every((word) => own.includes(word)) ? 2 : 1;
  // Fame adds at most 0.5, less than the step between two levels, so it only orders things of the
  // same level.
  return level + fame / 2;
}

/**
 * Logarithmic, so that huge counts don't drown the rest: 0 gives 0, 999 gives 3/7, and 9,999,999
 * or more gives 1. Adding 1 keeps the logarithm of 0 away.
 */
const fameOf = (count: number) => Math.min(1, Math.log10(count + 1) / 7);

function everything({ world }: Call<Person | null>): readonly Found[] {
  const live = world.get(broadcasts);
  const everybody = world.get(people);
  const rooms = live
    .all()
    .filter(({ room }) => live.isShown(room.id))
    .map(({ room }) => {
      // The anchor may be missing; the room is then found by its title alone.
      const anchor = everybody.get(room.anchorId);
      const record = {
        id: room.id,
        dataType: kinds.room,
        title: room.title,
        cover: room.cover,
        hot: room.heat,
        ownerId: room.anchorId,
        ownerName: anchor?.nickName,
        ext: { anchorAvatar: anchor?.avatar },
      };
      return { name: room.title, words: anchor?.nickName ?? '', fame: fameOf(room.heat), record };
    });
  // The price is that of the first variant, the stock the sum over all variants.
  const goods = [...world.get(products).values()]
    .filter(({ onSale }) => onSale)
    .map((product) => ({
      name: product.name,
      words: `${product.brief} ${product.kind.category}`,
      fame: fameOf(product.sold),
      record: {
        id: product.id,
        dataType: kinds.product,
        title: product.name,
        desc: product.brief,
        cover: product.pictures[0],
        price: yuan(product.skus[0].price),
        stock: product.skus.reduce((sum, { stock }) => sum + stock, 0),
        ownerId: product.shopId,
        ext: { soldNum: product.sold },
      },
    }));
  const films = [...world.get(dramas).values()].map((drama) => ({
    name: drama.name,
    words: drama.synopsis,
    fame: fameOf(drama.heat),
    record: {
      id: drama.id,
      dataType: kinds.drama,
      title: drama.name,
      desc: drama.synopsis,
      cover: drama.cover,
      hot: drama.heat,
      ext: {
        firstEpisodeId: drama.episodes[0]?.id,
        episodeCount: drama.episodes.length,
        isCompleted: drama.isComplete,
      },
    },
  }));
  // A pretty number is among a person's words and not in the name, so a hit on the number alone
  // ranks at level 1.
  const persons = [...everybody.values()]
    .filter(({ id }) => world.get(accounts).statusOf(id) !== GONE)
    .map((person) => ({
      name: person.nickName,
      words: world.get(prettyNumbers).wordsFor(person),
      fame: person.level / 100,
      record: {
        id: person.id,
        dataType: kinds.person,
        title: person.nickName,
        cover: person.avatar,
        ext: { userId: person.id, nickName: person.nickName, avatar: person.avatar },
      },
    }));
  return [...rooms, ...goods, ...films, ...persons];
}

/** One search over all that can be found: live rooms, dramas, products and people. */
export const search: Family = {
  digits: ['id', 'ownerId', 'userId', 'firstEpisodeId'],
  endpoints: [
    get('/p/search/fusion/page', 'anybody', (call) => {
      // ' Red  TEA ' becomes 'red' and 'tea'; blanks alone become an empty list, which the filter
      // below turns into no results.
      const asked = call.query.string('keyword').toLowerCase().split(/\s+/).filter(Boolean);
      // Sorting is stable, so things with equal scores stay in the order of `everything`, and
      // pages of an unchanged world neither repeat nor skip any.
      const found = everything(call)
        .map((one) => ({ one, fits: closeness(one, asked) }))
        .filter(({ fits }) => asked.length > 0 && fits > 0)
        .sort((a, b) => b.fits - a.fits);
      return pageOf(found, call.query, ({ one }) => one.record);
    }),
  ],
};
