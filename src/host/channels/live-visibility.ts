import { channel, method } from '../channel';

/**
 * `resolveVisibilityMode` answers how the application can be seen just now: "foreground", "split", "pip", "floating",
 * "background" or "locked", or nothing when the host doesn't know. "lifecycle" is what the app takes its state for.
 */
export const liveVisibilityChannel = channel('morvane/live_visibility', {
  resolveVisibilityMode: method<{ lifecycle: string }, unknown>((answer: unknown) => answer),
});
