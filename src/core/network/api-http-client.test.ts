/*
 * Sends requests through an `ApiHttpClient` built from the real authorization, retry and incident
 * steps, while the transport, the session and the clock are played by the test. A test usually
 * makes a `World`, says in `answer` what the service gives back, sends something, and then
 * compares the arrivals, incidents and session calls that the world wrote down. Time stands still
 * unless `ended`, or `failureOf` on top of it, moves the clock, so a request that needs a timer
 * has to be awaited through one of them. The last test takes its client from the container
 * instead, to check the same order of steps in the app's own wiring.
 */
import { describe, expect, it, vi } from 'vitest';
import { testClock } from '../async/test-clock';
import { Env } from '../config/env';
import { Container, override } from '../state/container';
import { secureStoreProvider } from '../storage/secure-store';
import { ApiException } from './api-exception';
import { ApiHttpClient, type ApiRequest, apiHttpClientProvider } from './api-http-client';
import type { AuthNetworkBindings } from './auth-network-bindings';
import { AuthStep, authStepProvider } from './auth-step';
import type { RequestFlags } from './http-request';
import { incidentStep } from './incident-step';
import { NetworkException } from './network-exception';
import {
  type NetworkIncidentSignal,
  NetworkIncidentSignalBus,
  networkIncidentSignalBusProvider,
} from './network-incident-signal-bus';
import { retryStep } from './retry-step';
import { transportProvider } from './transport';

const API = 'https://api.test/v1';

/**
 * Shared by all tests and not set back between them, so times are compared as differences from a
 * start, not as absolute values.
 */
const clock = testClock();

/**
 * A body can be read only once, so the answers here are functions that build a new `Response` for
 * each arrival; a shared one would fail on the first retry or replay.
 */
const ok = (data: unknown = null) => Response.json({ code: '00000', success: true, data });
const refused = () => new Response(null, { status: 401 });
const business = (code: string, msg?: string) => Response.json({ code, success: false, msg });
/**
 * `fetch` rejects with a `TypeError` when it gets no answer, and the client has to recognise just
 * that as a lost connection.
 */
const unreachable = () => Promise.reject(new TypeError('fetch failed'));

interface Arrival {
  readonly request: Request;
  /**
   * The `authorization` header as it was sent, or null when the request had none.
   */
  readonly token: string | null;
  readonly at: number;
}

/** A phone with a signed-in user, and a service that answers as each test says. */
class World {
  /**
   * Every attempt that reached the transport, with retries and replays counted like first ones.
   */
  readonly arrivals: Arrival[] = [];
  readonly incidents: NetworkIncidentSignal['kind'][] = [];
  readonly secrets = new Map([
    ['auth_token', 'token-1'],
    ['refresh_token', 'refresh-1'],
  ]);
  /**
   * Asked by the retry step through a function, so a test may change it after the world is made.
   */
  isOnline = true;
  isSwitching = false;
  /**
   * Kept apart from `secrets`, so that a test can have a user whose token is missing or
   * unreadable, or change one without the other.
   */
  userId: string | null = 'anna';
  /**
   * `count` is the number of this arrival, starting at 1, so an answer can differ between the
   * first attempt and the later ones.
   */
  answer: (arrival: Arrival, count: number) => Response | Promise<Response> = () => ok();

  readonly session = {
    resolveActiveRefreshToken: vi.fn(async () => this.secrets.get('refresh_token') ?? null),
    refreshCurrentDeviceSession: vi.fn(async (refused = this.secrets.get('auth_token')) => {
      if (this.secrets.get('auth_token') === refused) this.signIn('anna', 'token-2');
    }),
    expireLocalSessionDueToAuthFailure: vi.fn(async () => this.signOut()),
    isAccountSwitching: () => this.isSwitching,
    currentUserId: () => this.userId,
    // The written return type is wider than the body needs: undefined stands for a session that is
    // changing hands, and a test puts in a function that answers so.
    tokenOf: async (): Promise<string | null | undefined> => this.secrets.get('auth_token') ?? null,
  } satisfies AuthNetworkBindings;

  readonly client: ApiHttpClient;
  readonly auth: AuthStep;

  constructor() {
    const bus = new NetworkIncidentSignalBus();
    bus.listen(({ kind }) => this.incidents.push(kind));
    // The list holds the addresses that may see the token; requests to other places leave without
    // it.
    this.auth = new AuthStep({ read: async (key) => this.secrets.get(key) ?? null }, [API]);
    this.auth.bind(this.session);
    this.client = new ApiHttpClient(API, {
      transport: async (request) => {
        // The token is read from the finished request, so it shows what the authorization step
        // really put there at this attempt, not what is stored later.
        const arrival = { request, token: request.headers.get('authorization'), at: clock.now() };
        // `push` answers the new length, which serves as `count`. The arrival is thus on record
        // before the answer is made, even if that answer never comes or throws.
        return this.answer(arrival, this.arrivals.push(arrival));
      },
      authorize: this.auth.authorize,
      failureSteps: [this.auth.onFailure, retryStep(async () => this.isOnline), incidentStep(bus)],
    });
  }

  signIn(userId: string, token: string): void {
    // Both tokens change together, as after a real sign-in; the refresh token is named after its
    // token, so `token-2` comes with `refresh of token-2`.
    this.secrets.set('auth_token', token).set('refresh_token', `refresh of ${token}`);
    this.userId = userId;
  }

  signOut(): void {
    this.secrets.clear();
    this.userId = null;
  }

  /** The service takes only this token. */
  accept(token: string): void {
    // The accepted answer carries the address that was asked for, so a test with many requests can
    // tell whether each caller got its own answer.
    this.answer = (arrival) => (arrival.token === token ? ok(arrival.request.url) : refused());
  }
}

/** Lets time pass until the work has ended. */
async function ended<T>(work: Promise<T>): Promise<T> {
  let isOver = false;
  const end = () => {
    isOver = true;
  };
  // Both outcomes only end the loop here. The failure itself reaches the caller through the
  // returned `work`, and handling it here also keeps it from counting as an unhandled rejection
  // meanwhile.
  work.then(end, end);
  for (let turn = 1; !isOver; turn++) {
    // `setImmediate` lets promise callbacks and real stream work run before time moves on. Without
    // such turns the clock could pass a time limit while an answer that is already there is still
    // being read.
    await new Promise(setImmediate);
    // Time moves 50 ms on every fifth turn. Measured times can therefore lie a few steps above the
    // exact value, which is why the upper bounds in the tests leave some room.
    if (turn % 5 === 0) await clock.pass(50);
  }
  return work;
}

/**
 * Both handlers belong to one `then`, so the error that `expect.unreachable` throws on an
 * unexpected success isn't caught by the second one and fails the test.
 */
const failureOf = (work: Promise<unknown>) =>
  ended(work).then(
    (value) => expect.unreachable(`succeeded with ${JSON.stringify(value)}`),
    (error: Error) => error,
  );

describe('answers', () => {
  const answers: [string, () => Response, unknown][] = [
    ['data', () => ok({ id: 7 }), { id: 7 }],
    ['no data', () => Response.json({ code: '00000', success: true }), null],
    [
      'a large identifier',
      () => new Response('{"code":"00000","success":true,"data":1234567890123456789}'),
      '1234567890123456789',
    ],
    ['a refusal', () => business('B1', 'Sold out'), 'ApiException(code: B1, message: Sold out)'],
    [
      'a refusal without words',
      () => business('B1'),
      'ApiException(code: B1, message: Unknown business error)',
    ],
    [
      'no "success"',
      () => Response.json({ code: '00000' }),
      /^ApiException\(code: null, message: Parsing error: /,
    ],
    ['a number as "msg"', () => Response.json({ code: '00000', success: true, msg: 1 }), /Parsing error: /],
    ['a list', () => Response.json([]), /Parsing error: /],
    ['a page of HTML', () => new Response('<html>'), /Parsing error: /],
    [
      'no content',
      () => new Response(null, { status: 204 }),
      'NetworkException(statusCode: 204, message: Request failed with status: 204)',
    ],
    [
      '501',
      () => new Response('', { status: 501, statusText: 'Not Implemented' }),
      'NetworkException(statusCode: 501, message: Bad response: 501 Not Implemented)',
    ],
    [
      'a refusal with a status',
      () => Response.json({ code: 'B1' }, { status: 400 }),
      'NetworkException(statusCode: 400, message: Bad response: 400)',
    ],
  ];
  it.each(answers)('%s', async (_, answer, expected) => {
    const world = new World();
    world.answer = answer;
    // `catch(String)` turns a failure into its text, so one table can hold both results and
    // failures. A result that is data keeps its type and is compared as such.
    const result = await ended(world.client.post('/x')).catch(String);
    if (expected instanceof RegExp) expect(result).toMatch(expected);
    else expect(result).toEqual(expected);
    // None of these answers may lead to a second attempt or an incident: the service was reached
    // and has said what it had to say.
    expect(world.arrivals).toHaveLength(1);
    expect(world.incidents).toEqual([]);
  });

  it("goes through the parser, whose failure is the answer's", async () => {
    const world = new World();
    world.answer = () => ok({ name: 'Li' });
    const read = (data: unknown) => (data as { name: string }).name;
    expect(await ended(world.client.get('/x', { parser: read }))).toBe('Li');
    const fail = () => {
      throw new Error('no name');
    };
    expect((await failureOf(world.client.get('/x', { parser: fail }))).message).toBe(
      'Parsing error: no name',
    );
    world.answer = () => ok();
    // The parser that throws is used again on purpose: null data must come back as null without
    // the parser being called, or this line would fail.
    expect(await ended(world.client.get('/x', { parser: fail }))).toBeNull();
  });
});

describe('what is sent', () => {
  it('is JSON below the base address, named, and with the token as it is stored', async () => {
    const world = new World();
    await ended(
      world.client.post('/p/like', {
        query: { page: 2, word: '红 心', none: null, missing: undefined },
        data: { postId: '1234567890123456789', on: true },
        digitFields: ['postId'],
      }),
    );
    // The request is looked at as it reached the transport. A null in the query becomes an empty
    // value and an undefined one is dropped, hence `none=` at the end and no `missing`.
    const [{ request }] = world.arrivals as [Arrival];
    expect(request.url).toBe('https://api.test/v1/p/like?page=2&word=%E7%BA%A2+%E5%BF%83&none=');
    // Compared as text, because parsing would hide the point: the identifier is beyond the
    // integers that a JavaScript number holds exactly, so it must go out digit by digit, without
    // quotes and without passing through a number.
    expect(await request.text()).toBe('{"postId":1234567890123456789,"on":true}');
    // The whole set of headers is compared, so one that is added by accident fails here too. The
    // token stands alone, with no scheme before it.
    expect(Object.fromEntries(request.headers)).toEqual({
      authorization: 'token-1',
      'content-type': 'application/json',
      'user-agent': 'Morvane/0.0.0 (Android; build/unknown)',
    });
  });

  it('names the installed version once it is known', async () => {
    const world = new World();
    // Neither a host that fails nor a blank version may replace the placeholder or throw; the
    // first search below shows that it still stands after both.
    await world.client.refreshUserAgent(Promise.reject(new Error('no host')));
    await world.client.refreshUserAgent(Promise.resolve({ version: ' ', buildNumber: '1' }));
    await ended(world.client.getWithoutContentTypeHeader('/search'));
    // The version may hold a plus sign, while a build number with a space in it is sent as
    // `unknown`.
    await world.client.refreshUserAgent(Promise.resolve({ version: '1.2.0+7', buildNumber: '1 beta' }));
    await ended(world.client.get('/search'));
    expect(world.arrivals.map(({ request }) => request.headers.get('user-agent'))).toEqual([
      'Morvane/0.0.0 (Android; build/unknown)',
      'Morvane/1.2.0+7 (Android; build/unknown)',
    ]);
    expect(world.arrivals[0]?.request.headers.has('content-type')).toBe(false);
  });

  it("carries the token only to the service, and the caller's own in its place", async () => {
    const world = new World();
    const { client } = world;
    await ended(client.get('/x', { headers: { Authorization: 'own' } }));
    await ended(client.get('/x', { flags: { skipAuthHeader: true } }));
    await ended(client.raw('https://api.test/events'));
    await ended(
      client.raw('https://storage.test/file?signature=s', { method: 'PUT', body: new Uint8Array([1]) }),
    );
    // This address begins with the same text as the service's, but its host is another one.
    // Comparing by the beginning of the text would hand the token out; the next line checks the
    // same for another scheme.
    await ended(client.raw('https://api.test.evil.test/x'));
    await ended(client.raw('http://api.test/x'));
    // Only the third request gets the stored token. It lies outside `/v1`, so what counts is the
    // origin and not the path of the base address.
    expect(world.arrivals.map(({ token }) => token)).toEqual(['own', null, 'token-1', null, null, null]);
  });

  it('makes nobody a guest whose token can’t be read for a moment', async () => {
    const service = new World();
    // Every read of a secret now throws, while `userId` still names a user. Sending without a
    // token would make the service treat that user as a guest, so the request must fail before it
    // is sent.
    vi.spyOn(service.secrets, 'get').mockImplementation(() => {
      throw new Error('locked');
    });
    expect(String(await failureOf(service.client.get('/room')))).toContain('session');
    expect(service.arrivals).toEqual([]);
    // With nobody signed in, the same failing store is no obstacle: there is no user to mistake
    // for a guest, and the request goes out without a token.
    service.userId = null;
    await ended(service.client.get('/room'));
    expect(service.arrivals).toMatchObject([{ token: null }]);
  });

  it('belongs to its user while another takes over, but for a sign-in', async () => {
    const { arrivals, client, session } = new World();
    // Undefined differs from null here: null means that there is no token, undefined that it can't
    // be said whose request this would be.
    session.tokenOf = async () => undefined;
    expect(await failureOf(client.get('/room'))).toMatchObject({ kind: 'cancelled' });
    await ended(client.post('/login', { flags: { isForAnybody: true } }));
    // Only the sign-in arrived; the request for the room was cancelled before the transport saw
    // it.
    expect(arrivals).toHaveLength(1);
  });

  it('asks for no new token when a stranger refuses', async () => {
    const world = new World();
    world.answer = refused;
    expect(await failureOf(world.client.raw('https://storage.test/file'))).toMatchObject({ statusCode: 401 });
    expect(world.session.refreshCurrentDeviceSession).not.toHaveBeenCalled();
  });
});

describe('the order of the steps', () => {
  // The plain case that the rows below change: one attempt, no renewal, no report.
  const none = { sent: 1, refreshed: 0, incidents: [] as string[] };
  // Four arrivals are the first attempt and three retries; two are the first attempt and its
  // replay with the renewed token. Since the token step comes first and the incident step last, a
  // failure is reported only after the retries are used up, and a failed replay goes straight back
  // to the caller.
  const cases: [string, World['answer'], ApiRequest<unknown>['flags'], 'get' | 'post', typeof none][] = [
    [
      'a time-out is retried, then reported',
      () => new Promise(() => {}),
      {},
      'get',
      { ...none, sent: 4, incidents: ['timeout'] },
    ],
    ['so is a lost connection', unreachable, {}, 'get', { ...none, sent: 4, incidents: ['connectionError'] }],
    [
      'what changes something is only reported',
      unreachable,
      {},
      'post',
      { ...none, incidents: ['connectionError'] },
    ],
    [
      'skipHttpRetry leaves the report',
      unreachable,
      { skipHttpRetry: true },
      'get',
      { ...none, incidents: ['connectionError'] },
    ],
    ['skipAuthRefresh leaves nothing', unreachable, { skipAuthRefresh: true }, 'get', none],
    ['... and no refresh either', refused, { skipAuthRefresh: true }, 'get', none],
    ['a probe is not reported', unreachable, { networkReachabilityProbe: true }, 'get', { ...none, sent: 4 }],
    ['503 is retried', () => new Response(null, { status: 503 }), {}, 'get', { ...none, sent: 4 }],
    ['501 is not', () => new Response(null, { status: 501 }), {}, 'get', none],
    ['nor is what the service refuses', () => business('B1'), {}, 'get', none],
    ['a refused token is renewed once', refused, {}, 'post', { ...none, sent: 2, refreshed: 1 }],
    [
      "... whatever the code's case",
      () => business(' a00004 '),
      {},
      'get',
      { ...none, sent: 2, refreshed: 1 },
    ],
    [
      '... and when the code comes with another status',
      () => Response.json({ code: 'UNAUTHORIZED' }, { status: 403 }),
      {},
      'get',
      { ...none, sent: 2, refreshed: 1 },
    ],
    [
      'a replay that fails is neither retried nor reported',
      (_, count) => (count === 1 ? refused() : unreachable()),
      {},
      'get',
      { ...none, sent: 2, refreshed: 1 },
    ],
  ];
  it.each(cases)('%s', async (_, answer, flags, method, expected) => {
    const world = new World();
    world.answer = answer;
    // Every row has to end in a failure. In the rows about tokens the service goes on refusing
    // `token-2`, which shows that a second refusal doesn't start another renewal.
    await failureOf(world.client[method]('/x', { flags }));
    expect({
      sent: world.arrivals.length,
      refreshed: world.session.refreshCurrentDeviceSession.mock.calls.length,
      incidents: world.incidents,
    }).toEqual(expected);
  });
});

describe('retries', () => {
  it('wait longer each time, and the last answer counts', async () => {
    const world = new World();
    world.answer = (_, count) => (count < 4 ? new Response(null, { status: 503 }) : ok('fourth'));
    expect(await ended(world.client.get('/x'))).toBe('fourth');
    // After `slice(1)` index `i` points to the attempt before, so each difference is the wait
    // between two neighbours.
    const waits = world.arrivals.slice(1).map(({ at }, i) => at - (world.arrivals[i] as Arrival).at);
    for (const [i, shortest] of [1000, 2000, 4000].entries()) {
      expect(waits[i]).toBeGreaterThanOrEqual(shortest);
      // Each wait may be up to 30 % longer than its shortest, plus one 50 ms step of the clock:
      // 1000 to 1350 ms, then 2000 to 2650 ms, then 4000 to 5250 ms.
      expect(waits[i]).toBeLessThanOrEqual(shortest * 1.3 + 50);
    }
  });

  it('are not made offline', async () => {
    const world = new World();
    world.isOnline = false;
    world.answer = unreachable;
    await failureOf(world.client.get('/x'));
    expect(world.arrivals).toHaveLength(1);
    // Being offline stops the retries but not the report.
    expect(world.incidents).toEqual(['connectionError']);
  });

  it('are checked like the first attempt: envelope and token', async () => {
    const world = new World();
    // The retry gets status 200 with a refusal inside. If only first attempts had their envelope
    // read, this would come back as a success.
    world.answer = (_, count) => (count === 1 ? new Response(null, { status: 503 }) : business('B1', 'No'));
    expect(await failureOf(world.client.get('/x'))).toMatchObject({ code: 'B1', message: 'No' });

    // Emptied in place, because the world holds on to this array; `count` is its length and so
    // starts at 1 again.
    world.arrivals.length = 0;
    world.answer = ({ token }, count) => {
      if (count === 1) return new Response(null, { status: 503 });
      return token === 'token-2' ? ok('renewed') : business('A00004');
    };
    expect(await ended(world.client.get('/x'))).toBe('renewed');
    // The 503 is repeated with the same token, the repetition is refused, and only then is the
    // token renewed and the request sent a third time.
    expect(world.arrivals.map(({ token }) => token)).toEqual(['token-1', 'token-1', 'token-2']);
  });
});

describe('a refused token', () => {
  it('costs 50 requests one refresh, also those that come back when it is over', async () => {
    const world = new World();
    world.accept('token-2');
    // Kept before `answer` is replaced, since the new function calls it after its delay; reading
    // `world.answer` there would make it call itself.
    const accept = world.answer;
    world.answer = async (arrival, count) => {
      // The first 50 answers come 20 to 1000 ms after sending. The first refusal starts the
      // renewal, and many of the others arrive when `token-2` is already stored; they must notice
      // that and be sent again without a renewal of their own.
      await new Promise((resolve) => clock.after(count * 20, () => resolve(null)));
      return accept(arrival, count);
    };
    const paths = Array.from({ length: 50 }, (_, i) => `/${i}`);
    const answers = await ended(Promise.all(paths.map((path) => world.client.post(path))));
    expect(answers).toEqual(paths.map((path) => API + path));
    expect(world.session.refreshCurrentDeviceSession).toHaveBeenCalledTimes(1);
    // 50 refusals and 50 replays. More would mean that a request was sent again with the old
    // token.
    expect(world.arrivals).toHaveLength(100);
  });

  // A connection failure is the one kind of failure here for which the renewal is tried again, up
  // to three times; a refusal or a status of 500 ends it at the first try.
  const offline = new NetworkException('No internet connection', null, 'connection');
  // `loggedOut` is 1 where the session can't be saved, and 0 where it is changing hands or already
  // belongs to someone else, whom the old request must not sign out.
  const outcomes: [string, (world: World) => void, { refreshed: number; loggedOut: number }][] = [
    [
      'there is no refresh token',
      (world) => world.secrets.delete('refresh_token'),
      { refreshed: 0, loggedOut: 1 },
    ],
    [
      'the network fails three times',
      ({ session }) => session.refreshCurrentDeviceSession.mockRejectedValue(offline),
      { refreshed: 3, loggedOut: 1 },
    ],
    [
      'the refresh token is refused',
      ({ session }) => session.refreshCurrentDeviceSession.mockRejectedValue(new ApiException('', 'A00003')),
      { refreshed: 1, loggedOut: 1 },
    ],
    [
      'the service breaks',
      ({ session }) => session.refreshCurrentDeviceSession.mockRejectedValue(new NetworkException('', 500)),
      { refreshed: 1, loggedOut: 1 },
    ],
    [
      'only one token comes back',
      (world) =>
        world.session.refreshCurrentDeviceSession.mockImplementation(
          async () => void world.secrets.delete('refresh_token'),
        ),
      { refreshed: 1, loggedOut: 1 },
    ],
    [
      'an account switch runs',
      (world) => {
        world.isSwitching = true;
      },
      { refreshed: 0, loggedOut: 0 },
    ],
    [
      'another account has taken over',
      (world) => {
        // The request left with Anna's token, and Ben is signed in by the time it is refused. The
        // refusal says nothing about his session, so it is neither renewed nor ended.
        world.answer = () => {
          world.signIn('ben', 'token-b');
          return refused();
        };
      },
      { refreshed: 0, loggedOut: 0 },
    ],
    [
      'another account takes over during the refresh',
      (world) =>
        world.session.refreshCurrentDeviceSession.mockImplementation(async () => {
          // The user changes inside the renewal, after the check at its start has passed. The
          // three tries still run, but who is signed in has to be compared again before the
          // session is ended.
          world.signIn('ben', 'token-b');
          throw offline;
        }),
      { refreshed: 3, loggedOut: 0 },
    ],
  ];
  it.each(outcomes)('comes back to the caller when %s', async (_, arrange, expected) => {
    const world = new World();
    world.answer = refused;
    arrange(world);
    // Whatever went wrong in the renewal, the caller gets the refusal of its own request, not the
    // error of the renewal.
    expect(await failureOf(world.client.post('/x'))).toMatchObject({ statusCode: 401 });
    expect({
      refreshed: world.session.refreshCurrentDeviceSession.mock.calls.length,
      loggedOut: world.session.expireLocalSessionDueToAuthFailure.mock.calls.length,
    }).toEqual(expected);
    expect(world.arrivals.map(({ token }) => token)).toEqual(['token-1']);
  });

  it('is renewed on the second try when the network fails once', async () => {
    const world = new World();
    world.accept('token-2');
    // Only the first call fails; the second falls back to the world's own implementation and
    // stores `token-2`.
    world.session.refreshCurrentDeviceSession.mockRejectedValueOnce(offline);
    expect(await ended(world.client.get('/x'))).toBe(`${API}/x`);
  });

  it('comes back to the caller before the session is bound', async () => {
    // `bind` is not called, so there is a token to send but no session to renew or end. The
    // refusal must pass through unchanged instead of failing on the absent bindings.
    const auth = new AuthStep({ read: async () => 'token-1' }, [API]);
    const client = new ApiHttpClient(API, {
      transport: refused,
      authorize: auth.authorize,
      failureSteps: [auth.onFailure],
    });
    expect(await failureOf(client.get('/x'))).toMatchObject({ statusCode: 401 });
  });

  it('ends the session once for all, and holds only its first finder up, for 5 s at most', async () => {
    const world = new World();
    world.answer = refused;
    world.secrets.delete('refresh_token');
    // Ending the session never finishes here, so only the limit of 5 s can let the first request
    // go.
    world.session.expireLocalSessionDueToAuthFailure.mockReturnValue(new Promise(() => {}));
    const start = clock.now();
    const first = failureOf(world.client.get('/1')).then(() => clock.now() - start);
    const second = failureOf(world.client.get('/2')).then(() => clock.now() - start);
    // The second request finds the end of the session already under way and does not wait for it.
    expect(await second).toBeLessThan(500);
    expect(await first).toBeGreaterThanOrEqual(5000);
    expect(await first).toBeLessThan(5500);
    expect(world.session.expireLocalSessionDueToAuthFailure).toHaveBeenCalledTimes(1);
  });

  it('of a dead session ends it without a refresh', async () => {
    const world = new World();
    world.answer = () => business('A00003', 'Gone');
    expect(await failureOf(world.client.get('/x'))).toMatchObject({ code: 'A00003' });
    // This code says that the session itself is gone, so a refresh would be of no use, although a
    // refresh token is stored.
    expect(world.session.refreshCurrentDeviceSession).not.toHaveBeenCalled();
    expect(world.session.expireLocalSessionDueToAuthFailure).toHaveBeenCalledTimes(1);
  });
});

it('a session that another page has just renewed isn’t renewed again', async () => {
  const world = new World();
  world.accept('token-b');
  // The other page's renewal becomes visible just between the refusal of `token-1` and the
  // renewal, the moment at which acting on the old token would do harm.
  world.session.resolveActiveRefreshToken.mockImplementation(async () => {
    world.signIn('anna', 'token-b');
    return 'refresh of token-b';
  });
  await ended(world.client.get('/x'));
  // The token left over is checked, not the number of calls. A renewal that names `token-1`
  // changes nothing, since `token-b` is stored by then; one that took the stored token for the
  // refused one would have put `token-2` here.
  expect(world.secrets.get('auth_token')).toBe('token-b');
});

it('a refused guest never ends the session of who signs in meanwhile', async () => {
  const world = new World();
  world.answer = refused;
  world.signOut();
  // Ben signs in while the refresh token is being looked up, and the null answers for the guest.
  // Taken for a session without a refresh token, it would end his.
  world.session.resolveActiveRefreshToken.mockImplementation(async () => {
    world.signIn('ben', 'token-b');
    return null;
  });
  expect(await failureOf(world.client.get('/x'))).toMatchObject({ statusCode: 401 });
  // Ending the session clears all secrets, so the token still being there proves that Ben stays
  // signed in.
  expect(world.secrets.get('auth_token')).toBe('token-b');
});

it("never sends one user's request again with another's token", async () => {
  const world = new World();
  world.answer = () => {
    // A 503 on a GET would be retried, and the retry would carry the token stored by then, which
    // is Ben's. The request has to be cancelled instead, so that his orders don't reach Anna's
    // screen.
    world.signIn('ben', 'token-b');
    return new Response(null, { status: 503 });
  };
  expect(await failureOf(world.client.get('/my/orders'))).toMatchObject({ kind: 'cancelled' });
  expect(world.arrivals).toHaveLength(1);
});

describe('time and patience', () => {
  /** A body that sends a piece every so many milliseconds. */
  const slowBody = (pieces: string[], ms: number) =>
    new ReadableStream({
      // Called whenever the stream wants more, so each piece has its own wait before it. The
      // pieces are taken out of the given array, which is why callers pass a copy of `envelope`.
      async pull(controller) {
        const piece = pieces.shift();
        if (piece === undefined) return controller.close();
        await new Promise((resolve) => clock.after(ms, () => resolve(null)));
        controller.enqueue(new TextEncoder().encode(piece));
      },
    });
  const envelope = ['{"code":"00000",', '"success":true,', '"data":1}'];

  it('bears a slow answer as long as something comes', async () => {
    const world = new World();
    // Three pieces of 14 s make 42 s in all, far over the limit of 15 s, yet no single silence
    // reaches it. With 16 s per piece the first silence is already too long.
    world.answer = () => new Response(slowBody([...envelope], 14_000));
    expect(await ended(world.client.post('/x'))).toBe(1);
    world.answer = () => new Response(slowBody([...envelope], 16_000));
    expect(await failureOf(world.client.post('/x'))).toMatchObject({ kind: 'timeout' });
  });

  const limits: [RequestFlags['timeoutProfile'], number][] = [
    [undefined, 15_000],
    ['default_', 15_000],
    ['feed', 30_000],
    ['payment', 60_000],
    ['transfer', 120_000],
  ];
  // Sent as POST, which is not retried, so the time measured is that of a single attempt.
  it.each(limits)('waits for profile %s %i ms', async (timeoutProfile, limit) => {
    const world = new World();
    world.answer = () => new Promise(() => {});
    const start = clock.now();
    const failure = await failureOf(world.client.post('/x', { flags: { timeoutProfile } }));
    expect(String(failure)).toBe('NetworkException(statusCode: null, message: Connection timeout)');
    expect(clock.now() - start).toBeGreaterThanOrEqual(limit);
    expect(clock.now() - start).toBeLessThan(limit + 300);
    // No timer may stay behind once the request is over.
    expect(clock.waiting).toBe(0);
  });

  it('lets an event stream rest', async () => {
    const world = new World();
    // The event comes after ten minutes. A stream is handed over before its body is read, so the
    // limit on silence must stop counting there.
    world.answer = () => new Response(slowBody(['event'], 600_000));
    const stream = await ended(world.client.raw('/events', { isStream: true }));
    expect(await ended(stream.text())).toBe('event');
  });

  it('ends at once when the caller cancels: on the way, and between two attempts', async () => {
    const world = new World();
    // With the first answer the cancel at 500 ms meets an attempt on its way. With the second the
    // attempt fails at once, and the cancel falls into the wait of at least 1000 ms before the
    // retry.
    for (const answer of [() => new Promise<Response>(() => {}), unreachable]) {
      world.arrivals.length = 0;
      world.answer = answer;
      const cancel = new AbortController();
      clock.after(500, () => cancel.abort());
      const start = clock.now();
      const failure = await failureOf(world.client.get('/x', { signal: cancel.signal }));
      expect(failure.message).toBe('Request cancelled');
      expect(clock.now() - start).toBeLessThan(800);
      expect(world.arrivals).toHaveLength(1);
      // A lost connection would otherwise be reported; one that the caller has cancelled isn't.
      expect(world.incidents).toEqual([]);
    }
  });
});

it('keeps secrets out of every error', async () => {
  const world = new World();
  const secret = 'hunter2';
  // The closing quote and brace are left out, so parsing fails with an error in which the engine
  // may quote the text, secret included.
  const broken = `{"code":"00000","success":true,"data":"${secret}`;
  const request = { data: { password: secret }, query: { ticket: secret } };
  // The broken text is used twice: as the whole body it fails in the client's own reading, and as
  // the data of a good envelope it fails in the parser that the caller gave.
  const answers = [refused, unreachable, () => business('B1'), () => new Response(broken), () => ok(broken)];
  for (const answer of answers) {
    world.answer = answer;
    const failure = await failureOf(
      world.client.post('/x', { ...request, parser: (data) => JSON.parse(String(data)) }),
    );
    // The stack is checked too, since it repeats the message and would show a secret kept out of
    // the text alone.
    expect(`${failure} ${failure.stack}`).not.toContain(secret);
  }
  // A line break isn't allowed inside a header value, so setting the token fails, and the engine's
  // message for that may quote the value.
  world.signIn('anna', `${secret}\n${secret}`);
  expect(String(await failureOf(world.client.get('/x')))).not.toContain(secret);
});

it('stands in the container with every step in its place', async () => {
  const environment = vi.spyOn(Env, 'instance', 'get').mockReturnValue(Env.resolve('dev'));
  // Only the secrets and the session of this world are used; its own client stays idle.
  const { secrets, session } = new World();
  const tokens: (string | null)[] = [];
  const container = new Container({
    overrides: [
      override(secureStoreProvider, () => ({
        // Reads come from the same map into which the session writes, so a renewed token is seen
        // by the next attempt.
        read: async (key) => secrets.get(key) ?? null,
        write: async () => {},
        delete: async () => {},
      })),
      override(transportProvider, () => async (request) => {
        tokens.push(request.headers.get('authorization'));
        // The very first request is refused and everything after it is unreachable, so the two
        // calls below pass through renewal, retries and report in turn.
        return tokens.length === 1 ? refused() : unreachable();
      }),
    ],
  });
  const incident = vi.fn();
  container.handle(networkIncidentSignalBusProvider).listen(incident);
  const client = container.handle(apiHttpClientProvider);
  // Bound after the client was made: the client shares the step held by the container, so the
  // order of these two doesn't matter as long as nothing has been sent.
  container.handle(authStepProvider).bind(session);

  await failureOf(client.post('/x'));
  expect(tokens).toEqual(['token-1', 'token-2']);
  await failureOf(client.get('/x'));
  // Two from the POST, whose failed replay isn't retried, and four from the GET.
  expect(tokens).toHaveLength(6);
  // The single incident is that of the GET; the failed replay before it was not reported.
  expect(incident).toHaveBeenCalledOnce();
  environment.mockRestore();
});
