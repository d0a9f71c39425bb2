/*
 * Plays anchors' commands against a made-up service and breaks them off at chosen points, to show
 * that a repeated command leaves one broadcast and one holder. Each run puts a fresh repository
 * over a phone's store, so two runs on the same phone are a restart and two phones are two
 * devices. The service outlives the runs and is where the outcome is counted. The later tests take
 * single races: an old number, quick taps, two accounts, late answers and take-overs that come to
 * nothing.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { Log } from '@/core/log/log';
import type { LiveRecordRuntimeV2Api } from '@/core/network/api/live/live-record-runtime-v2-api';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { MemorySecureStore, type SecureStore } from '@/core/storage/secure-store';
import { LiveRecordRuntimeRepositoryV2Impl as Repository } from './live-record-runtime-repository-v2';
import { LiveRuntimeControlStoreV2 } from './live-runtime-control-store-v2';
import { MadeUpBroadcasts } from './made-up-broadcasts';

beforeEach(() => {
  vi.spyOn(Log, 'w').mockImplementation(() => {});
});

const wish = {
  roomId: '7',
  title: 'Evening songs',
  coverUrl: 'cover.webp',
  category: 1,
  sourceMode: 'MOBILE_SDK',
  restartCurrent: false,
} as const;

/** Where a command breaks off: on the way there, on the way back, or with the app, before its n-th word to the store. */
type Cut = 'unheard' | 'unanswered' | number;

/**
 * A killed app gets no error either. A rejection here would set off the repository's own catch
 * branches, which no longer run once the process is gone.
 */
const forever = new Promise<never>(() => {});
const offline = () => new NetworkException('offline');

/** One run of the app on a phone. Of one that is cut by a number nothing happens any more. */
function run(service: MadeUpBroadcasts, phone: SecureStore, cut: Cut | null = null, userId = 'anna') {
  let left = typeof cut === 'number' ? cut : Number.POSITIVE_INFINITY;
  const line = { cut };
  const store: SecureStore = {
    read: (key) => (left > 0 ? phone.read(key) : forever),
    // The count falls before the test, so the n-th word is the one that gets lost. With a cut of
    // 3, left goes to 2 and 1 and both changes are made, then to 0 and the third hangs. From then
    // on reads and calls to the service hang as well. Without a number, left is Infinity and never
    // runs out.
    write: (key, value) => (--left > 0 ? phone.write(key, value) : forever),
    delete: (key) => (--left > 0 ? phone.delete(key) : forever),
  };
  const overLine = (call: (ask: never) => Promise<unknown>) => async (ask: never) => {
    if (left <= 0) return forever;
    if (line.cut === 'unheard') throw offline();
    const answer = await call(ask);
    // The service has done its work by now and only the answer is lost. The cut is looked up on
    // each call, so a test can mend the line of a running app by setting it to null.
    if (line.cut === 'unanswered') throw offline();
    return answer;
  };
  // The functions are taken from the service at this moment: a test that replaces one has to do so
  // before it calls run.
  const calls = Object.entries(service.api).map(([name, call]) => [name, overLine(call)]);
  const api = Object.fromEntries(calls) as LiveRecordRuntimeV2Api;
  return { app: new Repository(api, new LiveRuntimeControlStoreV2(store, userId)), line };
}

/** Lets everything happen that can. */
const rest = () => new Promise((done) => setTimeout(done));

const open = { liveRecordId: 'b1', sourceMode: 'MOBILE_SDK' } as const;

/** What an anchor does who wants to be live from this phone, whatever happened before. */
async function goLive(app: Repository, service: MadeUpBroadcasts) {
  const { resultType, activeRecord } = await app.start(wish);
  // Anything but CREATED means that a broadcast is open already. The app first tries to go on with
  // the hold it has, and confirms a take-over only when that brings no grant, so its own broadcast
  // gets no needless second hold.
  if (resultType !== 'CREATED') {
    const ask = { ...open, liveRecordId: activeRecord.liveRecordId };
    const { controlGrant } = await app.continueLive({ ...ask, takeoverConfirmed: false });
    if (!controlGrant) await app.continueLive({ ...ask, takeoverConfirmed: true });
  }
  service.pictureComes();
  return app.getAnchorCurrent();
}

interface Case {
  readonly before: 'nothing' | 'mine' | 'another’s';
  readonly give: (app: Repository) => Promise<unknown>;
  /** Devices that were ever allowed to run the broadcast: a command that is done twice would make one more. */
  readonly holds: number;
}

const commands: Readonly<Record<string, Case>> = {
  start: { before: 'nothing', holds: 1, give: (app) => app.start(wish) },
  continue: {
    before: 'mine',
    holds: 1,
    give: (app) => app.continueLive({ ...open, takeoverConfirmed: false }),
  },
  'take over': {
    before: 'another’s',
    holds: 2,
    give: (app) => app.continueLive({ ...open, takeoverConfirmed: true }),
  },
  stop: { before: 'mine', holds: 1, give: (app) => app.stop('b1') },
};
const cuts: readonly Cut[] = ['unheard', 'unanswered', 1, 2, 3, 4, 5, 6, 7, 8];
/**
 * A number leaves an app that hangs for good, so only a restart can follow. A lost line can also
 * be mended in the same app. That makes 8 + 2 × 2 = 12 cases for a command, 48 in all.
 */
const cases = Object.keys(commands).flatMap((name) =>
  cuts.flatMap((cut) =>
    (typeof cut === 'number' ? [true] : [true, false]).map((restarts) => ({ name, cut, restarts })),
  ),
);

it.each(cases)(
  'ends with one broadcast and one holder: $name, cut off: $cut, then a restart: $restarts',
  async ({ name, cut, restarts }) => {
    const { before, give, holds } = commands[name] as Case;
    const service = new MadeUpBroadcasts();
    const [phone, other] = [new MemorySecureStore(), new MemorySecureStore()];
    if (before !== 'nothing') await run(service, before === 'mine' ? phone : other).app.start(wish);

    const broken = run(service, phone, cut);
    // Not awaited, since after a cut by number this promise never settles. The rest that follows
    // gives it time to get as far as it can.
    give(broken.app).catch(() => {});
    await rest();
    broken.line.cut = null;
    const { app } = restarts ? run(service, phone) : broken;

    // Already stopped is as good as stopped now.
    await give(app).catch((error) => expect([name, error]).toEqual(['stop', expect.any(ApiException)]));
    expect((await goLive(app, service)).controlStatus).toBe('ACTIVE');
    expect(service.all.filter(({ isOpen }) => isOpen)).toHaveLength(1);
    // Stopping ends b1, and going live afterwards opens a second one. After the other commands
    // everything must still happen in the first.
    expect(service.all).toHaveLength(name === 'stop' ? 2 : 1);
    expect(service.open?.holds).toHaveLength(holds);
    expect((await run(service, other).app.getAnchorCurrent()).controlStatus).toBe('NONE');

    // A new start must get CREATED, not the repeated answer to an earlier number.
    await app.stop(service.open?.id ?? '');
    expect((await app.start(wish)).resultType).toBe('CREATED');
  },
);

it('begins anew, though the number of a start that nobody answered is still known', async () => {
  const service = new MadeUpBroadcasts();
  const phone = new MemorySecureStore();
  // The repository sends the unanswered start once more under the same number before it gives up,
  // so the service has b1 while the phone has only the number.
  await run(service, phone, 'unanswered')
    .app.start(wish)
    .catch(() => {});
  const { app } = run(service, phone);
  await app.continueLive({ ...open, takeoverConfirmed: true });
  service.pictureComes();
  await app.getAnchorCurrent();
  await app.stop('b1');
  // The old number brings back the answer about b1. Since b1 is over, the repository drops that
  // answer and the number, and asks again under a new one, which gives b2.
  expect(await app.start(wish)).toMatchObject({ activeRecord: { liveRecordId: 'b2' } });
  expect(await app.getAnchorCurrent()).toMatchObject({ controlStatus: 'ACTIVE' });
});

it('sends the same wish once, however often it is tapped', async () => {
  const service = new MadeUpBroadcasts();
  const { app } = run(service, new MemorySecureStore());
  // All three queue for a number before the first is answered, so they share it and get the same
  // answer. Once it is done with, the next taps get a new number and are told of the running
  // broadcast.
  const started = await Promise.all([app.start(wish), app.start(wish), app.start(wish)]);
  expect(started.map(({ resultType }) => resultType)).toEqual(['CREATED', 'CREATED', 'CREATED']);
  const refused = await Promise.all([app.start(wish), app.start(wish), app.start(wish)]);
  expect(new Set(refused.map(({ resultType }) => resultType))).toEqual(new Set(['ACTIVE_RECORD_EXISTS']));
});

it('keeps the hold of one account while another is signed in on the phone', async () => {
  const service = new MadeUpBroadcasts();
  const phone = new MemorySecureStore();
  await run(service, phone).app.start(wish);
  const ben = run(new MadeUpBroadcasts(), phone, null, 'ben').app;
  // Finding no broadcast makes the repository clear the store for ben. Anna's hold on the same
  // phone has to survive that.
  expect((await ben.getAnchorCurrent()).snapshot).toBeNull();
  expect(await ben.readActiveControl()).toBeNull();
  expect((await run(service, phone).app.getAnchorCurrent()).controlStatus).toBe('ACTIVE');
});

it('holds nothing that came after it had let go', async () => {
  const service = new MadeUpBroadcasts();
  const { app } = run(service, new MemorySecureStore());
  // Left running on purpose: clearControl has to overtake it. The start may then reject, which is
  // why its error is swallowed below.
  const started = app.start(wish);
  await app.clearControl();
  await started.catch(() => {});
  expect(await app.readActiveControl()).toBeNull();
});

it('keeps its new hold when a look from before it comes back late with nothing', async () => {
  const service = new MadeUpBroadcasts();
  const late = deferred<void>();
  const { getAnchorCurrent } = service.api;
  Object.assign(service.api, {
    getAnchorCurrent: async (ask: object) => {
      // The answer is fetched before the start and handed over after it, so it truthfully says
      // that there is no broadcast. A look that still counted would clear the new hold.
      const answer = await getAnchorCurrent(ask);
      await late.promise;
      return answer;
    },
  });
  const { app } = run(service, new MemorySecureStore());
  const look = app.getAnchorCurrent();
  await rest();
  await app.start(wish);
  late.resolve();
  expect((await look).snapshot).toBeNull();
  expect(await app.readActiveControl()).toMatchObject({ liveRecordId: 'b1' });
});

it('goes back to its own hold when the service has taken back a new one', async () => {
  const service = new MadeUpBroadcasts();
  const phone = new MemorySecureStore();
  const { app } = run(service, phone);
  await app.start(wish);
  const [first] = service.open?.holds ?? [];
  // The phone forgets its hold, asks to take over from itself, and finds the first one again.
  const store = new LiveRuntimeControlStoreV2(phone, 'anna');
  const active = await store.readActive();
  // Without its token the phone is a stranger to the service and gets a second, pending hold.
  await store.clearActive();
  await app.continueLive({ ...open, takeoverConfirmed: true });
  // Written past the store, in the form the store reads, to put the first hold back beside the
  // pending one.
  await phone.write('live_runtime_v2_active_control', JSON.stringify({ userId: 'anna', ...active }));
  for (const hold of service.open?.holds ?? []) if (hold !== first) hold.status = 'NONE';

  // The look asks with the pending hold first and hears NONE, forgets it, then asks again with the
  // active one.
  expect(await app.getAnchorCurrent()).toMatchObject({ controlStatus: 'ACTIVE', controlTokenId: first?.id });
  expect(await app.readPendingControl()).toBeNull();
});

it('takes back a second take-over, too, when it never heard what became of the first', async () => {
  const service = new MadeUpBroadcasts();
  await run(service, new MemorySecureStore()).app.start(wish);
  const { app, line } = run(service, new MemorySecureStore());
  await app.continueLive({ ...open, takeoverConfirmed: true });
  line.cut = 'unanswered';
  await expect(app.cancelTakeover('b1')).rejects.toThrow(NetworkException);
  line.cut = null;
  // The device still has its pending hold, as no answer came. This look finds it gone and forgets
  // it, so the next take-over brings a third hold, whose cancelling needs a number of its own.
  await app.getAnchorCurrent();
  await app.continueLive({ ...open, takeoverConfirmed: true });
  await app.cancelTakeover('b1');
  expect(service.open?.holds.map(({ status }) => status)).toEqual(['ACTIVE', 'NONE', 'NONE']);
});

it('takes back a take-over, or finds that it has happened', async () => {
  for (const [happens, resultType] of [
    [false, 'CANCELLED'],
    [true, 'ALREADY_ACTIVATED'],
  ] as const) {
    const service = new MadeUpBroadcasts();
    await run(service, new MemorySecureStore()).app.start(wish);
    const { app } = run(service, new MemorySecureStore());
    await app.continueLive({ ...open, takeoverConfirmed: true });
    // Once the picture comes the take-over has happened, and cancelling must turn the pending hold
    // into the active one instead of dropping it.
    if (happens) service.pictureComes();
    expect((await app.cancelTakeover('b1')).resultType).toBe(resultType);
    expect([await app.readPendingControl(), (await app.readActiveControl()) !== null]).toEqual([
      null,
      happens,
    ]);
    // Nothing is pending in either case now, so the repository refuses by itself before it asks
    // the service.
    await expect(app.cancelTakeover('b1')).rejects.toMatchObject({ code: '1019011001' });
  }
});
