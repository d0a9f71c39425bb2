/*
 * Drives a `Room` through readings, causes and passing time, then compares its stage and what is
 * derived from it. `beforeEach` opens new test rooms for each test, while one hand-moved clock
 * serves them all. The tables hand their steps to `take`, which turns each into a call on the
 * room, in order, so a row reads as a small story that ends in a stage. Later tests look at who is
 * woken, at visits that replace one another, and at rules that must hold after a long row of
 * random events.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import type { LiveRuntimeSnapshotV2 } from '@/core/network/api/live/live-record-runtime-v2-api';
import { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { liveRoomCatalogRefreshProvider } from '@/shared/shell/live-room-catalog-refresh';
import type { Cause } from '../domain/room-causes';
import { playbackUrlOf, sessionRoleOf } from '../domain/room-facts';
import { anchorSteps, audienceSteps, isInRoom } from '../domain/room-stages';
import { admissionOf, openAccess } from '../domain/viewer-access';
import type { Visit } from '../domain/visit';
import { currentVisitProvider } from '../visit/current-visit';
import { closedRoomNewsProvider } from './closed-room-news';
import { liveRecord as live, openTestRooms, roomInfo, testUserProvider } from './open-test-room';
import { type Room, roomProvider } from './room';

const clock = testClock();
let rooms: ReturnType<typeof openTestRooms>;
beforeEach(() => {
  rooms = openTestRooms();
});

/**
 * Each is spread from the one it varies: `unpaid` has used up the 10 free seconds, and `bought`
 * still carries them, so that only the entitlement sets it apart from `paid`.
 */
const paid = { ...live, ticketEnabled: true, previewRemainingSeconds: 10 };
const unpaid = { ...paid, previewRemainingSeconds: 0 };
const bought = { ...paid, ticketEntitled: true };
/**
 * `canWatch` is false in both, so the state alone tells them apart: a viewer who is inside goes on
 * watching through PAUSED, but PREPARING leads to the stage for an absent host.
 */
const away = { ...live, liveState: 'PREPARING', canWatch: false } as const;
const paused = { ...live, liveState: 'PAUSED', canWatch: false } as const;

/** A reading of the broadcast, milliseconds that pass, or a cause that brings nothing worth naming. */
type Step = LiveRuntimeSnapshotV2 | null | number | Cause;

/**
 * Sorts the steps by their runtime type. Null is no string and no number, so it reaches
 * `takeRecord` as the answer that no broadcast is open. Each step is finished before the next
 * begins, which is what makes the order in a table meaningful.
 */
async function take(room: Room, ...steps: readonly Step[]): Promise<void> {
  for (const step of steps) {
    if (typeof step === 'number') await clock.pass(step);
    else if (step === 'picture lost') room.change(step, { feedback: 'none' });
    else if (typeof step === 'string') room.change(step as 'admitted');
    else room.takeRecord(step);
  }
}

describe('a viewer', () => {
  it.each([
    [false, 'audienceTicketRequired'],
    [true, 'audienceWatching'],
  ])(
    'of a free room that begins to cost something has a monthly pass (%s): %s',
    (monthlyTicketUser, stage) => {
      const room = rooms.inside();
      const viewerAccess = { hasTicketPermission: true, monthlyTicketUser };
      room.takeInfo(LiveRoomNewInfoVO.fromJson({ roomId: '7', viewerAccess }));
      // The reading offers no free seconds, so the pass alone decides: without it the viewer
      // stands at the gate, with it they stay inside.
      room.takeRecord({ ...unpaid, canWatch: monthlyTicketUser });
      expect(room.state.stage).toBe(stage);
    },
  );

  // The columns are the name, the broadcast found on entry, the steps, and the stage without its
  // `audience` prefix. In the rows on free seconds, `paid` grants 10: after 9,000 ms the viewer
  // still watches, and after 10,000 ms `free seconds over` shuts the gate. With 11,000 ms spent
  // while the picture was lost, `picture back` leads to the gate and not to watching.
  it.each<[string, LiveRuntimeSnapshotV2 | null, Step[], string]>([
    ['comes into a free room', live, [], 'Watching'],
    ['meets a password', null, ['password wanted'], 'EncryptRequired'],
    ['gives the password', null, ['password wanted', 'entering', live, 'admitted'], 'Watching'],
    ['is let past a password by nobody', null, ['password wanted', 'admitted'], 'EncryptRequired'],
    ['waits for the host', null, ['host not ready', live], 'Preparing'],
    ['enters when the host is ready', null, ['host not ready', 'entering', live, 'admitted'], 'Watching'],
    ['finds no broadcast', null, ['admitted'], 'Closed'],
    ['needs a ticket', unpaid, [], 'TicketRequired'],
    ['buys it at the gate', unpaid, ['buying begun', 'entering', bought, 'admitted'], 'Watching'],
    ['gives up buying', unpaid, ['buying begun', 'buying stopped'], 'TicketRequired'],
    ['has free seconds', paid, [9_000], 'Watching'],
    ['has used them up', paid, [10_000, 'free seconds over'], 'TicketRequired'],
    ['has none to use up', live, ['free seconds over'], 'Watching'],
    [
      'used them up while the picture was lost',
      paid,
      ['picture lost', 11_000, 'picture back'],
      'TicketRequired',
    ],
    ['buys in the preview', paid, [bought, 20_000, 'free seconds over'], 'Watching'],
    ['sees on while the host pauses', live, [paused], 'Watching'],
    ['sees the host go', live, [away], 'AnchorAway'],
    ['sees late pictures of a host who is away', live, [away, 'picture back'], 'AnchorAway'],
    ['waits for the picture of a host who is back', live, [away, live], 'AnchorAway'],
    ['sees the host again', live, [away, live, 'picture back'], 'Watching'],
    ['loses the picture', live, ['picture lost', { ...live, title: 'news' }], 'Recovering'],
    ['sees the end', live, [{ ...live, liveState: 'ENDED' }], 'Closed'],
    ['sees the end in there being nothing', live, [null], 'Closed'],
    ['sees the end in another broadcast', live, [{ ...live, liveRecordId: 'r2' }], 'Closed'],
    ['may no longer watch', live, [{ ...live, canWatch: false }], 'Closed'],
    ['has to pay from now on', live, [{ ...unpaid, canWatch: false }], 'TicketRequired'],
    ['is let in for nothing no more', bought, [{ ...unpaid, canWatch: false }], 'TicketRequired'],
    ['leaves, whatever else happens', live, ['leaving', live, 'picture back', null, 'admitted'], 'Exiting'],
    [
      'finds another broadcast after the end',
      live,
      [null, 'entering', { ...live, liveRecordId: 'r2' }, 'admitted'],
      'Watching',
    ],
  ])('%s', async (_, found, steps, stage) => {
    // Null starts the viewer outside, before any reading. Otherwise they are already in the room
    // with that broadcast.
    const room = found ? rooms.inside(found) : rooms.enter();
    await take(room, ...steps);
    expect(room.state.stage).toBe(`audience${stage}`);
  });

  it('who has bought a ticket while the host pauses waits inside', async () => {
    const room = rooms.enter();
    const viewerAccess = { hasTicketPermission: true };
    room.takeInfo(LiveRoomNewInfoVO.fromJson({ roomId: '7', ticketEnabled: 1, viewerAccess }));
    // `paused` is spread after `bought` and brings the values of `live` with it, so
    // `ticketEnabled` is set once more at the end.
    await take(room, { ...bought, ...paused, ticketEnabled: true }, 'admitted');
    expect(room.state.stage).toBe('audienceAnchorAway');
    // Both steps are needed: a live reading says that the host has returned, but the stage waits
    // until the picture is there too.
    await take(room, bought, 'picture back');
    expect(room.state.stage).toBe('audienceWatching');
  });

  it('plays the last source through a pause, and what the host comes back with', () => {
    const room = rooms.inside();
    // The readings go to one room in turn, so each answer depends on those before it. A pause
    // without an address keeps `sig=1`, and so does a new signature for the same stream, which
    // would otherwise restart the player. The stream name `s2` without an address gives null, as
    // does the absent host after it, and the live reading brings `s3`.
    const urls = [
      { ...paused, playbackUrl: null },
      { ...paused, playbackUrl: 'http://media/s1?sig=2' },
      { ...paused, playbackStreamName: 's2', playbackUrl: null },
      { ...away, playbackUrl: null },
      { ...live, playbackUrl: 'http://media/s3' },
    ].map((reading) => {
      room.takeRecord(reading);
      return playbackUrlOf(room.state);
    });
    expect(urls).toEqual(['http://media/s1?sig=1', 'http://media/s1?sig=1', null, null, 'http://media/s3']);
    // The last reading was live, yet no `picture back` has followed, so the room still counts the
    // host as away, but returned.
    expect(room.state.away).toEqual({ pictureKept: true, returned: true });
  });

  // The room keeps the moment at which the free seconds end, not a count that runs down. Ten
  // seconds at the start and six after 4,000 ms name the same moment, so the preview has equal
  // content and its listener stays asleep. An answer of 30 moves the end to 30,000 ms from now.
  it('has as many free seconds as the service said last, without a tick', async () => {
    const room = rooms.inside(paid);
    const woken = vi.fn();
    rooms.container.listen(roomProvider, ({ preview }) => preview, woken);
    await clock.pass(4000);
    room.takeRecord({ ...paid, previewRemainingSeconds: 6 });
    expect(woken).not.toHaveBeenCalled();
    room.change('ticket news', { access: { ...room.state.access, previewSeconds: 30 } });
    expect(room.state.preview?.endsAt).toBe(clock.now() + 30_000);
  });
});

describe('an anchor', () => {
  // The last two columns are the stage without its `anchor` prefix and the session role. They are
  // separate facts: a countdown already shows the streaming stage while the role is idle, and the
  // role changes with `room entered`. Where `push up` comes last, after a stop or a pre-emption,
  // it is a late signal that must not bring the broadcast back.
  it.each<[string, Cause[], string, string]>([
    ['counts down', ['countdown begun'], 'Streaming', 'idle'],
    ['gives up', ['countdown begun', 'countdown stopped'], 'Preparing', 'idle'],
    ['is live', ['countdown begun', 'room entered', 'push up'], 'Streaming', 'anchorStreaming'],
    ['loses the line', ['room entered', 'push lost'], 'Recovering', 'anchorStreaming'],
    ['has it back', ['room entered', 'push lost', 'push up'], 'Streaming', 'anchorStreaming'],
    ['stops', ['room entered', 'stop begun', 'own broadcast over', 'push up'], 'Stopping', 'idle'],
    ['reads the summary', ['room entered', 'stop begun', 'stop counted', 'prepared'], 'Summary', 'idle'],
    [
      'starts again',
      ['stop begun', 'stop counted', 'summary left', 'resume offered'],
      'ResumeDecision',
      'idle',
    ],
    ['gives way to another device', ['room entered', 'preempted', 'push up'], 'Preempted', 'idle'],
  ])('%s', async (_, causes, stage, role) => {
    const room = rooms.enter('anchor');
    await take(room, ...causes);
    expect([room.state.stage, sessionRoleOf(room.state)]).toEqual([`anchor${stage}`, role]);
  });

  it('follows the readings of its own broadcast', async () => {
    const room = rooms.enter('anchor');
    const stageAfter = async (step: Step) => {
      await take(room, step);
      return room.state.stage.replace('anchor', '');
    };
    const stages: string[] = [];
    // `as const` keeps `'room entered'` a literal. Widened to a string, it would no longer fit
    // `Step`.
    for (const step of [
      live,
      null,
      live,
      'room entered',
      paused,
      live,
      { ...live, liveRecordId: 'r2' },
    ] as const)
      stages.push(await stageAfter(step));
    // Before `room entered` the readings, null included, leave the anchor preparing. After it a
    // pause reads as a lost line, a live reading mends that, and another broadcast's id sends the
    // anchor back to preparing.
    expect(stages.join()).toBe('Preparing,Preparing,Preparing,Streaming,Recovering,Streaming,Preparing');
    room.takeRecord({ ...live, liveRecordId: 'r2' });
    // The third argument says that this device has just opened the broadcast, so the different id
    // is taken as its own and not as the end of the last one.
    room.takeRecord({ ...live, liveRecordId: 'r3' }, true);
    expect(room.state.record?.liveRecordId).toBe('r3');
  });

  it('takes nothing but the pre-emption while another device takes over', async () => {
    const room = rooms.enter('anchor');
    await take(room, 'room entered', 'push up');
    // While this flag is set, `push lost` leaves the stage alone and `preempted` gets through.
    // Even the `prepared` after it waits until the flag is taken back, and then the same cause
    // leads to preparing.
    room.change('control handed over', { handedOver: true });
    await take(room, 'push lost');
    expect(room.state.stage).toBe('anchorStreaming');
    await take(room, 'preempted', 'prepared');
    expect(room.state.stage).toBe('anchorPreempted');
    room.change('control handed over', { handedOver: false });
    await take(room, 'prepared');
    expect(room.state.stage).toBe('anchorPreparing');
  });
});

it('lets each cause write its own fields only', () => {
  const room = rooms.inside();
  // @ts-expect-error the record is the reading's to write
  room.change('ticket news', { record: null, access: openAccess });
  // @ts-expect-error the stage is nobody's to write
  room.change('picture', { playing: true, stage: 'audienceClosed' });
  // @ts-expect-error a cause that brings nothing takes nothing
  room.change('leaving', { playing: true });
});

describe('who is woken', () => {
  it('nobody by equal content or a cause without news, and once by a reading of several', () => {
    const room = rooms.inside();
    const stages: string[] = [];
    rooms.container.listen(roomProvider, ({ stage }) => stages.push(stage));
    // The clones are new objects with the same content, so this fails if listeners are woken by
    // identity.
    room.takeRecord(structuredClone(live));
    room.takeInfo(structuredClone(roomInfo));
    room.change('buying stopped');
    expect(stages).toEqual([]);
    // This reading changes the record, the access and the stage. `takeRecord` applies its causes
    // within one update, so one entry is expected and no stage in between.
    room.takeRecord({ ...unpaid, canWatch: false });
    expect(stages).toEqual(['audienceTicketRequired']);
  });
});

it('tells the lists of rooms once that this one has closed, and not for who is only shut out', async () => {
  const told = () => rooms.container.read(liveRoomCatalogRefreshProvider);
  // Each call begins a new visit in the same container, so the revision counts on from case to
  // case. The news provider is read anew for each visit, since it has to be running before the
  // room closes.
  const begin = () => {
    const room = rooms.inside();
    rooms.container.read(closedRoomNewsProvider);
    return room;
  };
  // The viewer's stage is closed here too, but the broadcast goes on for others, so the lists hear
  // nothing.
  await take(begin(), { ...live, canWatch: false });
  expect(told().revision).toBe(0);
  await take(begin(), null, 'leaving');
  expect(told()).toEqual({ revision: 1, closedRoomId: '7' });

  // The small window closes with the broadcast, and the visit with it.
  const room = rooms.inside();
  const end = () => rooms.container.handle(currentVisitProvider).end(room.state.visit as Visit);
  // Registered before the news provider is read, so that the visit is ended by the very change
  // that closes the room. The news must still get out, which takes the revision from 1 to 2.
  rooms.container.listen(roomProvider, ({ isOver }) => isOver && end());
  rooms.container.read(closedRoomNewsProvider);
  await take(room, null);
  expect(told().revision).toBe(2);
});

describe('visits', () => {
  it('keeps what is written while nobody watches, and drops the late answers of an older visit', async () => {
    const old = rooms.inside();
    // Listening and stopping at once leaves the room without listeners. The minutes that follow
    // would show if it were dropped for that, and `keep: 'visit'` is what holds it.
    const stop = rooms.container.listen(roomProvider, () => {});
    stop();
    await clock.pass(60_000);
    old.change('follow changed', { following: true });
    await clock.pass(60_000);
    expect(rooms.container.read(roomProvider).following).toBe(true);

    rooms.enter('audience', '8');
    // Stands for an answer that arrives after the viewer has moved on. The old object keeps its
    // last state, and the new room's `following` stays null.
    old.change('follow changed', { following: false });
    expect([old.isCurrent, old.state.following, old.state.visit?.signal.aborted]).toEqual([
      false,
      true,
      true,
    ]);
    expect(rooms.container.read(roomProvider)).toMatchObject({ following: null, visit: { roomId: '8' } });
  });

  it('ends with the account, and an older leave ends no newer visit', () => {
    const visits = () => rooms.container.handle(currentVisitProvider);
    const first = visits().begin('audience', '7');
    const second = visits().begin('audience', '8');
    // `end` compares the visit it is given with the running one, so ending the first leaves the
    // second alone.
    visits().end(first);
    expect(rooms.container.read(currentVisitProvider)).toBe(second);
    // The current visit is kept for the account. A change of user disposes of it, which aborts the
    // signal, and the next read builds it again as null.
    rooms.container.handle(testUserProvider).become('cora');
    expect([rooms.container.read(currentVisitProvider), second.signal.aborted]).toEqual([null, true]);
    expect(rooms.container.read(roomProvider).visit).toBe(null);
  });
});

it('holds together whatever happens in whatever order', async () => {
  // A fixed seed gives the same events on each run, so a failure can be repeated. One more or one
  // fewer draw anywhere shifts all that follow.
  let seed = 42;
  // Answers a whole number from 0 up to, but not including, `below`. The first draw turns 42 into
  // 1250496027, about 0.582 of 2 ** 31, so `random(100)` gives 58 and the first event is a
  // reading.
  const random = (below: number) => {
    seed = (seed * 1103515245 + 12345) % 2 ** 31;
    return Math.floor((seed / 2 ** 31) * below);
  };
  const pick = <T>(list: readonly T[]): T => list[random(list.length)] as T;
  // Kept apart from the other causes because they finish a visit. Drawn as often as the rest, they
  // would leave few events for the stages in between.
  const ends: readonly Cause[] = ['leaving', 'refused', 'broadcast over', 'stop begun', 'preempted'];
  // Takes the causes of both roles, so a viewer also meets those of an anchor and the other way
  // round. They must do no harm there.
  const causes = [...Object.keys(audienceSteps), ...Object.keys(anchorSteps)] as Cause[];
  const others = causes.filter((cause) => !ends.includes(cause));
  const states = ['PREPARING', 'LIVE', 'LIVE', 'LIVE', 'LIVE', 'PAUSED', 'INTERRUPTED'] as const;
  // The odds keep a room alive for long: four of the seven states are LIVE, watching is refused
  // once in 12 and another broadcast turns up once in 200. Free seconds are 0, 5 or 10.
  const reading = () => ({
    ...live,
    liveState: pick(states),
    canWatch: random(12) > 0,
    ticketEnabled: random(3) === 0,
    ticketEntitled: random(3) === 0,
    previewRemainingSeconds: random(3) * 5,
    liveRecordId: random(200) ? 'r1' : 'r2',
  });
  const reached = new Set<string>();
  for (let run = 0; run < 400; run++) {
    const role = run % 4 === 3 ? 'anchor' : 'audience';
    const room = rooms.enter(role);
    for (let event = 0; event < 60; event++) {
      const before = room.state;
      // Of 100 events about one ends the visit, 49 are other causes, 30 are readings, 10 are
      // ticket news and 10 let up to 3,999 ms pass. One reading in 60 is null.
      const kind = random(100);
      if (kind < 1) await take(room, pick(ends));
      else if (kind < 50) await take(room, pick(others));
      else if (kind < 80) await take(room, random(60) ? reading() : null);
      else if (kind < 90) {
        const access = { ticketed: random(2) > 0, entitled: random(3) === 0, previewSeconds: random(3) * 5 };
        room.change('ticket news', { access: { ...openAccess, ...access } });
      } else await clock.pass(random(4000));

      const { state } = room;
      // Handed to each expectation as its message, so a failure shows the step that led to it.
      const why = JSON.stringify([
        before.stage,
        state.stage,
        state.access,
        state.preview,
        state.record?.liveState,
      ]);
      const isViewer = isInRoom(state.stage);
      const admission = admissionOf(state.access);
      reached.add(state.stage);
      expect(state.stage.startsWith(role), why).toBe(true);
      // Holds in both directions: a preview exists exactly while a viewer is in the room on free
      // seconds, so none is left over after buying or leaving.
      expect(state.preview !== null, why).toBe(isViewer && admission === 'preview');
      expect(state.away !== null, why).toBe(state.stage === 'audienceAnchorAway');
      // Nobody is inside without a record or while a ticket is still owed, and outside there is no
      // address to play.
      if (isViewer) expect([state.record === null, admission === 'ticket'], why).toEqual([false, false]);
      else expect(playbackUrlOf(state), why).toBe(null);
    }
  }
  // Shows that the walk really got around, since the rules above would also hold for rooms that
  // hardly moved. A new stage, or other draws, can change the number.
  expect(reached.size).toBe(17);
});
