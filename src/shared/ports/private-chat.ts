/** Answered by `features/private-chat/connections.ts`. */
import { AsyncValue } from '@/core/state/async-value';
import type { PrivateChatSessionProfile } from '../private-chat/private-chat-session-profile';
import { statePort, valuePort } from './port';

/** The service has private chat switched on. */
export const privateChatEnabledProvider = valuePort<boolean>('privateChatEnabledProvider', true);

/** What waits to be read, without the chats that are muted. */
export const privateChatUnreadCountProvider = valuePort<number>('privateChatUnreadCountProvider', 0);

/** What can be done to one chat of the list; each answers whether it came to pass. */
export interface PrivateChatSessionCommands {
  refresh(): Promise<void>;
  clearSessionUnread(channelId: string): Promise<boolean>;
  /** Answers how many there were. */
  clearAllUnread(): Promise<number>;
  /** Until it is opened. */
  markAsUnread(channelId: string): Promise<boolean>;
  /** What was said stays, and a new message brings the chat back. */
  hideSession(channelId: string): Promise<boolean>;
  /** Also what was said, for this user. */
  deleteSession(channelId: string): Promise<boolean>;
}

/** The signed-in user's chats, the one with the newest message first. */
export const privateChatSessionsProvider = statePort<
  AsyncValue<readonly PrivateChatSessionProfile[]>,
  PrivateChatSessionCommands
>('privateChatSessionsProvider', AsyncValue.loading());
