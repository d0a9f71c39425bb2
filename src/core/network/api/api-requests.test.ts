/*
 * Checks, without a network, which request a call sends. An ApiHttpClient gets a transport that
 * writes each request as one line into an array and answers with a success that has no data. The
 * container hands this client to the APIs read from it, so the calls pass through their own paths,
 * queries and bodies. The table pairs a call with the line it must produce, and the last test
 * covers calls that must send nothing.
 */
import { expect, it } from 'vitest';
import { Container, override } from '../../state/container';
import { ApiHttpClient, apiHttpClientProvider } from '../api-http-client';
import { assetWalletApiProvider } from './asset-wallet-api';
import { communityApiProvider } from './community-api';
import { dramaApiProvider } from './drama-api';
import { fanClubApiProvider } from './fan-club-api';
import { imPrivateApiProvider } from './im-private-api';
import { liveApiProvider } from './live-api';
import { liveRoomEncryptApiProvider } from './live-room-encrypt-api';
import { liveTicketApiProvider } from './live-ticket-api';
import { mallApiProvider } from './mall-api';
import { ocrApiProvider } from './ocr-api';
import { payApiProvider } from './pay-api';
import { AlipayRechargePayRequest, payEntry, WechatOrderPayRequest } from './pay-order-request';
import { prettyNoApiProvider } from './pretty-no-api';
import { settlementAuthApiProvider } from './settlement-auth-api';

const requests: string[] = [];
/**
 * The base address is cut off again when a request is noted, so it has to be the same text in both
 * places.
 */
const client = new ApiHttpClient('https://api.test', {
  transport: async (request) => {
    // Null where a call sets no such header. The row for watchEvents gives ' 17 ' and expects 17
    // at the end of its line.
    const last = request.headers.get('last-event-id');
    // Decoding keeps the rows readable: keyword=%E8%A3%99 is noted as 裙. It also means that a row
    // can't tell an encoded slash from a bare one. A plus sign is left alone, which is why the
    // keyword ' a ' is expected as +a+.
    const path = decodeURIComponent(request.url.replace('https://api.test', ''));
    // Trimming takes off the spaces that an absent body and header leave at the end. With a header
    // but no body there are two spaces before it, as the row for watchEvents expects.
    requests.push([request.method, path, await request.text(), last ?? ''].join(' ').trim());
    // Nothing in the table depends on what a call makes of this answer; it just lets the request
    // come to an end.
    return Response.json({ code: '00000', success: true });
  },
});
const container = new Container({ overrides: [override(apiHttpClientProvider, () => client)] });
const mall = container.read(mallApiProvider);
const community = container.read(communityApiProvider);
const live = container.read(liveApiProvider);
const ticket = container.read(liveTicketApiProvider);
const encrypt = container.read(liveRoomEncryptApiProvider);
const chat = container.read(imPrivateApiProvider);
const wallet = container.read(assetWalletApiProvider);
/**
 * Nineteen digits, beyond the 9007199254740991 up to which a number is exact. Passed through a
 * number it would come out as 1234567890123456800 and the row would fail. Where a row has it
 * without quotes in a body, a JSON number with all its digits is demanded.
 */
const ID = '1234567890123456789';
/**
 * Shared by both rows for updateLivingSettings. There a ticketPriceTierId of '0' is left out,
 * while a blank monthlyTicketConfigId is sent as null and one that isn't given stays out.
 */
const unpaid = { encryptEnabled: true, ticketEnabled: false, previewDurationSeconds: 0 };
/**
 * The zeros matter: a version of 0 has to appear in the query like any other, so it mustn't be
 * dropped as empty. playbackSourceVersion goes out as playbackSourceEventVersion, after the rest.
 */
const versions = {
  metricsVersion: 0,
  roomStateVersion: 2,
  audienceStateVersion: 0,
  playbackSourceVersion: 4,
  heatVersion: 0,
  sessionVersion: 0,
  mediaHealthVersion: 0,
};
/**
 * Without as const the type would widen to string. The same target is expected as "POST" for
 * comments and reports, but as 4 in the query for snapshots.
 */
const post = { type: 'post', targetId: ID } as const;

/**
 * Used as it is and with filters added. Of those, hasStock=false is sent, ' 12.50 ' is trimmed but
 * keeps its last zero, and a maxPrice of '1e5' is left out.
 */
const search = { current: 1, keyword: '裙' };
/**
 * What follows the keyword is added by the API, not by the caller. The row with filters appends to
 * this text, so filters have to come after these parameters.
 */
const searched =
  '/search/page?current=1&size=20&keyword=裙&orderBy=0&isAllProdType=true&isActive=1&needActivity=1';

/**
 * Calls are wrapped in functions, so that nothing is sent while the table is built. The lines are
 * compared whole, so the order of keys counts as much as their values. Some rows pin down
 * conversions: a shopId of ' 12 ' becomes the number 12 while ' s1 ' stays the text "s1", an
 * actorId of 'abc' becomes 0, and pre_0_ is taken off a targetUserId. For areas, a pid of 0 sends
 * just the level, and a pid of 110000 just the pid.
 */
const rows: [call: () => Promise<unknown>, request: string][] = [
  [() => mall.prods.searchProductPage(search), `GET ${searched}`],
  [
    () => mall.prods.searchProductPage({ ...search, hasStock: false, minPrice: ' 12.50 ', maxPrice: '1e5' }),
    `GET ${searched}&hasStock=false&minPrice=12.50`,
  ],
  [
    () => mall.prods.getHotSalesPage({ current: 1, size: 20, userId: '' }),
    'GET /search/page?current=1&size=20&sort=2&orderBy=1&isActive=1&needActivity=1',
  ],
  [
    () => mall.order.refundOrders({ current: 2, refundSn: '' }),
    'GET /p/orderRefund/list?current=2&size=10&startTime=&endTime=',
  ],
  [
    () => mall.order.myOrders({ current: 1, status: 3 }),
    'GET /p/myOrder/myOrder?current=1&size=10&status=3&prodName=',
  ],
  [() => mall.order.cancelRefund({ refundSn: 'R20240101' }), 'PUT /p/orderRefund/cancel R20240101'],
  [
    () =>
      mall.order.confirm({
        uuid: 'u',
        addrId: ID,
        basketIds: [ID],
        dvyTypes: [{ shopId: ' 12 ' }, { shopId: ' s1 ' }],
      }),
    `POST /p/order/confirm {"uuid":"u","addrId":${ID},"basketIds":[${ID}],"dvyTypes":[{"shopId":12},{"shopId":"s1"}]}`,
  ],
  [
    () => mall.order.submit({ uuid: 'u', orderShopParams: [{ remarks: '1', shopId: ID }], roomId: ID }),
    `POST /p/order/submit {"uuid":"u","orderShopParams":[{"remarks":"1","shopId":${ID}}],"roomId":${ID}}`,
  ],
  [() => mall.shopCart.deleteItems({ basketIds: [ID, '7'] }), `PUT /p/shopCart/deleteItem [${ID},7]`],
  [
    () =>
      mall.shopCart.changeItem({
        basketId: '0',
        prodId: ID,
        skuId: ID,
        shopId: '3',
        count: -1,
        discountId: '7',
        stationId: '0',
      }),
    `POST /p/shopCart/changeItem {"basketId":0,"prodId":${ID},"skuId":${ID},"shopId":3,"count":-1,"discountId":7,"stationId":0,"type":0}`,
  ],
  [() => mall.area.listByPid({ pid: 0 }), 'GET /p/area/listByPid?level=1'],
  [() => mall.area.listByPid({ pid: 110000, level: 2 }), 'GET /p/area/listByPid?pid=110000'],
  [
    () => mall.delivery.listDeliveryCompanies({ dvyName: '  ' }),
    'GET /p/delivery/list?current=1&size=20&status=1',
  ],

  [
    () => community.post.publishPost({ content: ' hi ', imageUrls: ['a', 'b'] }),
    'POST /p/community/post/publish {"content":"hi","visibility":1,"mediaList":[{"mediaType":1,"url":"a","sort":0},{"mediaType":1,"url":"b","sort":1}]}',
  ],
  [
    () => community.comment.pageTargetComments({ target: post, pageNo: 1, actorId: 'abc' }),
    `POST /p/community/comment/page {"targetType":"POST","targetId":${ID},"pageNo":1,"pageSize":20,"actorId":0}`,
  ],
  [
    () => community.follow.operateFollow({ followeeId: ID, status: 'following', liveRecordId: ' ' }),
    `POST /p/community/follow/operate {"followeeId":${ID},"targetStatus":"FOLLOWING"}`,
  ],
  [
    () =>
      community.report.createReport({
        target: post,
        reportType: 'verbalAttack',
        reportContent: ' ',
        evidenceUrl: null,
      }),
    `POST /p/community/report/create {"targetType":"POST","targetId":${ID},"reportType":"VERBAL_ATTACK"}`,
  ],
  [
    () => community.stats.queryInteractionSnapshots({ targets: [post] }),
    `POST /p/community/interaction/snapshot/query {"items":[{"targetType":4,"targetId":${ID}}],"modules":[1],"statFields":[1,2,3,4]}`,
  ],
  [
    () => community.textImage.watchEvents({ generationId: 'a/b', eventUrl: ' ', lastEventId: ' 17 ' }).next(),
    'GET /p/community/text-image/generations/a/b/events  17',
  ],
  [
    () => container.read(dramaApiProvider).search({ size: 7, categoryId: '' }),
    'GET /p/video/search?current=1&size=7',
  ],
  [
    () => container.read(prettyNoApiProvider).getMallPage({ current: 1, digits: 6, keyword: '' }),
    'GET /p/user/pretty-no/mall/page?current=1&size=20&digits=6',
  ],
  [
    () =>
      container.read(settlementAuthApiProvider).submitSettlementAuth({
        auditType: 3,
        enterpriseName: null,
        taxpayerNo: '',
        accountNo: '62',
        bankBranchName: '',
        accountFileUrl: '/a',
      }),
    'POST /p/user/settlementAuth/submit {"auditType":3,"enterpriseName":null,"accountNo":"62","accountFileUrl":"/a","isDefault":null}',
  ],
  [
    () => container.read(payApiProvider).payOrder({ request: WechatOrderPayRequest.toJson(ID) }),
    `POST /p/order/pay {"payType":8,"orderNumbers":"${ID}","returnUrl":"","systemType":"4","payPassword":""}`,
  ],
  [
    () =>
      container
        .read(payApiProvider)
        .payOrder({ request: WechatOrderPayRequest.toJson('7', payEntry.diamondRecharge) }),
    'POST /p/order/pay {"payType":8,"orderNumbers":"7","returnUrl":"","systemType":"4","payPassword":"","payEntry":3}',
  ],
  [
    () => wallet.payRechargeOrderWithAlipay({ request: AlipayRechargePayRequest.toJson(ID, true) }),
    `POST /p/app/asset/recharge/order/pay {"packageId":${ID},"payType":7,"returnUrl":"","systemType":4,"alipaySandbox":true}`,
  ],
  [
    () => wallet.createRechargeOrder({ packageId: ID, payType: 'BALANCE' }),
    `POST /p/app/asset/recharge/order/create?packageId=${ID}&payType=BALANCE`,
  ],
  [
    () =>
      wallet.pageTransactionBills({
        current: 1,
        size: 20,
        assetCode: ' ',
        accountType: 'INCOME',
        month: '',
        transactionType: 0,
      }),
    'GET /p/app/asset/transaction/bill/page?current=1&size=20&accountTypeCode=INCOME&transactionType=0',
  ],
  [
    () => container.read(ocrApiProvider).recognizeBankCard({ imageUrl: '' }),
    'POST /p/ocr/recognize {"imageType":"BANK_CARD"}',
  ],

  [() => live.getRoomInfo({ roomId: ID }), `GET /p/live/liveRoom/getRoomInfo?roomId=${ID}`],
  [
    () => live.getRoomInfo({ roomId: ID, versions }),
    `GET /p/live/liveRoom/getRoomInfo?roomId=${ID}&metricsVersion=0&roomStateVersion=2&audienceStateVersion=0&heatVersion=0&sessionVersion=0&mediaHealthVersion=0&playbackSourceEventVersion=4`,
  ],
  [
    () => live.updateLivingSettings({ ...unpaid, ticketPriceTierId: '0', monthlyTicketConfigId: ' ' }),
    'PUT /p/live/liveRoom/updateLivingSettings {"encryptEnabled":true,"ticketEnabled":false,"monthlyTicketConfigId":null,"previewDurationSeconds":0}',
  ],
  [
    () => live.updateLivingSettings({ ...unpaid, ticketPriceTierId: ID, expectedMonthlyTicketVersion: 3 }),
    `PUT /p/live/liveRoom/updateLivingSettings {"encryptEnabled":true,"ticketEnabled":false,"ticketPriceTierId":${ID},"expectedMonthlyTicketVersion":3,"previewDurationSeconds":0}`,
  ],
  [
    () => live.muteSession({ roomId: ID, targetUserId: '7' }),
    `POST /p/live/supervisor/punish/mute {"roomId":${ID},"targetUserId":7,"punishType":1}`,
  ],
  [
    () => ticket.purchase({ roomId: ' 1 ', liveRecordId: ID, configId: ' ', ticketTypeCode: 'SINGLE' }),
    `POST /p/app/live/ticket/purchase {"roomId":"1","liveRecordId":"${ID}","ticketTypeCode":"SINGLE"}`,
  ],
  [
    () => ticket.batchSaveFreeUsers({ freeDurationOptionId: '1', userIds: [' '], candidateType: 'FAN' }),
    'POST /p/app/live/ticket/free-user/batch {"freeDurationOptionId":"1","candidateType":"FAN"}',
  ],
  [
    () => encrypt.verify({ roomId: ' 1024 ', password: ' 0420 ' }),
    'POST /p/live/liveRoom/encrypt/verify {"roomId":1024,"password":"0420"}',
  ],
  [
    () => encrypt.config({ roomId: ' r1 ', encryptEnabled: false, password: ' ' }),
    'PUT /p/live/liveRoom/encrypt/config {"roomId":"r1","encryptEnabled":false}',
  ],
  [
    () => container.read(fanClubApiProvider).getMembers({ anchorId: ID, pageNum: 1, keyword: ' a ' }),
    `GET /p/live/fanClub/${ID}/members?pageNum=1&pageSize=20&keyword=+a+`,
  ],
  [
    () => chat.checkMessageSend({ targetUserId: ` pre_0_${ID} ` }),
    `POST /p/im/private/message/check {"targetUserId":${ID}}`,
  ],
];

// The pairs are made into objects because $request in the title takes its value from the property
// of that name. A failing test is thus named by the line it expected.
it.each(rows.map(([call, request]) => ({ call, request })))('$request', async ({ call, request }) => {
  // The transport writes into this one array for all tests, so it is emptied in place before each
  // call.
  requests.length = 0;
  // Some can't do without an answer, and there is none here.
  await call().catch(() => null);
  // Exactly one line may be there. A second request fails the row, and so does a call that
  // rejected before sending, whose error has been swallowed above.
  expect(requests).toEqual([request]);
});

// Bad identifiers and absent values must reject, while deleting nothing must resolve. Either way
// the transport must not be reached.
it('sends nothing where an identifier is none or there is nothing to do', async () => {
  requests.length = 0;
  await expect(community.comment.deleteComment({ commentId: '12a' })).rejects.toThrow('12a');
  // The refusal comes with the promise of next(), so the iterator has to be advanced once. As a
  // segment of a path, '..' would be resolved away and lead to another address.
  await expect(community.textImage.watchEvents({ generationId: '..' }).next()).rejects.toThrow('..');
  // An empty list is no error, and neither is the next one, whose single identifier is blank. A
  // rejection of either would fail the test, as nothing catches it.
  await mall.browseLog.deleteBrowseLogs({ ids: [] });
  await ticket.removeFreeUsers({ userIds: [' '] });
  // Here no number is left once the prefix is set aside, unlike the targetUserId in the table that
  // ends in digits. The message repeats the identifier as it was given.
  await expect(chat.clearConversation({ targetUserId: 'u_abc' })).rejects.toThrow('非法 targetUserId: u_abc');
  await expect(ticket.purchase({ roomId: ' ', liveRecordId: '' })).rejects.toThrow('roomId 不能为空');
  // Both identifiers are present this time, but neither configId nor ticketTypeCode is. The row in
  // the table gets through with a blank configId because it has a ticketTypeCode.
  await expect(ticket.purchase({ roomId: '1', liveRecordId: '2' })).rejects.toThrow('至少需要传入一个');
  // Looked at once after all the calls, so a request from any of them shows up here.
  expect(requests).toEqual([]);
});
