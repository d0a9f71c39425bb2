import { objectIn } from '../../../json/json-codec';
import { isJsonObject } from '../../../json/json-object';
import {
  commaList,
  flag,
  from,
  int,
  intOr,
  intOrNull,
  many,
  type RecordOf,
  real,
  realOrNull,
  record,
  text,
  textOrNull,
  trimmed,
} from '../../../json/record';

/** What can be chosen, by the name of the choice: 颜色 has 红 and 蓝. */
type Properties = Readonly<Record<string, readonly string[]>>;

/** One variant of a product. Points and the price of an activity are there only for products that have them. */
export const MallProductSkuDto = record({
  skuId: text,
  price: from(['price', 'priceFee'], realOrNull),
  oriPrice: realOrNull,
  stocks: from(['stocks', 'seckillStocks'], intOrNull),
  skuName: textOrNull,
  pic: textOrNull,
  /** 颜色:红;尺码:L */
  properties: textOrNull,
  propertyMap: (value): Properties | null => {
    const properties = propertiesIn(value);
    return Object.keys(properties).length > 0 ? properties : null;
  },
  skuScore: realOrNull,
  actPrice: realOrNull,
});
export type MallProductSkuDto = RecordOf<typeof MallProductSkuDto>;

const MallProductDeliveryModeDto = record({
  hasUserPickUp: flag,
  hasShopDelivery: flag,
  hasCityDelivery: flag,
});

export const MallProductDetailDto = record({
  shopId: text,
  prodId: text,
  prodName: text,
  price: real,
  /** HTML. */
  content: text,
  oriPrice: realOrNull,
  totalStocks: int,
  soldNum: int,
  brief: text,
  /** 0: not on sale. */
  status: intOr(1),
  video: textOrNull,
  pic: text,
  imgs: commaList,
  preSellStatus: int,
  preSellTime: text,
  skuList: many(MallProductSkuDto),
  propertyMap: propertiesIn,
  /** 1: bought in a group; 3: paid with points, too. */
  prodType: int,
  deliveryMode: (value, json) =>
    MallProductDeliveryModeDto.fromJson(
      objectIn(value) ?? (isJsonObject(json.deliveryModeVO) ? json.deliveryModeVO : {}),
    ),
  mold: int,
  prodParameterList: many(record({ parameterKey: text, parameterValue: text })),
  groupSkuList: from(['productActivity'], (value) => {
    const activity = isJsonObject(value) ? value.groupActivity : null;
    return many(MallProductSkuDto)(isJsonObject(activity) ? activity.groupSkuList : null);
  }),
});
export type MallProductDetailDto = RecordOf<typeof MallProductDetailDto>;

function propertiesIn(value: unknown): Properties {
  if (!isJsonObject(value)) return {};
  const choices = Object.entries(value).map(([name, values]): [string, string[]] => [
    name.trim(),
    Array.isArray(values) ? values.map(trimmed).filter(Boolean) : [],
  ]);
  return Object.fromEntries(choices.filter(([name, values]) => name && values.length > 0));
}
