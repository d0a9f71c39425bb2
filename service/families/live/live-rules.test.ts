/*
 * Plays through the rules of live rooms and private talk against one running service, using the
 * same app clients that a viewer and an anchor would. The service, its clock and its world are
 * shared by all the tests and never reset, so `scene` hands each room out once and picks people
 * who are still strangers to it. A test then acts through the clients, and checks the answers, the
 * world's stores and the frames that the room's group hears. Balances carry over between tests,
 * which is why a test sets them before it counts.
 */
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import type { FakeClock } from '@/core/async/fake-clock';
import { decodeJson } from '@/core/json/json-codec';
import { hearCloud } from '../../messaging/hear-cloud';
import { mayTellGroup, mayTellPerson } from '../../messaging/ordinary-talk';
import type { RunningService } from '../../start-service';
import { startStillService } from '../../start-still-service';
import { type LiveTestApp, liveTestApp, testApp } from '../../test-app';
import { type Broadcast, broadcasts } from '../../world/live/broadcasts';
import { fanClubs } from '../../world/live/fan-clubs';
import { gifts } from '../../world/live/gifts';
import { roomLocks } from '../../world/live/room-locks';
import { tickets } from '../../world/live/tickets';
import { conversations, textPayload } from '../../world/messaging/conversations';
import { type Account, ledger } from '../../world/money/ledger';
import { people } from '../../world/people/people';

/**
 * Set once in beforeAll; time moves in the paid room's test through `pass`.
 */
let clock: FakeClock;
let service: RunningService;
beforeAll(async () => {
  // The brackets around the assignment are needed, as a line that begins with a brace would be
  // read as a block.
  ({ clock, service } = await startStillService());
});
afterAll(() => service.stop());

const walletOf = (personId: string): Account => ({ personId, type: 'WALLET', asset: 'DIAMOND' });
const held = (personId: string) => service.world.get(ledger).balanceOf(walletOf(personId));

/**
 * Brings a wallet to an exact amount by booking the difference, with null as the other side. From
 * 10 to 24 it books 14 into the wallet, from 30 to 24 it books 6 out of it. Amounts in a move stay
 * positive; the direction says the rest.
 */
function setDiamonds(personId: string, amount: number): void {
  const [from, to] = [walletOf(personId), null];
  const change = amount - held(personId);
  const move = change > 0 ? { from: null, to: from, amount: change } : { from, to, amount: -change };
  // Nothing is booked when the balance is right already, as a move of 0 would say nothing.
  if (change !== 0)
    service.world.get(ledger).book({ bizType: 'system_adjust', bizNo: '', remark: '', moves: [move] });
}

/** A free room with a club, somebody who isn't there yet, and what its group hears from now on. */
function scene() {
  // Needs a broadcast left over that fits. When none does, the cast hides the missing value from
  // the compiler and taking `room` from it throws.
  const { world, hub } = service;
  // `rooms` is declared further down. That works because `scene` first runs within a test, when
  // the whole module has been evaluated.
  const used = rooms;
  const broadcast = world
    .get(broadcasts)
    .all()
    .find(
      ({ room }) =>
        !used.has(room.id) &&
        world.get(fanClubs).of(room.anchorId) &&
        !world.get(roomLocks).of(room).password &&
        !world.get(tickets).settingOf(room).single,
    ) as Broadcast;
  const { room } = broadcast;
  // Marks the room as taken, so that heat, tickets or punishments of one test don't show up in the
  // next.
  rooms.add(room.id);
  // The first two people who are neither the anchor, nor there, nor in the club. Tests count on
  // that: coming, joining and being refused must each be a first time.
  const [viewerId = '', otherId = ''] = [...world.get(people).keys()].filter(
    (id) =>
      id !== room.anchorId && !broadcast.audience.has(id) && !world.get(fanClubs).memberOf(room.anchorId, id),
  );
  const heard: { kind: string; type: string; body: Record<string, unknown> }[] = [];
  // Listens from this moment, so what the room was told earlier isn't in `heard`. Every frame is
  // decoded from the text that the cloud would carry.
  hearCloud(hub, room.channelId, ({ data }) => heard.push(decodeJson(data ?? '') as never));
  const [viewer, other, anchor] = [viewerId, otherId, room.anchorId].map((id) =>
    liveTestApp(service, id),
  ) as [LiveTestApp, LiveTestApp, LiveTestApp];
  const ask = { roomId: room.id, liveRecordId: broadcast.id };
  // Entering goes through the login to the room's messaging. Its answer is the snapshot that tests
  // compare later news with.
  const come = (app: LiveTestApp) => app.im.registerOrLoginToIm({ ...ask, anonUserid: null });
  return { broadcast, room, viewerId, otherId, viewer, other, anchor, heard, ask, come };
}
const rooms = new Set<string>();

describe('A gift', () => {
  // Finds the gift by its name, since ids belong to the catalogue. The receiver is always the
  // room's anchor.
  const send = ({ viewer, room, ask }: ReturnType<typeof scene>, name: string, count = 1) => {
    const gift = [...service.world.get(gifts).values()].find((one) => one.name === name);
    return viewer.gift.sendGift({
      ...ask,
      liveRoomId: room.id,
      receiverId: room.anchorId,
      giftId: gift?.id ?? '',
      count,
    });
  };

  // Three tries in a row: from outside the room, with too little money, and with enough. The first
  // two have to fail without a trace.
  it('costs the sender, pays the anchor half and is told to the room; or nothing happens', async () => {
    const stage = scene();
    const { viewerId, viewer, room, heard, come } = stage;
    const income: Account = { personId: room.anchorId, type: 'INCOME', asset: 'CASH' };
    const earned = () => service.world.get(ledger).balanceOf(income);
    await expect(send(stage, '玫瑰')).rejects.toThrow('请先进入直播间');
    // The snapshot gives the metrics version on entering, from which the version of the later
    // event is worked out.
    const { runtimeSnapshot } = await come(viewer);
    const [heat, before] = [room.heat, earned()];
    // Empties the very array that the listener pushes into; a new array would stay empty.
    heard.length = 0;

    // One short: four roses cost 20 further down, so one costs 5, and the five that are asked for
    // next would cost 25.
    setDiamonds(viewerId, 24);
    await expect(send(stage, '玫瑰', 5)).rejects.toMatchObject({ code: '1019001005' });
    // A refused gift moves no money, adds no heat and tells the room nothing.
    expect([held(viewerId), earned(), room.heat, heard]).toEqual([24, before, heat, []]);

    const { balanceSnapshots } = await send(stage, '玫瑰', 4);
    expect(balanceSnapshots).toMatchObject([{ availableAmount: 4, assetCode: 'DIAMOND' }]);
    // 24 less 4 times 5 leaves 4. The anchor's cash account grows by 100 for those 20 diamonds,
    // and the heat by 20, one for each diamond.
    expect([held(viewerId), earned() - before, room.heat - heat]).toEqual([4, 100, 20]);
    // The match covers the length of the list too: exactly two frames, the gift first and then the
    // counts, whose version is one above the snapshot's.
    expect(heard).toMatchObject([
      {
        v: 1,
        scene: 'live_room',
        kind: 'message',
        type: 'gift',
        roomId: room.id,
        sender: { id: viewerId },
        body: { giftName: '玫瑰', count: 4, liveRecordId: stage.broadcast.id },
      },
      {
        kind: 'event',
        type: 'metrics_updated',
        eventFamily: 'metrics',
        eventVersion: (runtimeSnapshot?.metricsVersion ?? 0) + 1,
        body: { displayHeat: room.heat },
      },
    ]);
    expect((await viewer.live.getOnlineUsers({ roomId: room.id })).map(({ userId }) => userId)).toContain(
      viewerId,
    );
  });

  // The level has to rise before the gift is told. Were it the other way round, the frame would
  // carry the old level.
  it('is told to the room with the level that it brings its sender to', async () => {
    const stage = scene();
    const sender = service.world.get(people).get(stage.viewerId);
    // Kept as a number, because `sender` is the person in the world itself and its level changes
    // under the test.
    const before = sender?.level ?? 0;
    setDiamonds(stage.viewerId, 13_140);
    await stage.come(stage.viewer);
    await send(stage, '梦幻城堡');
    expect(sender?.level).toBeGreaterThan(before);
    const { level } = sender ?? {};
    expect(stage.heard).toContainEqual(
      expect.objectContaining({ type: 'gift', sender: expect.objectContaining({ level }) }),
    );
  });

  it('of the club is for its members, whom it brings further', async () => {
    const stage = scene();
    const { viewerId, viewer, room, come } = stage;
    setDiamonds(viewerId, 1_000);
    await come(viewer);
    await expect(send(stage, '真爱灯牌')).rejects.toThrow('真爱团1级后可送');

    const home = await viewer.fanClub.getHome({ anchorId: room.anchorId });
    // The request number makes joining repeatable: the same call is sent twice below, as an app
    // does that heard no answer.
    const joining = { anchorId: room.anchorId, tierId: home?.tierList[0]?.id ?? '', requestNo: 'once' };
    await viewer.fanClub.joinFanClub(joining);
    await viewer.fanClub.joinFanClub(joining);
    // 1,000 less 99, so the second call with the same number cost nothing.
    expect(held(viewerId)).toBe(901);
    // A new number is a new wish to join, and that is refused for somebody who is a member.
    await expect(viewer.fanClub.joinFanClub({ ...joining, requestNo: 'again' })).rejects.toThrow(
      '已经是团成员',
    );

    await send(stage, '真爱灯牌', 100);
    // 199 is made up of the 99 paid for joining and 100 for the hundred gifts.
    expect(await viewer.fanClub.getHome({ anchorId: room.anchorId })).toMatchObject({
      isMember: true,
      memberTotalGrowthValue: 199,
    });
    const keyword = service.world.get(people).get(viewerId)?.nickName;
    // Searching by nickname keeps the member from landing on a later page of the list.
    const found = await viewer.fanClub.getMembers({ anchorId: room.anchorId, pageNum: 1, keyword });
    expect(found?.records).toContainEqual(
      expect.objectContaining({
        userId: viewerId,
        totalContributionAmount: '199',
        monthContributionAmount: '199',
      }),
    );
    // The room hears of the member's rise as a notice, apart from the gift itself.
    expect(stage.heard).toContainEqual(
      expect.objectContaining({
        type: 'system_notice',
        body: expect.objectContaining({ upgradeType: 1, upgradedUserId: viewerId }),
      }),
    );
  });
});

// Follows one viewer from having no say, to keeping order for the anchor, to being punished. Each
// step rests on the one before, so the order of the calls can't be changed.
it('Order in a room is kept by its anchor and those whom they have chosen', async () => {
  const { room, viewerId, otherId, viewer, other, anchor, heard, broadcast, ask, come } = scene();
  const about = (targetUserId: string) => ({ roomId: room.id, targetUserId });
  await come(viewer);
  await come(other);
  await expect(viewer.live.kickFromSession(about(otherId))).rejects.toThrow('仅主播可进行该操作');
  await expect(viewer.live.getPunishStatus(about(otherId))).rejects.toThrow('仅主播可进行该操作');

  // From here on the viewer may kick others, yet may neither punish the anchor nor choose further
  // helpers.
  await anchor.live.addSupervisor(about(viewerId));
  await expect(viewer.live.muteSession(about(room.anchorId))).rejects.toThrow('不能处罚');
  await expect(viewer.live.addSupervisor(about(otherId))).rejects.toThrow('仅主播可进行该操作');
  // Drops the news of the arrivals, so that the kick is the first frame.
  heard.length = 0;
  await viewer.live.kickFromSession(about(otherId));
  expect(heard[0]).toMatchObject({ type: 'member_kicked', body: { targetUserId: otherId } });
  expect(broadcast.audience.has(otherId)).toBe(false);
  // Being kicked takes somebody out of the audience and keeps them out: coming back and buying a
  // ticket are refused with the same code.
  await expect(come(other)).rejects.toMatchObject({ code: '1019002038' });
  const ticket = { ...ask, ticketTypeCode: 'SINGLE' };
  await expect(other.ticket.purchase(ticket)).rejects.toMatchObject({ code: '1019002038' });
  // Reading the room is still allowed; the answer says that watching isn't, and why.
  expect(await other.live.getRoomInfo({ roomId: room.id })).toMatchObject({
    canWatch: false,
    viewerAccess: { kickedOut: true, black: false },
  });

  // Nobody lifts what was decided about themselves.
  for (const decide of [anchor.live.muteSession, anchor.live.kickFromSession]) {
    // Muting and kicking are both tried, each with the id of its own punishment, which the
    // punished helper then tries to lift.
    const punishId = (await decide(about(viewerId)))?.id ?? '';
    await expect(viewer.live.relievePunish({ punishId })).rejects.toThrow('仅主播可进行该操作');
  }
  // The same viewer could kick this person earlier on. After the anchor's punishments they no
  // longer keep order here.
  await expect(viewer.live.muteSession(about(otherId))).rejects.toThrow('仅主播可进行该操作');
});

// Sells first, then lets a viewer use up the preview, then buys. The clock is moved by hand, so
// the seconds are exact.
it('A paid room lets look in for a while, then only with a ticket, which is paid once', async () => {
  const { room, viewerId, viewer, anchor, heard, ask, come } = scene();
  const [single, monthly] = await Promise.all(
    ['SINGLE', 'MONTHLY'].map(async (type) => (await anchor.ticket.listConfigs({ ticketTypeCode: type }))[0]),
  );
  const paid = { encryptEnabled: false, ticketEnabled: true, previewDurationSeconds: 60 };
  // The room was free, so there is no earlier ticket to keep, and paid without a price is refused.
  await expect(anchor.live.updateLivingSettings(paid)).rejects.toThrow('请选择门票价格');
  await anchor.live.updateLivingSettings({
    ...paid,
    ticketPriceTierId: single?.id,
    monthlyTicketConfigId: monthly?.id,
  });
  // The whole list is compared: three ticket events in the order in which the settings tell them,
  // and the call to read again at the end.
  expect(heard.map(({ type }) => type)).toEqual([
    'ticket_activated',
    'monthly_ticket_changed',
    'preview_duration_changed',
    'LIVE_RUNTIME_DIRTY',
  ]);
  // The other side of the rule that a room is locked or paid: a paid one takes no password.
  await expect(
    anchor.encrypt.config({ roomId: room.id, encryptEnabled: true, password: '1234' }),
  ).rejects.toThrow('不可同时开启');
  // The monthly ticket stays when nothing is said of it, and an old version of it isn't sold.
  await anchor.live.updateLivingSettings(paid);
  setDiamonds(viewerId, 10_000);
  const buy = (monthlyTicketVersion: number) =>
    viewer.ticket.purchase({ ...ask, configId: monthly?.id, monthlyTicketVersion });
  // The monthly ticket was set once and then kept, so version 1 is the one on sale and 7 is
  // refused.
  await expect(buy(7)).rejects.toThrow('月票设置已变更');

  expect(await come(viewer)).toMatchObject({ hasTicketPermission: false, remainingPreviewSeconds: 60 });
  await clock.pass(59_500);
  // Half a second of the 60 is left and is told as 1: what remains is rounded up, so nobody reads
  // 0 while they may still look on.
  expect(await viewer.ticket.getCurrentPreviewDuration(ask)).toMatchObject({ remainingPreviewSeconds: 1 });
  // Makes it 60 seconds to the millisecond, and the preview is over at that moment, not after it.
  await clock.pass(500);
  await expect(come(viewer)).rejects.toMatchObject({ code: '1019003027' });
  // The second purchase starts when the first is done and has to give back the same result, and
  // the wallet below shows the price taken once.
  expect(await buy(1)).toBe(await buy(1));
  expect(held(viewerId)).toBe(10_000 - (monthly?.payAssetAmount ?? 0));
  expect(await come(viewer)).toMatchObject({ hasTicketPermission: true });
  expect((await viewer.live.getRoomInfo({ roomId: room.id })).viewerAccess).toMatchObject({
    monthlyTicketUser: true,
  });
});

it('A locked room opens for who knows the password, until there is another', async () => {
  const { room, viewerId, viewer, anchor, come } = scene();
  const hello = JSON.stringify({ type: 1001, content: '晚上好' });
  // Asks whether the viewer's line may reach the group, so the lock is checked for talking as well
  // as for entering.
  const mayTalk = () => mayTellGroup(service.world, viewerId, room.channelId, hello);
  const lock = (password: string) =>
    anchor.encrypt.config({ roomId: room.id, encryptEnabled: true, password });
  const open = (password: string) => viewer.encrypt.verify({ roomId: room.id, password });
  await expect(viewer.encrypt.config({ roomId: room.id, encryptEnabled: false })).rejects.toThrow();
  await expect(lock('12a4')).rejects.toThrow('四位数字');
  // Closes the room for the viewer until they have given this password; until then neither
  // entering nor talking works.
  await lock('0420');
  await expect(come(viewer)).rejects.toThrow('请输入直播间密码');
  await expect(open('0421')).rejects.toThrow('密码错误');
  expect(mayTalk()).toBe(false);
  await open('0420');
  await come(viewer);
  expect(mayTalk()).toBe(true);
  // Who opened the room with the old password is shut out again, although they are in it already.
  await lock('9999');
  await expect(come(viewer)).rejects.toThrow('请输入直播间密码');

  // Tries 0000 to 0004, none of them right. The wrong guess made under the old password doesn't
  // count any more, as the fifth one here is still answered as merely wrong.
  for (let guess = 0; guess < 5; guess++) await expect(open(`000${guess}`)).rejects.toThrow('密码错误');
  // Even the right password is refused now, so guessing on can't succeed.
  await expect(open('9999'), 'after five guesses').rejects.toThrow('次数过多');
});

it('Sharing makes a room hotter, but one person not as hot as they like', async () => {
  const { room, viewer } = scene();
  const liveRecordId = service.world.get(broadcasts).of(room.id)?.id ?? '';
  const before = room.heat;
  // Every share has an id of its own, so it is the limit that holds the heat down and not a check
  // for repeats.
  for (let at = 0; at < 40; at++)
    await viewer.live.reportShareHeat({ liveRecordId, sourceBizId: `share ${at}` });
  expect(room.heat - before).toBeGreaterThan(0);
  // Forty shares may bring 100 at most, however many more follow.
  expect(room.heat - before).toBeLessThanOrEqual(5 * 20);
});

it('Somebody who isn’t followed back writes three times, then waits for an answer', async () => {
  const { world } = service;
  const everybody = [...world.get(people).keys()];
  const [annaId = ''] = everybody;
  // Somebody with whom there is no conversation yet; earlier lines would count towards the three.
  const benId = everybody.find((id) => id !== annaId && !world.get(conversations).find(annaId, id)) ?? '';
  const anna = liveTestApp(service, annaId);
  const ben = liveTestApp(service, benId);
  // Makes sure that Ben doesn't follow Anna, since the limit is for people who aren't followed
  // back.
  await testApp(service, benId).follow.operateFollow({ followeeId: annaId, status: 'unfollowed' });
  // Asks twice, as the app does before sending and as the cloud does on its way, and wants the
  // same answer from both.
  const isAllowed = async () => {
    const allowed = (await anna.chat.checkMessageSend({ targetUserId: benId }))?.allowed;
    // Nor does the cloud take what an app hasn't asked about, or two phones have asked about at once.
    expect(mayTellPerson(world, annaId, benId, textPayload('在吗', 'private'))).toBe(allowed);
    return allowed;
  };
  // Writes straight into the conversation without asking whether it is allowed, so the test alone
  // decides when a line is counted.
  const say = (from: string, to: string) =>
    world.get(conversations).say(from, to, textPayload('在吗', 'private'));
  for (let count = 0; count < 3; count++) {
    expect(await isAllowed()).toBe(true);
    say(annaId, benId);
  }
  // Three lines without an answer are the limit; one line from Ben opens the conversation again.
  expect(await isAllowed()).toBe(false);
  say(benId, annaId);
  expect(await isAllowed()).toBe(true);

  // The underscore is there because `with` is a reserved word.
  const with_ = async (app: LiveTestApp, id: string) =>
    (await app.im.fetchPrivateConversationBootstrap()).find(({ channelId }) => channelId === `0_${id}`);
  // Four lines in all, three from Anna and one from Ben. Only his is unread for her.
  expect(await with_(anna, benId)).toMatchObject({ unread: 1, lastMsgSeq: 4 });
  // Clearing empties Anna's own list. Ben keeps the conversation up to its fourth line, with
  // nothing unread after his answer.
  await anna.chat.clearConversation({ targetUserId: benId });
  expect(await with_(anna, benId)).toBeUndefined();
  expect(await with_(ben, annaId)).toMatchObject({ unread: 0, lastMsgSeq: 4 });
});
