/*
 * Builds the data of a product page from the product's DTO and, if there is one, that of its
 * reviews. The mapper first settles whether the group's variants or the plain ones are sold, then
 * has pickDefaultSku choose one, which sets the price, list price and label shown at first. Labels
 * and spec values are read from each variant, with its properties text as the fallback.
 */
import type { MallProdCommDataDto } from '@/core/network/api/mall/mall-prod-comm-dto';
import type {
  MallProductDetailDto,
  MallProductSkuDto,
} from '@/core/network/api/mall/mall-product-detail-dto';
import { isVideoAddress } from '@/uikit/common/carousel/carousel-pictures';
import type { MallProductDetailPageData, MallProductSkuChoice } from '../../shop/domain/product';
import { newestFirst } from './newest-first';

const GROUP_BUY = 1;
const WITH_POINTS = 3;
const PREVIEWS = 2;

/** What a product's page shows, out of what the service says of the product and of its reviews, if it says anything. */
export function mapProductDetailPageData(
  reviews: MallProdCommDataDto | null,
  detail: MallProductDetailDto,
): MallProductDetailPageData {
  // A group product without group variants is treated like a plain one, so that the page still has
  // something to choose.
  const isGroup = detail.prodType === GROUP_BUY && detail.groupSkuList.length > 0;
  const skus = isGroup ? detail.groupSkuList : detail.skuList;
  // Used both for choosing the default and for the price of each choice, so the two can't disagree
  // on what is cheapest.
  const priceOf = (sku: MallProductSkuDto) => (isGroup ? sku.actPrice : null) ?? sku.price;
  const first = pickDefaultSku(skus, priceOf, detail.prodType);
  // This is the plain price even for a group: with price 30 and actPrice 19 the page opens at 30,
  // and 19 comes in once withSkuSelection takes the price of the choice.
  const price = first?.price ?? detail.price;
  const listPrice = first?.oriPrice ?? detail.oriPrice;
  return {
    ...detail,
    galleryUrls: galleryOf(detail),
    price,
    listPrice: listPrice !== null && listPrice > price ? listPrice : null,
    contentHtml: detail.content,
    selectedSkuId: first?.skuId ?? '',
    selectedSkuLabel: first ? labelOf(first) : '',
    skuChoices: skus.map(
      (sku): MallProductSkuChoice => ({
        skuId: sku.skuId,
        label: labelOf(sku),
        price: priceOf(sku) ?? detail.price,
        stock: sku.stocks ?? 0,
        specValues: specValuesOf(sku),
        pic: sku.pic?.trim() ?? '',
      }),
    ),
    specDimensions: Object.entries(detail.propertyMap).map(([name, values]) => ({ name, values })),
    reviewTotal: reviews?.number ?? 0,
    reviewPreviews: newestFirst(reviews?.prodCommDtoPage.records ?? []).slice(0, PREVIEWS),
  };
}

/** The cheapest that is there; without any stock the cheapest of all. */
function pickDefaultSku(
  skus: readonly MallProductSkuDto[],
  priceOf: (sku: MallProductSkuDto) => number | null,
  prodType: number,
): MallProductSkuDto | null {
  let best: MallProductSkuDto | null = null;
  let bestPrice = 0;
  for (const sku of skus) {
    const price = priceOf(sku);
    // A variant without a price can't be the default. If none has one the result is null, and the
    // mapper falls back on the product's own prices and an empty id.
    if (price === null) continue;
    if (best) {
      const isThere = (sku.stocks ?? 0) > 0;
      // Stock goes before price: after a at 10 with stock 0, b at 12 with stock 5 takes over, and
      // c at 11 with stock 0 can't win it back.
      const isFirstThere = best.stocks === 0 && isThere;
      if (!isFirstThere) {
        if ((best.stocks ?? 0) > 0 && !isThere) continue;
        const hasFewerPoints =
          prodType === WITH_POINTS && price === bestPrice && (sku.skuScore ?? 0) < (best.skuScore ?? 0);
        // On equal prices the earlier variant stays, except that with points the lower skuScore
        // wins.
        if (price >= bestPrice && !hasFewerPoints) continue;
      }
    }
    best = sku;
    bestPrice = price;
  }
  return best;
}

/** 颜色:红;尺码:L as pairs; what has no name or no value is left out. */
const pairsOf = ({ properties }: MallProductSkuDto): readonly (readonly [name: string, value: string])[] =>
  (properties ?? '').split(';').flatMap((piece) => {
    // The name ends at the first colon, so a value may hold further ones: a:b:c gives a and b:c.
    const [, name = '', value = ''] = /^([^:]+):(.+)$/s.exec(piece) ?? [];
    return name.trim() && value.trim() ? [[name.trim(), value.trim()] as const] : [];
  });

function labelOf(sku: MallProductSkuDto): string {
  const name = sku.skuName?.trim();
  if (name) return name;
  const properties = sku.properties?.trim();
  if (!properties) return '';
  return properties
    .split(';')
    .map((piece) => piece.replace(/^[^:]+:(?=.)/s, '').trim())
    .join('/');
}

function specValuesOf(sku: MallProductSkuDto): MallProductSkuChoice['specValues'] {
  // Of each property just the first value is taken. The properties text is read only when not one
  // of them has a value.
  const chosen = Object.entries(sku.propertyMap ?? {}).flatMap(([name, [value]]) =>
    value ? [[name, value] as const] : [],
  );
  return Object.fromEntries(chosen.length > 0 ? chosen : pairsOf(sku));
}

/** The film first, then the pictures; there is a picture wherever there is one at all. */
function galleryOf({ video, imgs, pic }: MallProductDetailDto): readonly string[] {
  const film = video?.trim() ?? '';
  const main = pic.trim();
  const isPicture = (url: string) => url !== '' && url !== film && !isVideoAddress(url);
  // When imgs has entries, pic isn't looked at here, even if the filter leaves nothing; the return
  // below adds it if only films remain.
  const pictures = imgs.length > 0 ? imgs.filter(isPicture) : main !== film ? [main] : [];
  const all = [film, ...pictures].filter(Boolean);
  return all.some((url) => !isVideoAddress(url)) || !isPicture(main) ? all : [...all, main];
}
