/** Answered by `features/message/connections.ts`. */
import { valuePort } from './port';

/** What waits to be read in the message centre, over all its categories. */
export const messageCenterUnreadCountProvider = valuePort<number>('messageCenterUnreadCountProvider', 0);
