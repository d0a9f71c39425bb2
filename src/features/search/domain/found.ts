/*
 * Turns one item of the search service into something a card can show, or into null. foundOf
 * chooses by dataType and sends users a way of their own; the other kinds share an id and a
 * picture. Much of the detail lies in the loose ext object, where the same thing may stand under
 * several keys, so small readers try the keys in order and the caller supplies what to use when
 * none fits. hasFurtherPage stands apart and only reads the numbers of a page.
 */
import type { JsonObject } from '@/core/json/json-object';
import { jsonParseString } from '@/core/json/json-readers';
import type { SearchFusionItemDto, SearchFusionPageDto } from '@/core/network/api/search/search-fusion-api';
import { seededPicture } from './seeded-picture';

export interface SearchMatchedUser {
  readonly kind: 'user';
  readonly userId: string;
  readonly nickname: string;
  readonly avatarUrl: string;
}

interface Pictured {
  readonly id: string;
  readonly imageUrl: string;
}

export type SearchMixedResult = Pictured &
  (
    | {
        readonly kind: 'room';
        readonly anchorAvatarUrl: string;
        readonly anchorName: string;
        readonly hotCount: number;
      }
    | {
        readonly kind: 'drama';
        /** Null when nobody says which one is the first. */
        readonly firstEpisodeId: string | null;
        readonly title: string;
        readonly episodeCount: number;
        readonly isCompleted: boolean;
      }
    | {
        readonly kind: 'product';
        readonly title: string;
        readonly price: number;
        readonly salesCount: number;
      }
  );

export type Found = SearchMatchedUser | SearchMixedResult;

const PRODUCT = 1;
const DRAMA = 2;
const ROOM = 3;
const USER = 4;

/** Null for what can't be shown. */
export function foundOf(item: SearchFusionItemDto): Found | null {
  // Asked before the id is checked, because a user may have its id only in ext.
  if (item.dataType === USER) return userOf(item);
  if (!item.id) return null;
  const { id, title, ext } = item;
  // The type is part of the seed, so product 7 and drama 7 start from different seeds, while the
  // same item gets the same picture each time.
  const pictured = { id, imageUrl: item.cover || seededPicture(`${item.dataType}-${id}`) };
  switch (item.dataType) {
    case PRODUCT:
      return {
        ...pictured,
        kind: 'product',
        title,
        price: item.price,
        salesCount: numberIn(ext, ['soldNum', 'soldCount', 'sales', 'saleNum']) ?? item.hot,
      };
    case DRAMA:
      return {
        ...pictured,
        kind: 'drama',
        title,
        firstEpisodeId: textIn(ext, ['firstEpisodeId', 'episodeId', 'firstVideoId']) || null,
        episodeCount: numberIn(ext, ['episode', 'episodeCount', 'totalEpisode']) ?? item.stock,
        isCompleted: isSaid(ext, ['isCompleted', 'completed', 'isFinish', 'finish']),
      };
    case ROOM:
      return {
        ...pictured,
        kind: 'room',
        anchorAvatarUrl: textIn(ext, ['anchorAvatar', 'avatar', 'avatarUrl', 'pic']),
        anchorName: item.ownerName || title,
        hotCount: item.hot,
      };
    default:
      return null;
  }
}

function userOf({ id, title, desc, cover, ownerName, ext }: SearchFusionItemDto): SearchMatchedUser | null {
  const userId = id || textIn(ext, ['userId', 'ownerId']);
  if (!userId) return null;
  const name = textIn(ext, ['nickName', 'nickname', 'name', 'userName', 'username']);
  return {
    kind: 'user',
    userId,
    nickname: name || ownerName || title || desc || userId,
    avatarUrl: textIn(ext, ['avatarUrl', 'avatar', 'userAvatar', 'pic']) || cover,
  };
}

/** By what the service says of its pages, or else by whether this one was full. */
export function hasFurtherPage({ pages, total, current, size, records }: SearchFusionPageDto): boolean {
  if (pages >= 1) return current < pages;
  // With 45 in total and 20 to a page, page 2 goes on (40 < 45) and page 3 doesn't (60).
  if (total >= 1) return current * size < total;
  return size >= 1 && records.length >= size;
}

const textIn = (ext: JsonObject, keys: readonly string[]): string =>
  keys.map((key) => jsonParseString(ext[key]).trim()).find(Boolean) ?? '';

/**
 * The first key with a finite number wins, cut towards zero: '12.8' gives 12. Null, unlike 0,
 * tells the caller to take its own fallback.
 */
function numberIn(ext: JsonObject, keys: readonly string[]): number | null {
  for (const key of keys) {
    const value = ext[key];
    // A blank string stays a string and is passed over; Number('') would make it a real 0 and hide
    // the later keys.
    const number = typeof value === 'string' && value.trim() ? Number(value) : value;
    if (typeof number === 'number' && Number.isFinite(number)) return Math.trunc(number);
  }
  return null;
}

const words: Readonly<Record<string, boolean>> = {
  true: true,
  '1': true,
  yes: true,
  false: false,
  '0': false,
  no: false,
};

/** The first key that says yes or no decides. */
function isSaid(ext: JsonObject, keys: readonly string[]): boolean {
  for (const key of keys) {
    const value = ext[key];
    if (typeof value === 'boolean') return value;
    // Any number decides, not just 0 and 1: a 2 is a no, and the later keys aren't looked at.
    if (typeof value === 'number') return Math.trunc(value) === 1;
    const word = typeof value === 'string' ? value.trim().toLowerCase() : '';
    // hasOwn looks only at the listed words, so a text like 'constructor' doesn't find something
    // inherited.
    if (Object.hasOwn(words, word)) return words[word] as boolean;
  }
  return false;
}
