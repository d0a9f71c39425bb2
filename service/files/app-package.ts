import { createHash } from 'node:crypto';
import { sleep } from '@/core/async/sleep';

const BLOCK = 2 ** 20;
const BLOCKS = Number(process.env.MORVANE_PACKAGE_MB ?? 50);
/** As fast as a good mobile connection, so that there is time to watch a download and to cut it. */
const MS_FOR_A_BLOCK = 40;

/**
 * A new version of the app, as large as one, or as small as MORVANE_PACKAGE_MB says for tests. It is stored nowhere:
 * each block follows from its number, so that the digest tells a byte in a wrong place.
 */
export const appPackage = {
  path: '/downloads/morvane.apk',
  type: 'application/vnd.android.package-archive',
  size: BLOCKS * BLOCK,

  /** The SHA-256 of the whole, in hexadecimal digits. */
  digest(): string {
    const hash = createHash('sha256');
    for (let number = 0; number < BLOCKS; number++) hash.update(blockOf(number));
    return hash.digest('hex');
  },

  async *bytesFrom(start: number): AsyncGenerator<Uint8Array> {
    for (let at = start; at < this.size; at += BLOCK - (at % BLOCK)) {
      await sleep(MS_FOR_A_BLOCK);
      yield blockOf(Math.floor(at / BLOCK)).subarray(at % BLOCK);
    }
  },
};

function blockOf(number: number): Uint8Array {
  const words = new Uint32Array(BLOCK / 4);
  for (let at = 0; at < words.length; at++) words[at] = Math.imul(at + number * words.length, 0x9e3779b1);
  return new Uint8Array(words.buffer);
}
