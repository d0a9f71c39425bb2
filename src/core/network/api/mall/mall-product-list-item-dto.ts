import { int, intOr, type RecordOf, real, realOrNull, record, text, textOrNull } from '../../../json/record';

/** A product as every list of the shop shows it. Prices are in yuan; a status of 0 means that it isn't on sale. */
export const MallProductListItemDto = record({
  prodId: text,
  pic: text,
  prodName: text,
  brief: textOrNull,
  price: real,
  oriPrice: realOrNull,
  memberPrice: realOrNull,
  soldNum: int,
  status: intOr(1),
});
export type MallProductListItemDto = RecordOf<typeof MallProductListItemDto>;
