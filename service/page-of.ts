import type { JsonObjectReader } from '@/core/json/json-object-reader';

const LARGEST_PAGE = 100;

/** The page of `all` that the query's "current" and "size" ask for, each entry written by `write`. */
export function pageOf<T>(all: readonly T[], query: JsonObjectReader, write: (entry: T) => unknown) {
  const size = Math.min(Math.max(query.intValue('size', 10), 1), LARGEST_PAGE);
  const current = Math.max(query.intValue('current', 1), 1);
  return {
    records: all.slice((current - 1) * size, current * size).map(write),
    total: all.length,
    size,
    current,
    pages: Math.ceil(all.length / size),
    optimizeCountSql: true,
    searchCount: true,
    optimizeJoinOfCountSql: true,
  };
}
