/** What keeps accounts apart: the real controller and repository over a service whose answers come when a scene lets them. */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { Log } from '@/core/log/log';
import { type AuthApi, authApiProvider, type TokenInfo } from '@/core/network/api/auth/auth-api';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { MemorySecureStore, secureStoreProvider } from '@/core/storage/secure-store';
import { hostBridgeProvider } from '@/host/host-bridge';
import { goRouterProvider } from '@/router/go-router-provider';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { authRepositoryProvider } from '../../data/auth-repository';
import { UserRecord } from '../../data/user-record';
import { type AuthController, authControllerProvider } from './auth-controller';

// The scenes provoke failures on purpose, and the controller logs each one it catches. The three
// levels are silenced so that the output shows no expected errors, and the spies are undone after
// each scene.
beforeEach(() => {
  for (const level of ['i', 'w', 'e'] as const) vi.spyOn(Log, level).mockReturnValue();
});
afterEach(() => vi.restoreAllMocks());

/** The device's secrets, whose writes to one key can be refused. */
class Secrets extends MemorySecureStore {
  refused = '';

  override async write(key: string, value: string): Promise<void> {
    // The refusal comes before the parent's write, so whatever was stored under that key stays as
    // it was.
    if (key === this.refused) throw new Error('The device has no room');
    await super.write(key, value);
  }
}

/**
 * The calls that pass through `meet`: they leave a line in `told` and can be held. A password
 * login is not among them, so it hands out its tokens at once, and a scene that wants a sign-in to
 * hang holds `getUserInfo`.
 */
type Call = 'getUserInfo' | 'refreshDeviceSession' | 'updateUserInfo' | 'destroyAccount' | 'logout';

/** Accounts by name. Each refresh token is good for one use. */
async function phone(...signedIn: readonly string[]) {
  const secrets = new Secrets();
  const preferences = new PreferencesStore();
  // Access and refresh tokens share this map, from token to owner. It is the service's whole
  // knowledge of who is signed in: a token that is missing here belongs to 'nobody', so
  // `tokens.clear()` signs everybody out elsewhere without touching the device.
  const tokens = new Map<string, string>();
  const nickNames = new Map<string, string>();
  // One hold for each kind of call, used up by the first call that meets it.
  const held = new Map<Call, { reached: () => void; go: Promise<void> }>();
  // Every call that passes `meet`, as 'call user' in the order of arrival. A call on a cut line
  // counts too, since it is noted before it fails.
  const told: string[] = [];
  // Two ways to fail: on a cut line the service does nothing, while a lost answer comes after the
  // deletion has been carried out.
  const line = { isCut: false, losesAnswers: false };
  const router = { location: { path: '/' }, go: vi.fn(), push: async () => {} };
  // One counter for both kinds of token, so no two are alike: the first session gets a1 and r2,
  // the second a3 and r4.
  let serial = 0;
  // Does nothing until the controller is built and hands its own listener to the bridge below.
  let tellChange = (_: { key: string }) => {};

  // Adds a session and takes none away: earlier tokens of the same user stay good until they are
  // deleted from the map.
  const tokensOf = (userId: string): TokenInfo => {
    const [accessToken, refreshToken] = [`a${++serial}`, `r${++serial}`];
    tokens.set(accessToken, userId).set(refreshToken, userId);
    return { accessToken, refreshToken, userId, refreshExpiresIn: 900 } as TokenInfo;
  };
  // The order matters. The call is noted first, a cut line fails it before a hold is used up, and
  // the hold is removed before the wait, so that a second call of the same kind passes straight
  // through while the first still hangs.
  const meet = async (call: Call, by: string) => {
    told.push(`${call} ${by}`);
    if (line.isCut) throw new NetworkException('no line');
    const hold = held.get(call);
    held.delete(call);
    hold?.reached();
    await hold?.go;
  };
  // Without a given token the caller is whoever's access token the device holds at this moment, as
  // with a real request. A scene can therefore tell by it under which account a request went out.
  const callerOf = async (given?: string) =>
    tokens.get(given ?? (await secrets.read('auth_token')) ?? '') ?? 'nobody';

  const api: Partial<AuthApi> = {
    passwordLogin: async ({ mobile }) => tokensOf(mobile),
    adoptDeviceSession: async () => null,
    async getUserInfo({ accessToken }) {
      const userId = await callerOf(accessToken);
      // The answer is put together before the wait. A held call thus brings the profile as it was
      // when asked for, even if the nickname or the account has changed by the time it is
      // released.
      const user = UserRecord.fromJson({ userId, nickName: nickNames.get(userId) ?? userId });
      await meet('getUserInfo', userId);
      return user as never;
    },
    async refreshDeviceSession(refreshToken) {
      const userId = tokens.get(refreshToken);
      await meet('refreshDeviceSession', userId ?? 'nobody');
      // The token is spent after the wait, not before. `delete` returns false if another call has
      // used the token meanwhile, so of two calls that wait with the same token the second is
      // refused.
      if (!tokens.delete(refreshToken) || !userId) throw new ApiException('会话已失效', 'A00003');
      return tokensOf(userId);
    },
    async updateUserInfo({ change }) {
      // The caller is settled before the wait, so a change that is confirmed late still lands on
      // the account that asked for it.
      const userId = await callerOf();
      await meet('updateUserInfo', userId);
      // The signature is kept as the nickname, which is what `getUserInfo` gives back. After a
      // change to 'new' the next profile read has the nickname 'new', while one built earlier
      // still has the user's name.
      nickNames.set(userId, String(change.signature));
      return null;
    },
    async destroyAccount() {
      const userId = await callerOf();
      await meet('destroyAccount', userId);
      // A token that the service doesn't know gives a 401, the status by which the controller
      // tells that the session has ended.
      if (userId === 'nobody') throw new NetworkException('signed out', 401);
      // Every session of the account goes, not just the one that asked. A Map may lose entries
      // while it is being walked through.
      for (const [token, owner] of tokens) if (owner === userId) tokens.delete(token);
      // Thrown after the tokens are gone: the account is deleted, though the caller hears of a
      // failure.
      if (line.losesAnswers) throw new NetworkException('no answer');
      return null;
    },
    async logout({ accessToken }) {
      // The sign-out is only noted. The tokens stay in the map, so scenes look at `told` to learn
      // whether the service was asked.
      await meet('logout', await callerOf(accessToken));
      return null;
    },
  };
  const container = new Container({
    overrides: [
      override(authApiProvider, () => api as AuthApi),
      override(secureStoreProvider, () => secrets),
      override(preferencesStoreProvider, () => preferences),
      override(
        hostBridgeProvider,
        () =>
          ({
            listen: (_: unknown, __: string, hear: typeof tellChange) => {
              // The latest listener replaces the one before, so a controller that is built anew is
              // the one that hears of changes.
              tellChange = hear;
              return () => {};
            },
          }) as never,
      ),
      override(goRouterProvider, () => router as never),
      override(imSessionCoordinatorProvider, () => ({ logoutUserSession: async () => {} }) as never),
    ],
  });
  const auth = container.handle(authControllerProvider);
  const repository = container.handle(authRepositoryProvider);
  // Building the controller starts a reload that nobody awaits. It has to be over before the first
  // sign-in, or the two would overlap in every scene.
  await expect.poll(() => auth.state.status).toBe('data');
  // The last name is the one signed in afterwards, and those before it are left among the saved
  // accounts: 'anna', 'ben' gives a phone that ben uses and that can go back to anna.
  for (const name of signedIn) {
    await repository.passwordLogin(name, 'x');
    auth.enter();
  }
  // Each sign-in reads the profile twice, once within `passwordLogin` and once in the refresh that
  // `enter` starts without waiting. Two names make four reads. Without this wait a leftover read
  // could use up a scene's hold or turn up in `told`.
  await expect
    .poll(() => told.filter((call) => call.startsWith('getUser')))
    .toHaveLength(2 * signedIn.length);
  // Emptied in place, because the service's functions and the scene share this one array.
  told.length = 0;

  return {
    container,
    line,
    auth,
    repository,
    router,
    secrets,
    /** Another page of the phone has changed a preference. */
    tellChange: (change: { key: string }) => tellChange(change),
    told,
    tokens,
    /** The next such call is answered when `release` says so. */
    hold(call: Call) {
      // One signal for each direction: `reached` tells the scene that the call hangs, `go` lets
      // the call continue. Awaiting `reached` first makes sure that what follows really happens
      // during the call.
      const [isReached, go] = [deferred<void>(), deferred<void>()];
      held.set(call, { reached: () => isReached.resolve(), go: go.promise });
      return { reached: isReached.promise, release: () => go.resolve() };
    },
    /** Who is signed in: on the screen, by the device's record, and by the token that requests are sent with. */
    async signedIn() {
      // The record is read first and the screen looked at afterwards, so the three answers are
      // taken as close together as possible. Signed out means null, null and 'nobody'.
      const stored = await repository.getCurrentUser();
      return [auth.state.data?.id ?? null, stored?.id ?? null, await callerOf()];
    },
    saved: async () => (await repository.getSavedAccounts()).map(({ userId }) => userId).toSorted(),
  };
}

/**
 * The three views must agree. A mix such as anna on the screen with ben's token is what most
 * scenes are there to rule out.
 */
const all = (name: string) => [name, name, name];
/**
 * For work that no promise in the scene stands for, such as the refresh that `enter` starts. A
 * late answer needs this time to do its harm before the scene looks.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 20));

it('a profile that arrives after a switch of account shows and stores nobody else', async () => {
  const { auth, hold, signedIn } = await phone('anna', 'ben');
  // The hold is used up by ben's refresh. The switch that follows can read anna's profile freely,
  // and ben's arrives when anna is already in.
  const late = hold('getUserInfo');
  const refreshed = auth.refreshUser(true);
  await late.reached;
  await auth.switchSavedAccount('anna');
  late.release();
  await refreshed;
  expect(await signedIn()).toEqual(all('anna'));
});

it.each<[string, (auth: AuthController) => Promise<void>]>([
  ['read', (auth) => auth.refreshUser(true)],
  ['changed', (auth) => auth.updateProfile({ signature: 'from anna' })],
])('a profile that was %s just before a sign-out doesn’t sign anybody in again', async (_, begin) => {
  const { auth, secrets, signedIn } = await phone('anna');
  const [isReached, go] = [deferred<void>(), deferred<void>()];
  // The true read is kept so that the poll further down can look at the token without going
  // through the replacement.
  const read = secrets.read.bind(secrets);
  // The record is stored by then, and only the list of accounts is still to be looked at.
  secrets.read = async (key) => {
    if (key !== 'saved_account_sessions') return read(key);
    isReached.resolve();
    await go.promise;
    return read(key);
  };
  const begun = begin(auth);
  await isReached.promise;
  const left = auth.logout();
  // By the time the token is gone the sign-out has got past clearing it, while the profile's work
  // still hangs at the list. The sign-out is awaited only after `go`, since any reading of the
  // list waits for that.
  await expect.poll(() => read('auth_token')).toBeNull();
  go.resolve();
  await Promise.all([begun, left]);
  expect(await signedIn()).toEqual([null, null, 'nobody']);
});

it('a start that ends late takes nobody’s place', async () => {
  const { auth, container, hold, repository, signedIn } = await phone('anna');
  // With no profile on the device the start has to ask the service whose token it holds, and that
  // is the call that gets held.
  await container.handle(preferencesStoreProvider).remove('user_profile');
  const late = hold('getUserInfo');
  const started = auth.reload();
  await late.reached;
  await repository.passwordLogin('ben', 'x');
  auth.enter();
  late.release();
  await started;
  expect(await signedIn()).toEqual(all('ben'));
});

it('a change of profile that is confirmed late stays with its own account', async () => {
  const { auth, hold, repository, signedIn } = await phone('anna', 'ben');
  const late = hold('updateUserInfo');
  const changed = repository.updateProfile({ signature: 'from ben' });
  await late.reached;
  await auth.switchSavedAccount('anna');
  late.release();
  await changed;
  expect(await signedIn()).toEqual(all('anna'));
  // The right account isn't enough: ben's signature must not have been merged into anna's record
  // either.
  expect((await repository.getCurrentUser())?.signature ?? null).toBeNull();
});

it('a profile that was read before a change of it and arrives afterwards undoes nothing', async () => {
  const { auth, hold, repository } = await phone('anna');
  // The held answer is built with the nickname 'anna'. The change then stores 'new' and reads it
  // back through a second call that isn't held, so the older answer arrives last and has to lose.
  const late = hold('getUserInfo');
  const refreshed = auth.refreshUser(true);
  await late.reached;
  await auth.updateProfile({ signature: 'new' });
  late.release();
  await refreshed;
  const stored = await repository.getCurrentUser();
  expect([auth.state.data?.nickName, stored?.nickName]).toEqual(['new', 'new']);
});

type Phone = Awaited<ReturnType<typeof phone>>;
/**
 * The two steps of a sign-in page: the repository stores the session, then `enter` shows it. If
 * the first fails, `enter` isn't reached and the screen stays as it was.
 */
const signInAs = async (name: string, { auth, repository }: Phone) => {
  await repository.passwordLogin(name, 'x');
  auth.enter();
};

// Each row names the call at which the change hangs. The switch after a deletion is the same
// deletion, held one step later: ben is gone by then and anna's session is being fetched to
// replace his.
it.each<[string, Call, (phone: Phone) => Promise<unknown>]>([
  ['switch', 'refreshDeviceSession', ({ auth }) => auth.switchSavedAccount('anna')],
  ['sign-in', 'getUserInfo', (phone) => signInAs('dora', phone)],
  ['deletion', 'destroyAccount', ({ auth }) => auth.destroyAccount('1234')],
  ['switch after a deletion', 'refreshDeviceSession', ({ auth }) => auth.destroyAccount('1234')],
  [
    'deletion after a sign-out elsewhere',
    'destroyAccount',
    ({ auth, tokens }) => {
      // The deletion now goes out as 'nobody' and ends with a 401. The controller ends the session
      // on a 401 only if the screen still shows the owner it began with, and by then it shows
      // cora.
      tokens.clear();
      return auth.destroyAccount('1234');
    },
  ],
])('a %s that is answered late takes the place of nobody who has signed in since', async (_, call, begin) => {
  const device = await phone('anna', 'ben');
  const late = device.hold(call);
  // Some of these changes are cancelled and others end quietly. The outcome is beside the point
  // here, so a rejection is swallowed.
  const begun = begin(device).catch(() => {});
  await late.reached;
  await signInAs('cora', device);
  late.release();
  await begun;
  await settle();
  expect(await device.signedIn()).toEqual(all('cora'));
});

it('a deletion leaves in peace who was signing in when it was asked for', async () => {
  const device = await phone('ben');
  const [profile, deletion] = [device.hold('getUserInfo'), device.hold('destroyAccount')];
  const entering = signInAs('cora', device);
  await profile.reached;
  const deleting = device.auth.destroyAccount('1234');
  await deletion.reached;
  // Cora gets in before the deletion is answered. `enter` clears the running change, so
  // `enterLatestAccount` finds itself no longer wanted and fetches no other account.
  profile.release();
  await entering;
  deletion.release();
  await deleting;
  expect(await device.signedIn()).toEqual(all('cora'));
});

it('who is signing in while an account is being deleted gets in, though the account used before took over first', async () => {
  const device = await phone('anna', 'ben');
  const [deletion, profile] = [device.hold('destroyAccount'), device.hold('getUserInfo')];
  const deleting = device.auth.destroyAccount('1234');
  await deletion.reached;
  const entering = signInAs('cora', device);
  await profile.reached;
  // The reverse order of the scene above: anna takes the deleted account's place while cora's
  // profile is still on its way, and cora has the last word because she was signing in on purpose.
  deletion.release();
  await deleting;
  expect(await device.signedIn()).toEqual(all('anna'));
  profile.release();
  await entering;
  expect(await device.signedIn()).toEqual(all('cora'));
});

it('a token that was refused ends no session that has a new one by now', async () => {
  const { auth, repository, secrets, signedIn } = await phone('anna');
  // Anna starts with a1 and r2, and the renewal turns them into a3 and r4. The report that a1 was
  // refused comes after that and says nothing about a3.
  const refused = await secrets.read('auth_token');
  await repository.refreshCurrentDeviceSession();
  await auth.expireLocalSessionDueToAuthFailure(refused);
  expect(await signedIn()).toEqual(all('anna'));
});

it('a sign-in that is answered after a sign-out signs nobody in', async () => {
  const device = await phone('anna');
  const late = device.hold('getUserInfo');
  const begun = signInAs('ben', device);
  await late.reached;
  await device.auth.logout();
  late.release();
  // The rejection comes from `passwordLogin`, so `enter` isn't reached. Resolving here would let a
  // page go on as if ben were in.
  await expect(begun).rejects.toThrow();
  expect(await device.signedIn()).toEqual([null, null, 'nobody']);
});

it('of two switches at once one is made', async () => {
  const { auth, signedIn, told } = await phone('anna', 'ben', 'cora');
  // `during` takes the place before its first await, so the second call already finds it taken and
  // returns without doing anything. It isn't queued, which is why ben isn't switched to
  // afterwards.
  await Promise.all([auth.switchSavedAccount('anna'), auth.switchSavedAccount('ben')]);
  expect(await signedIn()).toEqual(all('anna'));
  expect(told.filter((call) => call.startsWith('refresh'))).toEqual(['refreshDeviceSession anna']);
});

it('a switch that the device can’t store leaves the account as it was', async () => {
  const { auth, secrets, signedIn } = await phone('anna', 'ben');
  const write = secrets.write.bind(secrets);
  let refusals = 1;
  secrets.write = async (key, value) => {
    // The key is compared first, so only writes of the refresh token count. The first finds 1 and
    // is refused, and the next finds 0 and passes, which leaves room to put ben's session back.
    if (key === 'refresh_token' && refusals-- > 0) throw new Error('The device has no room');
    await write(key, value);
  };
  await expect(auth.switchSavedAccount('anna')).rejects.toThrow('no room');
  expect(await signedIn()).toEqual(all('ben'));
  expect(await secrets.read('refresh_token')).not.toBeNull();
});

it('a phone that can keep neither the next account nor the last one again has no token of the next', async () => {
  const { auth, secrets } = await phone('anna', 'ben');
  const write = secrets.write.bind(secrets);
  let isFull = false;
  secrets.write = async (key, value) => {
    // By then anna's access token is there.
    isFull ||= key === 'refresh_token';
    if (isFull) throw new Error('The device has no room');
    await write(key, value);
  };
  await expect(auth.switchSavedAccount('anna')).rejects.toThrow('no room');
  // Half a session is worse than none: anna's access token without her refresh token would send
  // requests as anna while the switch has failed.
  expect(await secrets.read('auth_token')).toBeNull();
});

it('a renewal that the device can’t store whole costs nobody their session', async () => {
  const { repository, secrets, signedIn } = await phone('anna');
  const write = secrets.write.bind(secrets);
  let refusals = 1;
  secrets.write = async (key, value) => {
    if (key === 'refresh_token' && refusals-- > 0) throw new Error('The device has no room');
    await write(key, value);
  };
  await expect(repository.refreshCurrentDeviceSession()).rejects.toThrow('no room');
  // The service has spent r2 by the time the write is refused. This second renewal can succeed
  // only with the r4 that the first one brought, so that token must have outlived the failure.
  await repository.refreshCurrentDeviceSession();
  expect(await signedIn()).toEqual(all('anna'));
});

it('an account that turns out to be somebody else’s isn’t entered, and leaves the list', async () => {
  const { auth, saved, signedIn, tokens, secrets } = await phone('anna', 'ben');
  const list = JSON.parse((await secrets.read('saved_account_sessions')) ?? '[]');
  const anna = list.find(({ userId }: { userId: string }) => userId === 'anna');
  // The service now takes anna's saved token for mallory's, so the switch is answered with a
  // session of another user than the one asked for.
  tokens.set(anna.refreshToken, 'mallory');
  await expect(auth.switchSavedAccount('anna')).rejects.toThrow();
  expect(await signedIn()).toEqual(all('ben'));
  expect(await saved()).toEqual(['ben']);
});

it('a deleted account is forgotten, and the one used before takes over', async () => {
  const { auth, saved, signedIn } = await phone('anna', 'ben');
  await auth.destroyAccount('1234');
  expect(await saved()).toEqual(['anna']);
  expect(await signedIn()).toEqual(all('anna'));
});

it('an account whose deletion has got no answer is gone if the service no longer knows it', async () => {
  const { auth, line, saved, signedIn } = await phone('anna', 'ben');
  line.isCut = true;
  await expect(auth.destroyAccount('1234')).rejects.toThrow('no line');
  // The line was cut before the service did anything, so ben's account still exists and has to
  // stay in the list.
  expect(await saved()).toEqual(['anna', 'ben']);

  // This time the service deletes ben's tokens and then fails to answer. The call must resolve all
  // the same, because the account is gone.
  Object.assign(line, { isCut: false, losesAnswers: true });
  await auth.destroyAccount('1234');
  expect(await saved()).toEqual(['anna']);
  expect(await signedIn()).toEqual(all('anna'));
});

it('who was signed out elsewhere before their account is deleted is at the login page when they hear of it', async () => {
  const { auth, saved, signedIn, tokens } = await phone('anna', 'ben');
  // The device still holds ben's token and the screen still shows him, so the 401 ends his session
  // before the error is passed on. The account itself wasn't deleted and stays in the list.
  tokens.clear();
  await expect(auth.destroyAccount('1234')).rejects.toThrow('signed out');
  expect(await signedIn()).toEqual([null, null, 'nobody']);
  expect(await saved()).toEqual(['anna', 'ben']);
});

it('a deletion that was asked for during a switch never meets the account that was switched to', async () => {
  const { auth, hold, saved, told } = await phone('anna', 'ben');
  const late = hold('refreshDeviceSession');
  const switched = auth.switchSavedAccount('anna');
  await late.reached;
  // Refused at once, since a change of another kind is running. Waiting for the switch instead
  // would send the deletion with anna's token.
  const deleted = auth.destroyAccount('1234');
  late.release();
  await switched;
  await expect(deleted).rejects.toThrow();
  expect(told.some((call) => call.startsWith('destroy'))).toBe(false);
  expect(await saved()).toEqual(['anna', 'ben']);
});

it.each<[string, Call, (auth: AuthController) => Promise<void>]>([
  ['switch', 'refreshDeviceSession', (auth) => auth.switchSavedAccount('anna')],
  ['deletion', 'destroyAccount', (auth) => auth.destroyAccount('1234')],
  ['switch after a deletion', 'refreshDeviceSession', (auth) => auth.destroyAccount('1234')],
])('a sign-out waits for no %s, which then signs nobody in', async (_, call, begin) => {
  const { auth, hold, saved, signedIn } = await phone('anna', 'ben');
  const late = hold(call);
  // A switch rejects as cancelled, while a deletion may simply resolve. Any other kind of error
  // fails the scene.
  const begun = begin(auth).catch((error) => expect(error.kind).toBe('cancelled'));
  await late.reached;
  // The held call is released only further down, so a sign-out that waited for it would hang here.
  await auth.logout();
  expect(await signedIn()).toEqual([null, null, 'nobody']);
  late.release();
  await begun;
  expect(await signedIn()).toEqual([null, null, 'nobody']);
  expect(await saved()).toEqual(['anna']);
});

it.each([
  ['switch', 1],
  ['switch', 2],
  ['switch', 3],
  ['switch', 4],
  ['deletion', 1],
])(
  'a sign-out while a %s makes its write %i leaves the other account where it can be gone back to',
  async (change, number) => {
    const { auth, saved, secrets, signedIn, told } = await phone('anna', 'ben');
    const [isReached, go] = [deferred<void>(), deferred<void>()];
    const write = secrets.write.bind(secrets);
    let count = 0;
    secrets.write = async (key, value) => {
      // Counts the writes from the start of the change and stops at just one of them, so that the
      // sign-out falls between two steps of storing the other account.
      if (++count === number) {
        isReached.resolve();
        await go.promise;
      }
      await write(key, value);
    };
    const begun = change === 'switch' ? auth.switchSavedAccount('anna') : auth.destroyAccount('1234');
    const failure = begun.catch((error) => error.kind);
    await isReached.promise;
    const left = auth.logout();
    go.resolve();
    // A deletion resolves even though nobody takes its place, as the account is gone either way. A
    // switch has to tell its caller that it didn't happen.
    expect(await failure).toBe(change === 'switch' ? 'cancelled' : undefined);
    await left;
    expect(await signedIn()).toEqual([null, null, 'nobody']);
    expect(await saved()).toEqual(['anna']);
    expect(told).not.toContain('logout anna');
    // Anna's r2 is spent once the service has answered the switch, and r6 takes its place. Going
    // back works after that only if the list has the newer token.
    await auth.switchSavedAccount('anna');
    expect(await signedIn()).toEqual(all('anna'));
  },
);

it('a switch that hangs while another page of the phone signs out signs nobody in', async () => {
  const { auth, container, hold, secrets, signedIn, tellChange } = await phone('anna', 'ben');
  const late = hold('refreshDeviceSession');
  const switched = auth.switchSavedAccount('anna');
  await late.reached;
  // The storage is changed behind the repository's back, as by another page, and the notice
  // follows. The other way round the controller could still read the old session.
  await secrets.delete('auth_token');
  await container.handle(preferencesStoreProvider).remove('user_profile');
  tellChange({ key: 'user_profile' });
  // Seeing nobody also clears the running switch, and that is how the late answer is found to be
  // unwanted.
  await expect.poll(() => auth.state.data).toBeNull();
  late.release();
  await expect(switched).rejects.toMatchObject({ kind: 'cancelled' });
  expect(await signedIn()).toEqual([null, null, 'nobody']);
});

it('of two changes by another page of the phone the newer one counts, whichever is read first', async () => {
  const { auth, container, hold, repository, signedIn, tellChange } = await phone('anna');
  await container.handle(preferencesStoreProvider).remove('user_profile');
  const late = hold('getUserInfo');
  tellChange({ key: 'user_profile' });
  await late.reached;
  // `enter` is left out on purpose: the sign-in belongs to another page, so this controller learns
  // of cora through the second notice.
  await repository.passwordLogin('cora', 'x');
  tellChange({ key: 'user_profile' });
  await expect.poll(() => auth.state.data?.id).toBe('cora');
  late.release();
  await settle();
  expect(await signedIn()).toEqual(all('cora'));
});

it('a session that is renewed late takes nothing from the next one', async () => {
  const { auth, hold, repository, signedIn } = await phone('anna', 'ben');
  const late = hold('refreshDeviceSession');
  const renewed = repository.refreshCurrentDeviceSession();
  await late.reached;
  await repository.passwordLogin('cora', 'x');
  auth.enter();
  late.release();
  await renewed;
  await settle();
  expect(await signedIn()).toEqual(all('cora'));
  // What the old session has got is kept where it can be gone back to.
  await auth.switchSavedAccount('ben');
  expect(await signedIn()).toEqual(all('ben'));
});

it('of two renewals at once one is made, since each token is good for one use', async () => {
  const { repository, told, signedIn } = await phone('anna');
  // Both would send r2, and the service would refuse the second. The single entry in `told` shows
  // that they shared one request.
  await Promise.all([1, 2].map(() => repository.refreshCurrentDeviceSession()));
  expect(told).toEqual(['refreshDeviceSession anna']);
  expect(await signedIn()).toEqual(all('anna'));
});

it('a token that another page has renewed since it was refused costs no second renewal', async () => {
  const { repository, told, secrets } = await phone('anna');
  const refused = await secrets.read('auth_token');
  await repository.refreshCurrentDeviceSession(refused);
  // The refused token is a1, but the device holds a3 since the line above. The difference alone
  // shows that the renewal has been made.
  await repository.refreshCurrentDeviceSession(refused);
  expect(told).toEqual(['refreshDeviceSession anna']);
});

it('a session that can’t be renewed ends nothing while the account changes', async () => {
  const { auth, hold, signedIn } = await phone('anna', 'ben');
  const late = hold('refreshDeviceSession');
  const switched = auth.switchSavedAccount('anna');
  await late.reached;
  // Returns at once while a switch runs, because the failed renewal may belong to the account that
  // is being left.
  await auth.expireLocalSessionDueToAuthFailure();
  late.release();
  await switched;
  expect(await signedIn()).toEqual(all('anna'));
});

// Both paths end the session. Only the move differs: whoever is on a login page already isn't
// taken away from what they are typing.
it.each([
  ['/mine', 1],
  ['/login/sms', 0],
])('a session that ends leads from %s to the login page %i times', async (path, times) => {
  const { auth, router, signedIn } = await phone('anna');
  router.location.path = path;
  await auth.expireLocalSessionDueToAuthFailure();
  expect(await signedIn()).toEqual([null, null, 'nobody']);
  expect(router.go).toHaveBeenCalledTimes(times);
});

it('whoever signs out is out after a restart, too, though the phone couldn’t read its secrets just then', async () => {
  const { auth, repository, saved, secrets } = await phone('anna');
  // Only the first read fails and later ones reach the real store, so the check below sees what
  // was truly left on the device.
  const reading = vi.spyOn(secrets, 'read').mockRejectedValueOnce(new Error('The device is busy'));
  await auth.logout();
  expect(reading).toHaveBeenCalled();
  expect([await repository.isSignedIn(), await saved()]).toEqual([false, []]);
});

it('an entry that can’t be read costs none of the others', async () => {
  const { repository, saved, secrets } = await phone('anna', 'ben');
  const list = JSON.parse((await secrets.read('saved_account_sessions')) ?? '[]');
  // The unreadable entries come first, so giving up at the first bad one would lose anna and ben.
  // The sign-in then makes the list be read and written again.
  await secrets.write('saved_account_sessions', JSON.stringify([{ userId: 7 }, null, ...list]));
  await repository.passwordLogin('cora', 'x');
  expect(await saved()).toEqual(['anna', 'ben', 'cora']);
});

it('what is done stays done when the list of accounts can’t be written', async () => {
  const { auth, repository, secrets, signedIn, told } = await phone('anna', 'ben');
  // From here on each write of the list fails, while the tokens can still be stored. A sign-in, a
  // renewal and a sign-out must each finish regardless.
  secrets.refused = 'saved_account_sessions';
  await repository.passwordLogin('cora', 'x');
  auth.enter();
  expect(await signedIn()).toEqual(all('cora'));
  await repository.refreshCurrentDeviceSession();
  expect(await signedIn()).toEqual(all('cora'));
  await auth.logout();
  expect(await signedIn()).toEqual([null, null, 'nobody']);
  expect(told).toContain('logout cora');
});

it('who started without a line is read as soon as there is one', async () => {
  const { container, line, told } = await phone('ann');
  line.isCut = true;
  // Stands for a restart of the app: a new controller is built over the same device, and it finds
  // ann's stored profile but no line.
  container.invalidate(authControllerProvider);
  const auth = container.handle(authControllerProvider);
  // One call has been tried and has failed, so `freshness` is still null. That is the condition
  // under which the recovery reads the profile again.
  await expect.poll(() => [auth.state.data?.id, told.length]).toEqual(['ann', 1]);
  line.isCut = false;
  container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
  await expect.poll(() => told).toEqual(['getUserInfo ann', 'getUserInfo ann']);
});
