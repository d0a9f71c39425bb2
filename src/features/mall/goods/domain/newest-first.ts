import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';

const MOST_MILLISECONDS = 999_999_999_999_999;
const DATE = /^(\d{4})[-/.](\d{1,2})[-/.](\d{1,2})/;

/** Reviews by the time of their writing. Those without a readable one come last, as the service had them. */
export function newestFirst<R extends { readonly recTime: string | null }>(reviews: readonly R[]): R[] {
  const times = new Map(reviews.map((review) => [review, timeOf(review.recTime)]));
  return [...reviews].sort((a, b) => (times.get(b) ?? 0) - (times.get(a) ?? 0));
}

function timeOf(written: string | null): number {
  const text = written?.trim() ?? '';
  // Some come in microseconds.
  if (/^\d+$/.test(text) && Number(text) > MOST_MILLISECONDS) return Number(text) / 1000;
  const date = text.replace(DATE, (_, ...parts: string[]) =>
    parts
      .slice(0, 3)
      .map((part) => part.padStart(2, '0'))
      .join('-'),
  );
  return parseBackendDateTime(date)?.getTime() ?? -1;
}
