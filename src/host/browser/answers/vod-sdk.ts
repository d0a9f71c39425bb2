/*
 * Fetches the beginning of a film before it is played.
 */
import { vodSdkChannel } from '../../channels/vod-sdk';
import { fetchBeginning, findFilm } from '../media/film-files';
import { answering } from '../stand-in';

const BYTES_PER_MB = 2 ** 20;

export const standIn = answering(vodSdkChannel, () => ({
  /** What a browser logs and keeps is its own affair. */
  setLogLevel() {},
  setGlobalMaxCacheSize() {},
  setGlobalCacheFolderPath() {},
  async startPreload({ sizeMB, preferredResolution, ...file }) {
    const address = await findFilm(file);
    // The call ends once the address is found; the fetching goes on alone and its failure is
    // ignored. A `sizeMB` of 2 asks for 2097152 bytes.
    void fetchBeginning(address, sizeMB * BYTES_PER_MB, preferredResolution).catch(() => {});
  },
}));
