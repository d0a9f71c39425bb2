/** What an anchor has set for the own room. It is kept as a text, which may be old, broken or somebody else's. */
import { decodeJson, encodeJson } from '@/core/json/json-codec';
import { isJsonObject } from '@/core/json/json-object';
import {
  type FieldReader,
  type RecordOf,
  type RecordReader,
  record,
  trimmed,
  trimmedFlagOr,
} from '@/core/json/record';
import { Log } from '@/core/log/log';
import {
  type LiveBeautyEffectId,
  liveBeautyEffectGroups,
  liveBeautyEffectIds,
} from '@/shared/media/live/live-beauty-effect-id';

/**
 * Written into each text. `decode` takes this and 1, and gives the defaults for any other.
 */
const VERSION = 2;

/**
 * The argument is what a missing flag is read as, so it's also the default of the setting.
 */
const off = trimmedFlagOr(false);
const on = trimmedFlagOr(true);
/**
 * Makes a reader that gives the listed name equal to the trimmed value, or null. It returns the
 * list's own entry, so the result has the narrow type without a cast.
 */
const nameOf =
  <Name extends string>(names: readonly Name[]) =>
  (value: unknown): Name | null =>
    names.find((name) => name === trimmed(value)) ?? null;
const effectId = nameOf(liveBeautyEffectIds);

/** What is no object is read as an empty one. */
const section =
  <T>({ fromJson }: RecordReader<T>): FieldReader<T> =>
  (value) =>
    fromJson(isJsonObject(value) ? value : {});

/**
 * Bad entries go one by one, not the whole: `{ whiten: 4, smooth: 1.5 }` leaves `{ whiten: 4 }`.
 */
const valuesIn = (value: unknown): Readonly<Partial<Record<LiveBeautyEffectId, number>>> =>
  Object.fromEntries(
    Object.entries(isJsonObject(value) ? value : {}).filter(
      ([id, amount]) => effectId(id) && Number.isInteger(amount),
    ),
  );

/**
 * What is no array gives an empty list. Unknown ids are dropped; order and duplicates stay.
 */
const idsIn = (value: unknown): readonly LiveBeautyEffectId[] =>
  (Array.isArray(value) ? value : []).map(effectId).filter((id) => id !== null);

/**
 * The type, the defaults and the reading all come from here. A new section must also be added to
 * `encode`, which names the sections; a new field within one is written without further work.
 */
const Config = record({
  giftPlayback: section(
    record({ disableEffects: off, disableSound: off, disableBubbles: off, disableMemberEnterEffects: off }),
  ),
  cameraMirror: section(record({ frontEnabled: on, backEnabled: off })),
  beauty: section(
    record({
      enabled: off,
      selectedFilterId: (value): LiveBeautyEffectId => effectId(value) ?? 'filterNone',
      values: valuesIn,
      /** When the anchor last changed any of it; 0 for never. */
      updatedAtMs: (value) => (Number.isInteger(value) ? (value as number) : 0),
      /** Those that the anchor has changed by hand. */
      touchedIds: idsIn,
      selectedGroup: nameOf(liveBeautyEffectGroups),
      selectedEffectId: effectId,
    }),
  ),
});
export type LiveRoomAnchorConfig = RecordOf<typeof Config>;

/**
 * Made by the readers themselves, so it can't differ from what `decode` fills in. `decode` hands
 * out this very object, so nobody may change it in place.
 */
export const defaultAnchorConfig: LiveRoomAnchorConfig = Config.fromJson({});

export const LiveRoomAnchorConfigCodec = {
  encode({ giftPlayback, cameraMirror, beauty }: LiveRoomAnchorConfig): string {
    // These four are written only when they say something; the rest of `beauty` goes out as it is.
    const { updatedAtMs, touchedIds, selectedGroup, selectedEffectId, ...always } = beauty;
    return encodeJson({
      version: VERSION,
      giftPlayback,
      cameraMirror,
      beauty: {
        ...always,
        ...(updatedAtMs > 0 && { updatedAtMs }),
        ...(touchedIds.length > 0 && { touchedIds }),
        ...(selectedGroup && { selectedGroup }),
        ...(selectedEffectId && { selectedEffectId }),
      },
    });
  },

  /** The defaults for whatever can't be read. */
  decode(text: string | null): LiveRoomAnchorConfig {
    // Nothing stored yet is no failure, so no warning is logged.
    if (!text?.trim()) return defaultAnchorConfig;
    try {
      const json = decodeJson(text);
      if (!isJsonObject(json)) return fallBack('config 非 JSON object');
      // The comparison is strict: a missing version, or "2" as a string, falls back too.
      if (json.version !== 1 && json.version !== VERSION) return fallBack('config 版本不受支持');
      // The first version knew nothing of cameras.
      return Config.fromJson(json.version === 1 ? { ...json, cameraMirror: null } : json);
    } catch (error) {
      return fallBack('解析失败', error);
    }
  },
};

function fallBack(reason: string, error?: unknown): LiveRoomAnchorConfig {
  Log.w(`[LiveRoomAnchorConfig] ${reason}，回落默认`, error);
  return defaultAnchorConfig;
}

/**
 * Neither `values` nor `selectedGroup` counts here: amounts alone don't make a preference.
 */
export const hasPersistedBeautyPreferences = ({ beauty }: LiveRoomAnchorConfig): boolean =>
  beauty.updatedAtMs > 0 ||
  beauty.enabled ||
  beauty.selectedFilterId !== 'filterNone' ||
  beauty.selectedEffectId !== null ||
  beauty.touchedIds.length > 0;

/** The service's settings, but with this device's beauty where that is the newer. */
export function mergeBeautyFallback(
  local: LiveRoomAnchorConfig | null,
  remote: LiveRoomAnchorConfig,
): LiveRoomAnchorConfig {
  // Otherwise a device on which nothing was ever set would replace the service's beauty with plain
  // defaults.
  if (!local || !hasPersistedBeautyPreferences(local)) return remote;
  const isOlder =
    hasPersistedBeautyPreferences(remote) && remote.beauty.updatedAtMs > local.beauty.updatedAtMs;
  // Only `beauty` can come from the device; gifts and cameras are the service's either way. Local
  // 7 against remote 7 keeps the local one, against 8 the remote one.
  return isOlder ? remote : { ...remote, beauty: local.beauty };
}
