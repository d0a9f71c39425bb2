import { channel, method } from '../channel';
import { nothing } from '../shapes';
import type { VodFile } from './vod-player';

/**
 * What holds for all players of films. `startPreload` answers when the download of a film's beginning has begun; a player
 * that comes to it later has that much at once.
 */
export const vodSdkChannel = channel('vod_sdk', {
  setLogLevel: method<{ level: number }, void>(nothing),
  /** In MB. */
  setGlobalMaxCacheSize: method<{ size: number }, void>(nothing),
  /** A folder of the application's own. */
  setGlobalCacheFolderPath: method<{ postfixPath: string }, void>(nothing),
  startPreload: method<VodFile & { sizeMB: number; preferredResolution: number }, void>(nothing),
});
