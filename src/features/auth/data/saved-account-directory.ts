import { clock } from '@/core/async/clock';
import { decodeJson, encodeJson } from '@/core/json/json-codec';
import { filled, intOrNull, record, strictText } from '@/core/json/record';
import { Log } from '@/core/log/log';
import type { TokenInfo } from '@/core/network/api/auth/auth-api';
import { DeviceQueue } from '@/core/storage/device-queue';
import type { SecureStore } from '@/core/storage/secure-store';
import { parseIsoDateTime } from '@/core/time/parse-backend-date-time';
import type { User } from '@/shared/account/user';
import type { SavedAccount } from '@/shared/ports/auth';

const KEY = 'saved_account_sessions';

/** An account that has signed in on this device, with what opens it again without a new sign-in. */
export interface SavedAccountSession extends SavedAccount {
  readonly sessionId: string | null;
  /** Null when only a new sign-in opens it. */
  readonly refreshToken: string | null;
  readonly refreshExpiresAt: Date | null;
}

type Renewal = Pick<TokenInfo, 'sessionId' | 'refreshToken' | 'refreshExpiresIn'>;

const needed = <T>(value: T | null, name: string): T => {
  if (value === null) throw new TypeError(`A saved account has no ${name}`);
  return value;
};

const SavedAccountRecord = record({
  userId: (...field) => needed(strictText(...field), 'id'),
  nickName: strictText,
  avatarUrl: strictText,
  userNo: intOrNull,
  lastUsedAt: (value) => needed(parseIsoDateTime(String(value)), 'time'),
  sessionId: filled,
  refreshToken: filled,
  refreshExpiresAt: (value) => parseIsoDateTime(String(value)),
});

/**
 * All accounts that this device can go back to, among its secrets. Changes run one after another, whichever page of the
 * device makes them, and never cost an entry that can be read.
 */
export class SavedAccountDirectory {
  private readonly changes = new DeviceQueue('saved-accounts');

  constructor(private readonly secrets: SecureStore) {}

  /** The last one used first. */
  async all(): Promise<readonly SavedAccountSession[]> {
    return newestFirst(listIn(await this.secrets.read(KEY)).flatMap(readable));
  }

  async find(userId: string): Promise<SavedAccountSession | null> {
    return (await this.all()).find((entry) => entry.userId === userId) ?? null;
  }

  /** The user has just signed in here, with a session of their own. */
  add(user: User, tokens: Renewal): Promise<void> {
    return this.change((entries) => {
      const old = entries.find(({ userId }) => userId === user.id) ?? blank;
      const entry = {
        ...old,
        ...accountOf(user),
        ...renewed(old, tokens),
        lastUsedAt: new Date(clock.now()),
      };
      return [...without(user.id, entries), entry];
    });
  }

  /** The account's session has new tokens; nobody has used it for that. */
  renew(userId: string, tokens: Renewal): Promise<void> {
    return this.change((entries) =>
      entries.map((entry) => (entry.userId === userId ? { ...entry, ...renewed(entry, tokens) } : entry)),
    );
  }

  /** Shows the account as its owner looks now. Answers false when it isn't here. */
  async describe(user: User): Promise<boolean> {
    if (!(await this.find(user.id))) return false;
    await this.change((entries) =>
      entries.map((entry) => (entry.userId === user.id ? { ...entry, ...accountOf(user) } : entry)),
    );
    return true;
  }

  remove(userId: string): Promise<void> {
    return this.change((entries) => without(userId, entries));
  }

  private change(
    edit: (entries: readonly SavedAccountSession[]) => readonly SavedAccountSession[],
  ): Promise<void> {
    return this.changes.add(async () => {
      const entries = newestFirst(edit(await this.all()));
      await this.secrets.write(KEY, encodeJson(entries));
    });
  }
}

const newestFirst = (entries: readonly SavedAccountSession[]) =>
  [...entries].sort((a, b) => b.lastUsedAt.getTime() - a.lastUsedAt.getTime());

const blank = { sessionId: null, refreshToken: null, refreshExpiresAt: null };

const without = (gone: string, entries: readonly SavedAccountSession[]) =>
  entries.filter(({ userId }) => userId !== gone);

const accountOf = (user: User) => ({
  userId: user.id,
  nickName: user.nickName ?? user.username,
  avatarUrl: user.avatarUrl ?? user.pic,
  userNo: user.userNo,
});

/** What an answer leaves out stays as it was. */
function renewed(old: typeof blank | SavedAccountSession, tokens: Renewal) {
  const life = tokens.refreshExpiresIn ?? 0;
  return {
    sessionId: tokens.sessionId ?? old.sessionId,
    refreshToken: tokens.refreshToken ?? old.refreshToken,
    refreshExpiresAt: life > 0 ? new Date(clock.now() + life * 1000) : old.refreshExpiresAt,
  };
}

function listIn(text: string | null): readonly unknown[] {
  if (!text) return [];
  try {
    const list = decodeJson(text);
    return Array.isArray(list) ? list : [];
  } catch {
    // The error would quote what can't be read, which holds tokens.
    Log.w('已保存账号目录格式无效');
    return [];
  }
}

function readable(entry: unknown): SavedAccountSession[] {
  try {
    return [SavedAccountRecord.fromJson(entry)];
  } catch (error) {
    Log.w('已保存账号目录字段无效', error);
    return [];
  }
}
