import { channel, method } from '../channel';
import { orNull, text } from '../shapes';

/**
 * Links that open the application from outside: those with its own scheme, and https links on the hosts of its shared
 * pages, which the host has verified.
 *
 * - `getInitialLink` answers the link that started the application, or a newer one that came before this call; null when
 *   there is none, and for a page that is loaded anew: the first has followed it already.
 * - `onLink` tells each later one.
 */
export const navigationDeepLinkChannel = channel(
  'morvane/navigation_deep_link',
  { getInitialLink: method<void, string | null>(orNull(text)) },
  { onLink: text },
);
