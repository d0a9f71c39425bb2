import { type Cancel, clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import type { SecureStore } from '@/core/storage/secure-store';
import type { ImSdkMessage } from '../channels/im-sdk';

const MOST = 50;
const WRITE_MS = 500;

/**
 * The newest messages of each conversation, for the user who signed in last. They outlast the page, so that a chat can be
 * read after a start without a network.
 */
export class KeptTalks {
  private owner = '';
  /** By the other's id, the newest first and none missing between them. */
  private talks = new Map<string, readonly ImSdkMessage[]>();
  private opening: Promise<void> | null = null;
  private cancelWrite: Cancel = () => {};

  constructor(private readonly store: SecureStore) {}

  /** Of another user nothing stays. */
  async open(owner: string): Promise<void> {
    await this.openLast();
    if (owner === this.owner) return;
    this.owner = owner;
    this.talks = new Map();
  }

  /** For whoever can't sign in yet, since there is no network: they are who they were. */
  openLast(): Promise<void> {
    this.opening ??= this.read().then((kept) => {
      this.owner = kept?.owner ?? '';
      this.talks = new Map(kept?.talks);
    });
    return this.opening;
  }

  /** The user has signed out. */
  clear(): void {
    this.owner = '';
    this.talks = new Map();
    this.writeSoon();
  }

  of(userId: string): readonly ImSdkMessage[] {
    return this.talks.get(userId) ?? [];
  }

  keep(userId: string, messages: readonly ImSdkMessage[]): void {
    this.talks.set(userId, messages.slice(0, MOST));
    this.writeSoon();
  }

  remove(ids: readonly string[]): void {
    for (const [userId, messages] of this.talks)
      if (messages.some(({ id }) => ids.includes(id)))
        this.keep(
          userId,
          messages.filter(({ id }) => !ids.includes(id)),
        );
  }

  forget(userId: string): void {
    if (this.talks.delete(userId)) this.writeSoon();
  }

  private async read(): Promise<{ owner: string; talks: [string, ImSdkMessage[]][] } | null> {
    try {
      return JSON.parse((await this.store.read(KEY)) ?? 'null');
    } catch (error) {
      Log.w('[KeptTalks] 读取失败', error);
      return null;
    }
  }

  private writeSoon(): void {
    this.cancelWrite();
    this.cancelWrite = clock.after(WRITE_MS, () => {
      const kept = JSON.stringify({ owner: this.owner, talks: [...this.talks] });
      this.store.write(KEY, kept).catch((error) => Log.w('[KeptTalks] 写入失败', error));
    });
  }
}

const KEY = 'talks';
