/*
 * Tests the login notifier in a real container whose repository, session and host services are
 * replaced by small fakes. Answers are held back with deferred promises and time is moved by the
 * test clock, so double taps, pauses and late answers can be played out step by step. The cases
 * look at the returned booleans, the state and how often the fakes were called.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { ApiException } from '@/core/network/api-exception';
import { Container, override } from '@/core/state/container';
import type { User } from '@/shared/account/user';
import { type AuthRepositoryImpl, authRepositoryProvider } from '../../data/auth-repository';
import { oneClickLoginServiceProvider } from '../../data/chuanglan-one-click-login-service';
import { oneClickLoginPrewarmProvider } from '../../data/one-click-login-prewarm';
import { wechatAppAuthServiceProvider } from '../../data/wechat-app-auth-channel-service';
import { OneClickLoginException } from '../../domain/one-click-login';
import { authControllerProvider } from '../session/auth-controller';
import { loginProvider } from './login-notifier';

const clock = testClock();
beforeEach(() => {
  // Failed sign-ins are logged with Log.e, and several cases fail on purpose, so it is silenced.
  vi.spyOn(Log, 'e').mockImplementation(() => {});
});
afterEach(() => {
  vi.restoreAllMocks();
});

const user = { id: '7' } as User;

/**
 * Builds a fresh container for one case. Each fake has just the methods the case needs, hence the
 * casts. `answer` serves both requestToken and authorize, so one deferred can hold back either way
 * in.
 */
function phone(
  repository: Partial<AuthRepositoryImpl>,
  getOrPrefetch = async (): Promise<unknown> => ({}),
  /** Of WeChat, and of the carrier. */
  answer = async (): Promise<unknown> => ({ code: 'c', token: 't' }),
) {
  const enter = vi.fn();
  const container = new Container({
    overrides: [
      override(authRepositoryProvider, () => repository as AuthRepositoryImpl),
      override(authControllerProvider, () => ({ enter }) as never),
      override(oneClickLoginPrewarmProvider, () => ({ getOrPrefetch }) as never),
      override(oneClickLoginServiceProvider, () => ({ requestToken: answer }) as never),
      override(wechatAppAuthServiceProvider, () => ({ authorize: answer }) as never),
    ],
  });
  const login = container.handle(loginProvider);
  return { login, enter, state: () => container.read(loginProvider) };
}

it('signs in once for a double tap, and forgets what has gone wrong before', async () => {
  // Stays open until it is resolved below, which keeps the sign-in busy while the other taps
  // arrive.
  const answer = deferred<User>();
  const passwordLogin = vi
    .fn()
    .mockRejectedValueOnce(new ApiException('密码错误'))
    .mockReturnValue(answer.promise);
  const { login, enter, state } = phone({ passwordLogin });
  expect(await login.passwordLogin('138', 'x')).toBe(false);
  expect(state()).toMatchObject({ busy: null, failure: { of: 'words', message: '密码错误' } });

  // The first call sets `busy` before it awaits anything, so the other two find it set and answer
  // false at once, WeChat included.
  const taps = [login.passwordLogin('138', 'y'), login.passwordLogin('138', 'y'), login.wechatLogin()];
  expect(state()).toMatchObject({ busy: 'password', failure: null });
  answer.resolve(user);
  expect(await Promise.all(taps)).toEqual([true, false, false]);
  expect(enter).toHaveBeenCalledOnce();
  // One call is the rejected attempt and one the first tap; the second tap never reached the
  // repository.
  expect(passwordLogin).toHaveBeenCalledTimes(2);
});

it('binds a WeChat identity without an account to the next number, until it has run out', async () => {
  // A wrong code (A00006) leaves the binding in place for another try, while A00012 ends it.
  const smsLogin = vi
    .fn()
    .mockRejectedValueOnce(new ApiException('验证码错误', 'A00006'))
    .mockRejectedValueOnce(new ApiException('授权已过期', 'A00012'))
    .mockResolvedValue(user);
  const { login, state } = phone({ smsLogin, wechatAppLogin: async () => ({ tempUid: 'w1' }) });
  // False without a failure: the identity is known but has no account, so tempUid is kept for the
  // sign-in by phone.
  expect(await login.wechatLogin()).toBe(false);
  expect(state()).toMatchObject({ socialTempUid: 'w1', failure: null });

  await login.login('138', '1');
  expect(state().socialTempUid).toBe('w1');
  await login.login('138', '2');
  expect(state().socialTempUid).toBeNull();
  await login.login('138', '3');
  // The binding is the third argument of smsLogin. The second call still carries it, because it is
  // dropped only after that call has failed.
  const bindings = smsLogin.mock.calls.map(([, , binding]) => binding);
  expect(bindings).toEqual([{ tempUid: 'w1', socialType: 3 }, { tempUid: 'w1', socialType: 3 }, {}]);
});

it.each(['wechatLogin', 'oneClickLogin'] as const)(
  'signs nobody in by an answer for which nobody waits any more: %s',
  async (way) => {
    const spend = vi.fn(async () => ({ user }));
    const answer = deferred<unknown>();
    const repository = { wechatAppLogin: spend, oneClickLogin: spend as never };
    const { login, enter } = phone(repository, undefined, () => answer.promise);
    const signingIn = login[way]();
    // Eleven seconds outlast the notifier's grace of ten, and nothing here watches it, so the
    // answer comes too late to be used.
    await clock.pass(11_000);
    answer.resolve({ code: 'c', token: 't' });
    expect(await signingIn).toBe(false);
    // Neither the repository nor the session was touched: the late answer is dropped before it is
    // spent.
    expect([spend.mock.calls, enter.mock.calls]).toEqual([[], []]);
  },
);

it('sends one code a minute', async () => {
  const sendSmsCode = vi.fn(async () => null);
  const { login } = phone({ sendSmsCode });
  const send = () => login.sendSmsCode('138', 'proof', false);
  // The second call finds the first one busy. From then on the pause of 60 seconds holds: at 59
  // seconds nothing is sent, at 60 the next code goes out.
  await Promise.all([send(), send()]);
  await clock.pass(59_000);
  await send();
  expect(sendSmsCode).toHaveBeenCalledOnce();
  await clock.pass(1000);
  await send();
  expect(sendSmsCode).toHaveBeenCalledTimes(2);
});

it('asks the SDK for the number once, and again after half a minute or when the user wants it', async () => {
  // It has to be a OneClickLoginException, since other errors aren't remembered and would be
  // followed by a new request each time.
  const getOrPrefetch = vi.fn(async (): Promise<never> => {
    throw new OneClickLoginException('unavailable', 'no SIM');
  });
  const { login, state } = phone({}, getOrPrefetch);
  // The sign-in starts while the warm-up is still fetching, so both wait for the same request and
  // both get its error. warmUpOneClickLogin swallows it; oneClickLogin puts it into the state.
  await Promise.all([login.warmUpOneClickLogin(), login.oneClickLogin()]);
  expect(getOrPrefetch).toHaveBeenCalledTimes(1);
  expect(state()).toMatchObject({
    failure: { of: 'oneClick', kind: 'unavailable' },
    isPrefetchingOneClick: false,
  });

  // Within the half minute the remembered error is thrown again without asking the SDK.
  await login.oneClickLogin();
  expect(getOrPrefetch).toHaveBeenCalledTimes(1);
  // Turning to the one-click login forgets the remembered error, so the next attempt asks again
  // and the count goes to 2.
  login.switchMethod('oneClick');
  await login.oneClickLogin();
  expect(getOrPrefetch).toHaveBeenCalledTimes(2);
  // The second failure started a new pause of 30 seconds; once that is over, a mere warm-up may
  // ask too.
  await clock.pass(30_000);
  await login.warmUpOneClickLogin();
  expect(getOrPrefetch).toHaveBeenCalledTimes(3);
});
