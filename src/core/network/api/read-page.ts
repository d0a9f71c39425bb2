import { isJsonObject } from '../../json/json-object';
import { each, type RecordReader, whole } from '../../json/record';
import { Page } from '../page';

/** A page as most endpoints of money and levels answer it: what it doesn't say of itself is what was asked for. */
export function readPage<T>(
  data: unknown,
  reader: RecordReader<T>,
  asked: { readonly size: number; readonly current: number },
): Page<T> {
  const page = isJsonObject(data) ? data : {};
  return Page.of(each(reader)(page.records), {
    total: whole(page.total),
    size: whole(page.size) || asked.size,
    current: whole(page.current) || asked.current,
  });
}
