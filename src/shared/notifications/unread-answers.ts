/** What waits to be read, for the badge of the Message tab. The features that know it answer in `app/connections/`. */
import { provide } from '@/core/state/provider';

const kept = { keep: 'app' } as const;

/** In the message centre, over all its categories. */
export const messageCenterUnreadCountProvider = provide<number>(
  'messageCenterUnreadCountProvider',
  () => 0,
  kept,
);

/** In private chats, without those that are muted. */
export const privateChatUnreadCountProvider = provide<number>(
  'privateChatUnreadCountProvider',
  () => 0,
  kept,
);
