/*
 * Checks that what belongs to one person can't be read or changed by another through the API.
 * Before the tests, one of each kind of thing is made for Anna, and its identifier is kept in
 * things under a word in capitals. The entries of calls use these words in paths and bodies, and
 * ask puts the identifiers in their place. Each request is sent with Ben's token, which must fail,
 * and then with Anna's, which must succeed. All entries run in order on one world, so moving or
 * adding one can change what later ones find.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type RunningService, startService } from '../start-service';
import { comments } from '../world/community/comments';
import { posts } from '../world/community/posts';
import { textImages } from '../world/community/text-images';
import { broadcasts } from '../world/live/broadcasts';
import { grantControl } from '../world/live/controls';
import { fanClubs } from '../world/live/fan-clubs';
import { moderation } from '../world/live/moderation';
import { roomLocks } from '../world/live/room-locks';
import { tickets } from '../world/live/tickets';
import { addresses } from '../world/mall/addresses';
import { invoices } from '../world/mall/invoices';
import { type Order, orderLineOf, orders } from '../world/mall/orders';
import { products } from '../world/mall/products';
import { refunds } from '../world/mall/refunds';
import { notifications } from '../world/messaging/notifications';
import { newServiceChannel, serviceChannels } from '../world/messaging/service-channels';
import { ledger } from '../world/money/ledger';
import { recharges } from '../world/money/recharges';
import { settlementAccounts } from '../world/money/settlement-accounts';
import { withdrawals } from '../world/money/withdrawals';
import { people } from '../world/people/people';
import { prettyNumbers } from '../world/people/pretty-numbers';
import { sessions } from '../world/people/sessions';
import { uploads } from '../world/uploads';

/** What is Anna's, by the word that stands for its identifier below. */
let things: Readonly<Record<string, string>>;
let service: RunningService;
/**
 * Session tokens for the authorization header, not identifiers; Anna's identifier is in things.
 */
let [anna, ben] = ['', ''];
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  const { world } = service;
  // Anna is the anchor of the first broadcast that fits. The dashboard and settings calls need her
  // fan club, and a room with a password or a single ticket is passed over.
  const broadcast = world
    .get(broadcasts)
    .all()
    .find(
      ({ room }) =>
        world.get(fanClubs).of(room.anchorId) &&
        !world.get(roomLocks).of(room).password &&
        !world.get(tickets).settingOf(room).single,
    );
  if (!broadcast) throw new Error('No room for Anna');
  const annaId = broadcast.room.anchorId;
  // Neither Ben nor Carl may already keep order in the room: Ben might then rightly mute somebody
  // there, and Carl is yet to be added as a supervisor by one of the calls.
  const [benId = '', carlId = ''] = [...world.get(people).keys()].filter(
    (id) => id !== annaId && !world.get(moderation).keepsOrder(broadcast.room, id),
  );
  [anna, ben] = [annaId, benId].map((id) => world.get(sessions).open(id)) as [string, string];

  // Ben gets the same diamonds and cash as Anna, so an empty wallet can't be the reason why he is
  // refused.
  for (const personId of [annaId, benId])
    for (const [type, asset] of [
      ['WALLET', 'DIAMOND'],
      ['INCOME', 'CASH'],
    ] as const) {
      const moves = [{ from: null, to: { personId, type, asset }, amount: 1_000_000 }];
      world.get(ledger).book({ bizType: 'system_adjust', bizNo: '', remark: '', moves });
    }
  const [address] = world.get(addresses).of(annaId);
  const product = [...world.get(products).values()].find(({ onSale }) => onSale);
  if (!address || !product) throw new Error('Nothing to buy, or nowhere to live');
  const all = world.get(orders);
  // Places a new order of one product for Anna and runs the given steps on it in turn: order()
  // stays unpaid, order(pay, send) is on its way. Each use makes an order of its own, so calls on
  // one don't disturb another.
  const order = (...steps: ((order: Order) => void)[]) => {
    const lines = [orderLineOf(product, product.skus[0], 1)];
    const free = { reduction: 0, freight: 0, coupon: null, remarks: '' };
    const placed = all.place({ buyerId: annaId, shopId: product.shopId, address, lines, ...free });
    for (const step of steps) step(placed);
    return placed;
  };
  const pay = (one: Order) => all.pay(one);
  const send = (one: Order) => all.send(one, '云雀速运');
  // The paid one serves the invoice and a new refund request, the sent one the delivery, the
  // receipt and the refund asked for below.
  const [paid, sent] = [order(pay), order(pay, send)];
  const returned = { line: null, withGoods: true, reason: 1, description: '', mobile: '', photos: '' };
  // Asks for the whole total. The calls then lower the amount, cancel the refund and only after
  // that confirm the receipt of the same order.
  const refund = world.get(refunds).ask({ order: sent, amount: sent.total, ...returned });
  const header = { headerType: 2, headerName: '安娜', taxNumber: '', email: '' };

  const account = (accountNo: string) =>
    world.get(settlementAccounts).submit(annaId, {
      ...{ auditType: 3, holder: '安娜', taxpayerNo: null, accountNo, branch: null, bankCode: null },
      ...{ licenseFileUrl: null, accountFileUrl: null },
    });
  // Two accounts, because the calls make the spare one the default and then delete it, while the
  // usual one has to stay for the withdrawals.
  const [usual, spare] = [account('6200111122223333'), account('6200111122224444')];
  // Has to come before the withdrawal further down, which is requested to the usual account.
  world.get(settlementAccounts).verifyAll();
  const income = { personId: annaId, type: 'INCOME', asset: 'CASH' } as const;
  const numbers = world.get(prettyNumbers);
  // Two numbers that nobody holds. The wanted one is ordered but left unpaid, for the call that
  // pays it; the held one is given outright, for those that renew, wear and take it off.
  const [wanted, held] = numbers.all.filter((one) => !numbers.holdingOf(one));
  if (!wanted || !held) throw new Error('No number is free');
  // Thirty days from now in milliseconds: 30 times 86,400,000 is 2,592,000,000.
  const until = Date.now() + 30 * 86_400_000;
  // Visibility 3, because Ben must be refused even the reading of it. The remark below hangs on
  // this post, so it has to be out of his reach as well.
  const diary = world.get(posts).add({ authorId: annaId, content: '日记', visibility: 3 }, []);
  const target = { type: 'POST', id: diary.id } as const;
  const channel = newServiceChannel(annaId);
  world.get(serviceChannels).set(annaId, channel);
  // Anna has thrown Carl out of the room, which gives the relieve call a punishment to lift.
  const kick = { kind: 'kick', roomId: broadcast.room.id, recordId: broadcast.id } as const;
  const told = { personId: annaId, title: '', summary: '', content: '', jumpType: '', jumpPayload: '' };

  // Keys must be made of capital letters alone, since ask looks up unbroken runs of capitals; one
  // with a digit or an underscore would never be found. Nor may a key equal a word that calls use
  // in its plain sense, such as GET, INCOME or LIKED. LINE comes from an order that has been
  // received already, ready for the review call, and UNPAID from one without any steps.
  things = {
    ANNA: annaId,
    CARL: carlId,
    ADDRESS: address.id,
    PROVINCE: String(address.provinceId),
    CITY: String(address.cityId),
    AREA: String(address.areaId),
    UNPAID: order().number,
    PAID: paid.number,
    SENT: sent.number,
    LINE: order(pay, send, (one) => all.receive(one)).lines[0]?.id ?? '',
    REFUND: refund.sn,
    INVOICE: world.get(invoices).apply(annaId, paid.number, header).id,
    RECHARGE: world.get(recharges).order(annaId, world.get(recharges).packages[0]?.id ?? '').orderNo,
    ACCOUNT: usual.id,
    SPARE: spare.id,
    WITHDRAWAL: world.get(withdrawals).request(income, usual, 20_000, world.get(ledger)).orderNo,
    BOUGHT: numbers.order(annaId, wanted, wanted.packages[0]?.id ?? '', null).no,
    NUMBER: numbers.give(annaId, held, Date.now(), until, false).id,
    MONTH: held.packages[0]?.id ?? '',
    DIARY: diary.id,
    REMARK: world.get(comments).add({ target, authorId: annaId, content: '嗯', reply: null }).id,
    CARDS: world.get(textImages).begin(annaId, '慢慢来', 'key').id,
    CHANNEL: channel.id,
    NOTICE: world.get(notifications).add(annaId, { what: 'announced', told }).id,
    ROOM: broadcast.room.id,
    BROADCAST: broadcast.id,
    CONTROL: grantControl(broadcast, 'ACTIVE').token,
    KICK: world.get(moderation).punish({ ...kick, personId: carlId, operatorId: annaId }).id,
    THEME: world.get(fanClubs).themes[0]?.id ?? '',
    FILE: world.get(uploads).add({ path: '/storage/card.jpg', ownerId: annaId }),
  };
});
afterAll(() => service.stop());

/** In capitals stands what is Anna's. Each finds what the ones before it have left. */
const calls: [call: string, body?: unknown][] = [
  ['GET /p/address/addrInfo/ADDRESS'],
  ['PUT /p/address/defaultAddr/ADDRESS'],
  [
    'PUT /p/address/updateAddr',
    {
      ...{ addrId: 'ADDRESS', provinceId: 'PROVINCE', cityId: 'CITY', areaId: 'AREA' },
      ...{ receiver: '本', mobile: '13800138001', addr: '别处7号' },
    },
  ],
  ['DELETE /p/address/deleteAddr/ADDRESS'],

  ['GET /p/myOrder/orderDetail?orderNumber=UNPAID'],
  ['GET /p/order/getOrderPayInfoByOrderNumber?orderNumbers=UNPAID'],
  ['POST /p/order/pay', { orderNumbers: 'UNPAID', payType: 7 }],
  ['PUT /p/myOrder/cancel/UNPAID'],
  ['DELETE /p/myOrder/UNPAID'],
  ['GET /p/orderInvoice/info/INVOICE'],
  ['DELETE /p/orderInvoice/INVOICE'],
  ['POST /p/orderInvoice', { orderNumber: 'PAID', headerType: 2, headerName: '本' }],
  ['POST /p/orderRefund/apply', { orderNumber: 'PAID', refundType: 1, applyType: 1, refundAmount: 0.01 }],
  ['GET /p/myDelivery/orderInfo/SENT'],
  ['GET /p/orderRefund/info?refundSn=REFUND'],
  ['PUT /p/orderRefund/updateRefundAmount', { refundSn: 'REFUND', refundAmount: 0.01 }],
  ['PUT /p/orderRefund/cancel', 'REFUND'],
  ['PUT /p/myOrder/receipt/SENT'],
  ['POST /p/prodComm', [{ orderItemId: 'LINE', content: '很好', score: 5 }]],

  ['POST /p/order/pay', { orderNumbers: 'RECHARGE', payType: 7, payEntry: 3 }],
  ['POST /p/app/asset/recharge/pay/callback/alipay', { orderNo: 'RECHARGE', success: false }],
  [
    'POST /p/app/asset/exchange/create',
    { fromUserId: 'ANNA', toUserId: 'ANNA', accountTypeCode: 'INCOME', fromAmount: 1, toAmount: 10 },
  ],
  [
    'POST /p/app/asset/withdraw/submit',
    { accountTypeCode: 'INCOME', settlementAuthId: 'ACCOUNT', invoiceUrls: ['/storage/a.pdf'], amount: 100 },
  ],
  ['GET /p/app/asset/withdraw/detail?orderNo=WITHDRAWAL'],
  ['GET /p/user/settlementAuth/setDefault/SPARE'],
  ['DELETE /p/user/settlementAuth/delete/SPARE'],
  ['POST /p/user/pretty-no/orders/pay', { orderNo: 'BOUGHT' }],
  ['POST /p/user/pretty-no/orders/renew', { assetId: 'NUMBER', pricingItemId: 'MONTH' }],
  ['POST /p/user/pretty-no/assets/NUMBER/wear'],
  ['POST /p/user/pretty-no/assets/NUMBER/unwear'],

  ['POST /p/community/post/detail', { postId: 'DIARY' }],
  ['POST /p/community/like/operate', { targetType: 'COMMENT', targetId: 'REMARK', targetStatus: 'LIKED' }],
  ['POST /p/community/comment/delete', { commentId: 'REMARK' }],
  ['POST /p/community/post/delete', { postId: 'DIARY' }],
  ['GET /p/community/text-image/generations/CARDS'],
  ['GET /p/community/text-image/generations/CARDS/candidates'],
  ['POST /p/community/text-image/generations/CARDS/cancel'],
  ['POST /p/app-notification/detail', { notificationId: 'NOTICE' }],
  ['POST /p/app-notification/read', { notificationId: 'NOTICE' }],
  ['POST /p/wuKongIm/channel/messageSync', { channel_id: 'CHANNEL' }],
  ['POST /p/wuKongIm/conversations/setUnread', { channel_id: 'CHANNEL', maxSeq: 9 }],
  ['POST /p/wuKongIm/updateChannel', { channelId: 'CHANNEL' }],
  ['POST /p/wuKongIm/sendAutoReply?channelId=CHANNEL'],

  ['PUT /p/live/liveRoom/encrypt/config', { roomId: 'ROOM', encryptEnabled: false }],
  ['POST /p/live/access/record-permission/use?roomId=ROOM'],
  ['GET /p/live/supervisor/punish/status?roomId=ROOM&targetUserId=CARL'],
  ['POST /p/live/supervisor/punish/relieve', { punishId: 'KICK' }],
  ['POST /p/live/supervisor/punish/mute', { roomId: 'ROOM', targetUserId: 'CARL' }],
  ['POST /p/live/supervisor/add', { roomId: 'ROOM', targetUserId: 'CARL' }],
  ['POST /p/live/supervisor/remove', { roomId: 'ROOM', targetUserId: 'CARL' }],
  ['GET /p/app/live/ticket/session-ticket-paid-users?roomId=ROOM'],
  ['GET /p/app/live/ticket/session-monthly-statistics?roomId=ROOM'],
  ['GET /p/live/fanClub/manage/ANNA/dashboard'],
  ['POST /p/live/fanClub/manage/settings', { anchorId: 'ANNA', clubName: '安娜团', badgeThemeId: 'THEME' }],
  ['POST /p/live/liveRoom/anchor/registerOrLogin', { roomId: 'ROOM', liveRecordId: 'BROADCAST' }],
  ['POST /p/live/runtime/v2/records/BROADCAST/continue', { sourceMode: 'MOBILE_SDK' }],
  ['POST /p/live/runtime/v2/records/BROADCAST/media-check'],
  ['POST /p/live/runtime/v2/records/BROADCAST/takeover/cancel'],
  ['POST /p/live/runtime/v2/records/BROADCAST/stop'],
];

/**
 * Sends one entry of calls in the name of whoever the token belongs to and gives back the parsed
 * answer, also when the service refuses.
 */
async function ask(token: string, call: string, body?: unknown) {
  const named = (text: string) => text.replace(/[A-Z]+/g, (word) => things[word] ?? word);
  // The names are filled in before the split at the space, and only the first two pieces are used,
  // so a call holds just one space, between method and path.
  const [method, path = ''] = named(call).split(' ');
  // Ben sends Anna's control token as well, so his refusal in the broadcast calls can't come from
  // lacking it. The body is turned into JSON first and named afterwards, which also reaches words
  // deep inside lists and objects; identifiers in it therefore arrive as strings.
  const answer = await fetch(service.addresses.api + path, {
    method,
    headers: { authorization: token, 'X-Live-Control-Token': things.CONTROL ?? '' },
    ...(body !== undefined && { body: named(JSON.stringify(body)) }),
  });
  return answer.json();
}

// Later entries lean on earlier ones: ADDRESS is read, made the default and changed before it is
// deleted. Running a single entry alone can therefore give another result.
it.each(calls)('%s is for nobody but Anna', async (call: string, body?: unknown) => {
  // Ben has to go first. After Anna's deletion he would be refused because the thing is gone,
  // which would prove nothing about whose it is.
  expect(await ask(ben, call, body)).toMatchObject({ success: false });
  // Shows that the request itself is sound, so that Ben's failure comes down to who is asking and
  // not to a wrong path or body.
  expect(await ask(anna, call, body)).toMatchObject({ success: true });
});

it('Where a file lies is told to whoever has put it there', async () => {
  // Stands apart from calls because the difference lies in data rather than in success: Ben gets
  // null where Anna, who owns the upload, gets the path.
  const call = 'GET /p/file/get_file_by_id?fileId=FILE';
  expect([(await ask(ben, call)).data, (await ask(anna, call)).data]).toEqual([
    null,
    { filePath: '/storage/card.jpg' },
  ]);
});
