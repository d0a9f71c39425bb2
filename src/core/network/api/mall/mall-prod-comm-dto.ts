import { isJsonObject } from '../../../json/json-object';
import {
  commaList,
  flag,
  int,
  intOr,
  intOrNull,
  type RecordOf,
  record,
  text,
  textOrNull,
  trimmed,
} from '../../../json/record';
import { Page } from '../../page';

/** A buyer's review of a product, with the shop's reply if there is one. */
export const MallProdCommRecordDto = record({
  prodCommId: textOrNull,
  score: intOr(5),
  nickName: text,
  isAnonymous: int,
  isWriteOff: flag,
  /** The buyer's avatar. */
  pic: text,
  content: text,
  pics: (value): readonly string[] =>
    Array.isArray(value) ? value.map(text) : typeof value === 'string' ? commaList(value) : [],
  replySts: intOrNull,
  evaluate: intOrNull,
  userId: textOrNull,
  stationId: textOrNull,
  skuName: textOrNull,
  recTime: textOrNull,
  replyContent: textOrNull,
  replyTime: textOrNull,
});
export type MallProdCommRecordDto = RecordOf<typeof MallProdCommRecordDto>;

export const parseMallProdCommPage = (value: unknown): Page<MallProdCommRecordDto> =>
  Page.fromJson(isJsonObject(value) ? value : {}, MallProdCommRecordDto.fromJson);

/** How many reviews of each kind a product has, and the first page of them. */
export const MallProdCommDataDto = record({
  number: int,
  /** From 0 to 100, also where it comes as 98.5%. */
  positiveRating: (value) => {
    const percent =
      typeof value === 'number' ? Math.trunc(value) : Number(/\d+/.exec(trimmed(value))?.[0] ?? 0);
    return Math.min(Math.max(percent, 0), 100);
  },
  praiseNumber: int,
  secondaryNumber: int,
  negativeNumber: int,
  picNumber: int,
  prodCommDtoPage: parseMallProdCommPage,
});
export type MallProdCommDataDto = RecordOf<typeof MallProdCommDataDto>;
