import { decodeJson, encodeJson } from '@/core/json/json-codec';
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { flag, int, record, textOrNull, trimmed } from '@/core/json/record';
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import { deviceFilesProvider } from '@/core/storage/device-files';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { ChatSendStatus, compareNewestFirst } from '@/shared/chat/timeline/timeline-message';
import type { PrivateChatMessageEntity } from '../domain/private-chat-message';

const StoredMessage = record({
  id: trimmed,
  type: trimmed,
  content: textOrNull,
  timestamp: int,
  localImagePath: textOrNull,
  localImageFileName: textOrNull,
  isOverQuota: flag,
});

type OfChannel = readonly PrivateChatMessageEntity[];
type ByChannel = ReadonlyMap<string, OfChannel>;

/**
 * The user's own messages that the messaging cloud doesn't have yet, by their conversation, the newest first. They
 * outlive their chat's page and the run of the app: one that was on its way when the app ended has failed.
 */
class UnsentMessages extends Controller<ByChannel> {
  private key: string | null = null;

  protected build(): ByChannel {
    const account = this.ref.watch(currentUserIdProvider);
    this.key = account && `private_chat_local_failed_v1_${account}`;
    const stored = this.key && this.ref.handle(storageServiceProvider).getString(this.key);
    return stored ? readAll(stored) : new Map();
  }

  add(channelId: string, message: PrivateChatMessageEntity): void {
    this.write(channelId, (messages) => [message, ...messages]);
  }

  /** One that isn't there any more stays away. */
  change(channelId: string, id: string, part: Partial<PrivateChatMessageEntity>): void {
    const message = this.find(channelId, id);
    if (message)
      this.write(channelId, (messages) =>
        messages.map((other) => (other === message ? { ...message, ...part } : other)),
      );
  }

  /** Nothing when it has arrived, when the user has deleted it, and when somebody else has signed in since. */
  find(channelId: string, id: string): PrivateChatMessageEntity | undefined {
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

  private write(channelId: string, change: (messages: OfChannel) => OfChannel): void {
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
    const all = Object.fromEntries([...this.state].map(([id, messages]) => [id, messages.map(toJson)]));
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
}

export const unsentMessagesProvider = provideController(
  'unsentMessagesProvider',
  () => new UnsentMessages(),
  {
    keep: 'account',
  },
);

function readAll(stored: string): ByChannel {
  try {
    const all = decodeJson(stored);
    return new Map(
      Object.entries(isJsonObject(all) ? all : {}).flatMap(([channelId, messages]) => {
        // One that can't be read is left out, and takes no other with it.
        const read = Array.isArray(messages) ? messages.flatMap((message) => fromJson(message) ?? []) : [];
        return read.length > 0 ? [[channelId, read]] : [];
      }),
    );
  } catch (error) {
    Log.e('[UnsentMessages] 读取失败', error);
    return new Map();
  }
}

function fromJson(json: unknown): PrivateChatMessageEntity | null {
  if (!isJsonObject(json)) return null;
  const { type, content, localImagePath, localImageFileName, ...message } = StoredMessage.fromJson(json);
  if (!message.id || content === null || (type !== 'text' && type !== 'image')) return null;
  return {
    ...message,
    type,
    content,
    localImage: localImagePath ? { path: localImagePath, fileName: localImageFileName ?? '' } : null,
    cloudId: null,
    seq: 0,
    isMe: true,
    sendStatus: ChatSendStatus.failed,
  };
}

function toJson({
  id,
  type,
  content,
  timestamp,
  localImage,
  isOverQuota,
}: PrivateChatMessageEntity): JsonObject {
  return {
    id,
    type,
    content,
    timestamp,
    ...(localImage && { localImagePath: localImage.path, localImageFileName: localImage.fileName }),
    ...(isOverQuota && { isOverQuota }),
  };
}
