/**
 * People sign in and out, change accounts and delete one, each before the last of it has ended, on a phone and over a line
 * that take their time, while tokens run out. Whatever was asked for last holds, nobody acts with another's session, and two
 * pages of the phone are the same user. A phone that fails to read or keep a secret at times mixes nobody up either.
 */
import { expect, it, vi } from 'vitest';
import { SerialQueue } from '@/core/async/serial-queue';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { apiHttpClientProvider } from '@/core/network/api-http-client';
import { transportProvider } from '@/core/network/transport';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { MemorySecureStore, secureStoreProvider } from '@/core/storage/secure-store';
import { hostBridgeProvider } from '@/host/host-bridge';
import { goRouterProvider } from '@/router/go-router-provider';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { Random } from '../../../../../service/random';
import { authRepositoryProvider } from '../../data/auth-repository';
import { authControllerProvider } from './auth-controller';

const clock = testClock();
// What is left undone writes a line.
for (const level of ['info', 'warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();

/** Answers are read in tasks of their own, which don't go by the test's clock. */
async function pass(ms: number) {
  // Goes forward in steps of 5 ms at most, so pass(12) is 5, 5 and 2. Before each step two rounds
  // of setImmediate let real tasks finish, so that timers they set are there when the clock moves.
  // One big jump would leave them behind.
  for (let left = ms; left > 0; left -= 5) {
    for (let task = 0; task < 2; task++) await new Promise(setImmediate);
    await clock.pass(Math.min(left, 5));
  }
}

/**
 * Tokens carry their owner after the dash: 'a3-anna' gives 'anna'. No token gives null, which lets
 * it be compared with the id of a page where nobody is signed in.
 */
const ownerOf = (token: string | null | undefined) => token?.split('-')[1] ?? null;
const done = (data: unknown) => Response.json({ code: '00000', success: true, data });

/**
 * Plays the server: it issues tokens, honours those it still holds as good, and notes each request
 * whose token belongs to someone other than the user who sent it.
 */
class Service {
  readonly mixedUp: string[] = [];
  private readonly good = new Set<string>();
  private count = 0;

  constructor(private readonly random: Random) {}

  readonly answer = async (request: Request): Promise<Response> => {
    const text = await request.text();
    // The wait is split in two around say, so the server may have acted well before the phone
    // hears of it. Together they take up to about 120 ms, longer than many of the pauses between
    // acts.
    await sleep(this.random.int(0, 60));
    const said = this.say(request, text ? JSON.parse(text) : {});
    await sleep(this.random.int(0, 60));
    return said;
  };

  endTokens(isMeant: (token: string) => boolean): void {
    // Deleting from a Set while going through it is well defined in JavaScript; the remaining
    // tokens are still visited.
    for (const token of this.good) if (isMeant(token)) this.good.delete(token);
  }

  private say({ url, headers }: Request, sent: { userName?: string; refreshToken?: string }): Response {
    const { pathname, searchParams } = new URL(url);
    const token = headers.get('authorization');
    const asker = searchParams.get('asker');
    // Checked before anything is answered, so a mix-up is noted even if the token has run out. A
    // page with nobody signed in sends the text 'null', and any token along with it counts as a
    // mix-up.
    if (asker && token && ownerOf(token) !== asker) this.mixedUp.push(`${asker} sent ${token}`);
    if (sent.userName) return done(this.open(sent.userName));
    if (sent.refreshToken) {
      // A refresh token works once: delete returns true for the first request and false for a
      // second with the same token, which then gets an error code in place of new tokens.
      const isGood = this.good.delete(sent.refreshToken);
      return isGood ? done(this.open(ownerOf(sent.refreshToken))) : Response.json({ code: 'A00003' });
    }
    if (!token || !this.good.has(token)) return new Response(null, { status: 401 });
    // Deleting an account ends all tokens of its owner, including those held by another page. The
    // answer is still a success, as the token was checked before.
    if (pathname.endsWith('/destroy')) this.endTokens((one) => ownerOf(one) === ownerOf(token));
    return done(pathname.endsWith('/userInfo') ? { userId: ownerOf(token) } : null);
  }

  private open(userId: string | null) {
    // The counter rises once per pair, so the first sign-in of anna gives 'a1-anna' and 'r1-anna'.
    // The first letter is what the runOut act goes by.
    const [accessToken, refreshToken] = [`a${++this.count}-${userId}`, `r${this.count}-${userId}`];
    this.good.add(accessToken).add(refreshToken);
    return { accessToken, refreshToken, userId };
  }
}

/**
 * Plays one device: its pages share the secrets and the locks, while each has its own container
 * and preferences and hears of changes by the others after a delay.
 */
class Phone {
  /** Now and then a secret can't be read or kept. */
  isFailing = false;
  private readonly hearers: { readonly page: object; hear(key: string, text: string | null): void }[] = [];
  private readonly secrets = new MemorySecureStore();

  constructor(
    private readonly random: Random,
    private readonly service: Service,
  ) {
    // Stands in for the browser's named locks: tasks under one name run one after the other,
    // across all pages of this phone, and different names don't wait for each other.
    const queues = new Map<string, SerialQueue>();
    const request = (name: string, task: () => Promise<unknown>) => {
      const queue = queues.get(name) ?? new SerialQueue();
      queues.set(name, queue);
      return queue.add(task);
    };
    vi.stubGlobal('navigator', { locks: { request } });
    const { secrets } = this;
    // The original methods are bound before they are replaced below; otherwise the new ones would
    // call themselves.
    const [read, write] = [secrets.read.bind(secrets), secrets.write.bind(secrets)];
    secrets.read = async (key) => {
      // Most reads answer without a wait. As only one in five goes through takeTime, a read on a
      // failing phone fails in about 0.2 × 0.03 = 0.6 % of cases, a write in 3 %.
      if (random.chance(0.2)) await this.takeTime(3);
      return read(key);
    };
    secrets.write = async (key, value) => {
      await this.takeTime(20);
      await write(key, value);
    };
  }

  openPage() {
    const { hearers, random, secrets, service } = this;
    const page = {};
    // A write reaches the other pages a little later, and never the page it came from. In between,
    // two pages may hold different preferences.
    const preferences = new PreferencesStore([], async (key, text) => {
      await sleep(random.int(0, 5));
      for (const other of hearers) if (other.page !== page) other.hear(key, text);
    });
    hearers.push({ page, hear: (key, text) => preferences.adopt(key, text) });
    const bridge = {
      listen(_: unknown, event: string, tell: (change: { key: string }) => void) {
        // Added after the page's preferences, so on a change the new text is adopted first and the
        // listener that is told next finds it there.
        if (event === 'changed') hearers.push({ page, hear: (key) => tell({ key }) });
        return () => {};
      },
    };
    const container = new Container({
      overrides: [
        override(transportProvider, () => service.answer),
        override(secureStoreProvider, () => secrets),
        override(preferencesStoreProvider, () => preferences),
        override(hostBridgeProvider, () => bridge as never),
        override(
          goRouterProvider,
          () => ({ location: { path: '/' }, go() {}, push: async () => {} }) as never,
        ),
        override(imSessionCoordinatorProvider, () => ({ logoutUserSession: async () => {} }) as never),
      ],
    });
    const auth = container.handle(authControllerProvider);
    const repository = container.handle(authRepositoryProvider);
    const userId = () => auth.state.data?.id ?? null;
    return {
      auth,
      userId,
      isEntering: false,
      async signIn(name: string) {
        // One sign-in at a time for each page, and none for the user already there. If the request
        // fails, the flag is reset but enter isn't reached, and the error goes to the caller.
        if (this.isEntering || name === userId()) return;
        this.isEntering = true;
        await repository.passwordLogin(name, 'x').finally(() => (this.isEntering = false));
        auth.enter();
      },
      ask: () => container.handle(apiHttpClientProvider).get(`/p/who?asker=${userId()}`),
      /** Whose record the phone has, and whose token. */
      stored: async () => [
        (await repository.getCurrentUser())?.id ?? null,
        ownerOf(await secrets.read('auth_token')),
      ],
    };
  }

  private async takeTime(most: number): Promise<void> {
    // The wait comes before the failure, so a write that throws has taken its time but has stored
    // nothing.
    await sleep(this.random.int(0, most));
    if (this.isFailing && this.random.chance(0.03)) throw new Error('The phone is busy');
  }
}

/**
 * By default 50 seeds for each of the three kinds make 150 walks of 20 steps. The seed drives the
 * random choices, so a failing walk can be run again by its number.
 */
const { STEPS = '20', WALKS = '50' } = process.env;
const seeds = Array.from({ length: Number(WALKS) }, (_, seed) => String(seed));

it.each([
  ...seeds.map((seed) => ['what was asked for last holds', seed, 1, false] as const),
  ...seeds.map((seed) => ['two pages of a phone are the same user', seed, 2, false] as const),
  ...seeds.map((seed) => ['a phone that fails at times mixes nobody up', seed, 1, true] as const),
])('%s, walk %s', async (_, seed, howMany, isFailing) => {
  const random = new Random(seed);
  const service = new Service(random);
  const phone = new Phone(random, service);
  const pages = Array.from({ length: howMany }, () => phone.openPage());
  await pass(500);
  // Switched on only after the pages have had 500 ms to start, so start-up itself doesn't meet a
  // failing phone.
  phone.isFailing = isFailing;
  const anybody = () => random.pick(['anna', 'ben', 'cora']);
  const story: string[] = [];
  for (let step = 0; step < Number(STEPS); step++) {
    const page = random.pick(pages);
    const { auth, userId } = page;
    // Acts that need a user yield null when nobody is signed in, so such a step is merely a pause.
    // Two requests go out at once in ask, so that both can find the same token expired and need a
    // refresh together.
    const acts: Record<string, () => unknown> = {
      signIn: () => page.signIn(anybody()),
      change: () => auth.switchSavedAccount(anybody()),
      refresh: () => auth.refreshUser(true),
      ask: () => userId() && Promise.all([page.ask(), page.ask()]),
      // Ends access tokens only. Refresh tokens stay good, so the next request is refused but the
      // session can be renewed.
      runOut: () => service.endTokens((token) => token.startsWith('a')),
      signOut: () => userId() && auth.logout(),
      delete: () => userId() && !page.isEntering && auth.destroyAccount('1234'),
    };
    const act = random.pick(Object.keys(acts));
    story.push(`${pages.indexOf(page)} ${userId()}: ${act}`);
    // Not awaited, which lets the next act begin while this one is under way. Failures are
    // expected here and dropped; what counts is the state at the end.
    void Promise.resolve(acts[act]?.()).catch(() => {});
    // Half of the pauses are drawn from up to 20 ms, which makes acts overlap, and half from up to
    // 300 ms, which often lets them finish.
    await pass(random.int(0, random.pick([20, 300])));
  }
  phone.isFailing = false;
  const page = random.pick(pages);
  // Either a sign-out, possible only with a user present, or 'dora', who isn't among the names
  // used in the walk. If she is there at the end, it can only be through this last act.
  const wanted = page.userId() && random.chance(0.5) ? null : 'dora';
  // The last wish can be foretold only with a single page, a phone that works and no sign-in still
  // running. Other walks are held to agreement alone.
  const isLast = !page.isEntering && howMany === 1 && !isFailing;
  if (isLast) void (wanted ? page.signIn(wanted) : page.auth.logout());
  await pass(5000);
  // Whose session the phone has lost finds out with the next request.
  void page.ask().catch(() => {});
  await pass(1000);
  // Started but not awaited, because its reads may sleep on the test's clock; awaiting it before
  // the clock moves on could wait forever.
  const stored = page.stored();
  await pass(100);
  const who = page.userId();
  // The stored record, the owner of the stored token and each page's user must all be the same, or
  // all null. With two pages that is four values, hence howMany + 2. The story is printed if they
  // differ.
  expect([...(await stored), ...pages.map(({ userId }) => userId())], story.join('\n')).toEqual(
    Array(howMany + 2).fill(who),
  );
  expect(service.mixedUp, story.join('\n')).toEqual([]);
  if (isLast) expect(who, story.join('\n')).toBe(wanted);
});
