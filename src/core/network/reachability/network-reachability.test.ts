/*
 * Plays a phone in a changing network against the reachability providers and checks which
 * incidents they tell of and when these end. Only the secure store, the device's connectivity and
 * the transport are replaced, so requests and probes run through the app's own client. Time is the
 * test clock's and moves only while a test passes it, which makes the expected times exact. The
 * phone records states, ended incidents and server calls for the tests to compare.
 */
import { describe, expect, it } from 'vitest';
import { sleep } from '../../async/sleep';
import { testClock } from '../../async/test-clock';
import { appLifecycleProvider } from '../../lifecycle/app-lifecycle';
import { Container, override } from '../../state/container';
import { MemorySecureStore, secureStoreProvider } from '../../storage/secure-store';
import { apiHttpClientProvider } from '../api-http-client';
import { type ConnectionKind, deviceConnectivityProvider } from '../device-connectivity';
import { transportProvider } from '../transport';
import { networkMonitorProvider } from './network-monitor';
import {
  type NetworkReachabilityFeedbackState,
  networkReachabilityFeedbackProvider,
} from './network-reachability-feedback';
import { networkReachabilityRecoveryProvider } from './network-reachability-recovery';

const clock = testClock();

/** In small steps, since an answer takes many turns to get through the client. */
async function pass(ms: number): Promise<void> {
  // The last step is cut short so that the clock stops right at the end: 1250 ms make twelve steps
  // of 100 and one of 50. For 0 ms nothing is passed at all.
  for (const end = clock.now() + ms; clock.now() < end; ) await clock.pass(Math.min(100, end - clock.now()));
}

/** How a server treats a call: it answers, refuses the connection, fails, or keeps silent. */
type Server = 'up' | 'refuses' | 503 | 404 | 'silent';

/** A phone with the app on it, and the network around it. */
class Phone {
  /**
   * Read anew at each use, both for the device's answer and by the transport, so a test may change
   * it at any moment. The same holds for the two servers below.
   */
  kinds: readonly ConnectionKind[] = ['wifi'];
  api: Server = 'up';
  cdn: Server = 'up';
  /**
   * Method and server of each request, such as "HEAD api" for a probe. Refused and silent ones are
   * in it too, since a call is noted before its fate is decided.
   */
  readonly calls: string[] = [];
  /** Every state of the network's feedback, as its incident and status; null for none. */
  readonly told: (string | null)[] = [];
  readonly states: (NetworkReachabilityFeedbackState | null)[] = [];
  readonly recovered: number[] = [];
  /**
   * Does nothing until the app listens to the device's connectivity, which puts the real listener
   * here.
   */
  private tellKinds: (kinds: readonly ConnectionKind[]) => void = () => {};

  readonly container = new Container({
    overrides: [
      override(secureStoreProvider, () => new MemorySecureStore()),
      override(deviceConnectivityProvider, () => ({
        read: async () => this.kinds,
        listen: (tell) => {
          this.tellKinds = tell;
          return () => {};
        },
      })),
      override(transportProvider, () => (request) => this.answer(request)),
    ],
  });
  readonly feedback = this.container.handle(networkReachabilityFeedbackProvider);

  constructor() {
    // Read for its effect alone: from here on the monitor reports to the feedback what happens to
    // the phone. The listeners below only record.
    this.container.read(networkMonitorProvider);
    this.container.listen(networkReachabilityFeedbackProvider, (state) => {
      this.states.push(state);
      this.told.push(state && `${state.incidentId} ${state.result.status}`);
    });
    this.container.listen(networkReachabilityRecoveryProvider, (signal) => {
      if (signal) this.recovered.push(signal.incidentId);
    });
  }

  /** The device has been asked for its connection, which by itself has an open incident checked. */
  static async started(): Promise<Phone> {
    const phone = new Phone();
    await pass(2000);
    return phone;
  }

  /**
   * The kinds are set before the listener hears of them, so whoever asks the device while being
   * told gets the new answer.
   */
  connect(...kinds: ConnectionKind[]): void {
    this.kinds = kinds;
    this.tellKinds(kinds);
  }

  show(isInFront: boolean): void {
    this.container.handle(appLifecycleProvider).report(isInFront ? 'resumed' : 'paused');
  }

  /** What a page asks of the service, once. */
  request(): Promise<boolean> {
    return this.container
      .handle(apiHttpClientProvider)
      .raw('/work', { flags: { skipHttpRetry: true } })
      .then(
        () => true,
        () => false,
      );
  }

  private async answer({ method, url, signal }: Request): Promise<Response> {
    // The port tells the API from the files; whatever goes to another port counts as a call to the
    // CDN.
    const server = new URL(url).port === '5171' ? 'api' : 'cdn';
    this.calls.push(`${method} ${server}`);
    // Without a connection both servers refuse, whatever their own state is.
    const how = this.kinds.includes('none') ? 'refuses' : this[server];
    // A TypeError is what fetch throws when no answer comes, and sendAttempt turns just this type
    // into a failure of kind "connection".
    if (how === 'refuses') throw new TypeError('Failed to fetch');
    // Only the request's signal can end this wait, so it lasts until the client's timeout or a
    // cancel.
    if (how === 'silent') await sleep(Number.MAX_SAFE_INTEGER, signal);
    return new Response(null, { status: typeof how === 'number' ? how : 200 });
  }
}

describe('a check', () => {
  // A 404 counts as reachable because the probe accepts statuses below 500, while a 503 doesn't.
  // The silent API costs the most time: 1200 ms of debounce and 4000 ms of probe make 5200, after
  // which the files answer with 404 and the result is serviceUnavailable, well within the 10
  // seconds passed.
  it.each<[Server, Server, ConnectionKind, string]>([
    ['up', 'up', 'wifi', 'connected'],
    ['up', 'refuses', 'none', 'deviceOffline'],
    [404, 'refuses', 'wifi', 'connected'],
    [503, 'up', 'wifi', 'serviceUnavailable'],
    ['silent', 404, 'mobile', 'serviceUnavailable'],
    ['refuses', 503, 'mobile', 'restricted'],
    ['refuses', 'refuses', 'none', 'deviceOffline'],
  ])('finds, with the API %s and the files %s on %s: %s', async (api, cdn, kind, status) => {
    const phone = new Phone();
    // The kinds are set without telling the listener, so that the change starts no check with a
    // trigger of its own.
    Object.assign(phone, { api, cdn, kinds: [kind] });
    const result = phone.feedback.confirmAndNotify('networkException');
    await pass(10_000);
    expect(await result).toEqual({ status, trigger: 'networkException' });
  });

  it('lets a loss pass that is over before anybody noticed, and asks no server', async () => {
    const phone = new Phone();
    phone.connect('none');
    // Shorter than the debounce of 1200 ms, so the check has not looked yet. When it does, it
    // finds wifi and returns connected without a probe, which is why no calls are expected.
    await pass(1000);
    phone.connect('wifi');
    await pass(10_000);
    expect([phone.told, phone.calls]).toEqual([[], []]);
  });

  it('runs alone: who asks meanwhile gets what stands in the end, and the most telling reason is followed', async () => {
    const phone = await Phone.started();
    phone.api = 503;
    // This check looks at 1200 ms and finds the 503. The three asked for at 500 ms wait and share
    // one further check, which looks at about 2400 ms, when the API is up again. Of their triggers
    // appResumed stands first in networkReachabilityTriggers, so it is the one followed, and the
    // first caller gets that later result too.
    const answers = [phone.feedback.confirmAndNotify('networkException')];
    await pass(500);
    phone.api = 'up';
    for (const trigger of ['connectivityNone', 'appResumed', 'networkException'] as const)
      answers.push(phone.feedback.confirmAndNotify(trigger));
    // The API is up only while the three are asking, so a check that looked right then would see
    // something else than the first one does.
    phone.api = 503;
    await pass(1200);
    phone.api = 'up';
    await pass(5000);
    expect(await Promise.all(answers)).toEqual(
      Array.from(answers, () => ({ status: 'connected', trigger: 'appResumed' })),
    );
  });
});

describe('an incident', () => {
  it('is told once, however much fails of it, and once more for each change', async () => {
    const phone = new Phone();
    phone.api = 'refuses';
    // Two failures at the same moment must lead to one incident and one entry.
    await Promise.all([phone.request(), phone.request()]);
    await pass(1300);
    await phone.request();
    phone.cdn = 'refuses';
    await pass(5000);
    expect(phone.told).toEqual(['1 serviceUnavailable', '1 restricted']);
    phone.api = 'up';
    // Long enough for the next look, which comes at most 15 seconds after the last and takes 1.2
    // more.
    await pass(20_000);
    expect([phone.told.at(-1), phone.recovered]).toEqual([null, [1]]);
    phone.connect('none');
    await pass(2000);
    expect(phone.told.at(-1)).toBe('2 deviceOffline');
    // A null state gives an empty array, which flatMap drops. The sequence goes on over both
    // incidents and doesn't begin again with the second.
    expect(phone.states.flatMap((state) => state?.sequence ?? [])).toEqual([1, 2, 3]);
  });

  it('begins at once when a request gets no answer in time, and ends when a check finds nothing', async () => {
    const phone = new Phone();
    phone.api = 'silent';
    void phone.request();
    // Just the default timeout of a request. The entry is there without the 1200 ms of a check, so
    // the timeout itself opens the incident.
    await pass(15_000);
    expect(phone.told).toEqual(['1 weakConnection']);
    phone.api = 'up';
    // The first look begins after 2 seconds and ends at 3.2. At 1.9 the incident must still stand,
    // and at 3.4 it must be over.
    await pass(1900);
    expect(phone.told).toEqual(['1 weakConnection']);
    await pass(1500);
    expect(phone.told).toEqual(['1 weakConnection', null]);
  });

  it('is looked at after 2, 4 and 8 seconds and then every 15, and anew from the start after a rest', async () => {
    const phone = await Phone.started();
    phone.api = phone.cdn = 'refuses';
    void phone.feedback.confirmAndNotify('manual');
    await pass(1200);
    const looks = async (ms: number) => {
      const times: number[] = [];
      const begin = clock.now();
      while (clock.now() < begin + ms) {
        // Emptied before each step, so that a probe counts for the step in which it was sent.
        phone.calls.length = 0;
        await pass(100);
        if (phone.calls.includes('HEAD api')) times.push((clock.now() - begin) / 1000);
      }
      return times;
    };
    // Each look takes 1.2 seconds.
    expect(await looks(55_000)).toEqual([3.2, 8.4, 17.6, 33.8, 50]);
    phone.show(false);
    // In the background no look is taken, however long it lasts.
    expect(await looks(60_000)).toEqual([]);
    phone.show(true);
    expect(await looks(10_000)).toEqual([3.2, 8.4]);
  });
});

it('five minutes of a network that comes and goes leave the app usable', async () => {
  let count = 0;
  for (let seed = 1; seed <= 20; seed++) {
    const phone = new Phone();
    const random = randomFrom(seed);
    // Picks one choice at random. A choice that is listed twice is twice as likely, as with the
    // phone being in front below.
    const any = <T>(...choices: readonly T[]) => choices[random(choices.length)] as T;
    const end = clock.now() + 5 * 60_000;
    while (clock.now() < end) {
      const happen = any(
        () => phone.connect(any('wifi', 'mobile', 'none')),
        () => Object.assign(phone, { api: any<Server>('up', 'refuses', 503, 'silent') }),
        () => Object.assign(phone, { cdn: any<Server>('up', 'refuses', 503, 'silent') }),
        () => phone.show(any(true, true, false)),
        () => void phone.request(),
      );
      happen();
      await pass(random(6000));
    }
    // The last random step may have left the app in the background, offline or with a silent
    // server, so all of it is put right before the phone has to recover.
    phone.show(true);
    phone.api = phone.cdn = 'up';
    phone.connect('wifi');
    await pass(30_000);

    expect(phone.container.read(networkReachabilityFeedbackProvider)).toBeNull();
    expect(await phone.request()).toBe(true);
    // One at a time, each ended before the next began, and each end was told.
    const incidents = phone.told.filter((told, at) => told !== null && (phone.told[at - 1] ?? null) === null);
    // An entry reads like "3 restricted", of which parseInt takes the 3.
    expect(incidents.map((told) => Number.parseInt(told as string, 10))).toEqual(phone.recovered);
    expect(phone.recovered).toEqual(phone.recovered.map((_, at) => at + 1));
    count += phone.recovered.length;
    // All the phones share one clock, so each is put away before the next one starts.
    phone.container.dispose();
  }
  // With no incident at all the comparisons above would hold for empty lists. This makes sure that
  // the twenty runs did bring some about.
  expect(count).toBeGreaterThan(20);
});

/**
 * Gives the same numbers for the same seed, so a run that fails can be repeated. The product stays
 * far below 2^53 and is exact, but a seed of 0 would give nothing but 0. Seed 1 gives 16807, and
 * 16807 % 5 is 2, the change of the files; then 282475249 % 4 is 1, so they refuse.
 */
function randomFrom(seed: number): (below: number) => number {
  let state = seed;
  return (below) => {
    state = (state * 16_807) % 2_147_483_647;
    return state % below;
  };
}
