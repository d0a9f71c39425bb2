import { deferred } from '@/core/async/deferred';
import { fetchSurely } from '@/core/async/fetch-surely';

const seen = deferred<void>();

/** Lets all the code come that has waited for the first page. */
export const firstPageIsSeen = () => seen.resolve();

/** Fetches code that the first page does without, so that it never stands in that page's way. */
export async function fetchAfterFirstPage<T>(load: () => Promise<T>): Promise<T> {
  await seen.promise;
  return fetchSurely(load);
}

/** All that every later page needs, in one go. */
export const fetchRestOfApp = () =>
  fetchAfterFirstPage(async () => (await import('./later-code')).restOfApp());

/** What the features answer to each other. */
export const fetchAllConnections = () =>
  fetchAfterFirstPage(async () => (await import('./later-code')).allConnections());
