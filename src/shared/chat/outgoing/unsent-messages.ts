import { SingleFlight } from '@/core/async/single-flight';
import { decodeJson, encodeJson } from '@/core/json/json-codec';
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { int, record, textOrNull, trimmed } from '@/core/json/record';
import { Log } from '@/core/log/log';
import { Controller } from '@/core/state/provider';
import { deviceFilesProvider } from '@/core/storage/device-files';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { ChatSendStatus, compareNewestFirst } from '../timeline/timeline-message';
import type { OutgoingChange, OutgoingContent, OutgoingMessage } from './outgoing-content';

const StoredMessage = record({
  id: trimmed,
  type: trimmed,
  content: textOrNull,
  timestamp: int,
  localImagePath: textOrNull,
  localImageFileName: textOrNull,
});

export interface UnsentMessagesSettings<C extends OutgoingContent> {
  /** Under which the device keeps them, followed by the account. */
  readonly storedAs: string;
  /** What a stored message says, from the fields that all have and its own ones; null for one that can't be read. */
  readonly read: (content: OutgoingContent, json: JsonObject) => C | null;
  /** The fields of its own. */
  readonly write?: (message: OutgoingMessage<C>) => JsonObject;
}

/** The pictures that the device keeps for messages which are stored like this; none for any other text. */
export function picturesOfUnsent(stored: unknown): readonly string[] {
  if (typeof stored !== 'string' || !stored.startsWith('{')) return [];
  const pictures = /"localImagePath":("(?:[^"\\]|\\.)*")/g;
  return [...stored.matchAll(pictures)].map(([, path = '""']) => JSON.parse(path));
}

type ByChannel<C extends OutgoingContent> = ReadonlyMap<string, readonly OutgoingMessage<C>[]>;

/**
 * The user's own messages that the messaging cloud doesn't have yet, by their conversation, the newest first. They
 * outlive their chat's page and the run of the app: one that was on its way when the app ended has failed. Its provider
 * is kept for the account.
 */
export class UnsentMessages<C extends OutgoingContent> extends Controller<ByChannel<C>> {
  /** By message. One may still be under way when its chat is left and opened again. */
  readonly deliveries = new SingleFlight();
  private key: string | null = null;

  constructor(private readonly settings: UnsentMessagesSettings<C>) {
    super();
  }

  protected build(): ByChannel<C> {
    const account = this.ref.watch(currentUserIdProvider);
    this.key = account && `${this.settings.storedAs}_${account}`;
    const stored = this.key && this.ref.handle(storageServiceProvider).getString(this.key);
    return stored ? this.readAll(stored) : new Map();
  }

  add(channelId: string, message: OutgoingMessage<C>): void {
    this.write(channelId, (messages) => [message, ...messages]);
  }

  /** One that isn't there any more stays away. */
  change(channelId: string, id: string, part: OutgoingChange<C>): void {
    const message = this.find(channelId, id);
    if (message)
      this.write(channelId, (messages) =>
        messages.map((other) => (other === message ? { ...message, ...part } : other)),
      );
  }

  /** Nothing when it has arrived, when the user has deleted it, and when somebody else has signed in since. */
  find(channelId: string, id: string): OutgoingMessage<C> | undefined {
    if (!this.ref.isCurrent) return undefined;
    return this.state.get(channelId)?.find((message) => message.id === id);
  }

  /** They have arrived, or the user doesn't want them any more. */
  remove(channelId: string, ids: readonly string[]): void {
    const gone = this.state.get(channelId)?.filter(({ id }) => ids.includes(id)) ?? [];
    if (gone.length === 0) return;
    this.write(channelId, (messages) => messages.filter((message) => !gone.includes(message)));
    for (const { localImage } of gone) if (localImage) void this.dropPicture(localImage.path);
  }

  clear(channelId: string): void {
    const messages = this.state.get(channelId) ?? [];
    this.remove(
      channelId,
      messages.map(({ id }) => id),
    );
  }

  private write(
    channelId: string,
    change: (messages: readonly OutgoingMessage<C>[]) => readonly OutgoingMessage<C>[],
  ): void {
    // Another account has signed in while a message was on its way; it is found again with its own.
    if (!this.ref.isCurrent) return;
    const next = new Map(this.state);
    const messages = [...change(next.get(channelId) ?? [])].sort(compareNewestFirst);
    if (messages.length > 0) next.set(channelId, messages);
    else next.delete(channelId);
    this.state = next;
    void this.store();
  }

  private async store(): Promise<void> {
    if (!this.key) return;
    const storage = this.ref.handle(storageServiceProvider);
    const all = Object.fromEntries(
      [...this.state].map(([channelId, messages]) => [
        channelId,
        messages.map((message) => ({ ...toJson(message), ...this.settings.write?.(message) })),
      ]),
    );
    const isStored = await (this.state.size > 0
      ? storage.setString(this.key, encodeJson(all))
      : storage.remove(this.key));
    if (!isStored) Log.e('[UnsentMessages] 写入失败');
  }

  private async dropPicture(path: string): Promise<void> {
    await this.ref
      .handle(deviceFilesProvider)
      .delete(path)
      .catch((error) => Log.w(`[UnsentMessages] 图片删除失败 ${path}`, error));
  }

  private readAll(stored: string): ByChannel<C> {
    try {
      const all = decodeJson(stored);
      return new Map(
        Object.entries(isJsonObject(all) ? all : {}).flatMap(([channelId, messages]) => {
          // One that can't be read is left out, and takes no other with it.
          const read = Array.isArray(messages) ? messages.flatMap((json) => this.fromJson(json) ?? []) : [];
          return read.length > 0 ? [[channelId, read]] : [];
        }),
      );
    } catch (error) {
      Log.e('[UnsentMessages] 读取失败', error);
      return new Map();
    }
  }

  private fromJson(json: unknown): OutgoingMessage<C> | null {
    if (!isJsonObject(json)) return null;
    const { id, timestamp, type, content, localImagePath, localImageFileName } = StoredMessage.fromJson(json);
    if (!id || content === null) return null;
    const localImage = localImagePath ? { path: localImagePath, fileName: localImageFileName ?? '' } : null;
    const said = this.settings.read({ type, content, localImage }, json);
    const sendStatus = ChatSendStatus.failed;
    return said && { ...said, id, timestamp, cloudId: null, seq: 0, isMe: true, sendStatus };
  }
}

const toJson = <C extends OutgoingContent>({
  id,
  type,
  content,
  timestamp,
  localImage,
}: OutgoingMessage<C>): JsonObject => ({
  id,
  type,
  content,
  timestamp,
  ...(localImage && { localImagePath: localImage.path, localImageFileName: localImage.fileName }),
});
