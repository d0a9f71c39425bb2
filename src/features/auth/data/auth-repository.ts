/**
 * The one gateway between signing in and the service's account API. It asks the service, and keeps on the device what
 * comes of it: the session that is active now, and the directory of accounts that can be gone back to.
 *
 * Each user's session is only ever renewed with that user's own refresh token, and each such token is good for one use:
 * what it brings is stored before anything else happens.
 */
import { inUserWords } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import {
  type AuthApi,
  authApiProvider,
  type LoginCodeSendResult,
  type PendingBinding,
  type TokenInfo,
} from '@/core/network/api/auth/auth-api';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import { DeviceQueue } from '@/core/storage/device-queue';
import { secureStorageServiceProvider } from '@/core/storage/secure-storage-service';
import { storageServiceProvider } from '@/core/storage/storage-service';
import type { User } from '@/shared/account/user';
import type { UserHomePage } from '@/shared/account/user-home-page';
import type { WechatAppAuthCode } from '@/shared/account/wechat-app-auth';
import type {
  AuthRepository,
  NicknameChangePreview,
  NicknameChangeResult,
  ProfileChange,
  SavedAccount,
  SocialAccountBindings,
} from '@/shared/ports/auth';
import type { OneClickLoginToken } from '../domain/one-click-login';
import { SavedAccountDirectory } from './saved-account-directory';
import { isAnother, type KeptSession, nobody, type SessionTokens, StoredSession } from './stored-session';
import { UNKNOWN_ID, UserRecord } from './user-record';

/** A WeChat sign-in ends with a user, or with the id by which a sign-in by phone binds the identity to an account. */
export type WechatAppLoginResult = { readonly user: User } | { readonly tempUid: string };

export class AuthRepositoryImpl implements AuthRepository {
  private readonly renewals = new DeviceQueue('session-renewal');
  /** Counts what users change about themselves, so that a record from before it doesn't undo it. */
  private changes = 0;

  constructor(
    private readonly api: AuthApi,
    private readonly session: StoredSession,
    private readonly directory: SavedAccountDirectory,
    private readonly calls: ServiceCalls,
  ) {}

  // ── signing in ────────────────────────────────────────────────────────────────────────────────────────────────

  sendSmsCode(
    mobile: string,
    captchaVerification: string,
    previewOnly: boolean,
  ): Promise<LoginCodeSendResult | null> {
    return this.api.sendLoginCode({ mobile, captchaVerification, previewOnly });
  }

  smsLogin(mobile: string, code: string, binding: PendingBinding = {}): Promise<User> {
    return this.signIn(pick('短信登录失败', 'SMS login failed'), mobile, () =>
      this.api.smsLogin({ mobile, code, ...binding }),
    );
  }

  passwordLogin(mobile: string, password: string): Promise<User> {
    return this.signIn(pick('密码登录失败', 'Password login failed'), mobile, () =>
      this.api.passwordLogin({ mobile, password }),
    );
  }

  oneClickLogin(carrierToken: OneClickLoginToken, binding: PendingBinding = {}): Promise<User> {
    const { token, platform, carrier, sdkVersion } = carrierToken;
    return this.signIn(pick('一键登录失败', 'One-click login failed'), 'one_click_user', () =>
      this.api.oneClickLogin({ token, platform, carrier, sdkVersion, ...binding }),
    );
  }

  async wechatAppLogin({ code }: WechatAppAuthCode): Promise<WechatAppLoginResult> {
    const failure = pick('微信登录失败', 'WeChat login failed');
    const isWanted = this.session.wish();
    const answer = await this.api.wechatAppLogin({ code });
    if (answer?.tokenInfo)
      return { user: await this.enter(isWanted, answer.tokenInfo, 'wechat_user', failure) };
    const tempUid = answer?.tempUid?.trim();
    if (!tempUid) throw new ApiException(failure);
    return { tempUid };
  }

  private async signIn(
    failure: string,
    username: string,
    ask: () => Promise<TokenInfo | null>,
  ): Promise<User> {
    const isWanted = this.session.wish();
    return this.enter(isWanted, await inUserWords(failure, failure, ask), username, failure);
  }

  /** Nothing is stored before it is known whose it is, so a sign-in that breaks off leaves the device as it was. */
  private async enter(
    isWanted: () => boolean,
    tokens: TokenInfo | null,
    username: string,
    failure: string,
  ): Promise<User> {
    const accessToken = tokens?.accessToken ?? tokens?.tokenValue;
    if (!tokens || !accessToken) throw new ApiException(failure);
    const user = await this.readUser(accessToken).catch((error) => {
      Log.w('登录后用户信息解析失败，使用降级资料', error);
      return UserRecord.standIn(tokens.userId, username);
    });
    if (!tokens.refreshToken) Log.w('登录响应无 refreshToken，清除本地活动 refreshToken');
    await this.begin(isWanted, { ...tokens, accessToken }, user);
    return user;
  }

  /** Whoever is shown as signed in stands in the directory by then. */
  private async begin(isWanted: () => boolean, tokens: TokenInfo & SessionTokens, user: User): Promise<void> {
    const { accessToken, refreshToken } = tokens;
    if (isWanted() && user.id !== UNKNOWN_ID) await noted(this.directory.add(user, tokens));
    const isIn = await this.session.change((now) => (isWanted() ? { accessToken, refreshToken, user } : now));
    if (!isIn) throw accountHasChanged();
  }

  // ── the current user ──────────────────────────────────────────────────────────────────────────────────────────

  async isSignedIn(): Promise<boolean> {
    return (await this.session.accessToken()) !== null;
  }

  tokenOf(userId: string): Promise<string | null | undefined> {
    return this.session.tokenOf(userId);
  }

  /** Who is signed in. */
  get user(): User | null {
    return this.session.user;
  }

  async getCurrentUser({ forceRefresh = false } = {}): Promise<User | null> {
    const { accessToken, user: stored } = await this.session.read();
    if (!accessToken) return null;
    if (stored && !forceRefresh) return stored;
    const { changes } = this;
    try {
      const user = await this.readUser();
      if (changes !== this.changes) return await this.getCurrentUser();
      // Somebody else may have signed in meanwhile, or nobody be signed in any more.
      const isTheirs = await this.session.change((now) =>
        now.accessToken && !isAnother(now.user, user.id) ? { ...now, user } : now,
      );
      if (!isTheirs) return null;
      if (!(await this.directory.describe(user))) await this.adoptSession(user);
      return user;
    } catch (error) {
      Log.w('[AuthRepository] 用户信息读取失败', error);
      return null;
    }
  }

  /** With an access token, of whoever that belongs to. */
  private async readUser(accessToken?: string): Promise<User> {
    const user = await this.api.getUserInfo(accessToken ? { accessToken } : {});
    if (!user) throw new ApiException(pick('用户信息获取失败', 'Failed to load your profile'));
    return UserRecord.of(user);
  }

  /** A sign-in that the directory doesn't know gets a session that can be gone back to. */
  private async adoptSession(user: User): Promise<void> {
    try {
      const { accessToken, user: current } = await this.session.read();
      if (current?.id !== user.id) return;
      const tokens = bothOf(await this.api.adoptDeviceSession());
      if (tokens && (await this.renew(accessToken, tokens))) await this.directory.add(user, tokens);
    } catch (error) {
      Log.w('当前账号设备会话接管失败', error);
    }
  }

  /**
   * Ends when the device has forgotten the account. The service is told first, whatever becomes of the device's own records;
   * nobody waits for it, since it may not be there at all.
   */
  async logout(): Promise<void> {
    const { user } = this.session;
    await this.session.clear(({ accessToken }) => {
      if (accessToken)
        void this.api.logout({ accessToken }).catch((error) => Log.w('服务端登出通知失败', error));
    });
    if (user) await noted(this.directory.remove(user.id));
  }

  /**
   * Ends the session of the token that was refused, or whatever there is. Answers false when that has a new one by now.
   * The account stays in the directory, and can be gone back to.
   */
  clearActiveSessionLocally(refused: string | null): Promise<boolean> {
    return this.session.change((now) => (refused === null || now.accessToken === refused ? nobody : now));
  }

  // ── keeping the session going ─────────────────────────────────────────────────────────────────────────────────

  async resolveActiveRefreshToken(): Promise<string | null> {
    return this.refreshTokenOf(await this.session.read());
  }

  /** The directory knows a token that the device has lost. */
  private async refreshTokenOf({ refreshToken, user }: KeptSession): Promise<string | null> {
    if (refreshToken) return refreshToken;
    const saved = user && (await this.directory.find(user.id));
    if (!saved?.refreshToken) Log.w('活动 refreshToken 缺失，本机账号目录也无可恢复会话');
    return saved?.refreshToken ?? null;
  }

  /** `refused`: the token that the service takes no more. Without one, whatever token there is now. */
  async refreshCurrentDeviceSession(refused: string | null = null): Promise<void> {
    const old = refused ?? (await this.session.accessToken());
    await this.renewals.add(async () => {
      const session = await this.session.read();
      // Another page of this device may have done it meanwhile, and its requests are under way with what it got.
      if (session.accessToken !== old) return;
      const refreshToken = await this.refreshTokenOf(session);
      if (!refreshToken) throw new ApiException(pick('当前账号缺少可刷新会话', 'Please sign in again'));
      const tokens = bothOf(await this.api.refreshDeviceSession(refreshToken));
      if (!tokens)
        throw new ApiException(
          pick('当前账号会话已失效，请重新登录', 'Your session has ended, please sign in again'),
        );
      if (session.user) await noted(this.directory.renew(session.user.id, tokens));
      await this.renew(old, tokens);
    });
  }

  private renew(old: string | null, { accessToken, refreshToken }: FullTokens): Promise<boolean> {
    return this.session.change((now) =>
      now.accessToken === old ? { ...now, accessToken, refreshToken } : now,
    );
  }

  // ── saved accounts ────────────────────────────────────────────────────────────────────────────────────────────

  getSavedAccounts(): Promise<readonly SavedAccount[]> {
    return this.directory.all();
  }

  removeSavedAccount(userId: string): Promise<void> {
    return this.directory.remove(userId);
  }

  /** `isWanted`: for a switch that follows by itself. Any other is somebody's wish. */
  async switchSavedAccount(userId: string, isWanted = this.session.wish()): Promise<void> {
    const { tokens, user } = await this.reopen(userId);
    await this.begin(isWanted, tokens, user);
  }

  /** An account that the service no longer opens leaves the directory; without a network nothing is known. */
  private async reopen(userId: string): Promise<{ tokens: FullTokens; user: User }> {
    const entry = await this.directory.find(userId);
    if (!entry)
      throw new ApiException(
        pick('账号会话不存在，请重新登录', 'This account isn’t signed in any more, please sign in again'),
      );
    if (!entry.refreshToken)
      throw new ApiException(pick('账号需要重新登录', 'Please sign in to this account again'));
    const ended = pick(
      '账号会话已失效，请重新登录',
      'This account’s session has ended, please sign in again',
    );
    try {
      const tokens = await this.renewals.add(async () => {
        const refreshToken = (await this.directory.find(userId))?.refreshToken;
        const answer = refreshToken ? bothOf(await this.api.refreshDeviceSession(refreshToken)) : null;
        if (!answer) throw new ApiException(ended);
        await noted(this.directory.renew(userId, answer));
        return answer;
      });
      const user = await this.readUser(tokens.accessToken);
      if (user.id !== userId)
        throw new ApiException(
          pick('账号会话校验失败，请重新登录', 'This account couldn’t be verified, please sign in again'),
        );
      return { tokens, user };
    } catch (error) {
      if (error instanceof NetworkException) throw error;
      await this.directory.remove(userId);
      throw error instanceof ApiException ? error : new ApiException(ended);
    }
  }

  // ── the account ───────────────────────────────────────────────────────────────────────────────────────────────

  getUserHomePage(userId: string | null): Promise<UserHomePage | null> {
    return this.calls.make(serviceCall('获取用户主页', 'load the profile'), () =>
      this.api.getUserHomePage({ userId }),
    );
  }

  /** What isn't given stays as it is. */
  async updateProfile(wanted: ProfileChange): Promise<void> {
    const given = Object.entries(wanted).filter(([, value]) => value !== undefined);
    if (given.length === 0) return;
    const { sex, ...texts }: ProfileChange = Object.fromEntries(given);
    const owner = this.session.user?.id;
    // The service's word for a woman is 0.
    await this.api.updateUserInfo({
      change: { ...texts, ...(sex !== undefined && { sex: sex === 2 ? 0 : sex }) },
    });
    await this.editStoredUser(owner, {
      ...texts,
      // The service's own name for the picture, which counts first when the record is read again.
      ...(texts.avatarUrl !== undefined && { pic: texts.avatarUrl }),
      ...(sex !== undefined && { gender: sex }),
    });
  }

  /** Its page tells what fails, here and below. */
  getNicknameChangePreview(): Promise<NicknameChangePreview> {
    const empty = pick('昵称改名预览为空', 'Failed to load what a new name costs');
    return this.calls.make({ name: '昵称改名预览', empty }, () => this.api.getNickNameChangePreview());
  }

  async changeNickname(nickName: string, useCard: boolean): Promise<NicknameChangeResult> {
    const owner = this.session.user?.id;
    const empty = pick('昵称改名结果为空', 'The name was not changed');
    const result = await this.calls.make({ name: '昵称改名', empty }, () =>
      this.api.changeNickName({ nickName, useCard }),
    );
    await this.editStoredUser(owner, { nickName: result.nickName });
    return { nickName: result.nickName };
  }

  private async editStoredUser(owner: string | undefined, change: Partial<User>): Promise<void> {
    this.changes++;
    await this.session.change((now) =>
      now.user && now.user.id === owner ? { ...now, user: { ...now.user, ...change } } : now,
    );
  }

  sendUpdatePwdSms(captcha: string, mobile: string): Promise<void> {
    return inUserWords(
      '发送修改密码验证码异常',
      pick('发送验证码失败，请稍后重试', 'Failed to send the code, please try again later'),
      async () => void (await this.api.sendUpdatePwdSms({ mobile, captchaVerification: captcha })),
    );
  }

  checkUpdatePwdSms(mobile: string, code: string): Promise<string> {
    return inUserWords(
      '校验修改密码验证码异常',
      pick('验证码校验失败，请稍后重试', 'Failed to check the code, please try again later'),
      () => this.api.checkUpdatePwdSms({ mobile, code }),
    );
  }

  updatePassword(checkFlag: string, mobile: string, password: string): Promise<void> {
    return inUserWords(
      '更新密码异常',
      pick('更新密码失败，请稍后重试', 'Failed to change the password, please try again later'),
      async () => void (await this.api.updatePassword({ checkFlag, mobile, password })),
    );
  }

  getSocialAccountBindings(): Promise<SocialAccountBindings> {
    const empty = pick('第三方账号绑定状态响应为空', 'Failed to load the linked accounts');
    return this.calls.make({ name: '第三方账号绑定状态', empty }, () => this.api.getSocialAccountBindings());
  }

  async bindWechatApp({ code }: WechatAppAuthCode): Promise<void> {
    await this.api.bindWechatApp({ code });
  }

  async unbindWechatApp(): Promise<void> {
    await this.api.unbindWechatApp();
  }

  async unbindAppleApp(): Promise<void> {
    await this.api.unbindAppleApp();
  }

  sendDestroyAccountSms(ask: {
    readonly previewOnly: boolean;
    readonly captcha?: string;
  }): Promise<LoginCodeSendResult | null> {
    const { previewOnly, captcha } = ask;
    return inUserWords(
      '发送注销验证码异常',
      pick('发送验证码失败，请稍后重试', 'Failed to send the code, please try again later'),
      () => this.api.sendDestroyCode({ previewOnly, captchaVerification: captcha }),
    );
  }

  async destroyAccount(code: string): Promise<void> {
    const { user: owner } = this.session;
    try {
      await this.api.destroyAccount({ code });
    } catch (error) {
      const isUnanswered = error instanceof NetworkException && error.statusCode === null;
      // It may be gone all the same: then the service no longer knows the session.
      if (!isUnanswered || !(await this.isLockedOut())) throw error;
    }
    await this.session.change((now) => (now.user?.id === owner?.id ? nobody : now));
    if (owner) await noted(this.directory.remove(owner.id));
  }

  private async isLockedOut(): Promise<boolean> {
    try {
      await this.refreshCurrentDeviceSession();
      return false;
    } catch (error) {
      return isSessionEnded(error);
    }
  }
}

/** Whatever was asked for was meant for another account than is signed in by now. */
export const accountHasChanged = () =>
  new ApiException(pick('账号已切换，请重新操作', 'The account has changed. Please try again'));

const SESSION_ENDED_CODES = ['A00003', 'A00004'];

/** Only a new sign-in helps. */
export const isSessionEnded = (error: unknown): boolean =>
  error instanceof ApiException && SESSION_ENDED_CODES.includes(error.code?.trim().toUpperCase() ?? '');

type FullTokens = TokenInfo & SessionTokens & { readonly refreshToken: string };

/** Null for an answer that can't keep a session going. */
function bothOf(tokens: TokenInfo | null): FullTokens | null {
  return tokens?.accessToken && tokens.refreshToken ? (tokens as FullTokens) : null;
}

/** What is done stays done, whether or not the list of saved accounts can be written. */
async function noted(change: Promise<void>): Promise<void> {
  await change.catch((error) => Log.e('已保存账号目录写入失败', error));
}

export const authRepositoryProvider = provide(
  'authRepositoryProvider',
  (ref) => {
    const secrets = ref.handle(secureStorageServiceProvider);
    return new AuthRepositoryImpl(
      ref.handle(authApiProvider),
      new StoredSession(secrets, ref.handle(storageServiceProvider)),
      new SavedAccountDirectory(secrets),
      new ServiceCalls(ref),
    );
  },
  { keep: 'app' },
);
