/*
 * Drives the live runtime through test apps against one running service, and stands in for the
 * relay by opening lines on the push and playback addresses that the service hands out. A scene
 * supplies an anchor with two phones and a viewer; tests then give commands, show or lose
 * pictures, let the fake clock pass, and compare what the phones, the viewer and the world say.
 * The service, its world and its clock are shared by the whole run, so what one test leaves behind
 * is there for the next. That is why scenes look for people without a room and why most tests stop
 * their broadcast at the end.
 */
import { once } from 'node:events';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { WebSocket } from 'ws';
import type { FakeClock } from '@/core/async/fake-clock';
import { JsonObjectReader } from '@/core/json/json-object-reader';
import { NetworkException } from '@/core/network/network-exception';
import { MemorySecureStore } from '@/core/storage/secure-store';
import { LiveRecordRuntimeRepositoryV2Impl as Repository } from '@/features/live/room/data/live-record-runtime-repository-v2';
import { LiveRuntimeControlStoreV2 } from '@/features/live/room/data/live-runtime-control-store-v2';
import { lineEnds } from '@/host/browser/media/stream-frame';
import { pushAddress } from '../../media/stream-addresses';
import { cloudCalls } from '../../messaging/cloud-calls';
import { cloudIdOf } from '../../messaging/cloud-ids';
import { CloudSession } from '../../messaging/cloud-session';
import { signatureOf } from '../../messaging/signatures';
import { Connection } from '../../sockets/hub';
import type { RunningService } from '../../start-service';
import { startStillService } from '../../start-still-service';
import { type LiveTestApp, liveTestApp } from '../../test-app';
import { openLine } from '../../test-push';
import { broadcasts } from '../../world/live/broadcasts';
import { rooms } from '../../world/live/rooms';
import { type Ticket, tickets } from '../../world/live/tickets';
import { anchorAuths } from '../../world/people/anchor-auths';
import { people } from '../../world/people/people';
import { sessions } from '../../world/people/sessions';

const MINUTE = 60_000;
let clock: FakeClock;
let service: RunningService;
beforeAll(async () => {
  // Deadlines are reached by calling clock.pass, so minutes of waiting cost no real time.
  ({ clock, service } = await startStillService());
});
afterAll(() => service.stop());

/** Somebody who has only just become an anchor, with two phones, and somebody who watches. */
function scene() {
  const { world } = service;
  // Once an anchor has a room, later scenes skip them and get somebody new. A viewer who never
  // opened a room may come up again, even as the next anchor.
  const [anchor, viewer] = [...world.get(people).values()].filter(({ id }) => !world.get(rooms).has(id));
  if (!anchor || !viewer) throw new Error('Everybody is an anchor');
  // Without this, start is refused with 403 for want of an anchor's authentication.
  world.get(anchorAuths).admit(anchor);
  // Two of the three apps belong to the same person, so what tells them apart to the service is
  // the control token, not the user.
  const [phone, other, watcher] = [anchor.id, anchor.id, viewer.id].map((id) => liveTestApp(service, id)) as [
    LiveTestApp,
    LiveTestApp,
    LiveTestApp,
  ];
  const roomId = anchor.id;
  const start = async (app = phone, more: { requestNo?: string; restartCurrent?: boolean } = {}) => {
    await app.live.getCurrentLiveRoomInfo();
    const wish = {
      roomId,
      title: '第一次开播',
      coverUrl: '',
      category: 3,
      sourceMode: 'MOBILE_SDK',
    } as const;
    // What the test passes in more comes last and so wins over the false given before it.
    const { resultType, activeRecord, controlGrant } = await app.runtime.start({
      ...wish,
      restartCurrent: false,
      ...more,
    });
    // The record's fields lie flat beside the token, so that a test can hand the whole result to
    // stop.
    return { resultType, ...activeRecord, controlToken: controlGrant?.controlToken, grant: controlGrant };
  };
  const goLive = async () => {
    const started = await start();
    // The granted address is used as it came, so this also checks that the relay accepts what
    // start gives out.
    const line = openLine(service, started.grant?.mobilePublishCredential?.pushUrl ?? '');
    line.showPicture();
    return { ...started, line };
  };
  // Asked by the viewer, so canWatch and playbackUrl are those of an ordinary person in the room,
  // not of the anchor.
  const see = () => watcher.runtime.getRoomSnapshot({ roomId });
  // Null means that the room has no broadcast at all, which is how an ended one looks to viewers.
  const state = async () => (await see())?.liveState ?? null;
  // The answer depends on the token sent: without one, even the anchor's own phone gets NONE.
  const status = async (app: LiveTestApp, controlToken?: string | null) =>
    (await app.runtime.getAnchorCurrent({ controlToken })).controlStatus;
  return { anchor, viewer, phone, other, watcher, roomId, start, goLive, see, state, status };
}

describe('A broadcast', () => {
  it('is free until its anchor asks for tickets, whatever the last one cost', async () => {
    const { phone, start } = scene();
    await start();
    const [single] = await phone.ticket.listConfigs({ ticketTypeCode: 'SINGLE' });
    const paid = { encryptEnabled: false, ticketEnabled: true, previewDurationSeconds: 60 };
    await phone.live.updateLivingSettings({ ...paid, ticketPriceTierId: single?.id });
    // The restart ends the open broadcast and begins another in the same room. It is start that
    // clears the room's single ticket on the way, and ticketEnabled follows from that being null.
    expect(await start(phone, { restartCurrent: true })).toMatchObject({ ticketEnabled: false });
  });

  it('is nobody’s to watch before its first picture, waits for a lost one, and ends when none comes', async () => {
    const { start, see, state, phone, watcher, roomId } = scene();
    const { liveRecordId, controlToken, grant } = await start();
    expect(await see()).toMatchObject({ liveState: 'PREPARING', canWatch: false, playbackUrl: null });
    const address = grant?.mobilePublishCredential?.pushUrl ?? '';
    // An open line alone changes nothing; the state moves with the first picture.
    const line = openLine(service, address);
    expect(await state()).toBe('PREPARING');
    line.showPicture();
    expect(await see()).toMatchObject({ liveState: 'LIVE', canWatch: true });

    line.lose();
    expect(await see()).toMatchObject({ liveState: 'INTERRUPTED', canWatch: true });
    // Four minutes stay within the five that a lost picture is waited for.
    await clock.pass(4 * MINUTE);
    openLine(service, address).showPicture();
    expect(await state()).toBe('LIVE');
    // Ten minutes go well past the deadline set by the earlier loss, so a deadline still running
    // after the picture's return would end the broadcast here.
    await clock.pass(10 * MINUTE);
    expect(await state()).toBe('LIVE');

    openLine(service, address).lose();
    // One second over the five minutes, this time with no picture in between.
    await clock.pass(5 * MINUTE + 1000);
    expect(await state()).toBe(null);
    // The broadcast has left its room but is still found by its id, and the phone's control still
    // counts. Stopping it now yields the summary and keeps the reason it ended with.
    const { endedReason, summary } = await phone.runtime.stop({ liveRecordId, controlToken });
    expect(endedReason).toBe('NO_PICTURE');
    // 4 minutes lost, 10 live and 5 of waiting make 19. The extra second isn't in it, as the
    // broadcast ended at its deadline.
    expect(summary).toMatchObject({ liveDurationSeconds: 19 * 60, giftIncome: 0 });
    // The id and token are right, but the room isn't the viewer's, and ownership is checked before
    // the token.
    await expect(watcher.runtime.stop({ liveRecordId, controlToken })).rejects.toThrow('直播已结束');
    expect(service.world.get(broadcasts).of(roomId)).toBe(null);
  });

  it('goes over PREPARING when its anchor continues, so that viewers see that they come back', async () => {
    const { goLive, state, phone } = scene();
    const { line, liveRecordId, controlToken } = await goLive();
    // With the stream still running, goOn would skip resume and the state would stay LIVE.
    line.lose();
    const going = { liveRecordId, controlToken, sourceMode: 'MOBILE_SDK', takeoverConfirmed: false } as const;
    const { resultType, controlGrant } = await phone.runtime.continueLive(going);
    // The phone sends the token of its ACTIVE control, so this counts as going on and needs no
    // confirmed takeover.
    expect([resultType, controlGrant?.controlStatus, await state()]).toEqual([
      'CONTINUED',
      'ACTIVE',
      'PREPARING',
    ]);
    openLine(service, controlGrant?.mobilePublishCredential?.pushUrl ?? '').showPicture();
    expect(await state()).toBe('LIVE');
    await phone.runtime.stop({ liveRecordId, controlToken });
  });

  it('is one and has one holder, however often a command comes', async () => {
    const { start, goLive, phone, other, status, roomId } = scene();
    const first = await start(phone, { requestNo: 'once' });
    // The same number brings back the remembered outcome instead of running start again, hence
    // CREATED a second time with the same id and token.
    const again = await start(phone, { requestNo: 'once' });
    expect([again.resultType, again.liveRecordId, again.controlToken]).toEqual([
      'CREATED',
      first.liveRecordId,
      first.controlToken,
    ]);
    // The phone has forgotten its number, as one does that was set up anew.
    expect(await start(other)).toMatchObject({ resultType: 'ACTIVE_RECORD_EXISTS', grant: null });
    expect(await status(other)).toBe('NONE');
    const restarted = await start(other, { requestNo: 'anew', restartCurrent: true });
    expect(restarted.resultType).toBe('CREATED');
    // The first token belongs to a broadcast that has ended, and the one now in the room doesn't
    // know it.
    expect(await status(phone, first.controlToken)).toBe('NONE');
    // The remembered outcome no longer stands, as its broadcast is over. So start runs anew, finds
    // the other phone's broadcast and grants nothing.
    expect(await start(phone, { requestNo: 'once' })).toMatchObject({ resultType: 'ACTIVE_RECORD_EXISTS' });

    const { liveRecordId, controlToken } = restarted;
    // Stopping isn't remembered by number. Repeats run in full, find the ended broadcast by its id
    // and give the same answer, whether the number is old or new.
    for (const requestNo of ['end', 'end', 'another'])
      expect(await other.runtime.stop({ liveRecordId, controlToken, requestNo })).toMatchObject({
        liveRecordId,
        endedReason: 'ANCHOR_STOPPED',
      });
    // An old number doesn't bring a broadcast back that is over.
    expect((await start(phone, { requestNo: 'once' })).liveRecordId).not.toBe(first.liveRecordId);
    // The broadcast just started never got a picture, and two minutes are enough for its
    // preparation to run out.
    await clock.pass(2 * MINUTE);
    expect(service.world.get(broadcasts).of(roomId)).toBe(null);
    const last = await goLive();
    await phone.runtime.stop(last);
    expect(last.line.closedWith).toBe(lineEnds.withdrawn);
  });

  it('moves to another phone when that one’s picture comes, and not before', async () => {
    const { goLive, other, phone, see, status, roomId } = scene();
    const { liveRecordId, controlToken, grant, line } = await goLive();
    const source = { liveRecordId, sourceMode: 'MOBILE_SDK' } as const;
    // This phone sends no token, so it holds nothing and is first asked whether it means to take
    // over.
    const asked = await other.runtime.continueLive({ ...source, takeoverConfirmed: false });
    expect(asked).toMatchObject({ resultType: 'TAKEOVER_CONFIRMATION_REQUIRED', controlGrant: null });
    const takeOver = async () =>
      (await other.runtime.continueLive({ ...source, takeoverConfirmed: true })).controlGrant;

    const given = await takeOver();
    expect(given).toMatchObject({
      controlStatus: 'PENDING',
      previousControlTokenId: grant?.controlTokenId,
    });
    const cancel = { liveRecordId, controlToken: given?.controlToken };
    expect(await other.runtime.cancelTakeover(cancel)).toMatchObject({ cancelled: true });
    // The two codes differ on purpose: a withdrawn control is known but out of date, whereas a
    // token that fits no control is invalid.
    await expect(other.runtime.requestMediaCheck(cancel)).rejects.toMatchObject({ code: '1019011003' });
    await expect(
      other.runtime.requestMediaCheck({ liveRecordId, controlToken: 'none' }),
    ).rejects.toMatchObject({ code: '1019011001' });

    const sender = async () => {
      const { currentSessionId, currentGeneration } = await other.live.getRoomInfo({ roomId });
      return [currentSessionId, currentGeneration];
    };
    // Taken after the cancelled takeover, as the state that a second request must leave untouched
    // until its picture comes.
    const [session, generation] = await sender();
    const taken = await takeOver();
    const before = await see();
    // Viewers take a new session under an old generation for a late one.
    expect(await sender()).toEqual([session, generation]);
    // Asking for a takeover takes nothing from the phone that is live; its control stays ACTIVE
    // beside the PENDING one.
    expect(await status(phone, controlToken)).toBe('ACTIVE');
    const next = openLine(service, taken?.mobilePublishCredential?.pushUrl ?? '');
    // The first picture on the new stream is what swaps the two controls.
    next.showPicture();
    expect([await status(phone, controlToken), await status(other, taken?.controlToken)]).toEqual([
      'NONE',
      'ACTIVE',
    ]);
    const after = await see();
    expect((await sender())[1]).toBeGreaterThan(generation as number);
    expect(after?.liveState).toBe('LIVE');
    // A phone's takeover gets a stream of its own, so viewers have to change address. An encoder
    // would have kept its stream.
    expect(after?.playbackStreamName).not.toBe(before?.playbackStreamName);
    // The old phone goes on while viewers change over, then it is cut off.
    expect(line.closedWith).toBe(null);
    // Just over half a minute, the time the old line is left open after the change.
    await clock.pass(31_000);
    expect(line.closedWith).toBe(lineEnds.withdrawn);
    // The old token is still known, but its control is no longer ACTIVE, and stop asks for that.
    await expect(phone.runtime.stop({ liveRecordId, controlToken })).rejects.toMatchObject({
      code: '1019011001',
    });
    const late = { liveRecordId, controlToken: taken?.controlToken };
    // A cancel that comes too late is answered, not refused, and leaves the new phone in control,
    // as the stop after it shows.
    expect(await other.runtime.cancelTakeover(late)).toMatchObject({ resultType: 'ALREADY_ACTIVATED' });
    await other.runtime.stop(late);
  });
});

describe('The app’s own memory of its hold and the service', () => {
  /** One run of the app on a phone; what it asks may get lost on the way there or back. */
  function run({ runtime }: LiveTestApp, memory: MemorySecureStore, userId: string) {
    // Lost on the way there, the service never hears of the command; lost on the way back, it has
    // carried it out while the app believes it failed.
    const line = { cut: null as 'there' | 'back' | null };
    // The cut is looked up at call time, so a test can break the line after the app is built.
    const overLine = (call: (ask: never) => Promise<unknown>) => async (ask: never) => {
      if (line.cut === 'there') throw new NetworkException('offline');
      const answer = await call(ask);
      if (line.cut === 'back') throw new NetworkException('offline');
      return answer;
    };
    const calls = Object.entries(runtime).map(([name, call]) => [name, overLine(call)]);
    // The memory is passed in and outlives the run: a second run on the same memory is the app
    // after a restart.
    const store = new LiveRuntimeControlStoreV2(memory, userId);
    return { app: new Repository(Object.fromEntries(calls) as LiveTestApp['runtime'], store), line };
  }

  it.each(
    ['start', 'continue', 'take over', 'stop'].flatMap((command) =>
      (['there', 'back'] as const).map((cut) => ({ command, cut })),
    ),
  )('agree after a restart, when "$command" got lost on its way $cut', async ({ command, cut }) => {
    const { phone, other, roomId, anchor, status } = scene();
    await phone.live.getCurrentLiveRoomInfo();
    const wish = { roomId, title: '晚上好', coverUrl: '', category: 1, sourceMode: 'MOBILE_SDK' } as const;
    const start = (app: Repository) => app.start({ ...wish, restartCurrent: false });
    const [mine, theirs] = [new MemorySecureStore(), new MemorySecureStore()];
    // For a takeover the broadcast must begin on the other phone, with that phone's memory, so
    // that the phone under test starts out holding nothing.
    const before = run(
      command === 'take over' ? other : phone,
      command === 'take over' ? theirs : mine,
      anchor.id,
    );
    const record = command === 'start' ? '' : (await start(before.app)).activeRecord.liveRecordId;
    const give = (app: Repository) => {
      if (command === 'start') return start(app);
      if (command === 'stop') return app.stop(record);
      const takeoverConfirmed = command === 'take over';
      return app.continueLive({ liveRecordId: record, sourceMode: 'MOBILE_SDK', takeoverConfirmed });
    };

    const broken = run(phone, mine, anchor.id);
    broken.line.cut = cut;
    await expect(give(broken.app)).rejects.toThrow(NetworkException);
    // A new repository on the old memory, its line whole again, gives the same command once more.
    const { app } = run(phone, mine, anchor.id);
    await give(app);

    const isOver = command === 'stop';
    // After a stop there is nothing left to check, so a new broadcast is started for the steps
    // below.
    const grant = isOver ? (await start(app)).controlGrant : null;
    // A takeover leaves a pending control until its picture comes, so that one is looked for
    // first.
    const held = (await app.readPendingControl()) ?? (await app.readActiveControl());
    const streamId = grant?.mobilePublishCredential?.streamName ?? held?.publishStreamName ?? '';
    openLine(service, pushAddress(service.addresses, streamId, 'phone')).showPicture();
    expect(await app.getAnchorCurrent()).toMatchObject({
      controlStatus: 'ACTIVE',
      snapshot: { liveState: 'LIVE' },
    });
    expect(await status(other)).toBe('NONE');
    const broadcast = service.world.get(broadcasts).of(roomId);
    // A repeat taken for a new command would have granted one control more. Two are right after a
    // takeover: the other phone's and the one that replaced it.
    expect(broadcast?.controls).toHaveLength(command === 'take over' ? 2 : 1);
    await app.stop(broadcast?.id ?? '');
  });
});

it('Who is in a room on two phones may speak and give there until the last one has left', async () => {
  const { goLive, watcher, viewer, roomId, phone } = scene();
  const started = await goLive();
  const room = { roomId, liveRecordId: started.liveRecordId };
  const second = liveTestApp(service, viewer.id, 'b');
  for (const { im } of [watcher, second]) await im.registerOrLoginToIm({ ...room, anonUserid: null });

  const leave = ({ live }: LiveTestApp) => live.leaveAudienceRoom({ ...room, liveUserId: viewer.id });
  await leave(watcher);
  // Nothing is expected explicitly: a refusal would reject and fail the test. The viewer has left
  // on one phone but is still there on the second.
  await second.im.sendLevelEntryNotice(room);
  await leave(second);
  await expect(second.im.sendLevelEntryNotice(room)).rejects.toThrow('请先进入直播间');
  await phone.runtime.stop(started);
});

it('A viewer whose phone stays away for half a minute has left the room, until it is back', async () => {
  const { goLive, watcher, viewer, anchor, phone } = scene();
  const started = await goLive();
  await watcher.im.registerOrLoginToIm({ ...started, anonUserid: null });
  const isThere = () => service.world.get(broadcasts).of(anchor.id)?.audience.has(viewer.id);
  await clock.pass(29_000);
  expect(isThere()).toBe(true);
  // Makes 35 seconds in all, past the half minute that 29 seconds stayed under.
  await clock.pass(6000);
  expect(isThere()).toBe(false);
  // The session only needs something to send its answers to, so a bare send replaces a real
  // socket.
  const socket: Partial<WebSocket> = { send: () => {} };
  const session = new CloudSession(new Connection(socket as WebSocket, 'a'), service);
  session.login(cloudIdOf(viewer.id), signatureOf(viewer.id).userSig);
  const groupId = service.world.get(rooms).get(anchor.id)?.channelId;
  // The optional call does nothing if no such handler exists, in which case the next check fails.
  cloudCalls.joinGroup?.(session, new JsonObjectReader({ groupId }));
  expect(isThere()).toBe(true);
  // Its sign-off may have come first, over another line.
  cloudCalls.quitGroup?.(session, new JsonObjectReader({ groupId }));
  expect(isThere()).toBe(false);
  await phone.runtime.stop(started);
});

it('A viewer has left the room when their phone has gone on to another account', async () => {
  const { goLive, watcher, viewer, anchor, phone } = scene();
  const started = await goLive();
  await watcher.im.registerOrLoginToIm({ ...started, anonUserid: null });
  // That account stays signed in, to be gone back to.
  service.world.get(sessions).begin(viewer.id, '', 'a');
  // A real socket this time, since the test is about one device's line changing accounts.
  // Replacing http by ws also turns https into wss.
  const line = new WebSocket(`${service.addresses.api.replace('http', 'ws')}/messaging?device=a`);
  await once(line, 'open');
  // The first person of all can't be the viewer, whom the scene takes as the second without a
  // room.
  const [other = ''] = service.world.get(people).keys();
  const isThereAfterLogin = async (personId: string) => {
    const args = { userId: cloudIdOf(personId), userSig: signatureOf(personId).userSig };
    line.send(JSON.stringify({ id: '1', op: 'login', args }));
    // Waits for the answer, so that the login has been dealt with before the clock moves.
    await once(line, 'message');
    await clock.pass(40_000);
    return service.world.get(broadcasts).of(anchor.id)?.audience.has(viewer.id);
  };
  // The order matters: both logins use the same line, and the second one takes it from the viewer.
  // Forty seconds after each, the viewer is still there the first time and gone the second.
  expect([await isThereAfterLogin(viewer.id), await isThereAfterLogin(other)]).toEqual([true, false]);
  line.terminate();
  await phone.runtime.stop(started);
});

describe('The relay shows a picture', () => {
  it('for the free seconds and to those with a ticket, whatever the app asks', async () => {
    const { goLive, see, anchor, viewer, watcher, phone } = scene();
    const { world } = service;
    const { liveRecordId, controlToken } = await goLive();
    const room = world.get(rooms).get(anchor.id);
    if (!room) throw new Error('The anchor has no room');
    const single = world.get(tickets).catalogue.find(({ type }) => type === 'SINGLE') as Ticket;
    // Set straight in the world once the broadcast runs, because start would have cleared the
    // ticket.
    Object.assign(world.get(tickets).settingOf(room), { single, previewSeconds: 30 });

    const first = await see();
    expect(first).toMatchObject({ canWatch: true, previewRemainingSeconds: 30, ticketEntitled: false });
    // Somebody not signed in gets no free seconds, though the signed-in viewer does at the same
    // moment.
    const guest = liveTestApp(service, null).runtime;
    expect(await guest.getRoomSnapshot({ roomId: anchor.id })).toMatchObject({
      canWatch: false,
      playbackUrl: null,
    });
    await clock.pass(MINUTE);
    // The seconds run from the first picture on, not from the first look at the room.
    const line = openLine(service, first?.playbackUrl ?? '');
    await clock.pass(29_000);
    // 30 free seconds less 29 leave 1, and the line is still open.
    expect([line.closedWith, (await see())?.previewRemainingSeconds]).toEqual([null, 1]);
    await clock.pass(2000);
    expect(line.closedWith).toBe(lineEnds.withdrawn);
    // The old address is no pass by itself: the relay asks again when a line opens, and refuses it
    // now.
    expect(openLine(service, first?.playbackUrl ?? '').closedWith).toBe(lineEnds.refused);
    expect(await see()).toMatchObject({ canWatch: false, playbackUrl: null });

    const duration = world.get(tickets).durations[0];
    world.get(tickets).letIn(anchor.id, viewer.id, duration as NonNullable<typeof duration>, 'FAN');
    const let_ = openLine(service, (await see())?.playbackUrl ?? '');
    expect(let_.closedWith).toBe(null);
    await watcher.im.registerOrLoginToIm({ roomId: anchor.id, liveRecordId, anonUserid: null });
    await phone.live.kickFromSession({ roomId: anchor.id, targetUserId: viewer.id });
    // The clock hasn't moved since the kick, so the line is cut at once, ticket or not.
    expect([let_.closedWith, (await see())?.playbackUrl]).toEqual([lineEnds.withdrawn, null]);
    await phone.runtime.stop({ liveRecordId, controlToken });
  });
});
