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

/**
 * The signed-in account as the device keeps it: two tokens among the secrets, the user's record among the preferences.
 *
 * What belongs together changes together, one change after another, whichever page of the device makes it. So a token
 * never stands beside another user's record, and a change that comes late finds a session that isn't its own.
 *
 * Who asks to be signed in or out takes a number first. What was asked for last holds, however late the rest is answered.
 */
export class StoredSession {
  private readonly changes = new DeviceQueue('session');
  private lastNumber = 0;
  /** The newest number that has come true. */
  private heldBy = 0;

  constructor(
    private readonly secrets: SecureStore,
    private readonly preferences: StorageService,
  ) {}

  /** As it stands when all changes that are under way have ended. */
  read(): Promise<KeptSession> {
    return this.changes.add(() => this.readNow());
  }

  async accessToken(): Promise<string | null> {
    return (await this.secrets.read(ACCESS_TOKEN)) || null;
  }

  get user(): User | null {
    return this.preferences.getObject(USER_KEY, UserRecord.fromJson);
  }

  /** This user's access token; undefined when somebody else is signed in. While that changes, the answer waits. */
  async tokenOf(userId: string): Promise<string | null | undefined> {
    const token = await this.accessToken();
    // A change takes the user's record away before it touches the token.
    if (this.user?.id === userId) return token;
    const { accessToken, user } = await this.read();
    return isAnother(user, userId) ? undefined : accessToken;
  }

  takeNumber(): number {
    return ++this.lastNumber;
  }

  /** Another page of the device has changed who is signed in: nothing comes true that was asked for here before. */
  giveWay(): void {
    this.heldBy = this.takeNumber();
  }

  /** Whether nobody has signed in or out since it came true. */
  isHeldBy(number: number): boolean {
    return number === this.heldBy;
  }

  /**
   * Takes the place of whatever session there was; when it can't be stored whole, that one stays. Answers false when
   * something newer holds.
   */
  begin(number: number, tokens: SessionTokens, user: User): Promise<boolean> {
    return this.changes.add(async () => {
      if (number < this.heldBy) return false;
      const before = await this.readNow();
      try {
        await this.write({ ...tokens, user });
      } catch (error) {
        await this.write(before).catch((failure) => Log.e('账号切换本地回滚失败', failure));
        throw error;
      }
      this.heldBy = number;
      return true;
    });
  }

  /** New tokens for the session that `old` belonged to. Answers false when there is another by now, or none. */
  renew(old: string | null, tokens: SessionTokens): Promise<boolean> {
    return this.changes.add(async () => {
      if ((await this.accessToken()) !== old) return false;
      await this.writeTokens(tokens);
      return true;
    });
  }

  /** A newer record of the user. Answers false when that isn't who is signed in by now. */
  update(user: User): Promise<boolean> {
    return this.changes.add(async () => {
      const { accessToken, user: known } = await this.readNow();
      if (!accessToken || isAnother(known, user.id)) return false;
      await this.writeUser(user);
      return true;
    });
  }

  /** Changes what is kept of one user. Late, when somebody else is signed in, it changes nothing. */
  edit(userId: string, change: Partial<User>): Promise<void> {
    return this.changes.add(async () => {
      const { user } = this;
      if (user?.id === userId) await this.writeUser({ ...user, ...change });
    });
  }

  /** Signs out whoever is there by now. `leave` hears first who that is, whatever becomes of the device's records. */
  clear(number: number, leave: (session: KeptSession) => void): Promise<void> {
    return this.changes.add(async () => {
      this.heldBy = number;
      // What can't be read just now goes all the same.
      leave(await this.readNow().catch(() => nobody));
      await this.write(nobody);
    });
  }

  /**
   * The session that is meant is no good any more. Answers false when another has taken its place, which stays. Whoever is
   * signing in still gets in.
   */
  drop(isMeant: (session: KeptSession) => boolean): Promise<boolean> {
    return this.changes.add(async () => {
      if (!isMeant(await this.readNow())) return false;
      await this.write(nobody);
      return true;
    });
  }

  private async readNow(): Promise<KeptSession> {
    return {
      accessToken: await this.accessToken(),
      refreshToken: (await this.secrets.read(REFRESH_TOKEN)) || null,
      user: this.user,
    };
  }

  /** Whatever breaks this off leaves tokens without a user, whose record is then read from the service. */
  private async write({ user, ...tokens }: KeptSession): Promise<void> {
    await this.preferences.remove(USER_KEY);
    await this.writeTokens(tokens);
    if (user) await this.writeUser(user);
  }

  /** The old refresh token goes first: it must never renew the new session. */
  private async writeTokens(tokens: Omit<KeptSession, 'user'>): Promise<void> {
    await this.secrets.delete(REFRESH_TOKEN);
    await this.writeSecret(ACCESS_TOKEN, tokens.accessToken);
    await this.writeSecret(REFRESH_TOKEN, tokens.refreshToken);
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

const nobody: KeptSession = { accessToken: null, refreshToken: null, user: null };

/** Nobody is another than a user of whom nothing could be read yet. */
export function isAnother(known: User | null, userId: string): boolean {
  return known !== null && known.id !== userId && ![known.id, userId].includes(UNKNOWN_ID);
}
