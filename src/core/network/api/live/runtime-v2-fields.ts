/** Fields of the record runtime, which come in their own type or not at all. */
import type { FieldReader } from '../../../json/record';

const refuse = (key: string): never => {
  throw new TypeError(`Runtime v2 字段 ${key} 缺失或类型错误`);
};

export const textOrNull = (value: unknown) => (typeof value === 'string' && value.trim() ? value : null);
export const text: FieldReader<string> = (value, _, key) => textOrNull(value) ?? refuse(key);
export const int: FieldReader<number> = (value, _, key) =>
  typeof value === 'number' ? Math.trunc(value) : refuse(key);
export const flag: FieldReader<boolean> = (value, _, key) =>
  typeof value === 'boolean' ? value : refuse(key);

function word<Word extends string>(name: string, words: readonly Word[]): FieldReader<Word> {
  return (value, json, key) => {
    const sent = text(value, json, key);
    const known = words.find((word) => word === sent);
    if (!known) throw new TypeError(`${name}：${sent}`);
    return known;
  };
}

export const recordState = word('未知直播状态', ['PREPARING', 'LIVE', 'PAUSED', 'INTERRUPTED', 'ENDED']);
export const sourceMode = word('未知直播来源', ['MOBILE_SDK', 'OBS']);
export const controlStatus = word('未知控制状态', ['NONE', 'ACTIVE', 'PENDING']);
export type LiveRecordStateV2 = ReturnType<typeof recordState>;
export type LiveRecordSourceModeV2 = ReturnType<typeof sourceMode>;
export type LiveControlStatusV2 = ReturnType<typeof controlStatus>;
