/** Where a viewer stands in a drama, and what follows from it. All times are in milliseconds. */
import { isJsonObject } from '@/core/json/json-object';
import { filled, flag, int, intOrNull, type RecordOf, record, text } from '@/core/json/record';

const DramaEpisodePlaybackRecord = record({
  episodeId: text,
  episodeNumber: int,
  positionMs: int,
  durationMs: int,
  isCompleted: flag,
  updatedAtMs: int,
});
export type DramaEpisodePlaybackRecord = RecordOf<typeof DramaEpisodePlaybackRecord>;

export const DramaPlaybackHistory = record({
  lastEpisodeId: filled,
  lastEpisodeNumber: intOrNull,
  lastPositionMs: int,
  updatedAtMs: int,
  /** By episode. */
  episodeRecords: (value): Readonly<Record<string, DramaEpisodePlaybackRecord>> =>
    Object.fromEntries(
      Object.entries(isJsonObject(value) ? value : {}).flatMap(([id, entry]) =>
        isJsonObject(entry) ? [[id, DramaEpisodePlaybackRecord.fromJson(entry)]] : [],
      ),
    ),
});
export type DramaPlaybackHistory = RecordOf<typeof DramaPlaybackHistory>;

const LEAST_MS = 5000;
const END_MS = 30_000;
const END_PART = 0.9;
/** So little before its end an episode starts over. */
const OVER_MS = 5000;

/** What remains are the names of those who made it. */
export const isWatchedToEnd = (position: number, duration: number): boolean =>
  position > 0 && duration > 0 && (duration - position <= END_MS || position / duration >= END_PART);

/** Who has only looked in didn't begin. */
export const isWorthKeeping = (position: number, duration: number): boolean =>
  position >= LEAST_MS || isWatchedToEnd(position, duration);

export const completedEpisodeIds = ({ episodeRecords }: DramaPlaybackHistory): ReadonlySet<string> =>
  new Set(
    Object.values(episodeRecords).flatMap(({ episodeId, isCompleted }) => (isCompleted ? episodeId : [])),
  );

/** Where an episode goes on. */
export function resumePositionOf({ episodeRecords }: DramaPlaybackHistory, episodeId: string): number {
  const known = episodeRecords[episodeId];
  if (!known || known.positionMs <= 0) return 0;
  const isOver = known.durationMs > 0 && known.durationMs - known.positionMs <= OVER_MS;
  return isOver ? 0 : known.positionMs;
}

/** Where a viewer goes on who comes back to the episode that they watched last. */
export function lastPositionOf(history: DramaPlaybackHistory, episodeId: string): number {
  if (history.lastEpisodeId !== episodeId || history.lastPositionMs <= 0) return 0;
  return episodeId in history.episodeRecords ? resumePositionOf(history, episodeId) : history.lastPositionMs;
}
