import { createHmac, randomBytes, randomUUID, timingSafeEqual } from 'node:crypto';
import { createWriteStream, mkdtempSync, rmSync } from 'node:fs';
import { rename, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { extname, join } from 'node:path';
import { Readable, Transform } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { ReadableStream } from 'node:stream/web';
import { clock } from '@/core/async/clock';

export interface StoredFile {
  type: string;
  size: number;
}

/** How an upload ended, as the storage tells it by its HTTP status. */
type UploadOutcome = 'stored' | 'refused' | 'too large';

const LIFE_OF_AN_OFFER = 10 * 60_000;
const LARGEST_FILE = 200 * 2 ** 20;

/**
 * What people upload. Whoever has a signed address may put one file there until it expires, and needs nothing else; so
 * the app's token never comes here. Names on the disk are the storage's own, never a caller's. The files belong to
 * this run's world and go with it.
 */
export class FileStorage {
  private readonly secret = randomBytes(32);
  private readonly stored = new Map<string, StoredFile>();
  readonly folder = mkdtempSync(join(tmpdir(), 'morvane-files-'));

  /** A place for a file of that name: the path it will have, and the address at `origin` that takes it. */
  offer(origin: string, fileName: string, largest = LARGEST_FILE): { path: string; uploadUrl: string } {
    const ending = /^\.[a-z0-9]{1,8}$/i.test(extname(fileName)) ? extname(fileName).toLowerCase() : '';
    const name = `${randomUUID()}${ending}`;
    const terms = { expires: String(clock.now() + LIFE_OF_AN_OFFER), largest: String(largest) };
    const query = new URLSearchParams({ ...terms, signature: this.sign(name, terms.expires, terms.largest) });
    return { path: `/storage/${name}`, uploadUrl: `${origin}/storage/${name}?${query}` };
  }

  async take(
    name: string,
    { expires = '', largest = '', signature = '' }: Record<string, string>,
    type: string,
    body: ReadableStream | null,
  ): Promise<UploadOutcome> {
    if (!same(signature, this.sign(name, expires, largest)) || Number(expires) < clock.now())
      return 'refused';
    const part = join(this.folder, `${randomUUID()}.part`);
    let size = 0;
    const measured = new Transform({
      transform(chunk: Buffer, _, done) {
        size += chunk.length;
        done(size > Number(largest) ? new TooLarge() : null, chunk);
      },
    });
    try {
      await pipeline(body ? Readable.fromWeb(body) : Readable.from([]), measured, createWriteStream(part));
    } catch (error) {
      await rm(part, { force: true });
      if (error instanceof TooLarge) return 'too large';
      throw error;
    }
    await rename(part, join(this.folder, name));
    this.stored.set(name, { type, size });
    return 'stored';
  }

  /** By the path that `offer` gave. */
  find(path: string): StoredFile | null {
    return this.stored.get(path.replace('/storage/', '')) ?? null;
  }

  clear(): void {
    for (const name of this.stored.keys()) rmSync(join(this.folder, name), { force: true });
    this.stored.clear();
  }

  close(): void {
    rmSync(this.folder, { recursive: true, force: true });
  }

  private sign(...terms: string[]): string {
    return createHmac('sha256', this.secret).update(terms.join('\n')).digest('hex');
  }
}

class TooLarge extends Error {}

function same(a: string, b: string): boolean {
  const [first, second] = [Buffer.from(a), Buffer.from(b)];
  return first.length === second.length && timingSafeEqual(first, second);
}
