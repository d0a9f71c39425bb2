import { channel, method } from '../channel';
import { nothing, oneOf } from '../shapes';

/**
 * - `read` answers whether the application is in front ("resumed") or not ("paused").
 * - `changed` tells the same with each change, and "detached" when the application is about to end.
 * - `close` ends the application.
 */
const state = oneOf('resumed', 'paused', 'detached');

export const appLifecycleChannel = channel(
  'morvane/app_lifecycle',
  { read: method<void, ReturnType<typeof state>>(state), close: method<void, void>(nothing) },
  { changed: state },
);
