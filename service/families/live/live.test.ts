/*
 * Drives the live, gift, fan club, ticket, messaging and runtime calls against one running
 * service, as a table of rows that each pair a call with the answer expected. The setup picks a
 * broadcast open to everyone and three people from the service's world, and gives each person an
 * app of their own. The rows share that world and the said record, so they build on each other: an
 * id stored by one is sent by a later one, and a club joined or a password set stays in force.
 * Moving or dropping a row can therefore break those below it.
 */
import { afterAll, beforeAll, expect } from 'vitest';
import type { RunningService } from '../../start-service';
import { startStillService } from '../../start-still-service';
import { type LiveTestApp, liveTestApp } from '../../test-app';
import { type Rows, testRows } from '../../test-rows';
import { type Broadcast, broadcasts } from '../../world/live/broadcasts';
import { fanClubs } from '../../world/live/fan-clubs';
import { roomLocks } from '../../world/live/room-locks';
import { rooms } from '../../world/live/rooms';
import { tickets } from '../../world/live/tickets';
import { conversations } from '../../world/messaging/conversations';
import { serviceChannels } from '../../world/messaging/service-channels';
import { ledger } from '../../world/money/ledger';
import { people } from '../../world/people/people';

/**
 * Filled in beforeAll and read only inside functions, since the module body, with the whole table,
 * is evaluated before the hook runs.
 */
let service: RunningService;
/**
 * Destructuring an empty array leaves all three undefined until beforeAll assigns them; the cast
 * spares every row a check for that.
 */
let [viewer, anchor, newcomer] = [] as unknown as [LiveTestApp, LiveTestApp, LiveTestApp];
let broadcast: Broadcast;
/**
 * These are still empty strings while the table is being built. The call half of a row may use
 * them, because it runs later, but the expected half is evaluated at once, which is why it matches
 * ids by shape and not by value.
 */
let [viewerId, anchorId, roomId, liveRecordId, friendId] = ['', '', '', '', ''];

// The order matters here: the broadcast comes first, the viewer is chosen by how they stand to its
// anchor, and the apps and the wallet need the ids found that way.
beforeAll(async () => {
  ({ service } = await startStillService());
  const { world } = service;
  // The first rows expect canWatch, a ticket permission and a club name before anything is bought
  // or unlocked. So the room's anchor must have a club, and the room neither a password nor a
  // single ticket setting.
  const isOpenToAll = ({ room }: Broadcast) =>
    world.get(fanClubs).of(room.anchorId) &&
    !world.get(roomLocks).of(room).password &&
    !world.get(tickets).settingOf(room).single;
  // The cast hides that find may give undefined. If no broadcast fits, the next line throws on
  // reading its room, and the suite stops in setup instead of failing row by row.
  broadcast = world.get(broadcasts).all().find(isOpenToAll) as Broadcast;
  [roomId, anchorId, liveRecordId] = [broadcast.room.id, broadcast.room.anchorId, broadcast.id];
  // People who own a room are kept out of the candidates, so neither the viewer nor the friend is
  // an anchor.
  const anchors = [...world.get(rooms).values()].map((room) => room.anchorId);
  const others = [...world.get(people).keys()].filter((id) => !anchors.includes(id));
  // The viewer needs a past and a blank slate at once. getHome expects isMember to be false and
  // im.createChannel is to open their service channel, while the bootstrap row needs at least one
  // conversation with messages to list.
  const isNew = (id: string) =>
    !broadcast.audience.has(id) &&
    !world.get(fanClubs).memberOf(anchorId, id) &&
    !world.get(serviceChannels).has(id) &&
    world.get(conversations).of(id).length > 0;
  // An empty string means nobody qualified; the rows would then fail on their answers, as no
  // person has that id.
  viewerId = others.find(isNew) ?? '';
  // Simply the first candidate who isn't the viewer. The friend isn't put through isNew, so no row
  // may assume that they are outside the audience or the club.
  friendId = others.find((id) => id !== viewerId) ?? '';
  // The order of ids must follow the order of names on the left: the newcomer is the friend,
  // acting for themselves in getPunishStatus.
  [viewer, anchor, newcomer] = [viewerId, anchorId, friendId].map((id) => liveTestApp(service, id)) as [
    LiveTestApp,
    LiveTestApp,
    LiveTestApp,
  ];
  // Written as const so that the type and asset keep their literal types instead of widening to
  // string.
  const wallet = { personId: viewerId, type: 'WALLET', asset: 'DIAMOND' } as const;
  // With null as the source, the amount is taken from no other account. The 100,000 diamonds have
  // to be there before the rows that send gifts, join the club and buy a ticket.
  const moves = [{ from: null, to: wallet, amount: 100_000 }];
  world.get(ledger).book({ bizType: 'recharge', bizNo: '', remark: '', moves });
});
// Handing back what stop returns lets Vitest wait for it, should it be a promise.
afterAll(() => service.stop());

/** What one row answered, for those that come after it. */
const said: Record<string, string> = {};
/**
 * Passes when at least one element has these fields. Other elements and extra fields are ignored,
 * but an empty list fails, so it also proves that something was listed.
 */
const some = (record: object) => expect.arrayContaining([expect.objectContaining(record)]);
/**
 * Asks for a string with at least one character, so an empty string, null or a number fails.
 */
const text = expect.stringMatching(/./);
/**
 * Accepts zero too: it checks the type of a figure, not that anything was counted.
 */
const count = expect.any(Number);
/**
 * Nineteen digits are beyond what a JavaScript number holds exactly, about 9.007 × 10^15, so ids
 * must arrive as strings. An id that was turned into a number on the way fails here.
 */
const bigId = expect.stringMatching(/^\d{19}$/);
/**
 * A function and not a constant, because an object built at load time would keep the empty ids for
 * good.
 */
const ask = () => ({ roomId, liveRecordId });
/**
 * The supervisor and punishment rows all aim at the friend, which leaves the viewer free to go on
 * watching, buying and chatting.
 */
const somebody = () => ({ roomId, targetUserId: friendId });
/**
 * Shared by two steps: one row sends it as it is to turn tickets on, and encrypt.config sends it
 * again with ticketEnabled overridden to false. The 60 seconds come back in the answers about the
 * preview.
 */
const settings = { encryptEnabled: false, ticketEnabled: true, previewDurationSeconds: 60 };
/**
 * The tier comes from the getHome row, so that one must run first. Joining and renewing pass
 * different request numbers, r1 and r2, which keeps them two separate requests.
 */
const joining = (requestNo: string) => ({ anchorId, tierId: said.tier ?? '', requestNo });

/**
 * Each entry holds a call and the answer it should give. The calls are functions, so nothing is
 * sent while the table is built; the order of the entries is the story they tell.
 */
const rows: Rows = {
  'live.getRoomInfo': [
    () => viewer.live.getRoomInfo({ roomId }),
    {
      roomId: bigId,
      liveRecordId: bigId,
      roomState: 'living',
      liveRoom: { userId: bigId, coverImg: text, roomAvailability: 'available' },
      anchorUser: { nickName: text },
      onlineCount: count,
      clubName: text,
      viewerAccess: { kickedOut: false },
      canWatch: true,
    },
  ],
  'live.getLiveTypeOptions': [() => viewer.live.getLiveTypeOptions(), some({ code: 1, label: '唱歌' })],
  'im.registerOrLogin': [
    () => viewer.im.registerOrLogin(),
    { uid: text, userSig: text, userSigExpireAt: count, runtimeSnapshot: null },
  ],
  'im.registerOrLoginToIm': [
    () => viewer.im.registerOrLoginToIm({ ...ask(), anonUserid: viewerId }),
    {
      uid: text,
      hasTicketPermission: true,
      runtimeSnapshot: {
        anchorUserId: bigId,
        publisherSession: 'living',
        topOnlineUsers: some({ userId: bigId }),
      },
    },
  ],
  'im.registerOrLoginAnchorToIm': [
    () => anchor.im.registerOrLoginAnchorToIm(ask()),
    { badgeClub: bigId, clubName: text, runtimeSnapshot: { mediaHealth: 'healthy' } },
  ],
  'im.sendLevelEntryNotice': [() => viewer.im.sendLevelEntryNotice(ask()), null],
  'live.getOnlineUsers': [
    () => viewer.live.getOnlineUsers({ roomId }),
    some({ userId: bigId, nickName: text }),
  ],
  'live.getCurrentLiveRoomInfo': [
    () => anchor.live.getCurrentLiveRoomInfo(),
    { roomId: bigId, recordId: bigId, liveStatus: 1, startTime: expect.any(Date) },
  ],
  'live.reportShareHeat': [() => viewer.live.reportShareHeat({ liveRecordId, sourceBizId: null }), null],

  'gift.getGiftCategoryList': [
    async () => {
      // The answer carries the categories twice, parsed and raw. The row checks both but returns
      // only the parsed list, so that the matcher below can look for one category in a plain
      // array.
      const { list, rawCategories } = await viewer.gift.getGiftCategoryList({ anchorId });
      // Remembers the second gift of the first category. sendGift sends three of it, and the
      // record row then expects 玫瑰 with giftCount 3, so another index here would break that name.
      said.gift = list.categories[0]?.gifts[1]?.giftId ?? '';
      // Equal lengths show that parsing dropped no category, which the matcher below wouldn't
      // notice, as it looks for a single one.
      expect(rawCategories).toHaveLength(list.categories.length);
      return list.categories;
    },
    some({
      categoryCode: 'privilege',
      gifts: some({ giftId: bigId, price: count, coverImgUrl: text, locked: true, status: 0 }),
    }),
  ],
  'gift.sendGift': [
    () =>
      viewer.gift.sendGift({
        liveRoomId: roomId,
        liveRecordId,
        receiverId: anchorId,
        giftId: said.gift ?? '',
        count: 3,
      }),
    {
      success: true,
      balanceSnapshots: [{ userId: bigId, assetCode: 'DIAMOND', serverTime: expect.any(Date) }],
    },
  ],
  'gift.pageSendGiftRecords': [
    () => viewer.gift.pageSendGiftRecords({ current: 1, size: 5, startTime: null, endTime: null }),
    { records: some({ objectId: bigId, giftName: '玫瑰', giftCount: 3, recordType: 'gift' }) },
  ],

  'fanClub.getHome': [
    async () => {
      // The home is read before the viewer joins, hence isMember false in the expected answer.
      const home = await viewer.fanClub.getHome({ anchorId });
      // The first tier is what the viewer joins with and renews. With no home or no tiers this
      // becomes an empty string, and the join row is the one to fail.
      said.tier = home?.tierList[0]?.id ?? '';
      // Kept for the anchor's saveSettings row, which sends the club's present theme back while
      // changing its name and notice.
      said.theme = home?.badgeThemeId ?? '';
      return home;
    },
    { clubId: bigId, isMember: false, memberCount: count, tierList: some({ id: bigId, payAmount: '99' }) },
  ],
  'fanClub.joinFanClub': [
    () =>
      viewer.fanClub.joinFanClub({
        ...joining('r1'),
        joinLiveRoomId: roomId,
        joinLiveRecordId: liveRecordId,
      }),
    { status: 1, memberLevel: count, themeColor: text },
  ],
  'fanClub.renewFanClub': [() => viewer.fanClub.renewFanClub(joining('r2')), { status: 1 }],
  'fanClub.getMembers': [
    () => anchor.fanClub.getMembers({ anchorId, pageNum: 1 }),
    { records: some({ userId: bigId, clubName: text, totalContributionAmount: text }) },
  ],
  'fanClub.getMyFanClubs': [
    () => viewer.fanClub.getMyFanClubs(),
    some({ anchorId: bigId, status: 1, expireTime: text, liveRoomId: bigId }),
  ],
  'live.getClubOnlineUsers': [
    () => viewer.live.getClubOnlineUsers({ roomId }),
    some({ userId: bigId, clubLevel: count, isFansTeam: 1 }),
  ],
  'fanClub.getClubLevels': [
    () => viewer.fanClub.getClubLevels(),
    some({ levelNo: 1, needGrowthValue: count }),
  ],
  'fanClub.queryRank': [
    () => viewer.fanClub.queryRank({ anchorId, periodType: 3, pageNum: 1 }),
    { records: some({ userId: bigId, rankNo: 1, contributionAmount: text }) },
  ],
  'fanClub.getPlatformClubRank': [
    () => viewer.fanClub.getPlatformClubRank({ periodType: 1 }),
    some({ rank: 1, anchorUserId: bigId, totalGrowthValue: count, isCurrentClub: false }),
  ],
  'fanClub.getPlatformClubRankCurrent': [
    () => viewer.fanClub.getPlatformClubRankCurrent({ anchorId, periodType: 3 }),
    { isOnRank: true, rank: count, roomId: bigId },
  ],
  'fanClub.getDashboard': [
    () => anchor.fanClub.getDashboard({ anchorId }),
    { dataTab: { memberCount: count }, manageTab: { clubName: text }, levelTab: { currentLevel: count } },
  ],
  'fanClub.getManageDataTab': [
    () => anchor.fanClub.getManageDataTab({ anchorId }),
    { totalGiftAmount: text },
  ],
  'fanClub.getManageLevelTab': [
    () => anchor.fanClub.getManageLevelTab({ anchorId }),
    { clubLevelList: some({ levelNo: 12 }) },
  ],
  'fanClub.saveSettings': [
    () =>
      anchor.fanClub.saveSettings({
        anchorId,
        clubName: '新团名',
        clubNotice: '欢迎',
        badgeThemeId: said.theme ?? '',
      }),
    null,
  ],
  'fanClub.getManageSettingsTab': [
    () => anchor.fanClub.getManageSettingsTab({ anchorId }),
    { clubName: '新团名', noticeMaxLength: 200, badgeThemeList: some({ id: bigId, themeColor: text }) },
  ],
  'fanClub.getLiveRoomPanel': [
    () => anchor.fanClub.getLiveRoomPanel({ anchorId }),
    { overview: { anchorId: bigId, currentLevel: count }, todayStats: { todayJoinCount: count } },
  ],
  'fanClub.quitFanClub': [() => viewer.fanClub.quitFanClub({ anchorId }), null],
  'fanClub.clearExpiredMyFanClubs': [() => viewer.fanClub.clearExpiredMyFanClubs(), count],
  'fanClub.openFanClub': [
    () => {
      // The anchor of this suite can't open a club, since setup chose a broadcast whose anchor
      // already has one. So the row looks for a room whose anchor has none.
      const clubless = [...service.world.get(rooms).values()].find(
        (room) => !service.world.get(fanClubs).of(room.anchorId),
      );
      // Makes an app just for this call, acting as that other anchor.
      return liveTestApp(service, clubless?.anchorId ?? '').fanClub.openFanClub();
    },
    null,
  ],

  'live.addSupervisor': [() => anchor.live.addSupervisor(somebody()), null],
  'live.getSupervisorList': [
    () => anchor.live.getSupervisorList({ roomId }),
    some({ id: bigId, userId: bigId }),
  ],
  'live.removeSupervisor': [() => anchor.live.removeSupervisor(somebody()), null],
  'live.muteSession': [() => anchor.live.muteSession(somebody()), { id: bigId, nickName: text }],
  'live.kickFromSession': [() => anchor.live.kickFromSession(somebody()), { id: bigId }],
  'live.blacklistUser': [() => anchor.live.blacklistUser(somebody()), { id: bigId }],
  'live.getPunishStatus': [
    () => newcomer.live.getPunishStatus(somebody()),
    {
      targetUserId: bigId,
      banned: true,
      kickedOut: true,
      black: true,
      timeBanned: false,
      activePunishList: some({ id: bigId }),
    },
  ],
  'live.getPunishPage': [
    async () => {
      // The mute, kick and blacklist rows all hit the same friend, yet one record with total 1 is
      // expected. An earlier row that punished somebody else as well would change that total.
      const page = await anchor.live.getPunishPage({ current: 1 });
      // The id for relievePunish, which must come after this row and after getPunishStatus, as
      // that one still expects the punishments to hold.
      said.punishment = page.records[0]?.id ?? '';
      return page;
    },
    { total: 1, size: 10, records: [{ id: bigId, pic: text }] },
  ],
  'live.relievePunish': [() => anchor.live.relievePunish({ punishId: said.punishment ?? '' }), null],

  'ticket.listConfigs': [
    async () => {
      // Only the first monthly config is needed; it is undefined when there are none, and is then
      // stored as an empty string.
      const [monthly] = await anchor.ticket.listConfigs({ ticketTypeCode: 'MONTHLY' });
      // These are what the row returns, so the matcher speaks of single tickets only.
      const singles = await anchor.ticket.listConfigs({ ticketTypeCode: 'SINGLE' });
      // Both ids are needed by updateLivingSettings, which puts a single and a monthly ticket on
      // the room. From then on the preview row expects hasPermission false, until the viewer buys
      // a ticket.
      [said.single, said.monthly] = [singles[0]?.id ?? '', monthly?.id ?? ''];
      return singles;
    },
    some({ id: bigId, status: 1, payAssetAmount: count }),
  ],
  'live.getLiveTicketStartOptions': [
    () => anchor.live.getLiveTicketStartOptions(),
    { priceTierOptions: some({ id: bigId, payAssetAmount: count }), defaultPreviewDurationSeconds: 60 },
  ],
  'live.updateLivingSettings': [
    () =>
      anchor.live.updateLivingSettings({
        ...settings,
        ticketPriceTierId: said.single,
        monthlyTicketConfigId: said.monthly,
      }),
    { roomId: bigId, previewDurationSeconds: 60 },
  ],
  'ticket.getRoomSetting': [
    () => anchor.ticket.getRoomSetting({ roomId }),
    {
      ticketEnabled: 1,
      ticketConfigId: bigId,
      monthlyTicketConfigId: bigId,
      ticketOptions: some({ singleBase: true }),
    },
  ],
  'ticket.getCurrentPreviewDuration': [
    () => viewer.ticket.getCurrentPreviewDuration(ask()),
    { living: true, ticketEnabled: true, hasPermission: false, remainingPreviewSeconds: 60 },
  ],
  'ticket.purchase': [() => viewer.ticket.purchase({ ...ask(), ticketTypeCode: 'SINGLE' }), bigId],
  'ticket.getPermission': [
    () => viewer.ticket.getPermission(ask()),
    { hasPermission: true, orderNo: bigId, expireTime: expect.any(Date) },
  ],
  'ticket.listSessionTicketPaidUsers': [
    () => anchor.ticket.listSessionTicketPaidUsers({ roomId, current: 1 }),
    { records: some({ userId: bigId, payAssetAmount: count, payTime: expect.any(Date) }) },
  ],
  'ticket.listSessionMonthlyPaidUsers': [
    () => anchor.ticket.listSessionMonthlyPaidUsers({ roomId, current: 1 }),
    { size: 50, records: expect.any(Array) },
  ],
  'ticket.getSessionTicketStatistics': [
    () => anchor.ticket.getSessionTicketStatistics({ roomId }),
    { recordId: bigId, ticketBuyerCount: count, ticketRevenue: count },
  ],
  'ticket.getSessionMonthlyStatistics': [
    () => anchor.ticket.getSessionMonthlyStatistics({ roomId }),
    { monthlyBuyerCount: count },
  ],
  'ticket.listFreeDurationOptions': [
    async () => {
      // The row expects an option with dictCode '0' somewhere in the list, whereas the later rows
      // use whichever comes first.
      const options = await anchor.ticket.listFreeDurationOptions();
      // Used to free the friend alone, then in a batch of friend and viewer. The friend is already
      // free by then, so that batch expects successCount 1 and one person skipped. The list of
      // free users expects the label 永久 for this duration.
      said.duration = options[0]?.id ?? '';
      return options;
    },
    some({ id: bigId, dictCode: '0' }),
  ],
  'ticket.listFreeUserCandidates': [
    () => anchor.ticket.listFreeUserCandidates({ current: 1, candidateType: 'CONSUME' }),
    { records: some({ userId: bigId, userNo: text, freeGranted: false }) },
  ],
  'ticket.saveFreeUser': [
    () => anchor.ticket.saveFreeUser({ userId: friendId, freeDurationOptionId: said.duration }),
    null,
  ],
  'ticket.batchSaveFreeUsers': [
    () =>
      anchor.ticket.batchSaveFreeUsers({
        freeDurationOptionId: said.duration ?? '',
        userIds: [friendId, viewerId],
      }),
    { successCount: 1, skipped: [{ userId: bigId, reason: '已是免费用户' }] },
  ],
  'ticket.listFreeUsers': [
    () => anchor.ticket.listFreeUsers({ current: 1, size: 100 }),
    { records: some({ userId: bigId, freeDurationOptionId: bigId, periodLabel: '永久' }) },
  ],
  'ticket.removeFreeUsers': [() => anchor.ticket.removeFreeUsers({ userIds: [friendId] }), null],

  'encrypt.getPermission': [() => anchor.encrypt.getPermission(), { hasEncryptPermission: true }],
  'encrypt.config': [
    async () => {
      // An earlier row turned tickets on for this room. They are turned off again before the room
      // gets its password.
      await anchor.live.updateLivingSettings({ ...settings, ticketEnabled: false });
      // The spaces around the password are deliberate: the verify row sends 0420 without them and
      // must be let in, so they have to be trimmed on the way. That row tests the same for the
      // room id with a leading space.
      return anchor.encrypt.config({ roomId, encryptEnabled: true, password: ' 0420 ' });
    },
    null,
  ],
  'encrypt.verify': [() => viewer.encrypt.verify({ roomId: ` ${roomId}`, password: '0420' }), null],
  'encrypt.getStatus': [
    () => viewer.encrypt.getStatus({ roomId }),
    { encryptRequired: true, hasEncryptPermission: true, passwordMasked: '****', passwordVersion: 1 },
  ],
  'recordPermission.getStatus': [
    () => anchor.recordPermission.getStatus({ roomId }),
    { hasRecordPermission: true },
  ],
  'recordPermission.reportUse': [() => anchor.recordPermission.reportUse({ roomId }), null],
  'live.leaveAudienceRoom': [() => viewer.live.leaveAudienceRoom({ ...ask(), liveUserId: viewerId }), null],

  'live.submitAnchorAuth': [
    () =>
      viewer.live.submitAnchorAuth({
        realName: '林小满',
        identityCardNumber: '110101199003077715',
        identityCardPicFront: null,
        identityCardPicBack: null,
        identityCardPicHold: '/storage/a.jpg',
        talentVideo: null,
      }),
    null,
  ],
  'live.checkAuthStatus': [
    () => viewer.live.checkAuthStatus(),
    { authStatus: 0, realName: '林**', userId: bigId },
  ],

  'im.fetchPrivateConversationBootstrap': [
    async () => {
      // Returns the whole list, in which one conversation with a text among its recent messages is
      // enough; isNew made sure that the viewer has a conversation.
      const all = await viewer.im.fetchPrivateConversationBootstrap();
      // The first conversation serves messageSync, which asks for two messages from the start, and
      // then setUnread.
      said.channel = all[0]?.channelId ?? '';
      return all;
    },
    some({
      channelType: 1,
      lastMsgSeq: count,
      recents: some({ payload: expect.stringContaining('"text"') }),
    }),
  ],
  'im.messageSync': [
    () =>
      viewer.im.messageSync({
        channelId: said.channel ?? '',
        channelType: 1,
        startMessageSeq: 0,
        pullMode: 0,
        limit: 2,
      }),
    { endMessageSeq: count, messages: some({ messageId: bigId, channelType: '1', fromUid: text }) },
  ],
  'im.setUnread': [() => viewer.im.setUnread({ channelId: said.channel ?? '', maxSeq: 99 }), null],
  'im.getShopChannelInfo': [() => viewer.im.getShopChannelInfo(), null],
  'im.createChannel': [
    async () => {
      // Setup chose a viewer without a service channel, so this call starts from nothing.
      const channel = await viewer.im.createChannel();
      // Kept apart from said.channel, because updateChannel and sendAutoReply are about this
      // channel and not the private conversation.
      said.service = channel.channelId ?? '';
      return channel;
    },
    { channelId: text, peerUserId: 'customer_service', imChannel: { sendAutoReply: 0 } },
  ],
  'im.updateChannel': [
    () => viewer.im.updateChannel({ channelId: said.service ?? '' }),
    { employeeName: text, userIsOnline: 1 },
  ],
  'im.sendAutoReply': [() => viewer.im.sendAutoReply({ channelId: said.service ?? '' }), null],

  'chat.createChannel': [
    async () => {
      // The id is sent with a leading space and the prefix u_, but a bare 19-digit id is expected
      // back, so both must be stripped on the way.
      const channel = await viewer.chat.createChannel({ targetUserId: ` u_${friendId}` });
      // Asked for later together with the id nobody. Two ids go in and one overview is expected,
      // which shows that an unknown channel is left out instead of failing the call.
      said.chat = channel?.channelId ?? '';
      return channel;
    },
    { channelType: 1, targetUserId: bigId },
  ],
  'chat.checkMessageSend': [
    () => viewer.chat.checkMessageSend({ targetUserId: friendId }),
    { allowed: true },
  ],
  'chat.fetchUserRelationOverview': [
    () => viewer.chat.fetchUserRelationOverview({ targetUserId: friendId }),
    { blockedByMe: false, remark: '' },
  ],
  'chat.batchUserRelationOverview': [
    () => viewer.chat.batchUserRelationOverview({ channelIds: [said.chat ?? '', 'nobody'] }),
    [expect.objectContaining({ targetUserId: bigId, nickName: text, levelUrl: text, status: 1 })],
  ],
  'runtime.getRoomSnapshot': [
    () => viewer.runtime.getRoomSnapshot({ roomId }),
    { liveRecordId: bigId, liveState: 'LIVE', canWatch: true, playbackUrl: text, title: text },
  ],
  'runtime.getAnchorCurrent': [
    () => anchor.runtime.getAnchorCurrent({}),
    { snapshot: { roomId: bigId }, controlStatus: 'NONE', controlTokenId: null },
  ],
  'runtime.continueLive': [
    async () => {
      // As const keeps sourceMode a literal, as a plain object would widen it to string.
      const going = { liveRecordId, sourceMode: 'MOBILE_SDK', takeoverConfirmed: true } as const;
      const result = await anchor.runtime.continueLive(going);
      // A pending token, used by the media check and then by cancelTakeover. It has served its
      // purpose once the takeover is cancelled.
      said.control = result.controlGrant?.controlToken ?? '';
      return result;
    },
    { activeRecord: { liveState: 'LIVE' }, controlGrant: { controlStatus: 'PENDING', controlToken: text } },
  ],
  'runtime.requestMediaCheck': [
    () => anchor.runtime.requestMediaCheck({ liveRecordId, controlToken: said.control }),
    { controlStatus: 'PENDING', publishStreamName: text },
  ],
  'runtime.cancelTakeover': [
    () => anchor.runtime.cancelTakeover({ liveRecordId, controlToken: said.control }),
    { resultType: 'CANCELLED' },
  ],
  'runtime.start': [
    async () => {
      // The blank cover is sent on purpose next to a real title, and the title is expected back in
      // the new record.
      const wish = { roomId, title: '今晚见', coverUrl: '', category: 1, sourceMode: 'MOBILE_SDK' } as const;
      // The broadcast from setup is still live at this point. With restartCurrent the answer must
      // be CREATED, a new record in PREPARING and not the running one.
      const result = await anchor.runtime.start({ ...wish, restartCurrent: true });
      // Overwrites the token of the cancelled takeover, so that the stop row controls the new
      // record.
      said.control = result.controlGrant?.controlToken ?? '';
      // The new record has an id of its own, and stopping liveRecordId instead would address the
      // old broadcast. As this one never went on air, the stop row expects publishedAt null and no
      // viewers.
      said.record = result.activeRecord.liveRecordId;
      return result;
    },
    {
      resultType: 'CREATED',
      activeRecord: { title: '今晚见', liveState: 'PREPARING', canWatch: false },
      controlGrant: { controlStatus: 'ACTIVE', mobilePublishCredential: { pushUrl: text } },
    },
  ],
  'runtime.stop': [
    () => anchor.runtime.stop({ liveRecordId: said.record ?? '', controlToken: said.control }),
    { endedReason: 'ANCHOR_STOPPED', summary: { publishedAt: null, viewerCount: 0 } },
  ],

  'chat.clearConversation': [() => viewer.chat.clearConversation({ targetUserId: friendId }), null],
};

// Passed as a function because viewer is still undefined when this line runs.
testRows(rows, () => viewer);
