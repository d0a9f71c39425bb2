/*
 * Tests the app's sign-in, sessions and saved accounts against a running service instead of a
 * mocked API. One service serves the whole run, and its world is reset before each test. Each test
 * opens one or more phones, acts through the repository or the auth controller, and then compares
 * what the app believes with what the service answers. Tests reach into service.world to expire
 * sessions or cause faults, use meet to hold or break single requests, and pass a phone's memory
 * on to simulate a restart.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { authApiProvider } from '@/core/network/api/auth/auth-api';
import { apiHttpClientProvider } from '@/core/network/api-http-client';
import { authRepositoryProvider } from '@/features/auth/data/auth-repository';
import { authControllerProvider } from '@/features/auth/presentation/session/auth-controller';
import { savedAccountsProvider } from '@/shared/account/current-user';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { cloudIdOf } from '../../messaging/cloud-ids';
import { endOfSignature, signatureOf } from '../../messaging/signatures';
import { type RunningService, startService } from '../../start-service';
import { openTestPhone, PhoneMemory } from '../../test-phone';
import { broadcasts } from '../../world/live/broadcasts';
import { openRoom } from '../../world/live/rooms';
import { accounts } from '../../world/people/accounts';
import { devices } from '../../world/people/devices';
import { sessions } from '../../world/people/sessions';

/**
 * Assigned in beforeAll, so the helpers below can only be called from within hooks and tests.
 */
let service: RunningService;
beforeAll(async () => {
  // Port 0 asks the system for a free port, so that runs side by side don't collide.
  service = await startService({ port: 0, app: null });
});
beforeEach(() => service.world.reset());
afterAll(() => service.stop());

/**
 * The first two have accounts in a fresh world; the third number has none until a test opens one.
 */
const [ANNA, BEN, NOBODY] = ['13800138000', '13800138001', '19900000007'] as const;
/**
 * Holds for the accounts as a reset leaves them. After a test has changed a password, signIn no
 * longer works for that number.
 */
const passwordOf = (mobile: string) => mobile.slice(-6);
/**
 * Looks the id up anew on each call, so it is undefined until an account exists and follows one
 * that a test opens.
 */
const idOf = (mobile: string) => service.world.get(accounts).withMobile(mobile)?.personId;

/**
 * Phones are independent of each other unless a test hands them the same memory.
 */
function open(options: Parameters<typeof openTestPhone>[1] = {}) {
  const phone = openTestPhone(service, options);
  const { container } = phone;
  const auth = container.handle(authControllerProvider);
  const repository = container.handle(authRepositoryProvider);
  const client = container.handle(apiHttpClientProvider);
  const userId = () => auth.state.data?.id ?? null;
  // The repository gets the session, and enter then has the controller take it up. Tests that call
  // the repository alone leave out the second step.
  const signIn = async (mobile: string) => {
    await repository.passwordLogin(mobile, passwordOf(mobile));
    auth.enter();
  };
  // Asks the service, so it shows whose token the requests carry. userId shows whom the app
  // believes to be signed in; a mix-up of accounts would make the two differ.
  const askWhoIAm = async () => (await client.get<{ userId: string }>('/p/user/userInfo'))?.userId;
  return { ...phone, auth, repository, userId, signIn, askWhoIAm };
}

/**
 * Turns either outcome into a value to compare. An unexpected success reads as done and fails the
 * comparison, where a bare catch would let it pass.
 */
const refusal = (work: Promise<unknown>) =>
  work.then(
    () => 'done',
    (error) => error.code ?? error.message,
  );

describe('A code', () => {
  it('opens an account for a new number, once, and never without a solved puzzle', async () => {
    const { repository, solveCaptcha, readSms } = open();
    expect(await refusal(repository.sendSmsCode(NOBODY, 'made up', false))).toBe('A00014');
    const proof = await solveCaptcha();
    await repository.sendSmsCode(NOBODY, proof, true);
    // The proof was good a moment ago, so this refusal shows that one solved puzzle pays for one
    // message.
    expect(await refusal(repository.sendSmsCode(NOBODY, proof, false))).toBe('A00014');
    const code = readSms(NOBODY);
    const user = await repository.smsLogin(NOBODY, code);
    // idOf reads the world after the login, which shows that the account now exists there.
    expect(user).toMatchObject({ id: idOf(NOBODY), mobile: NOBODY, gender: 0 });
    expect(await refusal(repository.smsLogin(NOBODY, code))).toBe('A00016');
  });

  it('lets in whoever never heard the answer to it, until they have been in', async () => {
    const { container, repository, solveCaptcha, readSms } = open();
    await repository.sendSmsCode(ANNA, await solveCaptcha(), false);
    const code = readSms(ANNA);
    // Calls the API beneath the repository, so the service has accepted the code but the phone has
    // stored nothing, as if the answer had been lost.
    await container.read(authApiProvider).smsLogin({ mobile: ANNA, code });
    expect(await refusal(open().repository.smsLogin(ANNA, code)), 'on another phone').toBe('A00016');
    // The same phone may repeat the code. This time the login runs to its end, after which the
    // code is refused here too.
    expect((await repository.smsLogin(ANNA, code)).id).toBe(idOf(ANNA));
    expect(await refusal(repository.smsLogin(ANNA, code))).toBe('A00016');
  });

  it('is dead after five wrong ones, and is only shown for numbers that are for trials', async () => {
    const { repository, solveCaptcha } = open();
    const sent = await repository.sendSmsCode(ANNA, await solveCaptcha(), true);
    // Picks a code that is sure to differ from the real one, even if that happens to be all zeros.
    const wrong = sent?.previewCode === '000000' ? '000001' : '000000';
    for (let tries = 0; tries < 5; tries++)
      expect(await refusal(repository.smsLogin(ANNA, wrong))).toBe('A00006');
    // The right code now gets the answer of a spent one instead of that of a wrong one, so five
    // guesses have used it up.
    expect(await refusal(repository.smsLogin(ANNA, sent?.previewCode ?? ''))).toBe('A00016');
  });
});

describe('WeChat', () => {
  // The second argument tells apart several codes of one identity, as each can be used once. It is
  // padded to sixteen characters.
  const code = (identity: string, once: string) => ({
    code: `wechat.${identity}.${once.padEnd(16, '0')}`,
    state: null,
    lang: null,
    country: null,
  });

  it('brings a new identity to the account that signs in by phone next, and to no second one', async () => {
    const { repository } = open();
    const first = await repository.wechatAppLogin(code('lin', '1'));
    const token = {
      token: `sim.${BEN}.${'1'.repeat(16)}`,
      platform: 'android',
      carrier: null,
      sdkVersion: null,
    };
    // An answer has a tempUid when no account belongs to the identity yet. Handing it to the next
    // sign-in is what binds the two.
    const binding = { tempUid: 'tempUid' in first ? first.tempUid : '', socialType: 3 };
    expect((await repository.oneClickLogin(token, binding)).id).toBe(idOf(BEN));
    // A fresh code of the same identity now leads straight to the account, without another
    // tempUid.
    expect(await repository.wechatAppLogin(code('lin', '2'))).toMatchObject({ user: { id: idOf(BEN) } });
    expect(await refusal(repository.wechatAppLogin(code('lin', '2')))).toBe('A00011');
    expect((await repository.getSocialAccountBindings()).wechatApp).toEqual({
      bound: true,
      nickName: '微信用户lin',
    });
  });
});

describe('A session', () => {
  it('is renewed once for fifty requests that are refused together, and all of them succeed', async () => {
    const { signIn, askWhoIAm, requests, repository } = open();
    await signIn(ANNA);
    await repository.getCurrentUser({ forceRefresh: true });
    // Only the access token expires, so the refresh token can still renew the session.
    service.world.get(sessions).expire('a', 'access');
    // Drops the requests of the sign-in, so that the count below covers just the fifty calls.
    requests.length = 0;
    // All fifty start before any answer is in, so they are refused while no renewal has finished.
    const answers = await Promise.all(Array.from({ length: 50 }, askWhoIAm));
    expect(new Set(answers)).toEqual(new Set([idOf(ANNA)]));
    expect(requests.filter((path) => path.endsWith('/refresh'))).toHaveLength(1);
  });

  it('outlives a renewal whose answer got lost, and then needs the old token no more', async () => {
    const { signIn, askWhoIAm, container, memory } = open();
    await signIn(ANNA);
    service.world.get(sessions).expire('a', 'access');
    // Read before the renewal, as this is the token that the phone goes on holding.
    const old = (await memory.secrets.read('refresh_token')) ?? '';
    // Goes past the app's own session handling, so the new tokens never reach the phone.
    const renew = () => container.read(authApiProvider).refreshDeviceSession(old);
    await renew();
    // The phone still has the old pair, so its own renewal sends the old token a second time, and
    // the service has to accept that.
    expect(await askWhoIAm()).toBe(idOf(ANNA));
    // The phone has used its new tokens by now, which ends the grace for the old one.
    expect(await refusal(renew())).toBe('A00003');
  });

  it('that can’t be renewed ends on the login page, and the account can still be chosen', async () => {
    const { signIn, askWhoIAm, stack, userId, memory, repository } = open();
    await signIn(ANNA);
    service.world.get(sessions).expire('a', 'refresh');
    expect(await refusal(askWhoIAm())).toMatch(/401/);
    expect([userId(), stack.location.path]).toEqual([null, '/login']);
    // Polled, because the request may fail before the phone has finished clearing its storage.
    await expect.poll(() => memory.secrets.read('auth_token')).toBeNull();
    expect((await repository.getSavedAccounts()).map((account) => account.userId)).toEqual([idOf(ANNA)]);
  });

  it('is found again by the next start, and without a stored user the service is asked', async () => {
    const memory = new PhoneMemory();
    await open({ memory }).signIn(ANNA);
    // A second phone on the same memory acts as the app after a restart: it has what was stored,
    // but no state from before.
    const next = open({ memory });
    await expect.poll(next.userId).toBe(idOf(ANNA));
    // The tokens stay, so the last phone knows there is a session and has to ask whose it is.
    await memory.preferences.remove('user_profile');
    const last = open({ memory });
    await expect.poll(last.userId).toBe(idOf(ANNA));
  });

  it('of somebody unknown gets its user as soon as one can be read', async () => {
    const { signIn, auth, memory, userId, repository } = open();
    await signIn(ANNA);
    // Puts a placeholder user in storage while the tokens remain those of a real account.
    await memory.preferences.set('user_profile', '{"userId":"0"}');
    // Removed so that the last check can show that refreshing the user saves the account again.
    await repository.removeSavedAccount(idOf(ANNA) ?? '');
    await auth.reload();
    expect(userId()).toBe('0');
    await auth.refreshUser(true);
    expect(userId()).toBe(idOf(ANNA));
    expect((await repository.getSavedAccounts()).map((account) => account.userId)).toEqual([idOf(ANNA)]);
  });

  it('of somebody who has left changes nothing when its answers come late', async () => {
    // Holds back the answer about the first user until the second has signed in.
    const late = deferred<void>();
    let isSlow = false;
    const phone = open({
      meet: (path) => (isSlow && path === '/p/user/userInfo' ? late.promise : undefined),
    });
    await phone.signIn(ANNA);
    isSlow = true;
    const reading = phone.auth.refreshUser(true);
    await phone.auth.logout();
    // Lets the second sign-in read its own user. The first request already waits on the promise
    // and stays held.
    isSlow = false;
    await phone.signIn(BEN);
    late.resolve();
    // Waits until the late answer has been dealt with; without this the checks could pass before
    // it had a chance to do harm.
    await reading;
    expect(phone.userId()).toBe(idOf(BEN));
    expect(phone.memory.preferences.get('user_profile')).toContain(idOf(BEN));
    expect(await phone.askWhoIAm()).toBe(idOf(BEN));
  });

  it('isn’t begun halfway: a sign-in that breaks off leaves whoever was there', async () => {
    // Never settles, so the sign-in that meets it can't be awaited and is started with void below.
    const never = new Promise<void>(() => {});
    const phone = open({ meet: (path) => (path === '/p/user/userInfo' && isCut ? never : undefined) });
    let isCut = false;
    await phone.signIn(ANNA);
    isCut = true;
    phone.requests.length = 0;
    void phone.repository.passwordLogin(BEN, passwordOf(BEN));
    // Waits for the moment when the login has been sent and the user is being asked for, which is
    // where a break could leave a half-begun session.
    await expect.poll(() => phone.requests.join()).toMatch(/\/login.*userInfo/);
    isCut = false;
    // Restarts from whatever the broken sign-in had stored; this must still be the first account
    // in full.
    const reloaded = open({ memory: phone.memory });
    await expect.poll(reloaded.userId).toBe(idOf(ANNA));
    expect(await reloaded.askWhoIAm()).toBe(idOf(ANNA));
  });
});

it('A new password ends whatever an old one has begun, the chats too, but for where it was set', async () => {
  const [own, other] = [open(), open()];
  for (const phone of [own, other]) await phone.signIn(ANNA);
  // Taken before the change, so that the last line can show that a signature already handed out is
  // ended.
  const { userSig } = signatureOf(idOf(ANNA) ?? '');
  const { repository } = own;
  await repository.sendUpdatePwdSms(await own.solveCaptcha(), ANNA);
  // The flag is the service's receipt for a correct code, and updatePassword needs it.
  const flag = await repository.checkUpdatePwdSms(ANNA, own.readSms(ANNA));
  await repository.updatePassword(flag, ANNA, 'another one');
  expect(await own.askWhoIAm()).toBe(idOf(ANNA));
  await expect(other.askWhoIAm()).rejects.toThrow();
  expect(endOfSignature(cloudIdOf(idOf(ANNA) ?? ''), userSig)).toBe(0);
});

it('A new password counts though the answers to its code and to itself are lost, and so does the next try', async () => {
  const phone = open();
  await phone.signIn(ANNA);
  const actions = phone.container.read(currentUserActionsProvider);
  const setPassword = async () => {
    const flag = await phone.repository.checkUpdatePwdSms(ANNA, phone.readSms(ANNA));
    await actions.updatePassword(flag, ANNA, 'another one');
  };
  await phone.repository.sendUpdatePwdSms(await phone.solveCaptcha(), ANNA);
  // Each fault strikes once. The phone sees an error although the service has done its work.
  const lost = { kind: 'lost', server: null, ms: 0, oneIn: 1, times: 1 } as const;
  service.world.get(devices).of('a').faults = [
    { ...lost, path: '/user/checkUpdatePwdSms' },
    { ...lost, path: '/user/updatePwd' },
  ];
  // The first round loses the answer to the code and never gets to the password. The second passes
  // the code and loses the answer to the password, which is set all the same.
  for (const _ of ['the code', 'the password']) await expect(setPassword()).rejects.toThrow();
  expect(service.world.get(accounts).withMobile(ANNA)?.password).toBe('another one');
  // Only one message was sent, so this third round succeeds with a code that has been checked
  // twice before.
  await setPassword();
  expect(await phone.askWhoIAm()).toBe(idOf(ANNA));
});

describe('Saved accounts', () => {
  it('take turns without a new sign-in, and each is only renewed as itself', async () => {
    const phone = open();
    await phone.signIn(ANNA);
    await phone.signIn(BEN);
    // Ben signed in last, so each of the three turns is a real switch.
    for (const mobile of [ANNA, BEN, ANNA]) {
      await phone.auth.switchSavedAccount(idOf(mobile) ?? '');
      expect([phone.userId(), await phone.askWhoIAm()]).toEqual([idOf(mobile), idOf(mobile)]);
    }
    // With the current refresh token gone and the access token expired, the renewal has to draw on
    // the saved account, and on Anna's rather than Ben's.
    await phone.memory.secrets.delete('refresh_token');
    service.world.get(sessions).expire('a', 'access');
    expect(await phone.askWhoIAm()).toBe(idOf(ANNA));
    const order = (await phone.repository.getSavedAccounts()).map(({ userId }) => userId);
    expect(order).toEqual([idOf(ANNA), idOf(BEN)]);
  });

  it('never share a session with the messaging cloud: the last one ends before the next is known', async () => {
    const phone = open();
    const events: string[] = [];
    // Replaces the real logout by a note in the list, so that its place among the changes of user
    // can be checked.
    vi.spyOn(phone.container.handle(imSessionCoordinatorProvider), 'logoutUserSession').mockImplementation(
      async () => void events.push('end'),
    );
    phone.container.listen(
      authControllerProvider,
      ({ data }) => data?.id,
      (id) => events.push(id ?? 'guest'),
    );
    await phone.signIn(ANNA);
    // Who signs in over themselves keeps theirs.
    await phone.signIn(ANNA);
    await phone.signIn(BEN);
    await phone.auth.switchSavedAccount(idOf(ANNA) ?? '');
    await phone.auth.logout();
    // Each end stands before the next id. The second sign-in of the same person adds nothing,
    // which is why her id isn't repeated at the start.
    expect(events).toEqual(['end', idOf(ANNA), 'end', idOf(BEN), 'end', idOf(ANNA), 'end', 'guest']);
  });

  it.each([
    ['however long the phone takes to store the next one', true],
    ['also when it has no room for the next one', false],
  ])('never act for each other, %s', async (_, hasRoom) => {
    const phone = open();
    await phone.signIn(ANNA);
    await phone.signIn(BEN);
    // The first tells the test that the switch has come to the refresh token, and the second lets
    // it go on. Between them the phone is held with half of the new session stored.
    const [isReached, go] = [deferred<void>(), deferred<void>()];
    const { secrets } = phone.memory;
    const write = secrets.write.bind(secrets);
    // Counts how many writes of the refresh token fail: none in the first case, one in the second,
    // so that any later write succeeds.
    let refusals = hasRoom ? 0 : 1;
    // By then Anna's access token is there.
    vi.spyOn(secrets, 'write').mockImplementation(async (key, value) => {
      if (key === 'refresh_token') {
        isReached.resolve();
        await go.promise;
        if (refusals-- > 0) throw new Error('The device has no room');
      }
      await write(key, value);
    });
    // The case without room may reject. Catching it here keeps that from becoming an unhandled
    // rejection, as the promise is awaited only later.
    const switched = phone.auth.switchSavedAccount(idOf(ANNA) ?? '').catch(() => {});
    await isReached.promise;
    // Sent while the tokens of two accounts lie side by side in storage.
    const asked = phone.askWhoIAm().catch((error) => error.message);
    go.resolve();
    // If the switch succeeds, the waiting request is cancelled instead of answered for the wrong
    // person. If it fails, the request is answered for Ben, who is still signed in.
    expect(await asked).toBe(hasRoom ? 'Request cancelled' : idOf(BEN));
    await switched;
    expect(await phone.askWhoIAm()).toBe(idOf(hasRoom ? ANNA : BEN));
  });

  it('are gone when somebody signs out, who never waits for the service', async () => {
    // The request to sign out never gets an answer, so a logout that waited for it would run into
    // the test's time limit.
    const phone = open({ meet: (path) => (path === '/logOut' ? new Promise(() => {}) : undefined) });
    const listed = async () =>
      (await phone.container.future(savedAccountsProvider)).map((account) => account.userId);
    // Keeps a listener on the provider, so that the list is followed through all the changes and
    // not only read once.
    phone.container.listen(savedAccountsProvider, () => {});
    await phone.signIn(ANNA);
    await phone.signIn(BEN);
    await phone.auth.logout();
    expect(await listed()).toEqual([idOf(ANNA)]);
    await phone.auth.switchSavedAccount(idOf(ANNA) ?? '');
    expect(phone.userId()).toBe(idOf(ANNA));
    await phone.signIn(BEN);
    await phone.auth.removeSavedAccount(idOf(ANNA) ?? '');
    expect(await listed()).toEqual([idOf(BEN)]);
  });

  it('stay when the network breaks a switch, even right after the token was spent', async () => {
    let isOffline = false;
    const phone = open({
      meet(path) {
        // Only the request for the user fails. Whatever the switch asks before that still gets
        // through, so its token may already be spent.
        if (isOffline && path === '/p/user/userInfo') throw new TypeError('offline');
        return undefined;
      },
    });
    await phone.signIn(BEN);
    await phone.signIn(ANNA);
    isOffline = true;
    expect(await refusal(phone.auth.switchSavedAccount(idOf(BEN) ?? ''))).toBe('No internet connection');
    expect(phone.userId()).toBe(idOf(ANNA));
    isOffline = false;
    // Succeeds without a password, so the phone must have kept a token that still works after the
    // broken attempt.
    await phone.auth.switchSavedAccount(idOf(BEN) ?? '');
    expect(phone.userId()).toBe(idOf(BEN));
  });

  it('leave when the service no longer opens them, and the login page is offered', async () => {
    const phone = open();
    await phone.signIn(BEN);
    await phone.signIn(ANNA);
    // Ends the sessions at the service alone; the phone still lists the account and finds out when
    // it tries to switch.
    service.world.get(sessions).closeAllOf(idOf(BEN) ?? '');
    expect(await refusal(phone.auth.switchSavedAccount(idOf(BEN) ?? ''))).toBe('A00003');
    expect(phone.stack.location.text).toBe('/login?redirect-to=%2F');
    // The failed switch removes the dead account but leaves the current user signed in.
    expect(phone.userId()).toBe(idOf(ANNA));
    expect(await phone.repository.getSavedAccounts()).toHaveLength(1);
  });

  it('take over when the account is deleted, which then lets nobody in and broadcasts nothing', async () => {
    const phone = open();
    // Ben goes first, so that he is the saved account that can take over from Anna.
    await phone.signIn(BEN);
    await phone.signIn(ANNA);
    const { userSig } = signatureOf(idOf(ANNA) ?? '');
    const { world } = service;
    // The broadcast and the signature above are begun before the deletion, so that both can be
    // seen to end with it.
    const broadcast = world.get(broadcasts).begin(openRoom(world, idOf(ANNA) ?? ''), 'OBS');
    const sent = await phone.repository.sendDestroyAccountSms({ previewOnly: true });
    await phone.auth.destroyAccount(sent?.previewCode ?? '');
    expect([phone.userId(), phone.stack.location.path]).toEqual([idOf(BEN), '/mine/account-switching']);
    expect(await refusal(phone.signIn(ANNA))).toBe('1017112002');
    expect(endOfSignature(cloudIdOf(idOf(ANNA) ?? ''), userSig)).toBe(0);
    expect(broadcast.state).toBe('ENDED');
  });
});

it('No secret is logged, whatever happens', async () => {
  // Silences the console and records every call at these four levels.
  const logged = (['debug', 'info', 'warn', 'error'] as const).map((level) =>
    vi.spyOn(console, level).mockReturnValue(),
  );
  const phone = open();
  await phone.signIn(ANNA);
  const secrets = [passwordOf(ANNA)];
  // Read in this order, the list holds the password, the access token and the refresh token, so
  // index 2 below is the refresh token.
  for (const key of ['auth_token', 'refresh_token'])
    secrets.push((await phone.memory.secrets.read(key)) ?? '');
  await phone.repository.passwordLogin(BEN, 'not-this-one').catch(() => {});
  service.world.get(sessions).expire('a', 'refresh');
  await phone.askWhoIAm().catch(() => {});
  // The trailing comma makes this invalid JSON with a real token inside, which would leak if the
  // parse error or the raw text were logged.
  await phone.memory.secrets.write('saved_account_sessions', `[{"refreshToken":"${secrets[2]}",}]`);
  await phone.repository.getSavedAccounts();
  // Collected before the mocks are restored, so that the recorded calls are still there.
  const lines = logged.flatMap((spy) => spy.mock.calls).join('\n');
  vi.restoreAllMocks();
  // Proves that the broken list was noticed and logged; otherwise the search for secrets could
  // pass on an empty log.
  expect(lines).toContain('已保存账号目录格式无效');
  // Compares a boolean, so that a failing test doesn't print the secret itself.
  for (const secret of [...secrets, 'not-this-one']) expect(lines.includes(secret)).toBe(false);
});
