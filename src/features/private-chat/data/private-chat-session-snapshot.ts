import { decodeJson, encodeJson } from '@/core/json/json-codec';
import { flag, int, intOrNull, many, record, text } from '@/core/json/record';
import { Log } from '@/core/log/log';
import type { StorageService } from '@/core/storage/storage-service';
import type { PrivateChatSession } from '../domain/private-chat-session';

const StoredSession = record({
  channelId: text,
  targetUserId: text,
  nickName: text,
  avatarUrl: text,
  remark: text,
  latestSummary: text,
  latestTime: intOrNull,
  unreadCount: int,
  showSendFailure: flag,
  muted: flag,
  blockedByMe: flag,
  blockedMe: flag,
  accountStatus: intOrNull,
  isMarkedUnread: flag,
  hiddenAt: intOrNull,
});

/** The list as it was when this device last knew it, so that it's there at once and without a network. */
export class PrivateChatSessionSnapshot {
  private readonly key: string;

  /** `uid`: the user's id at the messaging cloud. */
  constructor(
    private readonly storage: StorageService,
    uid: string,
  ) {
    this.key = `private_chat_sessions:v1:${uid}`;
  }

  read(): readonly PrivateChatSession[] {
    const stored = this.storage.getString(this.key);
    if (!stored) return [];
    try {
      return many(StoredSession)(decodeJson(stored));
    } catch {
      return [];
    }
  }

  async write(sessions: readonly PrivateChatSession[]): Promise<void> {
    if (!(await this.storage.setString(this.key, encodeJson(sessions)))) Log.e('写入私聊会话快照失败');
  }
}
