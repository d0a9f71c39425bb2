import { channel, method } from '../channel';
import { mapOf, nothing, orNull, record, text } from '../shapes';

/**
 * A map from texts to texts that outlives the application's runs.
 *
 * - `readAll` answers all of it as one object. It is the first call of a start and holds up the first screen.
 * - `write` answers when the value is kept, `remove` when the key is gone. Either reports an error when it can't, and
 *   then leaves what was there. Calls for one key are done in the order in which they came.
 * - `changed` tells of a change that didn't come from this page; the value is null when the key is gone.
 */
export const preferencesChannel = channel(
  'morvane/preferences',
  {
    readAll: method<void, Record<string, string>>(mapOf(text)),
    write: method<{ key: string; value: string }, void>(nothing),
    remove: method<{ key: string }, void>(nothing),
  },
  { changed: record<{ key: string; value: string | null }>({ key: text, value: orNull(text) }) },
);
