/*
 * Lets callers in by text-message code, password, carrier token or WeChat, renews and closes their
 * sessions, and changes passwords. The ways in differ in how they prove who is calling, then meet
 * in one helper that checks device and account, binds a waiting WeChat identity and begins the
 * session. A password change takes three calls in order: a code is sent, the code is traded for a
 * grant, and the grant comes back with the new password. What has to last between calls is kept in
 * parts of `world`.
 */
import { createDecipheriv } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { BusinessError } from '../../business-error';
import { type Call, type Family, post, put } from '../../endpoint';
import { askWhoIsThere } from '../../messaging/cloud-session';
import { limits } from '../../world/limits';
import { type Account, accounts } from '../../world/people/accounts';
import { captchas } from '../../world/people/captchas';
import { carrier } from '../../world/people/carrier';
import type { Person } from '../../world/people/people';
import { ACCESS_MS, REFRESH_MS, type Session, sessions } from '../../world/people/sessions';
import { type SmsPurpose, smsCodes } from '../../world/people/sms-codes';
import { wechat } from '../../world/people/wechat';
import { SingleUse } from '../../world/single-use';
import { worldPart } from '../../world/world';

type Caller = Call<Person | null>;

/** Numbers for trials: who asks for it is shown the code, and no message is sent. */
const TRIAL_NUMBER = /^1380013\d{4}$/;
const MOBILE = /^1\d{10}$/;
/**
 * Tested on the decrypted text, after the time in front is cut off. The dot matches no line break,
 * so a password can't contain one.
 */
const NEW_PASSWORD = /^.{6,64}$/;
/** What passwords are encrypted with on their way here. */
const { loginAesKey } = JSON.parse(
  readFileSync(new URL('../../../settings/dev.json', import.meta.url), 'utf8'),
);

/** Who has read the code that was sent to them may set a new password, once. */
const passwordChanges = worldPart('passwordChanges', () => new SingleUse<string>(10 * 60_000));

/**
 * Asks for no captcha proof itself; both endpoints that use it spend one first, and a new caller
 * has to do the same.
 */
export function sendCode({ world, body }: Caller, mobile: string, purpose: SmsPurpose) {
  if (!MOBILE.test(mobile)) throw new BusinessError('A00005', '请输入正确的手机号');
  // Both conditions have to hold: a trial number without PREVIEW_ONLY goes on to a real message,
  // and PREVIEW_ONLY with an ordinary number is ignored. A preview returns before the limit below
  // is counted.
  if (body.string('deliveryMode') === 'PREVIEW_ONLY' && TRIAL_NUMBER.test(mobile))
    return { deliveryMode: 'PREVIEW_ONLY', previewCode: world.get(smsCodes).issue(mobile, purpose) };
  // Whoever owns the number has to read them all.
  world.get(limits).expectFew(`sms/${mobile}`, 10, 10 * 60_000);
  world.get(smsCodes).send(mobile, purpose);
  return { deliveryMode: 'REAL_SMS' };
}

/**
 * Keeps the relation one to one from both sides: the identity may not be on another account, nor
 * the account have another identity. Binding the same pair again passes both checks and changes
 * nothing.
 */
export function bindWechat({ world }: Pick<Caller, 'world'>, account: Account, identity: string): void {
  const owner = world.get(accounts).withWechat(identity);
  if (owner && owner !== account) throw new BusinessError('A04002', '该微信已绑定其他账号');
  if (account.wechatId && account.wechatId !== identity)
    throw new BusinessError('A04002', '该账号已绑定其他微信');
  account.wechatId = identity;
}

/** Begins a session, and binds the WeChat identity that a sign-in by phone may have brought along. */
function signIn({ world, body, device, header }: Caller, account: Account, spent?: string) {
  // The checks and the binding come before `begin`, so a refusal leaves no session behind.
  const installation = header('x-app-device-id');
  if (!installation) throw new BusinessError('400', '缺少设备标识');
  if (account.deletedAt !== null) throw new BusinessError('1017112002', '账号正在注销冷静期内，暂时无法登录');
  const ticket = body.string('tempUid');
  // The ticket is the `tempUid` that /social/app answered; sign-ins without one skip the binding.
  if (ticket) {
    const identity = world.get(wechat).unbound.take(ticket);
    if (!identity) throw new BusinessError('A00012', '微信授权已失效，请重新授权');
    bindWechat({ world }, account, identity);
  }
  // Only /smsLogin passes `spent`. It is stored with the session so that `unheardOf` can find it
  // when the same code comes again.
  return tokenRecord(world.get(sessions).begin(account.personId, installation, device, spent));
}

/**
 * The constants are in milliseconds and the app is told seconds: 7,200,000 would go out as 7200.
 */
const tokenRecord = (session: Session) => ({
  accessToken: session.accessToken,
  expiresIn: ACCESS_MS / 1000,
  refreshToken: session.refreshToken,
  refreshExpiresIn: REFRESH_MS / 1000,
  sessionId: session.id,
  userId: session.personId,
});

/** Each encryption begins with its time in 13 digits, so that no two are alike. */
function readPassword(encrypted: string): string {
  // A cut-off block or bad padding makes the decipher throw, and so does a configured key that
  // isn't 16 bytes long. All of it reaches the caller as one business error.
  try {
    const decipher = createDecipheriv('aes-128-ecb', loginAesKey, null);
    return (decipher.update(encrypted, 'base64', 'utf8') + decipher.final('utf8')).slice(13);
  } catch {
    throw new BusinessError('400', '密码无法识别');
  }
}

/** The ways in, and what keeps a session going. */
export const auth: Family = {
  endpoints: [
    post('/sms/sendLoginCode', 'anybody', (call) => {
      call.world.get(captchas).spendProof(call.body.string('captchaVerification'));
      return sendCode(call, call.body.string('mobile'), 'signIn');
    }),
    /** Whoever has no account yet gets one. */
    post('/smsLogin', 'anybody', (call) => {
      const mobile = call.body.string('userName');
      const code = call.body.string('passWord');
      const spent = `${mobile} ${code}`;
      // Whoever never heard the answer asks again with the same code.
      const session = call.world.get(sessions).unheardOf(spent, call.header('x-app-device-id') ?? '');
      // A repeat ends here, before the code would be spent a second time and another session
      // begun.
      if (session) return tokenRecord(session);
      call.world.get(smsCodes).spend(mobile, 'signIn', code);
      return signIn(call, call.world.get(accounts).withMobileOrNew(mobile), spent);
    }),
    post('/login', 'anybody', (call) => {
      const mobile = call.body.string('userName');
      const account = call.world.get(accounts).withMobile(mobile);
      // An unknown number and an account without a password both give false without decrypting
      // anything, and share the error below with a wrong password.
      const isRight =
        Boolean(account?.password) && account?.password === readPassword(call.body.string('passWord'));
      const wrong = new BusinessError('A00001', '手机号或密码错误');
      call.world.get(limits).expectRight(`password/${mobile}`, isRight, wrong);
      // The cast rests on `expectRight` throwing when `isRight` is false; a right password implies
      // that an account was found.
      return signIn(call, account as Account);
    }),
    post('/oneClickLogin', 'anybody', (call) => {
      const number = call.world.get(carrier).numberOf(call.body.string('token'));
      if (!number) throw new BusinessError('A00002', '运营商认证失败');
      return signIn(call, call.world.get(accounts).withMobileOrNew(number));
    }),
    /** Without an account the identity gets an id, which the next sign-in by phone hands back. */
    post('/social/app', 'anybody', (call) => {
      const identity = call.world.get(wechat).identityOf(call.body.string('code'));
      if (!identity) throw new BusinessError('A00011', '微信授权无效');
      const account = call.world.get(accounts).withWechat(identity);
      if (account) return { tokenInfo: signIn(call, account) };
      return { tempUid: call.world.get(wechat).unbound.keep(identity) };
    }),

    post('/p/auth/device-sessions/adopt', 'user', ({ world, user, device, header }) => {
      // The session named in the header is replaced by a new one for the same person, so the app
      // has to go on with the tokens returned here.
      world.get(sessions).close(header('authorization') ?? '');
      return tokenRecord(world.get(sessions).begin(user.id, header('x-app-device-id') ?? '', device));
    }),
    post('/auth/device-sessions/refresh', 'anybody', ({ world, body, header }) => {
      const installation = header('x-app-device-id') ?? '';
      const session = world.get(sessions).renew(body.string('refreshToken'), installation);
      if (!session) throw new BusinessError('A00003', '登录已过期，请重新登录');
      return tokenRecord(session);
    }),
    post('/logOut', 'anybody', ({ world, header }) => {
      world.get(sessions).close(header('authorization') ?? '');
    }),

    post('/p/sms/sendUpdatePwdCode', 'user', (call) => {
      const { world, user, body } = call;
      world.get(captchas).spendProof(body.string('captchaVerification'));
      const { mobile } = world.get(accounts).of(user.id);
      if (body.string('mobile') !== mobile) throw new BusinessError('A00005', '请输入账号绑定的手机号');
      return sendCode(call, mobile, 'changePassword');
    }),
    put('/user/checkUpdatePwdSms', 'anybody', ({ world, user, body }) => {
      const mobile = body.string('mobile');
      // A signed-in owner of the number has the code checked; somebody signed out, or signed in
      // with another number, has it spent.
      const isOwner = user !== null && world.get(accounts).of(user.id).mobile === mobile;
      world.get(smsCodes)[isOwner ? 'check' : 'spend'](mobile, 'changePassword', body.string('validCode'));
      // The app hands this key back to /user/updatePwd as `checkRegisterSmsFlag`; the number is
      // kept under it.
      return world.get(passwordChanges).keep(mobile);
    }),
    /** Signs everybody out who knew the old one. */
    put('/user/updatePwd', 'anybody', ({ world, hub, body, header }) => {
      const mobile = world.get(passwordChanges).take(body.string('checkRegisterSmsFlag'));
      // The number in the body has to equal the one kept with the grant, so a grant for one number
      // can't change the password of another.
      const account = mobile === body.string('mobile') ? world.get(accounts).withMobile(mobile) : null;
      if (!account) throw new BusinessError('A00016', '验证码已过期，请重新获取');
      const password = readPassword(body.string('password'));
      if (!NEW_PASSWORD.test(password)) throw new BusinessError('400', '密码长度不能少于6位');
      account.password = password;
      // The caller's own session is looked up so that `closeAllOf` can tell it from the person's
      // others.
      const own = world.get(sessions).withAccess(header('authorization') ?? '');
      world.get(sessions).closeAllOf(account.personId, own);
      askWhoIsThere(hub, account.personId);
    }),
  ],
};
