/**
 * An anchor's way through a broadcast, broken off at every single step: the real session over a made-up service and camera.
 * Whatever happens, there is one broadcast or none, nothing is filmed for nobody, and the next start works.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { EventStream } from '@/core/async/event-stream';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { globalErrorProvider } from '@/core/errors/global-error';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { Log } from '@/core/log/log';
import {
  type LiveRecordRuntimeV2Api,
  liveRecordRuntimeV2ApiProvider,
} from '@/core/network/api/live/live-record-runtime-v2-api';
import { LiveRoomInfo } from '@/core/network/api/live/live-user-living-room-data';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { networkReachabilityFeedbackProvider } from '@/core/network/reachability/network-reachability-feedback';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { AsyncValue } from '@/core/state/async-value';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { MemorySecureStore, secureStoreProvider } from '@/core/storage/secure-store';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { pageRoute } from '@/router/page-route';
import { PageStack } from '@/router/page-stack';
import { typedRoute } from '@/router/typed-route';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { permissionServiceProvider } from '@/shared/device/permission-service';
import type { ImConnectionStatus } from '@/shared/im/im-connection-status';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import type { ImLiveControlHandoverSignal } from '@/shared/im/live-room/im-live-control-handover-signal';
import { type LiveAnchorPushConnectionState, noMediaStats } from '@/shared/media/live/live-push-events';
import { type LiveService, liveServiceProvider } from '@/shared/media/live/live-service';
import { authControllerProvider } from '@/shared/ports/auth';
import { LiveRoomSupervisorSettingsRoute } from '@/shared/routes/live-routes';
import { appBootstrapProvider } from '@/shared/start-up/app-bootstrap';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { liveAnchorVideoQualityProvider } from '../../media/presentation/anchor/live-anchor-video-quality';
import { liveEngineSessionProvider } from '../../media/presentation/anchor/live-engine-session';
import { imRepositoryProvider } from '../../room/data/im-repository';
import { liveObsRepositoryProvider } from '../../room/data/live-obs-repository';
import { liveRecordRuntimeRepositoryV2Provider } from '../../room/data/live-record-runtime-repository-v2';
import { liveRepositoryProvider } from '../../room/data/live-repository';
import { MadeUpBroadcasts } from '../../room/data/made-up-broadcasts';
import { isOnAir } from '../../room/domain/room-stages';
import { ownBroadcastNewsSignal } from '../../room/signals/own-broadcast-news';
import { liveRecord } from '../../room/state/open-test-room';
import { roomProvider } from '../../room/state/room';
import { currentVisitProvider } from '../../room/visit/current-visit';
import { anchorCameraProvider } from '../../session/anchor/anchor-camera';
import { anchorRoomConfigProvider } from '../../session/anchor/anchor-room-config';
import { liveObsPrepublishControllerProvider } from '../../session/anchor/encoder';
import { ownBroadcastProvider } from '../../session/anchor/own-broadcast';
import { livePreparationProvider } from '../../session/anchor/preparation';
import { showOwnRoom } from '../../session/anchor/show-own-room';
import { liveStartProvider } from '../../session/anchor/start-live';
import { liveStopProvider } from '../../session/anchor/stop-live';
import { leaveRoomPage } from '../../session/leave-room';
import { liveRoomEncryptRepositoryProvider } from '../../tickets/data/live-room-encrypt-repository';
import { unlocked } from '../../tickets/domain/live-encrypt-setting-draft';
import { confirmEndLive } from '../anchor/confirm-end-live';
import { routes } from '../routes';
import { startLive } from './ask-before-start';

/**
 * Serves as the user's id and as the id of their room.
 */
const ANCHOR = '7';

const time = testClock();
beforeEach(() => {
  // Gifts and all the rest of a room find nobody.
  vi.stubGlobal('fetch', async () => {
    // A TypeError is what fetch itself rejects with when there is no connection; World.pass throws
    // the same.
    throw new TypeError('no line');
  });
  for (const level of ['d', 'i', 'w', 'e'] as const) vi.spyOn(Log, level).mockImplementation(() => {});
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** In small steps, since a promise may wait for long chains of others before the next timer stands. */
async function pass(ms: number): Promise<void> {
  // Rounds up to whole steps: pass(250) moves the clock three times, by 300 ms in all.
  for (let passed = 0; passed < ms; passed += 100) await time.pass(100);
}

/**
 * Neither resolves nor rejects, so the code that waits on a dead phone simply stops: no catch and
 * no finally of it runs.
 */
const never = () => new Promise<never>(() => {});

/** The service, and all that the anchor's phones ask of the world, one call after another. */
class World {
  readonly service = new MadeUpBroadcasts();
  /**
   * In the order of their making, dead ones included, so the last is the newest.
   */
  readonly phones: Phone[] = [];
  isOnline = true;
  private calls = 0;
  private disturbAt = 0;
  private disturb: () => void = () => {};

  /** Counts from now on. At the given call `disturb` happens, while it is under way. */
  watch(disturbAt = 0, disturb = () => {}): void {
    // Without arguments disturbAt is 0. The calls are counted from 1, so nothing is disturbed and
    // the world only counts.
    Object.assign(this, { calls: 0, disturbAt, disturb });
  }

  /**
   * How many calls all phones together have made since the last watch.
   */
  get count(): number {
    return this.calls;
  }

  /**
   * The one gate for all calls that count as a step. A call takes 40 ms: 20 on the way there, then
   * the act, then 20 on the way back. Death is looked for at both ends and the line, where one is
   * needed, before and after the act, so a call can fail either with nothing done or with the work
   * done and the answer lost.
   */
  async pass<T>(phone: Phone, act: () => T | Promise<T>, needsLine: boolean): Promise<T> {
    if (phone.isDead) return never();
    // Raised before comparing, so the first call after watch is number 1.
    const isDisturbed = ++this.calls === this.disturbAt;
    await sleep(20);
    // Lost on the way there: the act doesn't run and the service knows nothing of it.
    if (needsLine && !this.isOnline) throw new TypeError('no line');
    const answer = await act();
    // The service has done it, and its answer is what gets lost.
    if (isDisturbed) this.disturb();
    await sleep(20);
    if (phone.isDead) return never();
    // Lost on the way back: the caller sees the same error as above, though the act has been done.
    if (needsLine && !this.isOnline) throw new TypeError('no line');
    return answer;
  }
}

/**
 * A phone of the anchor with a real container and a real page stack. The camera engine, the
 * messaging and the service's API are replaced by objects that record what the phone does in
 * isFilming and isPushing. Several phones can share a World, and so the same broadcast.
 */
class Phone {
  isDead = false;
  isFilming = false;
  isPushing = false;
  /** So many pushes come to nothing. */
  refusedPushes = 0;
  readonly container: Container;
  readonly stack: PageStack;
  private hearPush: ((state: LiveAnchorPushConnectionState) => void) | null = null;
  private hearHandover: (signal: ImLiveControlHandoverSignal) => void = () => {};
  private readonly hearConnection: ((status: ImConnectionStatus) => void)[] = [];

  constructor(
    private readonly world: World,
    readonly secrets = new MemorySecureStore(),
  ) {
    world.phones.push(this);
    const nothing = () => {};
    // Work on the phone itself counts as a step, too, but goes on without a line; online below
    // fails without one.
    const local = <T>(act: () => T) => world.pass(this, act, false);
    const online = <T>(act: () => T | Promise<T>) => world.pass(this, act, true);
    const done = { success: true, message: null };
    const stopPush = () => {
      this.isPushing = false;
      return done;
    };
    // Turns off the camera and the push together, while stopPush leaves the camera on for the
    // preview.
    const release = () => {
      this.isFilming = false;
      stopPush();
    };
    // A closure, because inside the getter of anchorMediaStats `this` would be the engine and not
    // the phone.
    const isPushing = () => this.isPushing;
    const engine: Partial<LiveService> = {
      openAnchorLocalDevices: () =>
        local(() => {
          this.isFilming = true;
        }),
      createBroadcast: () =>
        local(() => {
          // Compared before it is lowered: with 4, four calls are refused and the fifth succeeds.
          // After that it goes below zero, which refuses nothing.
          if (this.refusedPushes-- > 0) return { success: false, message: 'refused' };
          this.isPushing = true;
          this.isFilming = true;
          // The service hears of the picture before the listener hears 'connected', so whoever
          // asks it on that event finds the push there.
          world.service.pictureComes();
          this.hearPush?.('connected');
          return done;
        }),
      stopAnchorPushKeepingPreview: () => local(stopPush),
      // Doesn't go through the world, so it takes effect at once and isn't counted as a step.
      endBroadcast: async () => {
        release();
        return done;
      },
      releaseAnchorLocalHardware: () => local(release),
      unbindAnchorLocalPreviewSurface: nothing,
      setAnchorVideoProfile: async () => done,
      toggleAnchorPreviewMirror: async () => {},
      setAnchorPushConnectionStateListener: (hear) => {
        this.hearPush = hear;
      },
      anchorPushQualityEvents: new EventStream(),
      get anchorMediaStats() {
        // Worked out at each reading, with the current time as that of the last video, so a
        // running push doesn't look stalled however far the clock moves.
        return { ...noMediaStats, status: isPushing() ? '2' : '0', lastVideoAt: time.now() };
      },
    };
    const im = {
      isLiveControlHandoverReady: true,
      addLiveControlHandoverListener: (_: string, hear: (signal: ImLiveControlHandoverSignal) => void) => {
        this.hearHandover = hear;
      },
      addConnectionStatusListener: (_: string, hear: (status: ImConnectionStatus) => void) => {
        this.hearConnection.push(hear);
      },
      sendLiveControlHandoverSignal: (signal: ImLiveControlHandoverSignal) =>
        online(() => {
          // Reaches the other living phones, not the sender. A phone that was made deaf still gets
          // the call, but its listener does nothing.
          for (const phone of world.phones) if (phone !== this && !phone.isDead) phone.hearHandover(signal);
        }),
      joinLiveTransportChannel: async () => true,
      leaveLiveTransportChannel: async () => {},
      getOrSyncHistoryMessages: async () => {},
    };
    // Wraps all functions of the made-up service, so that a request to it is one numbered step and
    // fails while the world is offline.
    const api = Object.fromEntries(
      Object.entries(world.service.api).map(([name, call]) => [
        name,
        (ask: never) => online(() => (call as (ask: never) => Promise<unknown>)(ask)),
      ]),
    ) as unknown as LiveRecordRuntimeV2Api;
    const own = LiveRoomInfo.fromJson({
      roomId: ANCHOR,
      userId: ANCHOR,
      name: 'Evening songs',
      coverImg: 'cover.webp',
      category: 1,
      channelId: 'g7',
    });
    this.container = new Container({
      account: currentUserIdProvider,
      visit: currentVisitProvider,
      overrides: [
        override(currentUserIdProvider, () => ANCHOR),
        override(inForegroundProvider, () => true),
        override(authControllerProvider, () => AsyncValue.data({ id: ANCHOR }) as never),
        override(appBootstrapProvider, () => ({ init: async () => {} }) as never),
        override(
          permissionServiceProvider,
          () => ({ requestCapturePermissions: () => local(() => true) }) as never,
        ),
        override(secureStoreProvider, () => this.secrets),
        override(preferencesStoreProvider, () => new PreferencesStore()),
        override(liveServiceProvider, () => engine as LiveService),
        // Whatever else is listened to stays silent.
        override(
          imServiceProvider,
          () => new Proxy(im, { get: (of, name) => Reflect.get(of, name) ?? nothing }) as never,
        ),
        override(imSessionCoordinatorProvider, () => ({ ensureLiveSession: async () => true }) as never),
        override(imRepositoryProvider, () => ({ registerOrLoginAnchorToIm: async () => null }) as never),
        override(liveRecordRuntimeV2ApiProvider, () => api),
        override(liveObsRepositoryProvider, () => ({ getEligibility: async () => null }) as never),
        override(
          liveRepositoryProvider,
          () =>
            ({
              // A numbered step that needs the line. The three answers below come at once, aren't
              // counted and work offline.
              getCurrentLiveRoomInfo: () => online(() => own),
              getLiveTypeOptions: async () => [{ code: 1, label: 'Songs' }],
              checkAuthStatus: async () => ({ authStatus: 0 }),
              getRoomOnlineUsers: async () => [],
            }) as never,
        ),
      ],
    });
    // Stands in for the pages' own loading and gives a component that draws nothing, so the tests
    // run the session without its views.
    const load = async () => () => null;
    this.stack = new PageStack({
      container: this.container,
      start: '/',
      routes: [pageRoute(typedRoute('/'), load, { tab: 0 }), ...routes.map((route) => ({ ...route, load }))],
    });
    // The anchor says yes to every question.
    this.stack.subscribe(() => {
      const { top } = this.stack.view;
      // An entry without a location is taken for a dialog. The yes waits for a microtask, so the
      // stack isn't changed from within its own notification.
      if (top && !top.location) void Promise.resolve().then(() => top.screen.close(true));
    });
  }

  get stage() {
    return this.container.read(roomProvider).stage;
  }

  /**
   * The topmost live page, covered or not. It is null after leaving, and then start and leave
   * below do nothing.
   */
  get page() {
    return this.stack.view.entries.findLast(({ location }) => location?.path === '/live')?.screen ?? null;
  }

  open(): void {
    void this.stack.push('/live');
    // Relies on push putting the entry on the stack before it returns; otherwise there would be no
    // page yet and the room wouldn't be shown.
    if (this.page) showOwnRoom(this.page, ANCHOR);
  }

  async start(): Promise<void> {
    if (this.page) await startLive(this.page, 1);
  }

  stop(): Promise<void> {
    return this.container.handle(liveStopProvider).stop();
  }

  leave(): void {
    if (this.page) leaveRoomPage(this.page);
  }

  /** The system closes camera and line; what the phone keeps is there when it starts again. */
  kill(): Phone {
    // The container isn't taken down. Its calls through the world hang from now on, which ends the
    // old session without any tidying up.
    Object.assign(this, { isDead: true, isFilming: false, isPushing: false });
    // Only the secrets are handed on. The container, the page stack and the preferences begin
    // anew.
    const next = new Phone(this.world, this.secrets);
    next.open();
    return next;
  }

  /** The SDK has tried for a while and tries no longer. */
  pushGivesUp(): void {
    // The flag falls before the listener is called, so it finds the push already gone.
    this.isPushing = false;
    this.hearPush?.('disconnected');
  }

  /** Another device has signed in to the messaging cloud, and this one is told nothing any more. */
  goesDeaf(): void {
    // Replaces the handover listener first, so no signal gets through, and then tells the
    // connection listeners of the sign-in elsewhere.
    this.hearHandover = () => {};
    for (const hear of this.hearConnection) hear('kickedOffline');
  }

  lineIsBack(): void {
    this.container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
  }
}

type Act = (world: World, phone: Phone) => Promise<void>;

/** Each begins with a phone on its prepared page. */
const ways: Record<string, { readonly before: Act; readonly act: Act }> = {
  prepare: {
    // begin has opened the page already, so it is left again and the opening itself becomes the
    // act.
    before: async (_, phone) => {
      phone.leave();
      await pass(2000);
    },
    act: async (_, phone) => phone.open(),
  },
  start: { before: async () => {}, act: (_, phone) => phone.start() },
  'take-over': {
    before: async (world) => {
      // A second phone of the same anchor goes on air first. The check at the end makes sure that
      // there is a broadcast to take over.
      const other = new Phone(world);
      other.open();
      await pass(2000);
      void other.start();
      await pass(8000);
      expect(other.isPushing).toBe(true);
    },
    act: (_, phone) => phone.start(),
  },
  stop: {
    before: async (_, phone) => {
      void phone.start();
      await pass(8000);
      expect(phone.isPushing).toBe(true);
    },
    act: (_, phone) => phone.stop(),
  },
};

const disturbances: Record<string, (world: World, phone: Phone) => void> = {
  // Not awaited: it runs beside the act it disturbs, as a tap in the middle of it would.
  stopped: (_, phone) => void phone.stop(),
  'page closed': (_, phone) => phone.leave(),
  killed: (_, phone) => void phone.kill(),
  'cut off': (world) => {
    // Stays so until the test puts the line back.
    world.isOnline = false;
  },
};

/**
 * A new world for each run, so that no broadcast of an earlier one is left at the service. Two
 * seconds let the page finish preparing before the way's own setup.
 */
async function begin(way: string) {
  const world = new World();
  const phone = new Phone(world);
  phone.open();
  await pass(2000);
  await ways[way]?.before(world, phone);
  return { world, phone };
}

const SETTLED_MS = 12_000;
/** So long a phone sends on for another one that doesn't take over after all. */
const GIVEN_UP_MS = 40_000;

/** What must hold once all has come to rest. */
function expectOrder({ service, phones }: World, why: string): void {
  // Two open broadcasts at once would mean that a start had overlooked a running one.
  expect(service.all.filter(({ isOpen }) => isOpen).length, why).toBeLessThan(2);
  // Dead phones are passed over: their session can't react any more, and kill has cleared their
  // flags.
  for (const phone of phones.filter(({ isDead }) => !isDead)) {
    // Sending needs both an open broadcast and a stage on air. Either alone would mean pictures
    // that nobody is to get.
    if (!service.open || !isOnAir(phone.stage)) expect(phone.isPushing, `${why}: ${phone.stage}`).toBe(false);
    if (!phone.page) expect(phone.isFilming, `${why}: left`).toBe(false);
  }
}

/**
 * Runs one way with one disturbance at one numbered call, then checks the order three more times:
 * after a new start, after ending that, and after all have left. So a disturbance that leaves no
 * visible trace at first still fails when it spoils what comes next.
 */
async function breakOff(way: string, disturbance: string, at: number): Promise<void> {
  const why = `${way}, ${disturbance} at call ${at}`;
  const { world, phone } = await begin(way);
  world.watch(at, () => disturbances[disturbance]?.(world, phone));
  // Not awaited, since after a kill the promise may stay open for good.
  void ways[way]?.act(world, phone);
  await pass(SETTLED_MS);
  // Takes the disturbance back. If the run made fewer calls this time, it would otherwise strike
  // later, in the middle of the recovery.
  world.watch();
  world.isOnline = true;
  // Tells the phones that the line is there again, whichever disturbance it was.
  for (const one of world.phones) if (!one.isDead) one.lineIsBack();
  await pass(GIVEN_UP_MS);
  expectOrder(world, why);
  // What nobody has seen yet isn't left behind for viewers to wait at. At the first call there is nothing to stop yet.
  if (way === 'start' && disturbance === 'stopped' && at > 1) expect(world.service.open, why).toBe(null);

  // The takeover may have come about before it was taken back.
  if (way === 'take-over' && disturbance === 'stopped' && world.service.open?.holds[1]?.status === 'ACTIVE')
    expect(phone.isPushing, why).toBe(true);
  // Also when it was only the answer that got lost.
  if (way === 'stop' && disturbance === 'cut off')
    expect(phone.container.read(liveStopProvider).summary, why).toMatchObject({ viewerCount: 0 });

  // After a kill the anchor goes on with the newest phone, the one that kill has opened.
  const now = phone.isDead ? (world.phones.at(-1) as Phone) : phone;
  // From the end of a broadcast the way to the next one leads over a freshly opened page.
  if (!now.page || ['anchorSummary', 'anchorStopping'].includes(now.stage)) {
    now.leave();
    now.open();
    await pass(2000);
  }
  // Some runs have recovered by themselves and are on air already; a second start would only get
  // in their way.
  if (!isOnAir(now.stage)) void now.start();
  await pass(SETTLED_MS);
  expect([now.stage, now.isPushing, world.service.open !== null], why).toEqual([
    'anchorStreaming',
    true,
    true,
  ]);
  expectOrder(world, `${why}, started again`);

  void now.stop();
  await pass(SETTLED_MS);
  expect([now.stage, world.service.open], `${why}, ended`).toEqual(['anchorSummary', null]);
  for (const one of world.phones) if (!one.isDead) one.leave();
  await pass(SETTLED_MS);
  expectOrder(world, `${why}, left`);
}

// Four ways and four disturbances make sixteen tests.
for (const way of Object.keys(ways)) {
  for (const disturbance of Object.keys(disturbances)) {
    it(`${way}: ${disturbance} at every step`, async () => {
      // A first run without a disturbance counts the calls. If it makes 9, nine more runs follow,
      // each with a new world and broken off at one of the calls from 1 to 9.
      const { world, phone } = await begin(way);
      world.watch();
      void ways[way]?.act(world, phone);
      await pass(SETTLED_MS);
      // Counts whatever has been asked in the whole twelve seconds, also what the session asks by
      // itself once the act is over.
      const steps = world.count;
      // Without this, a way that asked nothing would pass with an empty loop.
      expect(steps).toBeGreaterThan(1);
      for (let at = 1; at <= steps; at++) await breakOff(way, disturbance, at);
    });
  }
}

const turnings: Record<string, (phone: Phone) => void> = {
  'leaves the page': (phone) => {
    // Both in the same moment, so the new page opens while the old one is still being left.
    phone.leave();
    phone.open();
  },
  'chooses the encoder': ({ container }) => {
    const encoder = container.handle(liveObsPrepublishControllerProvider);
    // Writes the mode straight into the state, there and back without a pause, so the controller's
    // own select doesn't run.
    for (const mode of ['obs', 'mobile'] as const)
      Object.assign(encoder, { state: { ...encoder.state, mode } });
  },
};

it.each(Object.keys(turnings))(
  'shows the camera to who %s at any step of its opening and comes straight back',
  async (turning) => {
    const { world, phone } = await begin('prepare');
    // Three things have to agree: the engine films, the session has a preview, and the camera
    // counts as open.
    const isSeen = () => [
      phone.isFilming,
      phone.container.read(liveEngineSessionProvider).preview !== null,
      phone.container.read(anchorCameraProvider),
    ];
    world.watch();
    phone.open();
    await pass(2000);
    const steps = world.count;
    // One phone goes through all the steps here, so something left over from an earlier opening
    // would show as well.
    for (let at = 1; at <= steps; at++) {
      phone.leave();
      await pass(2000);
      world.watch(at, () => turnings[turning]?.(phone));
      phone.open();
      await pass(4000);
      expect(isSeen(), `back at call ${at}`).toEqual([true, true, true]);
    }
    phone.leave();
    await pass(2000);
  },
);

it.each([
  [30, 'stays on the page'],
  [1000, 'stays on the page'],
  [1000, 'leaves it for a while'],
])(
  'goes on with its own start when only answers were lost, for %i ms, and asks about no other device: who %s',
  async (ms, meanwhile) => {
    // The phones say yes to every dialog, so a question about taking over wouldn't show in the
    // final stage. Only this spy can tell that it was asked.
    const questions = vi.spyOn(MvDialog, 'show');
    const { world, phone } = await begin('start');
    world.watch();
    void phone.start();
    await pass(SETTLED_MS);
    const steps = world.count;
    phone.leave();
    await pass(2000);
    for (let at = 1; at <= steps; at++) {
      const { world, phone } = await begin('start');
      // The service does the call and its answer is lost. With 30 ms a call begun right after the
      // failure gets through: the line goes at 0, the answer fails at 20, the line is back at 30
      // and the next call needs it at 40. With 1000 ms quick repeats fail as well.
      world.watch(at, () => {
        world.isOnline = false;
        void sleep(ms).then(() => {
          world.isOnline = true;
        });
      });
      void phone.start();
      await pass(SETTLED_MS);
      phone.lineIsBack();
      // A start that has recovered is left alone. Otherwise the anchor tries again, at once or
      // after having left the page for a while.
      if (!isOnAir(phone.stage)) {
        if (meanwhile.startsWith('leaves')) {
          phone.leave();
          await pass(2000);
          phone.open();
          await pass(2000);
        }
        void phone.start();
      }
      await pass(SETTLED_MS);
      expect([phone.stage, phone.isPushing], `lost at call ${at}`).toEqual(['anchorStreaming', true]);
      phone.leave();
      await pass(2000);
    }
    // The title is the second argument of MvDialog.show. Being asked to take over one's own start
    // is what must not happen.
    expect(questions.mock.calls.map(([, question]) => question)).not.toContain('Take Over Current Live');
  },
);

it('breaks off at once when the anchor changes their mind in the countdown', async () => {
  const questions = vi.spyOn(MvDialog, 'show');
  const { world, phone } = await begin('start');
  void phone.start();
  // Moves the clock by 100 ms at each look until the countdown has its end time, so the test
  // doesn't depend on how long the calls before it take.
  await expect
    .poll(() => pass(100).then(() => phone.container.read(liveStartProvider).countdownEndsAt))
    .toBeTruthy();
  if (phone.page) void confirmEndLive(phone.page);
  await pass(SETTLED_MS);
  // Back to preparing, not to the summary: the broadcast has never been on air.
  expect([phone.stage, phone.isPushing, world.service.open]).toEqual(['anchorPreparing', false, null]);
  expect(questions).not.toHaveBeenCalled();
  phone.leave();
  await pass(2000);
});

it('sends nothing when the broadcast is over, or another phone’s, before the countdown is', async () => {
  // Two reasons to give up: the broadcast has been closed at the service, or another phone has
  // taken it over.
  for (const isTakenOver of [false, true]) {
    const { world, phone } = await begin('start');
    const other = new Phone(world);
    other.open();
    void phone.start();
    // Long enough for the start to be under way, short enough to lie before the end of the
    // countdown.
    await pass(1500);
    if (isTakenOver) void other.start();
    else if (world.service.open) world.service.open.isOpen = false;
    // Makes the phone look at once how its broadcast stands, rather than when it would next ask by
    // itself.
    phone.container.handle(ownBroadcastNewsSignal).post();
    await pass(SETTLED_MS);
    // This phone sends in neither case. When taken over, the other phone sends and the broadcast
    // is open; otherwise there is none.
    expect([phone.isPushing, other.isPushing, isOnAir(phone.stage), world.service.open !== null]).toEqual([
      false,
      isTakenOver,
      false,
      isTakenOver,
    ]);
    for (const one of world.phones) one.leave();
    await pass(2000);
  }
});

it('films nobody who has gone on to another page while the start was still being looked into', async () => {
  const { world, phone } = await begin('start');
  // The settings page covers the live page during the very first call of the start, before
  // anything has been opened.
  world.watch(1, () => void phone.stack.push(LiveRoomSupervisorSettingsRoute.at()));
  void phone.start();
  await pass(SETTLED_MS);
  // The page is still on the stack, only covered, and that has to be enough to give up the start.
  expect([phone.page?.isCovered, phone.isPushing, world.service.open]).toEqual([true, false, null]);
  phone.leave();
  await pass(2000);
});

it('asks an anchor on air once whether to end, though a link comes while they think', async () => {
  const questions = vi.spyOn(MvDialog, 'show');
  const { phone } = await begin('start');
  void phone.start();
  await pass(SETTLED_MS);
  // Both calls are made without a pause, so the second comes before the automatic yes, which waits
  // for a microtask, can close the first question.
  for (const _ of ['their tap', 'the link']) if (phone.page) void confirmEndLive(phone.page);
  await pass(100);
  expect(questions).toHaveBeenCalledTimes(1);
  phone.leave();
  await pass(2000);
});

it('leaves the camera off when the encoder’s broadcast has ended elsewhere meanwhile', async () => {
  const { world, phone } = await begin('start');
  const { container } = phone;
  // Reading the broadcast again takes 100 ms, and meanwhile the choice falls back to the phone's
  // own camera. A start that looked at the mode only afterwards would begin filming with a phone
  // that was meant for the encoder.
  vi.spyOn(container.handle(ownBroadcastProvider), 'readAgain').mockImplementation(async () => {
    await sleep(100);
    container.handle(liveObsPrepublishControllerProvider).select('mobile');
    return true;
  });
  // Sets the mode directly, without whatever select would do besides.
  Object.assign(container.handle(liveObsPrepublishControllerProvider), {
    state: { ...container.read(liveObsPrepublishControllerProvider), mode: 'obs' },
  });
  void phone.start();
  await pass(SETTLED_MS);
  expect([phone.isPushing, world.service.open]).toEqual([false, null]);
  phone.leave();
  await pass(2000);
});

it('stays with the running broadcast, whatever room is to be opened', async () => {
  const { phone } = await begin('stop');
  void phone.stack.push('/live/room/9');
  await pass(2000);
  // The page of the running broadcast must still be on top: not covered by the other room, and
  // sending on.
  expect([phone.stage, phone.isPushing, phone.page?.isCovered]).toEqual(['anchorStreaming', true, false]);
  phone.leave();
  await pass(2000);
});

it('leaves the broadcast to another phone though it is told nothing', async () => {
  const { world, phone } = await begin('stop');
  // No handover signal will reach this phone, so it has to find out in another way that it has
  // lost the broadcast.
  phone.goesDeaf();
  await pass(5000);
  const other = new Phone(world);
  other.open();
  await pass(2000);
  void other.start();
  await pass(SETTLED_MS);
  // One phone streams and the other counts as preempted, although both belong to the same anchor.
  expect([other.stage, phone.stage, phone.isPushing]).toEqual(['anchorStreaming', 'anchorPreempted', false]);
  for (const one of world.phones) one.leave();
  await pass(2000);
});

it('sends again when the push has given up, also after a while in which the service doesn’t answer', async () => {
  const { phone } = await begin('stop');
  phone.pushGivesUp();
  await pass(SETTLED_MS);
  // A lost push alone is made good without a tap by the anchor.
  expect([phone.stage, phone.isPushing]).toEqual(['anchorStreaming', true]);
  // Either nobody says how things stand, or only the wish to go on fails.
  for (const call of ['getAnchorCurrent', 'continueLive'] as const) {
    // Fails only the one call and leaves the rest of the service working, so both halves of the
    // recovery are tried apart.
    const repository = phone.container.handle(liveRecordRuntimeRepositoryV2Provider);
    const refusal = vi.spyOn(repository, call).mockRejectedValue(new NetworkException('no answer'));
    phone.pushGivesUp();
    await pass(SETTLED_MS);
    // Waiting, not over: a service that doesn't answer is no reason to give the broadcast up.
    expect([phone.stage, phone.isPushing], call).toEqual(['anchorRecovering', false]);
    // With the real call back in place, the phone has to try again by itself; nobody tells it that
    // anything has changed.
    refusal.mockRestore();
    await pass(SETTLED_MS);
    expect([phone.stage, phone.isPushing], call).toEqual(['anchorStreaming', true]);
  }
  phone.leave();
  await pass(2000);
});

it('comes on air by itself when the first pushes are refused', async () => {
  const { phone } = await begin('start');
  // The first four pushes fail and the fifth is taken, so the phone has to try more than once by
  // itself.
  phone.refusedPushes = 4;
  void phone.start();
  await pass(8000);
  // The broadcast exists at the service, so the stage is a recovery and not a return to preparing.
  expect([phone.stage, phone.isPushing]).toEqual(['anchorRecovering', false]);
  await pass(2 * SETTLED_MS);
  expect([phone.stage, phone.isPushing]).toEqual(['anchorStreaming', true]);
  phone.leave();
  await pass(2000);
});

/** This anchor may lock the room. Answers how the service takes a password. */
function withLock({ container }: Phone) {
  const locks = container.handle(liveRoomEncryptRepositoryProvider);
  const auth = vi.spyOn(container.handle(liveRepositoryProvider), 'checkAuthStatus');
  // The phone's own repository answers 0 here; with 1 and the permission below the lock is on
  // offer.
  auth.mockResolvedValue({ authStatus: 1 } as never);
  vi.spyOn(locks, 'getPermission').mockResolvedValue({ hasEncryptPermission: true } as never);
  vi.spyOn(locks, 'getStatus').mockResolvedValue({ encryptEnabled: false } as never);
  return vi.spyOn(locks, 'config').mockResolvedValue(undefined as never);
}

it('never comes on air without the password that the anchor has set', async () => {
  const phone = new Phone(new World());
  const lost = Object.assign(new NetworkException('no line'), { isTold: true });
  // The service refuses the password at first, until the test changes the answer.
  const config = withLock(phone).mockRejectedValue(lost);
  phone.open();
  await pass(2000);
  const preparation = phone.container.handle(livePreparationProvider);
  void preparation.changeLock({ ...unlocked, enabled: true, password: '2468' });
  // Follows at once, while the lock is still being set, so the start has to wait for how that
  // ends.
  void phone.start();
  await pass(SETTLED_MS);
  // Better no broadcast than an open one that the anchor believes to be locked.
  expect([phone.isPushing, preparation.state.isLocked]).toEqual([false, false]);
  config.mockResolvedValue(undefined as never);
  // changeLock isn't called again: the phone still has the password that was set and sends it with
  // the second start.
  void phone.start();
  await pass(SETTLED_MS);
  expect([phone.isPushing, preparation.state.isLocked]).toEqual([true, true]);
  phone.leave();
  await pass(2000);
});

it('takes back a password that was set for nothing, unless another phone is live behind it', async () => {
  for (const isLive of [false, true]) {
    const world = new World();
    // Both phones share one world, so a broadcast of the other is visible to this one.
    const [phone, other] = [new Phone(world), new Phone(world)];
    const config = withLock(phone);
    for (const one of world.phones) one.open();
    await pass(2000);
    const preparation = phone.container.handle(livePreparationProvider);
    void preparation.changeLock({ ...unlocked, enabled: true, password: '2468' });
    if (isLive) void other.start();
    await pass(SETTLED_MS);
    phone.leave();
    await pass(2000);
    // The last thing sent about the lock counts. With nobody live it is switched off again; with
    // the other phone on air it stays on, or the running room would lose its password.
    expect(config.mock.lastCall?.[0].encryptEnabled).toBe(isLive);
    other.leave();
    await pass(2000);
  }
});

it('ends a start that was stopped without a line as soon as there is one, and shows no figures of it', async () => {
  const { world, phone } = await begin('start');
  void phone.start();
  // The start has come so far that the service has opened the broadcast, but it isn't on air yet.
  await pass(1500);
  world.isOnline = false;
  void phone.stop();
  await pass(1000);
  // The stop couldn't reach the service, so its broadcast is still open and has to be ended later.
  expect(world.service.open).not.toBe(null);
  world.isOnline = true;
  phone.lineIsBack();
  await pass(2000);
  // Nobody has seen this broadcast, so the phone returns to preparing and not to a summary.
  expect([phone.stage, world.service.open]).toEqual(['anchorPreparing', null]);
  phone.leave();
  await pass(2000);
});

it('ends a broadcast by itself when the service answers again, and says once that it couldn’t be reached', async () => {
  const { world, phone } = await begin('stop');
  world.isOnline = false;
  void phone.stop();
  await pass(2 * SETTLED_MS);
  // The stage waits for the service. A summary now would claim an end that nobody has confirmed.
  expect(phone.stage).toBe('anchorStopping');
  world.isOnline = true;
  // lineIsBack isn't called here, so the end has to come from the phone's own repeated tries.
  await pass(SETTLED_MS);
  expect([phone.stage, world.service.open]).toEqual(['anchorSummary', null]);
  const told = phone.container.read(globalErrorProvider).filter(({ message }) => message.includes('ending'));
  // Many tries have failed in those 24 seconds, but the anchor hears of it once.
  expect(told).toHaveLength(1);
  phone.leave();
  await pass(2000);
});

it('says that a broadcast couldn’t be ended, also to who has left the page before anybody knew', async () => {
  const { world, phone } = await begin('stop');
  world.isOnline = false;
  void phone.stop();
  // Leaves in the same moment, before the failure can be known, so the message can't depend on the
  // page. It is looked for among the global errors.
  phone.leave();
  await pass(2000);
  const told = phone.container.read(globalErrorProvider).map(({ message }) => message);
  expect(told).toContainEqual(expect.stringContaining('ending'));
});

it('goes on ending a broadcast that the service refuses to end, and says so when another phone has it', async () => {
  const { world, phone } = await begin('stop');
  const refusal = vi.spyOn(phone.container.handle(liveRecordRuntimeRepositoryV2Provider), 'stop');
  // The service answers, but with a refusal, unlike the lost answers before. The phone must not
  // take that for an end.
  refusal.mockRejectedValue(new ApiException('out of order', '500'));
  void phone.stop();
  await pass(SETTLED_MS);
  expect([phone.stage, world.service.open !== null]).toEqual(['anchorStopping', true]);
  refusal.mockRestore();
  // No second tap on stop: the end is tried again by itself.
  await pass(SETTLED_MS);
  expect([phone.stage, world.service.open]).toEqual(['anchorSummary', null]);
  phone.leave();
  await pass(2000);

  const next = await begin('stop');
  // No phone holds the broadcast any more although it is still open, so this one has no right to
  // end it.
  for (const hold of next.world.service.open?.holds ?? []) hold.status = 'NONE';
  void next.phone.stop();
  await pass(2000);
  // Stopping what isn't its own leads to the preempted stage and not to a summary.
  expect(next.phone.stage).toBe('anchorPreempted');
  next.phone.leave();
  await pass(2000);
});

it('opens the camera, and ends a broadcast in the end, though the phone can’t read its secrets for a while', async () => {
  const phone = new Phone(new World());
  const { secrets } = phone;
  // Fails as a store does that can't be opened for the moment; the secrets in it are left as they
  // are.
  const broken = async () => {
    throw new Error('The secure store is locked');
  };
  const read = vi.spyOn(secrets, 'read').mockImplementation(broken);
  phone.open();
  await pass(2000);
  // The camera needs no secret, so the preview opens all the same.
  expect(phone.isFilming).toBe(true);
  read.mockRestore();
  void phone.start();
  await pass(8000);
  // The store fails again in the middle of the broadcast, so that the stop is what meets the
  // error.
  vi.spyOn(secrets, 'read').mockImplementation(broken);
  void phone.stop();
  await pass(2000);
  // Held up, not given up: the phone goes on trying until the secrets can be read.
  expect(phone.stage).toBe('anchorStopping');
  vi.mocked(secrets.read).mockRestore();
  await pass(SETTLED_MS);
  expect(phone.stage).toBe('anchorSummary');
  phone.leave();
  await pass(2000);
});

it('comes to the page of the end with its figures, also when the end was read before anybody said why', async () => {
  const { world, phone } = await begin('stop');
  // Ends the broadcast at the service behind the phone's back, and the post below makes the phone
  // read that.
  if (world.service.open) world.service.open.isOpen = false;
  phone.container.handle(ownBroadcastNewsSignal).post();
  // With the end known but no reason for it, the phone first falls back to preparing.
  await expect.poll(() => pass(500).then(() => phone.stage)).toBe('anchorPreparing');
  // Now comes the word that the end was forced. The phone must still find the figures of a
  // broadcast it has already let go of.
  void phone.container.handle(liveStopProvider).stop({ isForced: true });
  await pass(2000);
  expect([phone.stage, phone.isPushing]).toEqual(['anchorSummary', false]);
  expect(phone.container.handle(liveStopProvider).state.summary).toMatchObject({ viewerCount: 0 });
  phone.leave();
  await pass(2000);
});

it('learns that an encoder’s broadcast is over which another phone has led, or has taken over', async () => {
  const phone = new Phone(new World());
  phone.open();
  await pass(2000);
  const room = phone.container.handle(roomProvider);
  for (const before of ['prepared', 'preempted'] as const) {
    // The record exists only on this phone; the made-up service has no open broadcast, so reading
    // it again has to reveal the end.
    room.takeRecord({ ...liveRecord, sourceMode: 'OBS' });
    room.change(before);
    // Nothing is posted here, so within six seconds the phone has to ask of its own accord.
    await pass(6000);
    // The record must be gone as well as the stage, or the next start would find a broadcast that
    // isn't there.
    expect([room.state.record, phone.stage], before).toEqual([null, 'anchorPreparing']);
  }
  phone.leave();
  await pass(2000);
});

it('says of an encoder’s pictures nothing when it is this phone that has lost its line', async () => {
  const phone = new Phone(new World());
  phone.open();
  await pass(2000);
  const room = phone.container.handle(roomProvider);
  const network = phone.container.handle(networkReachabilityFeedbackProvider);
  // The same loss of line twice. An encoder sends over a line of its own, so its broadcast stays
  // on air, while a phone that sends for itself has to recover.
  for (const [sourceMode, stage] of [
    ['OBS', 'anchorStreaming'],
    ['MOBILE_SDK', 'anchorRecovering'],
  ] as const) {
    room.takeRecord({ ...liveRecord, sourceMode }, true);
    room.change('room entered');
    // Puts the incident straight into the state, and the stage is checked below without any time
    // passing.
    Object.assign(network, {
      state: { sequence: 1, incidentId: 1, connectionKinds: [], result: sourceMode },
    });
    expect(phone.stage, sourceMode).toBe(stage);
  }
  phone.leave();
  await pass(2000);
});

/**
 * The key under which this anchor's settings are stored on the phone.
 */
const CONFIG = `live_anchor_room_config_v2_${ANCHOR}`;

it('keeps the anchor’s settings without a line and over a closed camera, and begins when the effects fail', async () => {
  const world = new World();
  const phone = new Phone(world);
  const storage = phone.container.handle(storageServiceProvider);
  // This phone's engine knows no effects.
  const kept = { cameraMirror: { frontEnabled: false, backEnabled: true }, beauty: { enabled: true } };
  await storage.setString(CONFIG, JSON.stringify({ version: 2, ...kept }));
  // Offline before the page opens, so the settings can only come from the phone's own storage.
  world.isOnline = false;
  phone.open();
  await pass(2000);
  const { container } = phone;
  void container.handle(liveAnchorVideoQualityProvider).selectMode('hd');
  await pass(1000);
  // The clock stands still unless it is moved, so the release and the passing of time are awaited
  // together. Awaiting the release alone could wait for ever.
  await Promise.all([container.handle(liveEngineSessionProvider).releaseAnchorSessionLocally(), pass(1000)]);
  await Promise.all([container.handle(anchorCameraProvider).open(), pass(1000)]);
  // The mirrors from the storage and the profile just chosen have to survive the closing and
  // opening of the camera.
  expect(container.read(liveEngineSessionProvider)).toMatchObject({
    frontMirror: false,
    backMirror: true,
    profile: 'hd',
  });
  await container.handle(anchorRoomConfigProvider).persist();
  // Saving must not drop the effects that this engine couldn't apply: beauty is still there with
  // the mirrors.
  expect(JSON.parse(storage.getString(CONFIG) ?? '')).toMatchObject(kept);

  world.isOnline = true;
  void phone.start();
  await pass(SETTLED_MS);
  expect(phone.isPushing).toBe(true);
  phone.leave();
  await pass(2000);
});

it('keeps what the anchor has set while the service was still telling how it had been', async () => {
  const phone = new Phone(new World());
  const config = JSON.stringify({ version: 2, cameraMirror: { frontEnabled: true, backEnabled: true } });
  vi.spyOn(phone.container.handle(liveRepositoryProvider), 'getCurrentLiveRoomInfo').mockImplementation(
    async () => {
      // Answers two seconds late, which leaves time to change something before it comes.
      await sleep(2000);
      return LiveRoomInfo.fromJson({ roomId: ANCHOR, userId: ANCHOR, config });
    },
  );
  const mirrors = () => {
    const { frontMirror, backMirror } = phone.container.read(liveEngineSessionProvider);
    return [frontMirror, backMirror];
  };
  phone.open();
  await pass(4000);
  // In the first opening nothing is touched, so both mirrors are taken over from the service.
  expect(mirrors()).toEqual([true, true]);
  phone.leave();
  await pass(2000);
  phone.open();
  await pass(1000);
  // One second into the second opening, while the answer is due after two.
  void phone.container.handle(anchorRoomConfigProvider).toggleMirror();
  await pass(3000);
  // The old value true has arrived by now and must not overwrite the mirror that the anchor has
  // just switched off.
  expect(mirrors()[0]).toBe(false);
  phone.leave();
  await pass(2000);
});
