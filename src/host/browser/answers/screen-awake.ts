/*
 * Keeps the screen lit with the browser's wake lock, and asks for it again when the page comes
 * back into view while it is still wanted.
 */
import { screenAwakeChannel } from '../../channels/screen-awake';
import { answering } from '../stand-in';

export const standIn = answering(screenAwakeChannel, () => {
  let isWanted = false;
  let lock: WakeLockSentinel | null = null;

  const settle = async () => {
    // Also reached without a lock, when nothing was ever asked for; then there is nothing to
    // release.
    if (!isWanted) await lock?.release();
    else if (!document.hidden && (!lock || lock.released)) lock = await navigator.wakeLock.request('screen');
  };
  // A browser takes the lock away with the page.
  document.addEventListener('visibilitychange', () => settle().catch(() => {}));

  return {
    async setAwake({ isAwake }) {
      isWanted = isAwake;
      await settle();
    },
  };
});
