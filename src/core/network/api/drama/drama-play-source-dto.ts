/*
 * Turns the answer about one episode into what a player needs, subtitles included. Most fields are
 * read one by one, but `subtitles` looks at the whole object, since a subtitle may stand in a list
 * or beside the other fields. Both kinds go through `subtitleOf`, which settles address, format
 * and name, or gives null for one that can't be used. `subtitlesIn` then joins them without
 * repeating an address.
 */
import type { JsonObject } from '../../../json/json-object';
import { jsonAsMapList } from '../../../json/json-readers';
import { flag, int, intOrNull, type RecordOf, record, text, trimmed } from '../../../json/record';

export type DramaSubtitleMimeType = 'text/vtt' | 'text/x-subrip';

export interface DramaSubtitleDto {
  readonly url: string;
  readonly name: string;
  readonly languageCode: string | null;
  readonly mimeType: DramaSubtitleMimeType;
  readonly isDefault: boolean;
}

/** How to play one episode. Only a player that knows the file's host can, and only with its signature. */
export const DramaPlaySourceDto = record({
  videoFileId: text,
  videoId: text,
  title: text,
  coverUrl: text,
  episode: int,
  lockType: int,
  /** Whether this user may watch it. */
  isWatch: flag,
  appId: intOrNull,
  fileId: textOrNone,
  psign: textOrNone,
  encryptType: textOrNone,
  subtitles: (_, json) => subtitlesIn(json),
});
export type DramaPlaySourceDto = RecordOf<typeof DramaPlaySourceDto>;

/**
 * An empty text becomes null, so callers have one case for a missing value.
 */
function textOrNone(value: unknown): string | null {
  return text(value) || null;
}

/**
 * Skips null and undefined only: an empty text under an earlier key still wins over a filled one
 * under a later key.
 */
const firstOf = (json: JsonObject, ...keys: readonly string[]): unknown =>
  keys.map((key) => json[key]).find((value) => value != null);

/** Those in the list, and the one that may stand in the source itself; that one is the default. */
function subtitlesIn(source: JsonObject): readonly DramaSubtitleDto[] {
  const listed = jsonAsMapList(source.subtitles).map((subtitle) =>
    subtitleOf({
      url: firstOf(subtitle, 'url', 'subtitleUrl', 'fileUrl'),
      name: firstOf(subtitle, 'name', 'title', 'label'),
      language: firstOf(subtitle, 'languageCode', 'language', 'lang'),
      mime: firstOf(subtitle, 'mimeType', 'mime', 'format'),
      isDefault: flag(firstOf(subtitle, 'isDefault', 'default')),
    }),
  );
  const own = subtitleOf({
    url: firstOf(source, 'subtitleUrl', 'subTitleUrl'),
    name: firstOf(source, 'subtitleName', 'subTitleName'),
    language: firstOf(source, 'subtitleLanguageCode', 'subtitleLanguage'),
    mime: firstOf(source, 'subtitleMimeType', 'subtitleFormat'),
    isDefault: true,
  });
  // With the same address in both places the listed one stays, along with its own `isDefault`,
  // even if that is false.
  const isListed = listed.some((subtitle) => subtitle?.url === own?.url);
  return [...listed, isListed ? null : own].filter((subtitle) => subtitle !== null);
}

function subtitleOf(found: Record<'url' | 'name' | 'language' | 'mime', unknown> & { isDefault: boolean }) {
  const url = text(found.url);
  // The base lets a relative address be parsed, too. Taking the path drops query and fragment,
  // which would hide the file's ending: `/x/zh.VTT?v=1` gives `/x/zh.VTT`.
  const path = URL.canParse(url, 'file:///') ? new URL(url, 'file:///').pathname : '';
  // The stated format goes first; an unknown one falls back to the file's ending. For `zh.VTT`
  // that is `.VTT`, hence `text/vtt`.
  const mimeType = mimeTypeOf(trimmed(found.mime)) ?? mimeTypeOf(/\.[^./]*$/.exec(path)?.[0] ?? '');
  const languageCode = textOrNone(found.language);
  const name = text(found.name) || languageCode || fileNameIn(path);
  // Address, format and name are all required. An `.ass` file with the format `ass` is dropped
  // here, as neither is known.
  if (!url || !mimeType || !name) return null;
  return { url, name, languageCode, mimeType, isDefault: found.isDefault };
}

function mimeTypeOf(name: string): DramaSubtitleMimeType | null {
  const lower = name.toLowerCase();
  if (['text/vtt', 'vtt', '.vtt', 'webvtt'].includes(lower)) return 'text/vtt';
  const isSrt = ['text/x-subrip', 'application/x-subrip', 'srt', '.srt'].includes(lower);
  return isSrt ? 'text/x-subrip' : null;
}

function fileNameIn(path: string): string {
  // Empty parts are passed over, so a slash at the end doesn't hide the name.
  const name = path.split('/').findLast(Boolean) ?? '';
  try {
    return decodeURIComponent(name).trim();
  } catch {
    // A malformed percent sequence makes decoding throw; the name is then used as it came.
    return name;
  }
}
