/** A viewer who does everything in every order, in a real session over a service that answers late, badly or never. */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { clock } from '@/core/async/clock';
import { EventStream } from '@/core/async/event-stream';
import { FakeClock } from '@/core/async/fake-clock';
import { sleep } from '@/core/async/sleep';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { Log } from '@/core/log/log';
import type { ImLoginDto } from '@/core/network/api/im/im-login-dto';
import {
  type LiveRuntimeSnapshotV2,
  liveRecordRuntimeV2ApiProvider,
} from '@/core/network/api/live/live-record-runtime-v2-api';
import { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { Container, override } from '@/core/state/container';
import { Controller, provideController } from '@/core/state/provider';
import { pageRoute } from '@/router/page-route';
import { PageStack } from '@/router/page-stack';
import { typedRoute } from '@/router/typed-route';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import type { LiveService } from '@/shared/media/live/live-service';
import { liveServiceProvider } from '@/shared/media/live/live-service';
import type { AudiencePullLifecycleCallback } from '@/shared/media/live/live-service-player';
import { surfacesProvider } from '@/shared/media/surfaces/surfaces';
import { currentUserIdProvider } from '@/shared/providers/current-user-id';
import { LiveRoomRoute } from '@/shared/routes/live-routes';
import { imRepositoryProvider } from '../room/data/im-repository';
import { liveRepositoryProvider } from '../room/data/live-repository';
import { liveRoomRecordPermissionRepositoryProvider } from '../room/data/live-room-record-permission-repository';
import { kickedExitSignal } from '../room/signals/kicked-exit';
import { liveRecord, testUserProvider } from '../room/state/open-test-room';
import { roomProvider } from '../room/state/room';
import { currentVisitProvider } from '../room/visit/current-visit';
import { viewerEntryProvider } from './entry/viewer-entry';
import { leaveRoomPage } from './leave-room';
import { holdVisit, showRoom } from './show-room';

let time: ReturnType<typeof FakeClock.install>;
beforeEach(() => {
  time = FakeClock.install();
  for (const level of ['d', 'i', 'w', 'e'] as const) vi.spyOn(Log, level).mockImplementation(() => {});
});
afterEach(() => {
  time.restore();
  vi.restoreAllMocks();
});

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
    state = (state * 1103515245 + 12345) % 2 ** 31;
    return Math.floor((state / 2 ** 31) * below);
  };
}

const rooms = ['1', '2', '3', '4'] as const;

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

  const seen = { channels: new Set<string>(), audience: new Set<string>(), playing: '', isOnline: true };
  const answer = async <T>(value: () => T): Promise<T> => {
    const chance = random(100);
    if (chance < 3) await new Promise(() => {});
    await sleep(chance < 60 ? 20 : random(4000));
    if (!seen.isOnline || chance > 95) throw new Error('no line');
    return value();
  };

  let hearPlayer: AudiencePullLifecycleCallback | null = null;
  const play = async (url: string) => {
    seen.playing = url;
    await sleep(random(300));
    if (seen.playing !== url || !seen.isOnline) return { success: false, message: null };
    clock.after(100, () => seen.playing === url && hearPlayer?.('playing', null));
    return { success: true, message: null };
  };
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
      seen.channels.add(id);
      return answer(() => true);
    },
    leaveLiveTransportChannel: async (id: string) => void seen.channels.delete(id),
  };
  const container: Container = new Container({
    account: testUserProvider,
    visit: currentVisitProvider,
    onError: (error) => {
      throw error;
    },
    overrides: [
      override(currentUserIdProvider, (ref) => ref.watch(testUserProvider)),
      override(inForegroundProvider, (ref) => ref.watch(foregroundProvider)),
      override(liveServiceProvider, () => player as LiveService),
      override(imServiceProvider, () => im as never),
      override(
        imSessionCoordinatorProvider,
        () => ({ ensureLiveSession: () => answer(() => true), currentUid: 'u_ben' }) as never,
      ),
      override(liveRecordRuntimeV2ApiProvider, () => {
        const getRoomSnapshot = ({ roomId }: { roomId: string }) => answer(() => records.get(roomId) ?? null);
        return { getRoomSnapshot } as never;
      }),
      override(
        liveRepositoryProvider,
        () =>
          ({
            getRoomInfo: ({ roomId }: { roomId: string }) =>
              answer(() => LiveRoomNewInfoVO.fromJson({ roomId })),
            getRoomOnlineUsers: () => answer(() => []),
            leaveAudienceRoom: async ({ roomId }: { roomId: string }) => {
              await sleep(random(2000));
              seen.audience.delete(roomId);
            },
          }) as never,
      ),
      override(
        imRepositoryProvider,
        () =>
          ({
            registerOrLoginToIm: ({ roomId }: { roomId: string }) => {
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

  const page = (pattern: string, options = {}) =>
    pageRoute(typedRoute(pattern), async () => () => null, options);
  const room = pageRoute(LiveRoomRoute, async () => () => null, { onlyOne: 'live room' });
  const stack = new PageStack({
    container,
    start: '/',
    routes: [page('/', { tab: 0 }), page('/other'), room],
  });
  return { container, stack, records, begin, seen };
}

it.each([1, 2, 3, 4, 5, 6])('is in one room at most, and leaves nothing behind (%i)', async (seed) => {
  const random = dice(seed);
  const { container, stack, records, begin, seen } = openPhone(random);
  const pick = <T>(list: readonly T[]): T => list[random(list.length)] as T;
  const visitNow = () => container.read(currentVisitProvider);
  const roomPage = () =>
    stack.view.entries.findLast(({ location }) => location?.path.startsWith('/live/room/'));
  let closeWindow: (() => void) | null = null;
  const endWindow = () => {
    closeWindow?.();
    closeWindow = null;
  };
  const open = (roomId: string) => {
    void stack.push(LiveRoomRoute.to({ roomId }));
    const top = stack.view.top;
    if (top) showRoom(top.screen, roomId);
    endWindow();
  };

  const events: Record<string, () => void> = {
    enter: () => open(pick(rooms)),
    'enter another': () => open(pick(rooms)),
    back: () => void stack.back(),
    'leave the room': () => {
      const screen = roomPage()?.screen;
      if (screen?.isShown) leaveRoomPage(screen);
    },
    browse: () => void stack.push('/other'),
    minimise: () => {
      const [visit, screen] = [visitNow(), roomPage()?.screen];
      if (!visit || !screen?.isShown || container.read(roomProvider).stage !== 'audienceWatching') return;
      endWindow();
      closeWindow = holdVisit(container, visit);
      leaveRoomPage(screen);
    },
    'close the window': endWindow,
    'come back': () => closeWindow && open(visitNow()?.roomId ?? '1'),
    hide: () => container.handle(foregroundProvider).become(false),
    show: () => container.handle(foregroundProvider).become(true),
    'line lost': () => {
      seen.isOnline = false;
    },
    'line back': () => {
      seen.isOnline = true;
    },
    kicked: () => visitNow() && random(3) === 0 && container.handle(kickedExitSignal).post(),
    'try again': () => visitNow() && void container.handle(viewerEntryProvider).enterAgain(),
    'broadcast ends': () => void records.set(pick(rooms), null),
    'broadcast begins': () => begin(pick(rooms)),
    'host gets ready': () => begin(pick(rooms), { liveState: 'PREPARING', canWatch: false }),
    'room costs': () => begin(pick(rooms), { ticketEnabled: true, canWatch: false }),
    'room costs soon': () => begin(pick(rooms), { ticketEnabled: true, previewRemainingSeconds: 5 }),
  };

  const told: string[] = [];
  const reached = new Set<string>();
  for (let count = 0; count < 500; count++) {
    const name = pick(Object.keys(events));
    events[name]?.();
    told.push(`${name} ${visitNow()?.roomId}`);
    await time.pass(pick([0, 0, 30, 300, 3000]));

    const visit = visitNow();
    reached.add(container.read(roomProvider).stage);
    const why = told.slice(-12).join(', ');
    const shown = roomPage()?.screen.isShown === true;
    expect(shown || closeWindow !== null, why).toBe(visit !== null);
    expect(
      [...seen.channels].filter((id) => id !== `g${visit?.roomId}`),
      why,
    ).toEqual([]);
    if (seen.playing) expect(seen.playing, why).toContain(`media/${visit?.roomId}-`);
    expect(container.read(surfacesProvider).length, why).toBe(visit ? 1 : 0);
  }

  console.log([...reached].join(' '));
  endWindow();
  stack.go('/');
  await time.pass(60_000);
  expect([visitNow(), seen.playing, [...seen.channels], [...seen.audience]]).toEqual([null, '', [], []]);
  const { size } = container;
  await time.pass(60_000);
  expect([container.size, time.waiting]).toEqual([size, 0]);
});
