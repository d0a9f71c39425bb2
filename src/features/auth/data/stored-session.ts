import { Generations } from '@/core/async/generations';
import { Log } from '@/core/log/log';
import { DeviceQueue } from '@/core/storage/device-queue';
import type { SecureStore } from '@/core/storage/secure-store';
import type { StorageService } from '@/core/storage/storage-service';
import type { User } from '@/shared/account/user';
import { UNKNOWN_ID, UserRecord } from './user-record';

const ACCESS_TOKEN = 'auth_token';
const REFRESH_TOKEN = 'refresh_token';
/** Other pages of the device are told when it changes. */
export const USER_KEY = 'user_profile';

export interface SessionTokens {
  readonly accessToken: string;
  readonly refreshToken: string | null;
}

/** For a guest all of it is null. */
export interface KeptSession {
  readonly accessToken: string | null;
  readonly refreshToken: string | null;
  readonly user: User | null;
}

export const nobody: KeptSession = { accessToken: null, refreshToken: null, user: null };

/**
 * Who is signed in, as the device keeps it: two tokens among the secrets, the user's record among the preferences. All pages
 * of the device share it, and what they show is taken from here.
 *
 * Changes are made one after another, whichever page makes them. Each says what becomes of the session that it finds; so one
 * that comes late finds another than it was meant for, and leaves that as it is.
 *
 * Whoever asks to be signed in or out takes back what was asked for before: the last wish counts, however late the others
 * are answered.
 */
export class StoredSession {
  /** Who is signed in. While that changes, it is whoever was there before. */
  user: User | null;
  private readonly changes = new DeviceQueue('session');
  private readonly wishes = new Generations();

  constructor(
    private readonly secrets: SecureStore,
    private readonly preferences: StorageService,
  ) {
    this.user = this.record;
  }

  /** As it stands when all changes that are under way have ended. */
  read(): Promise<KeptSession> {
    return this.changes.add(() => this.look());
  }

  async accessToken(): Promise<string | null> {
    return (await this.secrets.read(ACCESS_TOKEN)) || null;
  }

  /** This user's access token; undefined when somebody else is signed in. While that changes, the answer waits. */
  async tokenOf(userId: string): Promise<string | null | undefined> {
    const token = await this.accessToken();
    // A change takes the user's record away before it touches the token.
    if (this.record?.id === userId) return token;
    const { accessToken, user } = await this.read();
    return isAnother(user, userId) ? undefined : accessToken;
  }

  /**
   * Somebody asks to be signed in. Answers how to tell whether they still want it: until something else is asked for, or
   * another page of the device has signed somebody in or out.
   */
  wish(): () => boolean {
    const wish = this.wishes.next();
    return () => wish.isCurrent;
  }

  /**
   * `next` says what becomes of the session that is there by then: the same, where it was meant for another. It is asked once
   * more when all is stored, since somebody may have signed out meanwhile. Answers whether the session has changed.
   */
  change(next: (now: KeptSession) => KeptSession): Promise<boolean> {
    return this.changes.add(async () => {
      const now = await this.look();
      const then = next(now);
      if (then === now) return false;
      try {
        await this.write(now, then);
      } catch (error) {
        // The tokens before a renewal are spent.
        if (then.user !== now.user)
          await this.write(then, now).catch((failure) => Log.e('账号切换本地回滚失败', failure));
        throw error;
      }
      if (next(now) === now) {
        await this.write(then, now);
        return false;
      }
      this.user = then.user;
      return true;
    });
  }

  /** Signs out whoever is there by now. `leave` hears first who that is, whatever becomes of the device's records. */
  clear(leave: (now: KeptSession) => void): Promise<void> {
    this.wishes.end();
    return this.changes.add(async () => {
      // What can't be read just now goes all the same.
      leave(await this.look().catch(() => nobody));
      this.user = null;
      await this.preferences.remove(USER_KEY);
      await this.writeTokens(nobody);
    });
  }

  private get record(): User | null {
    return this.preferences.getObject(USER_KEY, UserRecord.fromJson);
  }

  private async look(): Promise<KeptSession> {
    const accessToken = await this.accessToken();
    const refreshToken = (await this.secrets.read(REFRESH_TOKEN)) || null;
    const user = accessToken ? this.record : null;
    // Another page has signed somebody in or out.
    if (user?.id !== this.user?.id) this.wishes.end();
    this.user = user;
    return { accessToken, refreshToken, user };
  }

  /** Whatever breaks this off, a token never stands beside another user's record. Without one it is read from the service. */
  private async write(now: KeptSession, then: KeptSession): Promise<void> {
    if (then.user === now.user) return this.writeTokens(then);
    if (then.accessToken !== now.accessToken) {
      await this.preferences.remove(USER_KEY);
      await this.secrets.delete(ACCESS_TOKEN);
      await this.writeTokens(then);
    }
    if (then.user) await this.writeUser(then.user);
  }

  /** The old refresh token goes first: it must never renew the new session. */
  private async writeTokens({ accessToken, refreshToken }: Omit<KeptSession, 'user'>): Promise<void> {
    await this.secrets.delete(REFRESH_TOKEN);
    await this.writeSecret(ACCESS_TOKEN, accessToken);
    await this.writeSecret(REFRESH_TOKEN, refreshToken);
  }

  /** Some devices lose a fresh write, so it is looked at, and made once more. */
  private async writeSecret(key: string, value: string | null): Promise<void> {
    if (value === null) return this.secrets.delete(key);
    await this.secrets.write(key, value);
    if (await this.secrets.read(key)) return;
    Log.e(`[StoredSession] ${key} 写入后读回为空，重试写入`);
    await this.secrets.write(key, value);
  }

  private async writeUser(user: User): Promise<void> {
    if (!(await this.preferences.setObject(USER_KEY, user, UserRecord.toJson)))
      throw new Error('The user could not be stored');
  }
}

/** Nobody is another than a user of whom nothing could be read yet. */
export function isAnother(known: User | null, userId: string): boolean {
  return known !== null && known.id !== userId && ![known.id, userId].includes(UNKNOWN_ID);
}
