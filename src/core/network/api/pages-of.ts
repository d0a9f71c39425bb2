import { isJsonObject } from '../../json/json-object';
import { each, type RecordReader, whole } from '../../json/record';
import { Page } from '../page';

interface Asked {
  readonly current: number;
  readonly size?: number;
}

/**
 * How a row reads a list that comes page by page, and what an answer without data is: a page of nothing. What a page
 * doesn't say of itself is what was asked for.
 *
 *     getHints: get('/p/hint/list', { query: ({ current }: { current: number }) => ({ current, size: 20 }), ...pagesOf(HintDto) }),
 */
export function pagesOf<T>(reader: RecordReader<T>, usualSize = 20) {
  const read = (data: unknown, { current, size = usualSize }: Asked): Page<T> => {
    const page = isJsonObject(data) ? data : {};
    return Page.of(each(reader)(page.records), {
      total: whole(page.total),
      size: whole(page.size) || size,
      current: whole(page.current) || current,
    });
  };
  return { read, empty: (asked: Asked) => read(null, asked) };
}
