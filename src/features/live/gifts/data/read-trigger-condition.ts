import { decodeJson } from '@/core/json/json-codec';
import { isJsonObject } from '@/core/json/json-object';
import { from, intOr, record } from '@/core/json/record';

const Range = record({
  minQuantity: from(['minTriggerCount', 'min', 'countMin'], intOr(1)),
  maxQuantity: from(['maxTriggerCount', 'max', 'countMax'], intOr(0)),
});

export interface GiftTriggerCondition {
  readonly minQuantity: number;
  /** 0 for no upper bound. */
  readonly maxQuantity: number;
}

/** For how many of a gift an effect is meant: an object, or a text such as `10-99`. From one on when it says nothing. */
export function readTriggerCondition(text: string): GiftTriggerCondition {
  try {
    const json = decodeJson(text);
    return Range.fromJson(isJsonObject(json) ? json : {});
  } catch {
    const [, min, max] = /(\d+)\s*-\s*(\d+)/.exec(text) ?? /(\d+)/.exec(text) ?? [];
    return { minQuantity: Number(min ?? 1), maxQuantity: Number(max ?? 0) };
  }
}
