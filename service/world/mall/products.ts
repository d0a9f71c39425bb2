import { longPictureOf } from '../../pictures/long-picture';
import { coloursOf, FILMED, productPicture } from '../../pictures/product-picture';
import type { Random } from '../../random';
import { people } from '../people/people';
import { worldPart } from '../world';
import { type ProductKind, productKinds } from './product-texts';
import { shops } from './shops';

export interface Sku {
  id: string;
  /** What was chosen, by the name of the choice: 颜色 is 奶油白. */
  choice: Readonly<Record<string, string>>;
  /** In fen. */
  price: number;
  listPrice: number;
  stock: number;
}

export interface Product {
  id: string;
  shopId: string;
  categoryId: string;
  kind: ProductKind;
  name: string;
  brief: string;
  /** What its pictures show: in their seeds it stands for the product. */
  look: string;
  /** Paths on the files' address, the main one first. */
  pictures: readonly string[];
  /** One of each kind of thing has been filmed. */
  film: string | null;
  parameters: Readonly<Record<string, string>>;
  skus: readonly [Sku, ...Sku[]];
  sold: number;
  onSale: boolean;
  listedAt: number;
}

export interface Category {
  id: string;
  name: string;
}

export const categories = worldPart('categories', ({ ids }) =>
  productKinds.map(({ category }): Category => ({ id: ids.next(), name: category })),
);

/** Everything that the shops sell or have sold, by id. */
export const products = worldPart('products', ({ world, random, ids }) => {
  const owners = [...world.get(shops).values()];
  const choicesOf = ({ theme, hasColours, options }: ProductKind, look: string) => {
    const others = Object.entries(options).map(([name, values]) => ({ name, values }));
    if (hasColours) return [{ name: '颜色', values: coloursOf(theme, look) }, ...others];
    // Of shades and the like a product has some.
    return others.map(({ name, values }) => ({
      name,
      values: values.filter((_, value) => value === 0 || random.chance(0.7)),
    }));
  };

  const make = (kind: ProductKind, name: string, thing: string, isFilmed: boolean): Product => {
    const id = ids.next();
    const look = `${isFilmed ? FILMED : id}.${thing}`;
    const shop = random.pick(owners.filter(({ themes }) => themes.includes(kind.theme)));
    const price = random.int(...kind.price) * 100 - random.pick([0, 10, 100]);
    const mark = random.pick([1.2, 1.35, 1.5]);
    const variants = combinationsOf(choicesOf(kind, look)).map((choice): Sku => {
      const own = price + Math.round((price * 0.6 * amountIn(choice, kind)) / 100) * 100;
      return {
        id: ids.next(),
        choice,
        price: own,
        listPrice: Math.round((own * mark) / 100) * 100,
        stock: random.chance(0.06) ? 0 : random.int(3, 400),
      };
    });
    return {
      id,
      shopId: shop.id,
      categoryId: world.get(categories).find((category) => category.name === kind.category)?.id ?? '',
      kind,
      name,
      brief: random.pick(kind.briefs),
      look,
      pictures: Array.from({ length: random.int(2, 5) }, (_, at) =>
        productPicture.path(kind.theme, `${look}-${at}`),
      ),
      film: isFilmed ? `/clips/products/${kind.theme}.mp4` : null,
      parameters: {
        品牌: `${shop.name}自营`,
        材质: random.pick(kind.material),
        发货地: world.get(people).get(shop.ownerId)?.city ?? '',
        售后: '七天无理由退换',
      },
      skus: variants as [Sku, ...Sku[]],
      // Most things sell a little, a few sell a lot.
      sold: Math.floor(12 + 28_000 * random.next() ** 5),
      onSale: random.chance(0.95),
      listedAt: world.birth - random.int(5, 500) * 86_400_000,
    };
  };

  const all = productKinds.flatMap((kind) =>
    Object.entries(kind.things).flatMap(([thing, names], group) =>
      names.flatMap((name, at) =>
        titlesOf(name, kind, random).map((title, way) => make(kind, title, thing, group + at + way === 0)),
      ),
    ),
  );
  return new Map(random.shuffled(all).map((product) => [product.id, product]));
});

/** As sellers write them: the thing, and two reasons to want it. */
function titlesOf(name: string, { features }: ProductKind, random: Random): string[] {
  const [first, second, third, ...others] = random.shuffled(features);
  return [`${name} ${first} ${second}`, `${third} ${name} ${others[0]}`, `${name} ${others[1]} ${others[2]}`];
}

/** How far up its range a variant stands that holds more than others; colours and the sizes of clothes hold the same. */
function amountIn(choice: Sku['choice'], { options }: ProductKind): number {
  const name = ['规格', '容量', '尺寸', '款式'].find((name) => name in choice);
  return name ? (options[name]?.indexOf(choice[name] ?? '') ?? 0) : 0;
}

function combinationsOf(choices: { name: string; values: readonly string[] }[]): Sku['choice'][] {
  return choices.reduce<Sku['choice'][]>(
    (found, { name, values }) =>
      found.flatMap((choice) => values.map((value) => ({ ...choice, [name]: value }))),
    [{}],
  );
}

/** 奶油白 M */
export const skuNameOf = ({ choice }: Sku): string => Object.values(choice).join(' ');

/** 颜色:奶油白;尺码:M */
export const propertiesOf = ({ choice }: Sku): string =>
  Object.entries(choice)
    .map(([name, value]) => `${name}:${value}`)
    .join(';');

/** What the shop shows of a product beneath everything else: long pictures, one under the other. */
export function descriptionPictures({ look, name, brief, kind, parameters }: Product) {
  const thing =
    Object.values(kind.things)
      .flat()
      .find((known) => name.includes(known)) ?? name;
  const features = new Set([...name.split(' '), ...kind.features]);
  features.delete(thing);
  const picture = (layout: Parameters<typeof longPictureOf>[2], ...texts: string[]) =>
    longPictureOf(kind.theme, look, layout, texts);
  const [first = '', second = ''] = kind.briefs.filter((other) => other !== brief);
  return [
    picture('title', thing, brief),
    picture('reasons', '为什么选它', ...[...features].slice(0, 3)),
    picture('close', first),
    picture('pair', second),
    picture('facts', '商品信息', ...Object.entries(parameters).map(([key, value]) => `${key}：${value}`)),
  ];
}
