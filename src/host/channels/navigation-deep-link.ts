import { channel, method } from '../channel';
import { orNull, text } from '../shapes';

/**
 * Links that open the application from outside: those with its own scheme, and https links on the hosts of its shared
 * pages, which the host has verified.
 *
 * - `getInitialLink` answers the link that started the application, null when it was started without one.
 * - `onLink` tells each later one.
 */
export const navigationDeepLinkChannel = channel(
  'morvane/navigation_deep_link',
  { getInitialLink: method<void, string | null>(orNull(text)) },
  { onLink: text },
);
