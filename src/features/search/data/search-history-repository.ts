/*
 * Keeps two lists in the app's storage: the keywords as a list of strings, the hosts as one JSON
 * text. Reading gives its answer at once and falls back to an empty list when nothing is stored.
 * Every write goes through keep, which turns a failure into a line in the log, so a caller need
 * not catch anything.
 */
import { decodeJson, encodeJson } from '@/core/json/json-codec';
import { asJsonObject } from '@/core/json/json-object';
import { type RecordOf, record, text, trimmed } from '@/core/json/record';
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';

const KEYWORDS = 'search_history_keywords_v1';
const ANCHORS = 'search_browse_anchor_history_v1';

/** A host whose room somebody opened from the search. */
export const SearchBrowseAnchor = record({
  /** Kept as a number, and without whatever stands behind a point. */
  anchorUserId: (value) => trimmed(value).replace(/\..*$/, '') || '0',
  nickname: text,
  avatarUrl: text,
});
export type SearchBrowseAnchor = RecordOf<typeof SearchBrowseAnchor>;

/** What has been searched for on this device, whoever was signed in. Nothing here ever fails. */
export interface SearchHistoryRepository {
  getSearchHistory(): readonly string[];
  saveSearchHistory(keywords: readonly string[]): Promise<void>;
  getBrowseHistory(): readonly SearchBrowseAnchor[];
  saveBrowseHistory(anchors: readonly SearchBrowseAnchor[]): Promise<void>;
}

/**
 * A write can fail by answering false or by throwing. Both end in the log, and the promise
 * resolves either way.
 */
async function keep(what: string, write: () => Promise<boolean>): Promise<void> {
  try {
    if (!(await write())) Log.e(`保存${what}失败`);
  } catch (error) {
    Log.e(`保存${what}失败`, error);
  }
}

export const searchHistoryRepositoryProvider = provide(
  'searchHistoryRepositoryProvider',
  (ref): SearchHistoryRepository => {
    const storage = ref.handle(storageServiceProvider);
    return {
      getSearchHistory: () => storage.getStringList(KEYWORDS) ?? [],
      saveSearchHistory: (keywords) => keep('搜索历史', () => storage.setStringList(KEYWORDS, keywords)),
      getBrowseHistory() {
        const stored = storage.getString(ANCHORS);
        if (!stored) return [];
        try {
          const anchors = decodeJson(stored);
          if (!Array.isArray(anchors)) throw new TypeError('Expected an array');
          // Whatever is thrown for one host ends the whole map, so the answer is then an empty
          // list and not the readable rest.
          return anchors.map((anchor) => SearchBrowseAnchor.fromJson(asJsonObject(anchor)));
        } catch (error) {
          Log.e('读取浏览历史失败', error);
          return [];
        }
      },
      // The encoding happens inside the callback, so that keep catches its errors too.
      saveBrowseHistory: (anchors) =>
        keep('浏览历史', () => storage.setString(ANCHORS, encodeJson(anchors, ['anchorUserId']))),
    };
  },
  { keep: 'app' },
);
