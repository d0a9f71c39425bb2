/** A viewer who does everything in every order, in a real session over a service that answers late, badly or never. */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { clock } from '@/core/async/clock';
import { EventStream } from '@/core/async/event-stream';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import type { ImLoginDto } from '@/core/network/api/im/im-login-dto';
import {
  type LiveRuntimeSnapshotV2,
  liveRecordRuntimeV2ApiProvider,
} from '@/core/network/api/live/live-record-runtime-v2-api';
import { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { Container, override } from '@/core/state/container';
import { Controller, provideController } from '@/core/state/provider';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { pageRoute } from '@/router/page-route';
import { PageStack } from '@/router/page-stack';
import { typedRoute } from '@/router/typed-route';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import type { AudiencePullLifecycleCallback } from '@/shared/media/live/audience-pull-lifecycle';
import type { LiveService } from '@/shared/media/live/live-service';
import { liveServiceProvider } from '@/shared/media/live/live-service';
import { surfacesProvider } from '@/shared/media/surfaces/surfaces';
import { LiveRoomRoute } from '@/shared/routes/live-routes';
import { imRepositoryProvider } from '../room/data/im-repository';
import { liveRecordRuntimeRepositoryV2Provider } from '../room/data/live-record-runtime-repository-v2';
import { liveRepositoryProvider } from '../room/data/live-repository';
import { liveRoomRecordPermissionRepositoryProvider } from '../room/data/live-room-record-permission-repository';
import type { Visit } from '../room/domain/visit';
import { kickedExitSignal } from '../room/signals/kicked-exit';
import { liveRecord, testUserProvider } from '../room/state/open-test-room';
import { recordRefreshProvider } from '../room/state/record-refresh';
import { roomProvider } from '../room/state/room';
import { currentVisitProvider } from '../room/visit/current-visit';
import { viewerEntryProvider } from './entry/viewer-entry';
import { holdVisit } from './hold-visit';
import { leaveRoom, leaveRoomPage } from './leave-room';
import { showRoom } from './show-room';
import { viewerPresentProvider } from './viewer-present';

/**
 * Delays in the session and in the service run on this clock, so minutes of waiting pass without
 * real time.
 */
const time = testClock();
beforeEach(() => {
  // Failed calls are part of each run, so the log is silenced here and restored after the test.
  for (const level of ['d', 'i', 'w', 'e'] as const) vi.spyOn(Log, level).mockImplementation(() => {});
});
afterEach(() => {
  vi.restoreAllMocks();
});

/**
 * Takes the place of the app's lifecycle: `hide` and `show` set it, and viewerPresentProvider is
 * overridden to follow it. It is kept for the app, so a hidden app stays hidden from one visit to
 * the next.
 */
class Foreground extends Controller<boolean> {
  protected override build(): boolean {
    return true;
  }
  become(isInFront: boolean): void {
    this.state = isInFront;
  }
}
const foregroundProvider = provideController('foreground', () => new Foreground(), { keep: 'app' });

/** Numbers that look like chance and are the same in every run. */
function dice(seed: number): (below: number) => number {
  let state = seed;
  return (below) => {
    // The state stays below 2^31, so the result lies between 0 and `below` - 1. With seed 1 the
    // first state is 1103527590, about 0.514 of 2^31, and `random(100)` gives 51.
    state = (state * 1103515245 + 12345) % 2 ** 31;
    return Math.floor((state / 2 ** 31) * below);
  };
}

const rooms = ['1', '2', '3', '4'] as const;
/**
 * The one room whose info asks for a password.
 */
const LOCKED = '4';

/**
 * Builds the session's container and page stack over a service and a player that live in memory.
 * `records` is what the service knows of the broadcasts, and `seen` is what the service and the
 * player have noticed of the phone. The delays come from `random`, so a seed repeats them.
 */
function openPhone(random: (below: number) => number) {
  const records = new Map<string, LiveRuntimeSnapshotV2 | null>();
  let broadcasts = 0;
  const begin = (roomId: string, given: Partial<LiveRuntimeSnapshotV2> = {}) => {
    const id = ++broadcasts;
    const playbackUrl = `http://media/${roomId}-${id}?txSecret=1`;
    const names = { liveRecordId: `r${id}`, channelId: `g${roomId}`, playbackStreamName: `s${id}` };
    records.set(roomId, { ...liveRecord, roomId, ...names, playbackUrl, ...given });
  };
  for (const roomId of rooms) begin(roomId);

  // An empty `playing` means that nothing plays.
  const seen = { channels: new Set<string>(), audience: new Set<string>(), playing: '', isOnline: true };
  // Of 100 calls about 3 never settle, 57 take 20 ms and the others up to 4 s; the last 4 numbers
  // also fail. The line is looked at after the wait, so a call under way when the line is lost
  // fails, too. `value` also runs last and gives the state at the time of the answer.
  const answer = async <T>(value: () => T): Promise<T> => {
    const chance = random(100);
    if (chance < 3) await new Promise(() => {});
    await sleep(chance < 60 ? 20 : random(4000));
    if (!seen.isOnline || chance > 95) throw new Error('no line');
    return value();
  };

  const readRecord = (roomId: string) => answer(() => records.get(roomId) ?? null);

  let hearPlayer: AudiencePullLifecycleCallback | null = null;
  const play = async (url: string) => {
    seen.playing = url;
    await sleep(random(300));
    // A stop or another address during the wait makes this start fail, so a late start can't
    // report a picture that nobody wants any more.
    if (seen.playing !== url || !seen.isOnline) return { success: false, message: null };
    // Looked at once more after 100 ms, since the picture may have been stopped or replaced since
    // the start succeeded.
    clock.after(100, () => seen.playing === url && hearPlayer?.('playing', null));
    return { success: true, message: null };
  };
  // Serves for suspending as well, so a still picture of a host who is away doesn't count as
  // playing.
  const stop = async () => {
    seen.playing = '';
    return { success: true, message: null };
  };
  const player: Partial<LiveService> = {
    startAudiencePull: play,
    restartAudiencePullFromEdge: play,
    stopAudiencePull: stop,
    suspendAudiencePullPreservingFrame: stop,
    updateAudiencePullCredential: () => true,
    setAudiencePullLifecycleCallback: (callback) => {
      // The controller hands over null when it is disposed of; after that the player's news
      // reaches nobody.
      hearPlayer = callback;
    },
    audienceVideoFrameChanges: new EventStream<boolean>(),
  };

  const nothing = () => {};
  const im = {
    addCommandListener: nothing,
    removeCommandListener: nothing,
    addConnectionStatusListener: nothing,
    removeConnectionStatusListener: nothing,
    addOnMsgInsertedListener: nothing,
    removeOnMsgInsertedListener: nothing,
    getOrSyncHistoryMessages: async () => {},
    sendLiveRoomTextWithViewerMeta: async () => {},
    joinLiveTransportChannel: async (id: string) => {
      // Counted before the answer: a join that fails or never settles may still have put the phone
      // into the channel, and it has to be left all the same.
      seen.channels.add(id);
      return answer(() => true);
    },
    leaveLiveTransportChannel: async (id: string) => void seen.channels.delete(id),
  };
  const container: Container = new Container({
    account: testUserProvider,
    visit: currentVisitProvider,
    // Thrown again, so that an error which reaches the container isn't swallowed.
    onError: (error) => {
      throw error;
    },
    overrides: [
      override(currentUserIdProvider, (ref) => ref.watch(testUserProvider)),
      override(viewerPresentProvider, (ref) => ref.watch(foregroundProvider)),
      override(liveServiceProvider, () => player as LiveService),
      override(imServiceProvider, () => im as never),
      override(
        imSessionCoordinatorProvider,
        () =>
          ({
            // There is no `hasLiveSession` here, so coming back to the app skips the reconnection
            // and only reads the record and the counts again.
            ensureLiveSession: () => answer(() => true),
            currentUid: 'u_ben',
            hasActiveUserSession: true,
          }) as never,
      ),
      override(
        liveRecordRuntimeV2ApiProvider,
        () => ({ getRoomSnapshot: ({ roomId }: { roomId: string }) => readRecord(roomId) }) as never,
      ),
      override(liveRecordRuntimeRepositoryV2Provider, () => ({ getRoomSnapshot: readRecord }) as never),
      override(preferencesStoreProvider, () => new PreferencesStore()),
      override(
        assetWalletApiProvider,
        () => ({ getBalanceDetail: async () => ({ totalBalance: 0 }) }) as never,
      ),
      override(
        liveRepositoryProvider,
        () =>
          ({
            getRoomInfo: ({ roomId }: { roomId: string }) =>
              answer(() =>
                LiveRoomNewInfoVO.fromJson({
                  roomId,
                  userPermission: { encryptRequired: roomId === LOCKED },
                }),
              ),
            getRoomOnlineUsers: () => answer(() => []),
            leaveAudienceRoom: async ({ roomId }: { roomId: string }) => {
              // A leave takes effect up to 2 s late, possibly after the viewer has gone into
              // another room or back into this one.
              await sleep(random(2000));
              seen.audience.delete(roomId);
            },
          }) as never,
      ),
      override(
        imRepositoryProvider,
        () =>
          ({
            registerOrLoginToIm: async ({ roomId }: { roomId: string }) => {
              await sleep(random(2000));
              // The service counts the viewer before it answers. When the answer fails the phone
              // gets null, yet it is in the audience and must leave it later.
              seen.audience.add(roomId);
              return answer((): Partial<ImLoginDto> => ({ runtimeSnapshot: null })).catch(() => null);
            },
            sendLevelEntryNotice: async () => true,
          }) as never,
      ),
      override(
        liveRoomRecordPermissionRepositoryProvider,
        () => ({ getStatus: () => answer(() => ({ hasRecordPermission: true })) }) as never,
      ),
    ],
  });

  // Pages load a component that draws nothing; what counts is where they stand in the stack and
  // whether they are shown.
  const page = (pattern: string, options = {}) =>
    pageRoute(typedRoute(pattern), async () => () => null, options);
  const room = pageRoute(LiveRoomRoute, async () => () => null, { onlyOne: 'live room' });
  const stack = new PageStack({
    container,
    start: '/',
    routes: [page('/', { tab: 0 }), page('/other'), room],
  });
  // Does nothing for a room without a broadcast. The record is copied, so a snapshot that was
  // handed out earlier keeps its values.
  const change = (roomId: string, given: Partial<LiveRuntimeSnapshotV2>) => {
    const record = records.get(roomId);
    if (record) records.set(roomId, { ...record, ...given });
  };
  // Looks the callback up at each call, because it changes with the visits.
  const tellPlayer: AudiencePullLifecycleCallback = (state, code) => hearPlayer?.(state, code);
  return { container, stack, records, begin, change, seen, tellPlayer };
}

/** 500 events. Answers the stages that they have led to. */
async function liveThrough(seed: number): Promise<Set<string>> {
  const random = dice(seed);
  const { container, stack, records, begin, change, seen, tellPlayer } = openPhone(random);
  // Draws from the same dice as the service's delays, so one seed settles the events and the
  // answers together.
  const pick = <T>(list: readonly T[]): T => list[random(list.length)] as T;
  const visitNow = () => container.read(currentVisitProvider);
  const stageNow = () => container.read(roomProvider).stage;
  const roomPage = () =>
    stack.view.entries.findLast(({ location }) => location?.path.startsWith('/live/room/'))?.screen;
  const isPageShown = () => roomPage()?.isShown === true;

  // A second holder of the visit beside the page, as the small window would be.
  const smallWindow: { visit: Visit | null; letGo: () => void } = { visit: null, letGo: () => {} };
  // Sets the holder back after letting go, so that ending the window twice is harmless.
  const endWindow = () => {
    smallWindow.letGo();
    Object.assign(smallWindow, { visit: null, letGo: () => {} });
  };
  const open = (roomId: string) => {
    void stack.push(LiveRoomRoute.to({ roomId }));
    const screen = roomPage();
    if (screen) showRoom(screen, roomId);
    // Comes after `showRoom`, which takes the page's own hold. The other way round, a visit that
    // only the window held would be over before the page could go on with it.
    endWindow();
  };
  const inRoom = (act: (visit: Visit) => void) => {
    const visit = visitNow();
    if (visit) act(visit);
  };
  const away = { liveState: 'PREPARING', canWatch: false } as const;
  const paused = { liveState: 'INTERRUPTED', canWatch: false } as const;
  const live = { liveState: 'LIVE', canWatch: true } as const;

  // Names are drawn with equal odds, so `enter another`, which does the same as `enter`, makes
  // going into a room twice as likely.
  const events: Record<string, () => void> = {
    enter: () => open(pick(rooms)),
    'enter another': () => open(pick(rooms)),
    back: () => void stack.back(),
    leave: () => inRoom(() => leaveRoom(container)),
    browse: () => void stack.push('/other'),
    minimise: () =>
      inRoom((visit) => {
        const screen = roomPage();
        // Only a picture that is being watched on a shown page can go into the window; at other
        // times the event does nothing.
        if (!screen?.isShown || stageNow() !== 'audienceWatching') return;
        endWindow();
        // The window takes its hold before the page is left, so the visit passes from one to the
        // other without a gap.
        Object.assign(smallWindow, { visit, letGo: holdVisit(container, visit) });
        leaveRoomPage(screen);
      }),
    'close the window': endWindow,
    'come back': () => smallWindow.visit && open(smallWindow.visit.roomId),
    hide: () => container.handle(foregroundProvider).become(false),
    show: () => container.handle(foregroundProvider).become(true),
    'line lost': () => {
      seen.isOnline = false;
      // The picture's controller takes 2105 for a weak network and gives `networkRecovering` as
      // feedback.
      tellPlayer('recovering', 2105);
    },
    'line back': () => {
      // Nothing is told to the session here; it has to find out by trying again.
      seen.isOnline = true;
    },
    'picture stops': () => tellPlayer(pick(['recovering', 'terminated']), null),
    // Posts in about one draw of three.
    kicked: () => random(3) === 0 && inRoom(() => container.handle(kickedExitSignal).post()),
    'try again': () => inRoom(() => void container.handle(viewerEntryProvider).enterAgain()),
    'give the password': () =>
      inRoom(() => {
        const screen = roomPage();
        if (screen?.isShown && stageNow() === 'audienceEncryptRequired')
          void container.handle(viewerEntryProvider).passwordGiven(screen);
      }),
    'broadcast ends': () => void records.set(pick(rooms), null),
    'broadcast begins': () => begin(pick(rooms)),
    'host not ready': () => begin(pick(rooms), away),
    'host goes': () => inRoom(({ roomId }) => change(roomId, away)),
    'host pauses': () => inRoom(({ roomId }) => change(roomId, paused)),
    'host is back': () => inRoom(({ roomId }) => change(roomId, live)),
    'room costs': () => begin(pick(rooms), { ticketEnabled: true, canWatch: false }),
    'room costs soon': () => begin(pick(rooms), { ticketEnabled: true, previewRemainingSeconds: 5 }),
    // The events above change `records` without telling the session, which learns of it at its
    // next reading. This one brings such a reading about.
    news: () => inRoom(() => void container.handle(recordRefreshProvider).refreshLiveRuntimeV2FromDirty()),
  };

  // A failed check shows the seed and the last twelve events, each with the room that the viewer
  // was in after it.
  const told: string[] = [];
  const reached = new Set<string>();
  for (let count = 0; count < 500; count++) {
    const name = pick(Object.keys(events));
    events[name]?.();
    told.push(`${name} ${visitNow()?.roomId}`);
    // Two draws in five let no time pass, so events also meet work that has only just begun; 3 s
    // lets many late answers arrive.
    await time.pass(pick([0, 0, 30, 300, 3000]));

    const visit = visitNow();
    const why = `${seed}: ${told.slice(-12).join(', ')}`;
    reached.add(stageNow());
    // Holds in both directions: a visit needs a shown page or a window that holds this very visit,
    // and without a visit neither may be there. A window whose visit was ended from elsewhere
    // doesn't count.
    expect(isPageShown() || (visit !== null && smallWindow.visit === visit), why).toBe(visit !== null);
    // Without a visit the name to leave out is `gundefined`, which no room has, so the set must be
    // empty.
    expect(
      [...seen.channels].filter((id) => id !== `g${visit?.roomId}`),
      why,
    ).toEqual([]);
    // Whoever hears the room counts as being there, though an older visit's leave may come late.
    if (container.read(roomProvider).boundChannelId) expect([...seen.audience], why).toContain(visit?.roomId);
    // While room 2 is visited, `media/2-7` passes and `media/3-7` fails.
    if (seen.playing) expect(seen.playing, why).toContain(`media/${visit?.roomId}-`);
    // The picture's controller opens one surface when it starts and closes it when it is disposed
    // of.
    expect(container.read(surfacesProvider).length, why).toBe(visit ? 1 : 0);
  }

  endWindow();
  stack.go('/');
  // Both holders are gone by now. A minute outlasts the leaves of up to 2 s and the calls of up to
  // 4 s that are still under way.
  await time.pass(60_000);
  expect([visitNow(), seen.playing, [...seen.channels], [...seen.audience]]).toEqual([null, '', [], []]);
  const { size } = container;
  await time.pass(60_000);
  // After a second quiet minute the container may not have grown and no timer may be waiting.
  // Calls that never settle hold no timer, so they don't disturb this count.
  expect([container.size, time.waiting]).toEqual([size, 0]);
  return reached;
}

it('is in one room at most, whatever happens, and leaves nothing of it behind', async () => {
  const reached = new Set<string>();
  // Eight seeds with 500 events each make 4,000 events, and the stages of all the runs are put
  // together.
  for (let seed = 1; seed <= 8; seed++) for (const stage of await liveThrough(seed)) reached.add(stage);
  // Shows that the runs got somewhere: if the events no longer led to one of these stages, the
  // checks would pass without having tested it.
  expect([...reached].toSorted()).toEqual([
    'audienceAnchorAway',
    'audienceChecking',
    'audienceClosed',
    'audienceEncryptRequired',
    'audiencePreparing',
    'audienceRecovering',
    'audienceTicketRequired',
    'audienceWatching',
  ]);
});
