/*
 * Answers requests for products, their reviews and the searches over them, and takes in new
 * reviews. Handlers read products, shops, people and orders from the world, turn them into records
 * and mostly hand lists to pageOf for cutting into pages. Searches begin with the products on
 * sale, narrow them, sort them and only then page them. Posting reviews is the one request that
 * changes anything: it adds to the same list that the review pages read.
 */
import { clock } from '@/core/async/clock';
import { JsonObjectReader } from '@/core/json/json-object-reader';
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Family, get, post } from '../../endpoint';
import { pageOf } from '../../page-of';
import { picturePath } from '../../picture-path';
import { hash } from '../../random';
import { orders } from '../../world/mall/orders';
import { hotSearches } from '../../world/mall/product-texts';
import {
  descriptionPictures,
  type Product,
  products,
  propertiesOf,
  skuNameOf,
} from '../../world/mall/products';
import { type Review, ratingOf, reviews } from '../../world/mall/reviews';
import { shops } from '../../world/mall/shops';
import { fen, yuan } from '../../world/money/money';
import { newIds } from '../../world/new-ids';
import { people } from '../../world/people/people';
import type { World } from '../../world/world';

/** How lists of products are sorted, by the codes that the app sends; without one, what sells and is new comes first. */
const orderings: Record<number, (a: Product, b: Product) => number> = {
  // These compare the first sku's price, the same one that productCard shows, so the order agrees
  // with what is seen. A code that isn't listed falls back to the order by fit in the search.
  2: (a, b) => b.sold - a.sold,
  4: (a, b) => b.skus[0].price - a.skus[0].price,
  5: (a, b) => a.skus[0].price - b.skus[0].price,
};
/**
 * Kept out of orderings because this order depends on the user, whom those comparisons don't get.
 */
const GUESS = 27;
/**
 * A value of evaluate that asks for reviews with pictures. Other values are compared with the
 * rating, so no rating may use this number.
 */
const WITH_PICTURES = 3;

export function productCard(product: Product) {
  const [sku] = product.skus;
  return {
    prodId: product.id,
    pic: product.pictures[0],
    prodName: product.name,
    brief: product.brief,
    price: yuan(sku.price),
    oriPrice: yuan(sku.listPrice),
    soldNum: product.sold,
    status: product.onSale ? 1 : 0,
  };
}

function reviewRecord(world: World, review: Review) {
  const author = world.get(people).get(review.authorId);
  // An author who isn't found gets an empty name. An anonymous review shows the first character
  // and three stars, 小满 becoming 小***, and leaves out the avatar and the user's id as well.
  const name = author?.nickName ?? '';
  return {
    prodCommId: review.id,
    score: review.score,
    evaluate: ratingOf(review),
    nickName: review.isAnonymous ? `${name.slice(0, 1)}***` : name,
    isAnonymous: review.isAnonymous ? 1 : 0,
    isWriteOff: false,
    pic: review.isAnonymous ? '' : author?.avatar,
    userId: review.isAnonymous ? null : review.authorId,
    content: review.content,
    pics: review.pictures.join(),
    skuName: review.skuName,
    recTime: beijingTime(review.at),
    replySts: review.reply ? 1 : 0,
    replyContent: review.reply?.content,
    replyTime: beijingTime(review.reply?.at),
  };
}

/**
 * New reviews are pushed at the end, so reversing puts them first. The filter has made a new array
 * by then, which keeps reverse from turning round the stored list.
 */
const reviewsOf = (world: World, productId: string) =>
  world
    .get(reviews)
    .filter((review) => review.productId === productId)
    .reverse();

/** Products, their reviews, and every list of the shop that is a search. */
export const prods: Family = {
  digits: ['prodId', 'shopId', 'skuId', 'prodCommId', 'userId'],
  endpoints: [
    get('/prod/prodInfo', 'anybody', ({ world, query, addresses }) => {
      const product = world.get(products).get(query.string('prodId'));
      if (!product) throw new BusinessError('A00001', '商品已下架');
      const pictures = descriptionPictures(product).map(
        ({ path, width, height }) =>
          `<p><img src="${addresses.files}${path}" width="${width}" height="${height}" alt=""></p>`,
      );
      // The names of the choices come from the first sku and their values from all skus without
      // repeats, so the skus should share the same names. Red, red and blue give red and blue.
      const [first] = product.skus;
      return {
        ...productCard(product),
        shopId: product.shopId,
        shopName: world.get(shops).get(product.shopId)?.name,
        content: `${pictures.join('')}<p>现货，当天发出。收到不喜欢，七天内可以退。</p>`,
        totalStocks: product.skus.reduce((sum, { stock }) => sum + stock, 0),
        imgs: product.pictures.join(),
        video: product.film && `${addresses.files}${product.film}`,
        preSellStatus: 0,
        prodType: 0,
        mold: 0,
        deliveryMode: '{"hasShopDelivery":true,"hasUserPickUp":false,"hasCityDelivery":false}',
        categoryId: product.categoryId,
        prodParameterList: Object.entries(product.parameters).map(([parameterKey, parameterValue]) => ({
          parameterKey,
          parameterValue,
        })),
        propertyMap: Object.fromEntries(
          Object.keys(first.choice).map((name) => [
            name,
            [...new Set(product.skus.map(({ choice }) => choice[name]))],
          ]),
        ),
        skuList: product.skus.map((sku) => ({
          skuId: sku.id,
          skuName: skuNameOf(sku),
          properties: propertiesOf(sku),
          propertyMap: Object.fromEntries(Object.entries(sku.choice).map(([name, value]) => [name, [value]])),
          price: yuan(sku.price),
          oriPrice: yuan(sku.listPrice),
          stocks: sku.stock,
          pic: product.pictures[0],
        })),
      };
    }),

    get('/prod/prodCommData', 'anybody', ({ world, query }) => {
      const all = reviewsOf(world, query.string('prodId'));
      // Counts one rating among all reviews, not just those of the page. With 2 of 3 reviews rated
      // 0, positiveRating is 67, and without reviews it is 100, which also avoids dividing by
      // zero.
      const rated = (rating: number) => all.filter((review) => ratingOf(review) === rating).length;
      return {
        number: all.length,
        positiveRating: all.length === 0 ? 100 : Math.round((rated(0) / all.length) * 100),
        praiseNumber: rated(0),
        secondaryNumber: rated(1),
        negativeNumber: rated(2),
        picNumber: all.filter(({ pictures }) => pictures.length > 0).length,
        prodCommDtoPage: pageOf(all, query, (review) => reviewRecord(world, review)),
      };
    }),
    get('/prod/prodCommPageByProd', 'anybody', ({ world, query }) => {
      // Without the parameter, or with -1, nothing is filtered out.
      const wanted = query.intValue('evaluate', -1);
      const all = reviewsOf(world, query.string('prodId')).filter(
        (review) =>
          wanted === -1 ||
          (wanted === WITH_PICTURES ? review.pictures.length > 0 : ratingOf(review) === wanted),
      );
      return pageOf(all, query, (review) => reviewRecord(world, review));
    }),
    post('/p/prodComm', 'user', ({ world, user, wholeBody }) => {
      const all = world.get(reviews);
      const arrived = world
        .get(orders)
        .of(user.id)
        .filter(({ status }) => status === 'received');
      // Collected apart from the stored reviews and added only once the whole list has passed. One
      // bad entry thus throws before anything is stored.
      const written: Review[] = [];
      for (const value of Array.isArray(wholeBody) ? wholeBody : []) {
        const review = new JsonObjectReader(Object(value));
        // Searches only the user's own received orders, so a line of somebody else's order, or of
        // one still on its way, isn't found.
        const line = arrived
          .flatMap(({ lines }) => lines)
          .find(({ id }) => id === review.string('orderItemId'));
        if (!line) throw new BusinessError('403', '收到商品以后才能评价哦');
        // Looking through written too catches the same line sent twice in one request.
        if ([...all, ...written].some(({ orderLineId }) => orderLineId === line.id))
          throw new BusinessError('409', '已经评价过啦');
        // Trimmed before the checks, so a review of nothing but spaces counts as empty and the 500
        // characters don't include outer spaces.
        const [content, score] = [review.string('content').trim(), review.intValue('score')];
        if (!content || content.length > 500) throw new BusinessError('400', '评价内容为1到500字');
        if (score < 1 || score > 5) throw new BusinessError('400', '请先打分');
        // The product and sku name come from the order line, not from the request. An empty pics
        // splits into one empty string, which the filter drops, leaving no pictures.
        written.push({
          id: world.get(newIds).next(),
          orderLineId: line.id,
          productId: line.productId,
          skuName: line.skuName,
          authorId: user.id,
          score,
          content,
          pictures: review.string('pics').split(',').filter(Boolean).map(picturePath),
          isAnonymous: review.boolValue('isAnonymous'),
          at: clock.now(),
          reply: null,
        });
      }
      if (written.length === 0) throw new BusinessError('400', '没有可以评价的商品');
      all.push(...written);
    }),

    get('/search/page', 'anybody', ({ world, query, user }) => {
      // Words are split at white space, and a product must contain each of them somewhere in its
      // name, category or shop name. An empty keyword gives no words and lets all products
      // through.
      const words = query.string('keyword').toLowerCase().split(/\s+/).filter(Boolean);
      const lowest = fen(query.doubleValue('minPrice'));
      // Without a maxPrice the bound is far above any real price. It is divided by 100 because a
      // yuan has 100 fen and the conversion would otherwise pass the largest safe integer.
      const highest = fen(query.doubleOrNull('maxPrice') ?? Number.MAX_SAFE_INTEGER / 100);
      const found = offered(world).filter((product) => {
        const shop = world.get(shops).get(product.shopId);
        const text = `${product.name} ${product.kind.category} ${shop?.name}`;
        const { price } = product.skus[0];
        return (
          words.every((word) => text.toLowerCase().includes(word)) &&
          price >= lowest &&
          price <= highest &&
          (!query.boolValue('hasStock') || product.skus.some(({ stock }) => stock > 0))
        );
      });
      const sort = query.intOrNull('sort');
      // Everybody is shown something else, and the same again the next time.
      const forUser = (product: Product) => hash(`${user?.id}/${product.id}`);
      // What is called so stands before what only mentions it.
      const isCalledSo = ({ name }: Product) => words.every((word) => name.toLowerCase().includes(word));
      // A name holding all the words gives 1 and goes first; equal ones are settled by byMerit.
      // Without words all names fit, and merit alone decides.
      const byFit = (a: Product, b: Product) =>
        Number(isCalledSo(b)) - Number(isCalledSo(a)) || byMerit(a, b);
      found.sort(sort === GUESS ? (a, b) => forUser(a) - forUser(b) : (orderings[sort ?? 0] ?? byFit));
      // The app gets one record that holds the products of the page, while the other paging fields
      // stay as pageOf made them.
      const { records, ...page } = pageOf(found, query, productCard);
      return { ...page, records: [{ products: records }] };
    }),
    get('/search/renovationPage', 'anybody', ({ world, query }) => {
      const category = query.string('primaryCategoryId');
      // An empty category lets every product on sale through.
      const found = offered(world).filter(({ categoryId }) => !category || categoryId === category);
      return pageOf(found.sort(byMerit), query, productCard);
    }),
    get('/search/hotSearch', 'anybody', () => hotSearches.map((word) => ({ title: word, content: word }))),
  ],
};

/**
 * Builds a new array at each call, which is why the searches may sort it in place. Being a const
 * below prods, it can be called from the handlers but not while the module loads.
 */
const offered = (world: World): Product[] => [...world.get(products).values()].filter(({ onSale }) => onSale);

/** New things get a chance beside those that have sold for long. */
function byMerit(a: Product, b: Product): number {
  // Sales count by their logarithm, and 60 days of being newer weigh as much as about 2.7 times
  // the sales. A product with 99 sold scores 4.6 for them, which an unsold one makes up by being
  // listed some 276 days later. The added 1 keeps unsold products at 0 instead of minus infinity.
  const merit = ({ sold, listedAt }: Product) => Math.log(sold + 1) + listedAt / (60 * 86_400_000);
  return merit(b) - merit(a);
}
