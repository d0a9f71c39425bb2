/**
 * People sign in and out, change accounts and delete one, each before the last of it has ended, on a phone and over a line
 * that take their time. Whatever was asked for last holds, and nobody acts with another's session.
 */
import { expect, it, vi } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { type AuthApi, authApiProvider, type TokenInfo } from '@/core/network/api/auth/auth-api';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { MemorySecureStore, secureStoreProvider } from '@/core/storage/secure-store';
import { hostBridgeProvider } from '@/host/host-bridge';
import { goRouterProvider } from '@/router/go-router-provider';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { Random } from '../../../../../service/random';
import { authRepositoryProvider } from '../../data/auth-repository';
import { UserRecord } from '../../data/user-record';
import { authControllerProvider } from './auth-controller';

const clock = testClock();
// What is left undone writes a line.
for (const level of ['info', 'warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();
// Locks between pages, which some Node.js versions have, don't go by the test's clock.
vi.stubGlobal('navigator', undefined);

function open(random: Random) {
  const pause = (longest: number) => sleep(random.int(0, longest));
  class Secrets extends MemorySecureStore {
    override async write(key: string, value: string) {
      await pause(20);
      await super.write(key, value);
    }
  }
  const secrets = new Secrets();
  /** Whose each of them is. */
  const tokens = new Map<string, string>();
  const say = async <T>(answer: () => T): Promise<T> => {
    await pause(60);
    const said = answer();
    await pause(60);
    return said;
  };
  const begin = (userId: string): TokenInfo => {
    const [accessToken, refreshToken] = [`a${tokens.size}`, `r${tokens.size}`];
    tokens.set(accessToken, userId).set(refreshToken, userId);
    return { accessToken, refreshToken, userId } as TokenInfo;
  };
  const ownerOf = (token: string | null | undefined) => {
    const owner = tokens.get(token ?? '');
    if (!owner) throw new NetworkException('Signed out', 401);
    return owner;
  };
  /** Nothing goes out for somebody whose session has gone. */
  const caller = async () => {
    const userId = auth.state.data?.id;
    if (!userId) return secrets.read('auth_token');
    const token = await repository.tokenOf(userId);
    if (token === undefined) throw NetworkException.cancelled();
    return token;
  };
  const api: Partial<AuthApi> = {
    passwordLogin: ({ mobile }) => say(() => begin(mobile)),
    refreshDeviceSession: (token) => say(() => begin(ownerOf(token))),
    adoptDeviceSession: async () => null,
    async getUserInfo({ accessToken }) {
      const token = accessToken ?? (await caller());
      return say(() => UserRecord.fromJson({ userId: ownerOf(token) }) as never);
    },
    async destroyAccount() {
      const token = await caller();
      return say(() => {
        const owner = ownerOf(token);
        for (const [one, whose] of tokens) if (whose === owner) tokens.set(one, '');
        return null;
      });
    },
    logout: async () => null,
  };
  const container = new Container({
    overrides: [
      override(authApiProvider, () => api as AuthApi),
      override(secureStoreProvider, () => secrets),
      override(preferencesStoreProvider, () => new PreferencesStore()),
      override(hostBridgeProvider, () => ({ listen: () => () => {} }) as never),
      override(goRouterProvider, () => ({ go() {}, push: async () => {} }) as never),
      override(imSessionCoordinatorProvider, () => ({ logoutUserSession: async () => {} }) as never),
    ],
  });
  const auth = container.handle(authControllerProvider);
  const repository = container.handle(authRepositoryProvider);
  return {
    auth,
    repository,
    userId: () => auth.state.data?.id ?? null,
    /** For whom the service would do something now. */
    ownerNow: async () => tokens.get((await secrets.read('auth_token')) ?? '') ?? null,
  };
}

it.each(Array.from({ length: 100 }, (_, seed) => String(seed)))(
  'what was asked for last holds, walk %s',
  async (seed) => {
    const random = new Random(seed);
    const { auth, repository, userId, ownerNow } = open(random);
    await clock.pass(1000);
    let isEntering = false;
    const signIn = async (name: string) => {
      if (isEntering || name === userId()) return;
      isEntering = true;
      await repository.passwordLogin(name, 'x').finally(() => (isEntering = false));
      auth.enter();
    };
    const anybody = () => random.pick(['anna', 'ben', 'cora']);
    const acts: Record<string, () => unknown> = {
      signIn: () => signIn(anybody()),
      change: () => auth.switchSavedAccount(anybody()),
      refresh: () => auth.refreshUser(true),
      signOut: () => userId() && auth.logout(),
      delete: () => userId() && !isEntering && auth.destroyAccount('1234'),
    };
    const story: string[] = [];
    for (let step = 0; step < 15; step++) {
      const act = random.pick(Object.keys(acts));
      story.push(`${userId()}: ${act}`);
      void Promise.resolve(acts[act]?.()).catch(() => {});
      await clock.pass(random.int(0, 300));
    }
    const isLast = !isEntering;
    const wanted = userId() && random.chance(0.5) ? null : 'dora';
    if (isLast) void (wanted ? signIn(wanted) : auth.logout());
    for (let second = 0; second < 5; second++) await clock.pass(1000);
    const stored = await repository.getCurrentUser();
    expect([stored?.id ?? null, await ownerNow()], story.join('\n')).toEqual([userId(), userId()]);
    if (isLast) expect(userId(), story.join('\n')).toBe(wanted);
  },
);
