/*
 * Reads where a user or an anchor stands on the ladder of levels, and the ladders themselves. The
 * records turn JSON into typed values, `rows` pairs each path with its reader, and `apiOf` makes
 * the callable api from that table.
 */
import { asJsonObject } from '../../../json/json-object';
import {
  each,
  type FieldReader,
  type RecordOf,
  record,
  strictInt,
  strictText,
  textOrNull,
} from '../../../json/record';
import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, get } from '../endpoint';

/** One level of the anchors' ladder; the users' has the same. */
export const AnchorLevelDto = record({
  level: strictInt,
  levelName: strictText,
  levelIcon: strictText,
  levelBadge: strictText,
  levelBg: strictText,
  /** The growth at which it begins, and the next one does; at the top there is none. */
  needGrowth: strictInt,
  nextNeedGrowth: strictInt,
});
/**
 * Value and type share one name: the value reads JSON, and the type is derived from it, so a field
 * is declared once.
 */
export type AnchorLevelDto = RecordOf<typeof AnchorLevelDto>;

/**
 * The same reader under a second name, not a copy: a field changed for anchors changes for users
 * too.
 */
export const ScoreLevelDetailDto = AnchorLevelDto;
export type ScoreLevelDetailDto = AnchorLevelDto;

/**
 * Null has to be caught before `asJsonObject`, so that a level given as null stays null instead of
 * being read as an object.
 */
const levelOrNull: FieldReader<AnchorLevelDto | null> = (value) =>
  value === null ? null : AnchorLevelDto.fromJson(asJsonObject(value));

/**
 * Spread into both info records below, so a change here reaches users and anchors alike.
 */
const growth = { currentLevel: strictInt, currentGrowth: strictInt, totalGrowth: strictInt };

export const ScoreLevelInfoDto = record({ ...growth, userLevelDetailDto: levelOrNull });
export type ScoreLevelInfoDto = RecordOf<typeof ScoreLevelInfoDto>;

export const AnchorLevelInfoDto = record({
  ...growth,
  currentLevelId: textOrNull,
  anchorLevelRes: levelOrNull,
});
export type AnchorLevelInfoDto = RecordOf<typeof AnchorLevelInfoDto>;

export const ScoreLevelItemDto = record({
  id: textOrNull,
  level: strictInt,
  levelName: strictText,
  needGrowth: strictInt,
  img: strictText,
});
export type ScoreLevelItemDto = RecordOf<typeof ScoreLevelItemDto>;

/**
 * Serves the full and the short list. `empty` is a function, so each call of it makes a new array
 * and no two callers share one.
 */
const anchorLevels = { read: each(AnchorLevelDto), empty: () => [] };

const rows = {
  getScoreLevelInfo: get('/p/score/scoreLevel/info', { read: ScoreLevelInfoDto.fromJson }),
  getAnchorLevelInfo: get('/p/live/anchor/level/info', { read: AnchorLevelInfoDto.fromJson }),
  getScoreLevelList: get('/p/score/scoreLevel/list', { read: each(ScoreLevelItemDto), empty: () => [] }),
  getAnchorLevelList: get('/p/live/anchor/level/list', anchorLevels),
  getAnchorLevelShortList: get('/p/live/anchor/level/shortList', anchorLevels),
};

export type LevelApi = ApiOf<typeof rows>;

export const levelApiProvider = provide('levelApiProvider', (ref): LevelApi => apiOf(ref, rows), {
  keep: 'app',
});
