/*
 * Builds the client for signing in, for the user's own data and for changes to the account. Most
 * calls are rows that apiOf turns into methods, with the common headers, flags and readers spread
 * in from a few small objects. Two methods are written by hand: getUserInfo also loads the report
 * lists before it answers, and refreshDeviceSession sends its request through an HTTP client of
 * its own. Some calls build on each other, as a checked SMS code yields the flag that a new
 * password needs.
 */
import { clock } from '../../../async/clock';
import { Env } from '../../../config/env';
import { AesEncryption } from '../../../crypto/aes-encryption';
import { decodeJson } from '../../../json/json-codec';
import { isJsonObject, type JsonObject } from '../../../json/json-object';
import { jsonParseString } from '../../../json/json-readers';
import {
  filled,
  one,
  orElse,
  type RecordOf,
  record,
  strictFlag,
  strictInt,
  strictText,
  text,
} from '../../../json/record';
import { Log } from '../../../log/log';
import type { Container } from '../../../state/container';
import { provide, type Ref } from '../../../state/provider';
import { ApiException } from '../../api-exception';
import { ApiHttpClient } from '../../api-http-client';
import { transportProvider } from '../../transport';
import { type ApiOf, apiOf, get, post, put, remove } from '../endpoint';
import { reportUserApiProvider } from '../user/report-user-api';
import {
  SocialAccountBindingsDto,
  UserNickNameChangePreviewDto,
  UserNickNameChangeResDto,
} from '../user/user-account-dto';
import { UserDto, UserHomePageDto } from '../user/user-dto';
import { type AsUser, asUser, deviceHeader } from './auth-headers';

/** The tokens of one sign-in, each for so many seconds. */
export const TokenInfo = record({
  accessToken: filled,
  /** The access token by its other name. */
  tokenValue: filled,
  expiresIn: strictInt,
  refreshToken: filled,
  refreshExpiresIn: strictInt,
  sessionId: filled,
  userId: filled,
  repCode: filled,
});
export type TokenInfo = RecordOf<typeof TokenInfo>;

export const LoginCodeSendResult = record({
  /** "PREVIEW_ONLY" when no message was sent and the code is in the answer. */
  deliveryMode: strictText,
  previewCode: strictText,
  message: strictText,
  needCaptchaVerification: strictFlag,
});
export type LoginCodeSendResult = RecordOf<typeof LoginCodeSendResult>;

/** Tokens, or the id that stands for a WeChat identity until an account is bound to it. */
export const WechatAppLoginResponse = record({ tempUid: strictText, tokenInfo: one(TokenInfo) });

/**
 * A status that can't be read as an integer becomes 0, so callers can't tell it from a 0 that was
 * sent.
 */
export const UserAuthStatusDto = record({
  status: orElse(strictInt, 0),
  remarks: strictText,
});
export type UserAuthStatusDto = RecordOf<typeof UserAuthStatusDto>;

/** A WeChat identity that the sign-in binds to the account. */
export interface PendingBinding {
  /**
   * Comes from the answer of wechatAppLogin and is handed on to smsLogin or oneClickLogin.
   */
  readonly tempUid?: string | undefined;
  readonly socialType?: number | undefined;
}

/**
 * The header function needs the container because the installation's id is kept in secure storage.
 * It answers with a promise.
 */
const device = { headers: (_: unknown, container: Container) => deviceHeader(container) };
/**
 * Header and reader go together: a call that is given tokens also says which installation they are
 * for.
 */
const tokens = { ...device, read: TokenInfo.fromJson };
const forAnybody = { flags: () => ({ isForAnybody: true }) };
/**
 * For sign-ins that answer with tokens. adoptDeviceSession uses plain tokens instead, since it
 * builds on a session that already exists.
 */
const signsIn = { ...tokens, ...forAnybody };
/**
 * Without a tempUid nothing is added, not even the socialType: { socialType: 1 } gives {}.
 */
const pending = ({ tempUid, socialType }: PendingBinding) => (tempUid ? { tempUid, socialType } : {});
const delivery = (previewOnly: boolean) => (previewOnly ? 'PREVIEW_ONLY' : 'REAL_SMS');

/** The time before it makes each encryption of a password another text. */
function sealed(password: string): string {
  const { loginAesKey } = Env.instance;
  // Thrown while the body is being built, so no request goes out without an encrypted password.
  if (!loginAesKey) throw new Error('This build has no key for passwords');
  // The password is text, so + joins the two: a time of 1700000000000 and "abc" are encrypted as
  // "1700000000000abc".
  return AesEncryption.encrypt(clock.now() + password, loginAesKey);
}

const rows = {
  // ── signing in ────────────────────────────────────────────────────────────────────────────────────────────────

  sendLoginCode: post('/sms/sendLoginCode', {
    ...forAnybody,
    body: (ask: { mobile: string; captchaVerification: string; previewOnly: boolean }) => ({
      mobile: ask.mobile,
      captchaVerification: ask.captchaVerification,
      deliveryMode: delivery(ask.previewOnly),
    }),
    read: LoginCodeSendResult.fromJson,
  }),
  smsLogin: post('/smsLogin', {
    ...signsIn,
    // The code travels in passWord, the field that passwordLogin fills with a sealed password.
    // What remains of the question is the binding.
    body: ({ mobile, code, ...binding }: PendingBinding & { mobile: string; code: string }) => ({
      userName: mobile,
      passWord: code,
      ...pending(binding),
    }),
  }),
  passwordLogin: post('/login', {
    ...signsIn,
    body: ({ mobile, password }: { mobile: string; password: string }) => ({
      userName: mobile,
      passWord: sealed(password),
    }),
  }),
  oneClickLogin: post('/oneClickLogin', {
    ...signsIn,
    // An empty or null carrier or sdkVersion becomes undefined, which leaves its key out of the
    // JSON.
    body: ({
      token,
      platform,
      carrier,
      sdkVersion,
      ...binding
    }: PendingBinding & {
      token: string;
      platform: string;
      carrier?: string | null;
      sdkVersion?: string | null;
    }) => ({
      token,
      platform,
      carrier: carrier || undefined,
      sdkVersion: sdkVersion || undefined,
      ...pending(binding),
    }),
  }),
  wechatAppLogin: post('/social/app', {
    ...device,
    ...forAnybody,
    body: ({ code }: { code: string }) => ({ code }),
    read: WechatAppLoginResponse.fromJson,
  }),
  /** Gives the current sign-in a session with a refresh token of its own. */
  adoptDeviceSession: post('/p/auth/device-sessions/adopt', tokens),
  logout: post('/logOut', asUser),

  // ── the user ──────────────────────────────────────────────────────────────────────────────────────────────────

  getUserInfo: get('/p/user/userInfo', { ...asUser, read: UserDto.fromJson }),
  /** Without an id the signed-in user's own. */
  getUserHomePage: get('/p/user/homePage', {
    // Null has to become undefined here for the parameter to be left out.
    query: ({ userId }: { userId: string | null }) => ({ userId: userId ?? undefined }),
    read: UserHomePageDto.fromJson,
  }),
  updateUserInfo: put('/p/user/setUserInfo', { body: ({ change }: { change: JsonObject }) => change }),
  getNickNameChangePreview: get('/p/user/nickName/change/preview', {
    read: UserNickNameChangePreviewDto.fromJson,
  }),
  changeNickName: post('/p/user/nickName/change', {
    sameWhenAskedAgain: true,
    body: ({ nickName, useCard }: { nickName: string; useCard: boolean }) => ({ nickName, useCard }),
    read: UserNickNameChangeResDto.fromJson,
  }),

  // ── the account ───────────────────────────────────────────────────────────────────────────────────────────────

  sendUpdatePwdSms: post('/p/sms/sendUpdatePwdCode', {
    happensOnce: true,
    // Asks for a real message each time; the codes for signing in and for destroying an account
    // leave that choice to the caller.
    body: ({ mobile, captchaVerification }: { mobile: string; captchaVerification: string }) => ({
      mobile,
      shopAccount: 0,
      captchaVerification,
      deliveryMode: delivery(false),
    }),
  }),
  /** Answers the flag that proves it to `updatePassword`. */
  checkUpdatePwdSms: put('/user/checkUpdatePwdSms', {
    sameWhenAskedAgain: true,
    // The middle one of three steps: sendUpdatePwdSms sends the code, this call trades it for a
    // flag, and updatePassword spends the flag.
    body: ({ mobile, code }: { mobile: string; code: string }) => ({
      mobile,
      validCode: code,
      shopAccount: 0,
    }),
    read: text,
    // Without data the caller gets an empty flag instead of null, and should look at it before
    // going on to updatePassword.
    empty: () => '',
  }),
  updatePassword: put('/user/updatePwd', {
    happensOnce: true,
    // The flag from checkUpdatePwdSms goes out under the name checkRegisterSmsFlag.
    body: ({ checkFlag, mobile, password }: { checkFlag: string; mobile: string; password: string }) => ({
      password: sealed(password),
      mobile,
      checkRegisterSmsFlag: checkFlag,
    }),
  }),
  getUserAuthStatus: get('/p/user/auth/status', { read: UserAuthStatusDto.fromJson }),
  /** The pictures are addresses of uploaded files. */
  submitUserAuth: post('/p/user/auth/submit', {
    happensOnce: true,
    // The form is the body as it stands, so its property names are the ones that are sent.
    body: (form: { realName: string; cardNumber: string; cardFrontUrl: string; cardBackUrl: string }) => form,
  }),
  getSocialAccountBindings: get('/p/social/account-bindings', { read: SocialAccountBindingsDto.fromJson }),
  bindWechatApp: post('/p/social/app/bind', {
    happensOnce: true,
    body: ({ code }: { code: string }) => ({ code }),
  }),
  unbindWechatApp: remove('/p/social/app/bind', { sameWhenAskedAgain: true }),
  unbindAppleApp: remove('/p/social/apple/app/bind', { sameWhenAskedAgain: true }),
  sendDestroyCode: post('/p/user/destroy/sendCode', {
    sameWhenAskedAgain: true,
    body: (ask: { captchaVerification?: string | undefined; previewOnly: boolean }) => ({
      captchaVerification: ask.captchaVerification || undefined,
      deliveryMode: delivery(ask.previewOnly),
    }),
    read: LoginCodeSendResult.fromJson,
  }),
  destroyAccount: post('/p/user/destroy', {
    headers: () => ({ 'X-API-Version': '1.3.0' }),
    // The code is the one that sendDestroyCode had sent. forceDestroy is fixed and not a choice of
    // the caller.
    body: ({ code }: { code: string }) => ({ forceDestroy: true, verificationCode: code }),
  }),
};

export interface AuthApi extends ApiOf<typeof rows> {
  /** Gives both of a session's tokens new values. It passes the shared client by, which waits for it. */
  refreshDeviceSession(refreshToken: string): Promise<TokenInfo | null>;
}

export const authApiProvider = provide(
  'authApiProvider',
  (ref): AuthApi => {
    // These are the plain rows. They are spread first below, so that the getUserInfo written there
    // replaces the row, which it still calls through this object.
    const api = apiOf(ref, rows);
    const reportUserApi = ref.handle(reportUserApiProvider);
    return {
      ...api,
      /** Whom the user doesn't want to hear of comes with the user. */
      async getUserInfo(ask: AsUser) {
        // The same question goes to both calls, so a session that isn't active yet loads its lists
        // with its own access token.
        const user = await api.getUserInfo(ask);
        if (user) {
          // Awaited, so the lists have been loaded, or have failed, by the time the caller gets
          // the user. A failure is only logged: signing in must not depend on it.
          await reportUserApi
            .listReportUsers(ask)
            .catch((error) => Log.w('[AuthApi] getUserInfo 后同步举报/屏蔽名单失败', error));
        }
        return user;
      },
      // The name inside the arrow means the function further down, not this property, so it
      // doesn't call itself.
      refreshDeviceSession: (refreshToken) => refreshDeviceSession(ref, refreshToken),
    };
  },
  { keep: 'app' },
);

/**
 * Null means that the service accepted the call but sent no data. A refusal or a malformed answer
 * throws an ApiException instead.
 */
async function refreshDeviceSession(ref: Ref, refreshToken: string): Promise<TokenInfo | null> {
  // Through the shared client the refresh would wait for itself. Only the transport is shared with
  // it.
  const client = new ApiHttpClient(Env.instance.baseUrl, { transport: ref.handle(transportProvider) });
  // The raw response comes back unopened, so code, msg and data are checked by hand below.
  const response = await client.raw('/auth/device-sessions/refresh', {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...(await deviceHeader(ref.container)) },
    body: JSON.stringify({ refreshToken }),
  });
  const answer = await readJson(response);
  // A body that couldn't be read or parsed arrives here as null and ends in this error too, so it
  // isn't mistaken for an answer without data.
  if (!isJsonObject(answer)) throw new ApiException('会话刷新响应格式错误');
  const code = jsonParseString(answer.code, null);
  // A missing code counts as success, as '00000' does. With any other, the service's msg becomes
  // the error's text and the code goes along with it.
  if (code !== null && code !== '00000') {
    throw new ApiException(jsonParseString(answer.msg, null) ?? '会话刷新失败', code);
  }
  if (answer.data == null) return null;
  if (!isJsonObject(answer.data)) throw new ApiException('会话刷新数据格式错误');
  return TokenInfo.fromJson(answer.data);
}

async function readJson(response: Response): Promise<unknown> {
  // The await belongs inside the try: a body that breaks off while being read is caught just like
  // malformed JSON.
  try {
    return decodeJson(await response.text());
  } catch {
    return null;
  }
}
