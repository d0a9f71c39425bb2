/*
 * Walks one person through the shop, the community, text images, dramas, levels, pretty numbers
 * and payouts, as a table of rows that each pair a call with its expected answer. The setup starts
 * a service and searches its world for a person and a product that suit all the rows. Ids pass
 * from row to row through said and a few variables, and one order, one post and one refund go
 * through their whole lives, so the rows rely on their written order. Where the other side has to
 * act, as in paying, sending or granting, a row changes the world directly before its call.
 */
import { afterAll, beforeAll, expect } from 'vitest';
import { type RunningService, startService } from '../start-service';
import { type TestApp, testApp } from '../test-app';
import { type Rows, testRows } from '../test-rows';
import { addresses } from '../world/addresses';
import { clans } from '../world/clans';
import { follows } from '../world/follows';
import { ledger } from '../world/ledger';
import { orders } from '../world/orders';
import { partners } from '../world/partners';
import { people } from '../world/people';
import { type Product, products } from '../world/products';
import { refunds } from '../world/refunds';
import { reviews } from '../world/reviews';
import { rooms } from '../world/rooms';

/**
 * Assigned in beforeAll. The rows read it inside their functions, which run after that.
 */
let service: RunningService;
let app: TestApp;

// The hook assigns variables declared further down. That works because Vitest calls it only after
// the whole module has been evaluated.
beforeAll(async () => {
  // Port 0 lets the system pick a free port, so the suite can run beside another service; the real
  // address is read from service.addresses when a row needs it.
  service = await startService({ port: 0, app: null });
  const { world } = service;
  // An array, because it is searched several times and an iterator of keys could be walked only
  // once.
  const everybody = [...world.get(people).keys()];
  // Finds somebody who follows this person without being followed back. The follow row needs that
  // one-way start: a single call by me must turn the relation into mutual. An empty string means
  // there is no such fan.
  const fanOf = (id: string) =>
    everybody.find((fan) => world.get(follows).has(fan, id) && !world.get(follows).has(id, fan)) ?? '';
  // Somebody with unreviewed parcels and a fan, who isn't among those whose accounts the partner's rows need.
  const isBuyer = (id: string) => {
    // Reviews point to order lines and not to orders, so the ids of lines are what gets compared.
    const reviewed = world.get(reviews).map(({ orderLineId }) => orderLineId);
    // Only received orders count here, as orders in any other status say nothing about a parcel
    // being there to review.
    const received = world
      .get(orders)
      .of(id)
      .filter(({ status }) => status === 'received');
    // One received order with none of its lines reviewed is enough; an order with even one
    // reviewed line doesn't count.
    return received.some(({ lines }) => lines.every((line) => !reviewed.includes(line.id)));
  };
  // All conditions must hold for the same person. Leaving partners out keeps the settlement
  // account that me adds and deletes apart from the one the partner withdraws to.
  me = everybody.find((id) => isBuyer(id) && fanOf(id) && !world.get(partners).has(id)) ?? '';
  // Searched again for the person chosen; the result can't be empty unless me is, since the line
  // above asked for a fan.
  friend = fanOf(me);
  // The first partner will do. The default stands in when there are none, and the partner rows
  // then fail on their own.
  [partnerId = ''] = world.get(partners).keys();
  [chiefId = ''] = world.get(clans).keys();
  // Used once, to ask for anchor levels as somebody who has a room.
  anchorId = [...world.get(rooms).values()][0]?.anchorId ?? '';
  // The rows buy two and later one more of the first SKU, so a stock above 20 leaves plenty.
  // Should nothing match, the cast hides the undefined, and rows fail on reading product.id.
  product = [...world.get(products).values()].find((one) => one.onSale && one.skus[0].stock > 20) as Product;
  // Everything runs as me except a few rows that make an app for the anchor, the partner or the
  // clan's chief.
  app = testApp(service, me);
});
afterAll(() => service.stop());

/**
 * Not set until beforeAll, so rows must read it inside their functions and never in the expected
 * half.
 */
let product: Product;
/**
 * Empty until the hook has searched the world.
 */
let [me, friend, partnerId, chiefId, anchorId] = ['', '', '', '', ''];

/** What one row answered, for those that come after it. */
const said: Record<string, unknown> = {};
/**
 * Confirming and submitting send the same value, which ties the two steps together. It serves both
 * orders of this suite, each confirmed anew before it is submitted.
 */
const uuid = 'a1b2';
/**
 * One matching element is enough, whatever else the world holds in that list; an empty list fails.
 */
const some = (record: object) => expect.arrayContaining([expect.objectContaining(record)]);
/**
 * Fails on an empty string, so it tells a filled field from one that is merely present.
 */
const text = expect.stringMatching(/./);
/**
 * Ids of 19 digits don't fit a JavaScript number exactly, so one that comes back as a number or
 * shortened fails.
 */
const bigId = expect.stringMatching(/^\d{19}$/);
/**
 * The product as the cart and a direct order both name it. It is built on each call because the
 * product isn't known at load time.
 */
const line = () => ({
  prodId: product.id,
  skuId: product.skus[0].id,
  shopId: product.shopId,
  stationId: '0',
});
/**
 * Borrows region and receiver from an address the person already has, so that only the street is
 * invented here.
 */
const address = () => {
  // May be undefined for somebody without addresses; spreading it then adds nothing.
  const [first] = service.world.get(addresses).of(me);
  // The fields after the spread win over the copied ones. With commonAddr 0 the new address isn't
  // the default, which address.addrInfo checks before a later row makes it so.
  return { ...first, addr: '望江路8号', userType: 0, commonAddr: 0, lat: '', lng: '' };
};
/**
 * One object that is changed in place: publishPost fills in targetId, and the later rows pass this
 * same object as their target. Before that row its id is empty.
 */
const myPost = { type: 'post', targetId: '' } as { type: 'post'; targetId: string };
/**
 * Set by order.submit and used by nearly every order, delivery and invoice row after it. The order
 * cancelled later doesn't overwrite it.
 */
let orderNumber = '';
/**
 * Set by order.applyRefund, and needed by each refund row from there on.
 */
let refundSn = '';
/**
 * Looks the order up afresh each time, so a row gets it as the calls before have left it. It makes
 * sense only once order.submit has set the number.
 */
const lastOrder = () => service.world.get(orders).find(me, orderNumber);

/**
 * The calls are functions and run later, whereas the expected halves are built right here.
 */
const rows: Rows = {
  'textImage.createGeneration': [
    async () => {
      // Created first although its other rows come near the end: watching, choosing and cancelling
      // all refer to this generation.
      const created = await app.textImage.createGeneration({
        text: '慢慢来，比较快。',
        idempotencyKey: 'k1',
      });
      // The answer says processing; the rows on its events and snapshot later expect it to be
      // completed.
      said.generation = created.generationId;
      return created;
    },
    { generationId: bigId, status: 'processing', eventUrl: text },
  ],
  'prods.getProdInfo': [
    () => app.prods.getProdInfo({ prodId: product.id }),
    {
      prodId: bigId,
      skuList: some({ skuId: bigId, price: expect.any(Number) }),
      deliveryMode: { hasShopDelivery: true },
    },
  ],
  'prods.getProdCommData': [
    () => app.prods.getProdCommData({ prodId: service.world.get(reviews)[0]?.productId ?? '' }),
    { number: expect.any(Number), prodCommDtoPage: { records: some({ prodCommId: bigId, content: text }) } },
  ],
  'prods.getProdCommPageByProd': [
    () =>
      app.prods.getProdCommPageByProd({
        prodId: service.world.get(reviews)[0]?.productId ?? '',
        current: 1,
        evaluate: -1,
      }),
    { records: some({ score: expect.any(Number) }) },
  ],
  'prods.getGuessYouLikePage': [() => app.prods.getGuessYouLikePage(), { products: some({ prodId: bigId }) }],
  'prods.getHotSalesPage': [
    () => app.prods.getHotSalesPage({ current: 2, size: 5 }),
    { current: 2, products: some({ prodId: bigId }) },
  ],
  'prods.searchProductPage': [
    () => app.prods.searchProductPage({ current: 1, keyword: '耳机', maxPrice: ' 9999 ', sort: 5 }),
    { products: some({ prodName: expect.stringContaining('耳机') }) },
  ],
  'prods.getRenovationPage': [
    () => app.prods.getRenovationPage({ current: 1, primaryCategoryId: product.categoryId }),
    { products: some({ prodId: bigId }) },
  ],
  'prods.getHotSearch': [() => app.prods.getHotSearch(), some({ title: text })],
  'category.getCategoryInfo': [
    () => app.category.getCategoryInfo(),
    some({ categoryId: bigId, categoryName: text }),
  ],

  'coupon.listByProdId': [
    async () => {
      // The answer may be null, which becomes an empty list so that the search below works and the
      // matcher is what fails.
      const list = (await app.coupon.listByProdId({ prodId: product.id, shopId: product.shopId })) ?? [];
      // Keeps the whole coupon and takes the first that can still be received, because receiving
      // any other wouldn't be expected to answer 领取成功.
      said.coupon = list.find((coupon) => (coupon as { canReceive: boolean }).canReceive);
      return list;
    },
    some({ couponId: bigId, shopId: bigId }),
  ],
  'coupon.receive': [
    () => app.coupon.receive({ couponId: (said.coupon as { couponId: string }).couponId }),
    '领取成功',
  ],
  'collection.addOrCancel': [() => app.collection.addOrCancel({ prodId: product.id }), true],
  'collection.collectionProds': [
    () => app.collection.collectionProds({ current: 1 }),
    { prodIds: expect.arrayContaining([expect.stringMatching(/^\d{19}$/)]) },
  ],
  'browseLog.save': [() => app.browseLog.save({ prodId: product.id }), null],
  'browseLog.getPage': [
    async () => {
      // The row above saved a visit to the product, so there is at least one record to find.
      const page = await app.browseLog.getPage({ current: 1 });
      // The id is for the delete row just after this one.
      said.visit = page.records[0]?.prodBrowseLogId;
      return page;
    },
    { records: some({ prodBrowseLogId: bigId, price: expect.any(Number) }) },
  ],
  'browseLog.deleteBrowseLogs': [() => app.browseLog.deleteBrowseLogs({ ids: [said.visit as string] }), null],

  'area.listByPid': [() => app.area.listByPid({ pid: 0 }), some({ areaName: '广东省' })],
  'address.addAddr': [() => app.address.addAddr(address()), '保存成功'],
  'address.list': [
    async () => {
      // Comes after addAddr, whose answer is only a message, so the id of the new address has to
      // be found in the list.
      const list = (await app.address.list({ isDefaultFirst: true })) ?? [];
      // With the default address asked for first, the one just added, which isn't the default, is
      // taken from the end. Updating, ordering and deleting all use this id.
      said.address = (list.at(-1) as { addrId: string }).addrId;
      return list;
    },
    some({ addrId: bigId, addr: '望江路8号' }),
  ],
  'address.addrInfo': [
    () => app.address.addrInfo({ addrId: said.address as string }),
    { addrId: bigId, commonAddr: 0 },
  ],
  'address.updateAddr': [
    () => app.address.updateAddr({ ...address(), addrId: said.address, addr: '桂花巷3号' }),
    '保存成功',
  ],
  'address.setDefault': [() => app.address.setDefault({ addrId: said.address as string }), null],

  'shopCart.changeItem': [() => app.shopCart.changeItem({ ...line(), basketId: '0', count: 2 }), 2],
  'shopCart.getInfo': [
    async () => {
      // The cart is read back for the line's basketId, since changeItem answers only with the
      // count, here 2.
      const cart = await app.shopCart.getInfo();
      // The cart is nested by shop, then by discount group, then by item. This takes the first
      // group of each shop and joins their items into one list; a shop without groups adds
      // nothing.
      const lines = cart?.shopCarts.flatMap(
        ({ shopCartItemDiscounts: [group] }) => group?.shopCartItems ?? [],
      );
      // Matched by SKU and not by position, so other things in the cart don't matter.
      said.line = lines?.find(({ skuId }) => skuId === product.skus[0].id);
      return cart;
    },
    { shopCarts: some({ shopId: bigId, shopName: text }) },
  ],
  'shopCart.checkItems': [
    () => {
      // Ticks the line before order.confirm, which takes it by its basketId.
      const { basketId, skuId } = said.line as { basketId: string; skuId: string };
      return app.shopCart.checkItems({ items: [{ basketId, skuId, isChecked: true }] });
    },
    null,
  ],
  'shopCart.getExpiryProdList': [() => app.shopCart.getExpiryProdList(), expect.any(Array)],
  'shopCart.cleanExpiryProdList': [() => app.shopCart.cleanExpiryProdList(), null],

  'order.confirm': [
    () =>
      app.order.confirm({
        uuid,
        addrId: said.address,
        basketIds: [(said.line as { basketId: string }).basketId],
        dvyTypes: [{ shopId: product.shopId, stationId: 0, dvyType: 1 }],
        userChangeCoupon: 0,
        couponParams: [],
      }),
    { totalCount: 2, shopCartOrders: some({ shopId: bigId }) },
  ],
  'shopCart.deleteItems': [
    () => app.shopCart.deleteItems({ basketIds: [(said.line as { basketId: string }).basketId] }),
    null,
  ],
  'order.submit': [
    async () => {
      // The cart line was deleted by the row above, after confirming. Submitting must still make
      // the order, so it rests on what was confirmed under uuid and not on the cart. The spaces
      // around the remark are expected to be gone in orderDetail.
      const answer = await app.order.submit({
        uuid,
        addrId: said.address,
        orderShopParams: [{ shopId: product.shopId, stationId: 0, remarks: ' 请发顺路的快递 ' }],
        orderInvoiceList: null,
        roomId: null,
      });
      // Exactly one number is expected although the field is plural: everything bought here comes
      // from a single shop.
      orderNumber = answer?.orderNumbers ?? '';
      return answer;
    },
    { orderNumbers: bigId, duplicateError: 0 },
  ],
  'order.getOrderPayInfoByOrderNumber': [
    () => app.order.getOrderPayInfoByOrderNumber({ orderNumbers: orderNumber }),
    { orderNumbers: bigId, endTime: text },
  ],
  'order.myOrders': [
    () => app.order.myOrders({ current: 1, status: 1 }),
    { records: some({ status: 1, orderItemDtos: some({ prodId: bigId, prodCount: 2 }) }) },
  ],
  'order.refundOrders': [
    async () => {
      // Pays in the world, as no row does it through the app. The order stood at status 1 in the
      // row before and must be at 2 in orderDetail, where canRefund is expected.
      service.world.get(orders).pay(lastOrder());
      // Paying alone makes no refund, so the total is still 0; this row has to stay ahead of
      // applyRefund.
      return app.order.refundOrders({ current: 1 });
    },
    { current: 1, total: 0 },
  ],
  'order.orderDetail': [
    () => app.order.orderDetail({ orderNumber }),
    {
      orderId: bigId,
      status: 2,
      remarks: '请发顺路的快递',
      canRefund: true,
      userAddrDto: { addr: '桂花巷3号' },
      orderItemDtos: some({ orderItemId: bigId }),
    },
  ],
  'order.applyRefund': [
    async () => {
      // The request wants the ids of the order and of its line besides the order number, and
      // submitting gave only the number.
      const order = lastOrder();
      // Asks for 1 at first; the next row raises it to 2.5, which is what refundDetail must show.
      // The two photos go out as one string with a comma and are expected back as a list of two.
      await app.order.applyRefund({
        refundId: 0,
        orderId: order.id,
        orderNumber,
        applyType: 2,
        refundType: 2,
        orderItemId: order.lines[0]?.id,
        buyerReason: 1,
        refundAmount: 1,
        photoFiles: '/storage/a.jpg,/storage/b.jpg',
      });
      // The refund's number is read from the world instead of the answer, taking the first refund
      // listed for me.
      refundSn = service.world.get(refunds).of(me)[0]?.sn ?? '';
      // The row returns null itself, so its expected null shows only that applying didn't throw.
      // The refund is really checked by the rows that follow.
      return null;
    },
    null,
  ],
  'order.updateRefundAmount': [() => app.order.updateRefundAmount({ refundSn, refundAmount: 2.5 }), null],
  'order.refundDetail': [
    () => app.order.refundDetail({ refundSn }),
    {
      refundAmount: 2.5,
      orderItemId: bigId,
      photoFiles: ['/storage/a.jpg', '/storage/b.jpg'],
      returnAddress: { addr: text },
      items: some({ prodId: bigId }),
    },
  ],
  'delivery.listDeliveryCompanies': [
    () => app.delivery.listDeliveryCompanies({ dvyName: ' 速运 ' }),
    [{ id: '1', name: '云雀速运' }],
  ],
  'order.submitRefundExpress': [
    () => {
      // Plays the seller's part. The refund is granted before the buyer hands in the number of the
      // return parcel.
      service.world.get(refunds).grant(service.world.get(refunds).find(me, refundSn));
      return app.order.submitRefundExpress({
        refundSn,
        expressId: 1,
        expressName: '云雀速运',
        expressNo: 'YQ1',
      });
    },
    null,
  ],
  'order.resubmitRefundExpress': [
    () =>
      app.order.resubmitRefundExpress({ refundSn, expressId: 2, expressName: '晨光快递', expressNo: 'CG2' }),
    null,
  ],
  'order.cancelRefund': [
    async () => {
      // Turns the same refund down before cancelling it. Both have to come after the two express
      // rows, which work on a granted refund.
      service.world.get(refunds).refuse(service.world.get(refunds).find(me, refundSn));
      return app.order.cancelRefund({ refundSn });
    },
    null,
  ],
  'order.receipt': [
    () => {
      // Sends the parcel in the world so that there is something to receive. The company named
      // here is the one delivery.orderInfo expects, with status 4 after the receipt.
      service.world.get(orders).send(lastOrder(), '云雀速运');
      return app.order.receipt({ orderNumber });
    },
    null,
  ],
  'delivery.orderInfo': [
    () => app.delivery.orderInfo({ orderNumber }),
    some({ deliveryDto: expect.objectContaining({ flowId: text, companyName: '云雀速运', status: 4 }) }),
  ],
  'prods.submitProdComm': [
    () => {
      // Reviews belong to order lines, so the id comes from the order just received.
      const [bought] = lastOrder().lines;
      // The review names the same product as the line it is for.
      const review = { content: '很喜欢', score: 5, isAnonymous: 0, pics: '', prodId: product.id };
      // Reviews are sent as a list, here with a single entry.
      return app.prods.submitProdComm({ reviews: [{ ...review, orderItemId: bought?.id }] });
    },
    null,
  ],
  'orderInvoice.apply': [
    () => app.orderInvoice.apply({ orderNumber, headerType: 2, headerName: '林女士', email: 'a@b.c' }),
    true,
  ],
  'orderInvoice.reissue': [
    () =>
      app.orderInvoice.reissue({
        orderNumber,
        headerType: 1,
        headerName: '小满手作',
        invoiceTaxNumber: '99',
      }),
    true,
  ],
  'orderInvoice.info': [
    async () => {
      // Applying and reissuing answer only true, so the invoice's id is taken from the order. The
      // expected header is the one reissue set, not the one first applied for.
      said.invoice = (await app.order.orderDetail({ orderNumber }))?.orderInvoiceId;
      return app.orderInvoice.info({ orderInvoiceId: said.invoice as string });
    },
    { orderInvoiceId: bigId, headerName: '小满手作', invoiceState: 1, userId: bigId },
  ],
  'orderInvoice.cancel': [() => app.orderInvoice.cancel({ orderInvoiceId: said.invoice as string }), true],
  'order.deleteOrder': [() => app.order.deleteOrder({ orderNumber }), '删除成功'],
  'order.cancel': [
    async () => {
      // This order skips the cart: the item itself is passed to confirm. One piece is enough, as
      // it is only there to be cancelled.
      const orderItem = { ...line(), prodCount: 1, distributionCardNo: '' };
      // Must run before submitting, as it gives uuid something new to stand for after the first
      // order.
      await app.order.confirm({ uuid, addrId: said.address, orderItem });
      // Its number stays local, because orderNumber belongs to the first order.
      const submitted = await app.order.submit({ uuid, addrId: said.address });
      // Cancelled while unpaid: unlike the first order, nothing here pays for it.
      return app.order.cancel({ orderNumber: submitted?.orderNumbers ?? '' });
    },
    null,
  ],
  'address.deleteAddr': [() => app.address.deleteAddr({ addrId: said.address as string }), null],

  'post.publishPost': [
    async () => {
      // Two pictures, so that the detail row can check their order: b.jpg is second and must have
      // sort 1, which makes the count start at 0.
      const imageUrls = ['/storage/a.jpg', '/storage/b.jpg'];
      // The spaces around the text are expected to be trimmed, as the detail row looks for it
      // without them.
      const published = await app.post.publishPost({ content: ' 今天的云很好看 ', imageUrls });
      // Gives the shared target its id. Every like, favourite, comment and statistics row on the
      // post depends on it.
      myPost.targetId = published?.postId ?? '';
      return published;
    },
    { postId: bigId, status: 'normal' },
  ],
  'post.fetchPostDetail': [
    () => app.post.fetchPostDetail({ postId: myPost.targetId }),
    {
      authorId: bigId,
      content: '今天的云很好看',
      mediaList: some({ url: '/storage/b.jpg', sort: 1 }),
      liked: false,
    },
  ],
  'post.pagePublicPosts': [
    () => app.post.pagePublicPosts({ pageNo: 2 }),
    some({ postId: bigId, content: text }),
  ],
  'post.pageFollowingPosts': [() => app.post.pageFollowingPosts({ pageNo: 1 }), some({ postId: bigId })],
  'post.pageUserPosts': [
    () => app.post.pageUserPosts({ authorId: me, pageNo: 1 }),
    some({ content: '今天的云很好看' }),
  ],
  'like.operateLike': [
    () => app.like.operateLike({ target: myPost, status: 'liked' }),
    { status: 'liked', likeCount: 1, targetType: 'post', targetId: bigId },
  ],
  'like.pageMyLikes': [
    () => app.like.pageMyLikes({ pageNo: 1 }),
    some({ targetId: bigId, likedAt: expect.any(Date), post: expect.objectContaining({ liked: true }) }),
  ],
  'favorite.operateFavorite': [
    () => app.favorite.operateFavorite({ target: myPost, status: 'favorited' }),
    { status: 'favorited', favoriteCount: 1 },
  ],
  'comment.publishComment': [
    async () => {
      // A comment on the post itself carries '0' for root, parent and person replied to; the reply
      // below reuses the object with those three replaced.
      const comment = {
        target: myPost,
        rootId: '0',
        parentId: '0',
        replyToActorId: '0',
        content: '自己先来',
      };
      // The root has to exist first, for its id goes into the reply.
      const root = await app.comment.publishComment(comment);
      // An empty string if the answer is null, so that the reply fails instead of the code around
      // it.
      const rootId = root?.commentId ?? '';
      // Remembers the root and not the reply. Deleting it later must bring both counts to 0, so
      // the reply goes with it.
      said.comment = rootId;
      // Returns the answer for the reply. The spread comes first so that the new ids win over the
      // zeros. One root and one reply give commentCount 1 and replyCount 1, so replies aren't
      // counted as comments.
      return app.comment.publishComment({ ...comment, rootId, parentId: rootId, replyToActorId: me });
    },
    { commentId: bigId, status: 'normal', commentCount: 1, replyCount: 1 },
  ],
  'comment.pageTargetComments': [
    () => app.comment.pageTargetComments({ target: myPost, pageNo: 1, actorId: '', asGuest: true }),
    [{ commentId: bigId, replyCount: 1, actor: { userId: bigId, nickName: text } }],
  ],
  'comment.pageReplyComments': [
    () => app.comment.pageReplyComments({ rootId: said.comment as string, pageNo: 1 }),
    [{ rootId: bigId, parentId: bigId }],
  ],
  'stats.queryInteractionSnapshots': [
    () => app.stats.queryInteractionSnapshots({ targets: [myPost] }),
    [
      {
        targetId: bigId,
        stats: { likeCount: 1, favoriteCount: 1, commentCount: 1, replyCount: 1 },
        viewerState: { liked: true, favorited: true },
      },
    ],
  ],
  'stats.queryTargetLikeStatus': [
    () => app.stats.queryTargetLikeStatus({ targets: [myPost] }),
    [{ targetType: 'post', targetId: bigId, liked: true }],
  ],
  'stats.queryTargetStats': [
    () => app.stats.queryTargetStats({ targets: [myPost] }),
    [{ targetId: bigId, likeCount: 1, commentCount: 1 }],
  ],
  'comment.deleteComment': [
    () => app.comment.deleteComment({ commentId: said.comment as string }),
    { status: 'deleted', commentCount: 0, replyCount: 0 },
  ],
  'post.deletePost': [() => app.post.deletePost({ postId: myPost.targetId }), { status: 'deleted' }],

  'follow.operateFollow': [
    () => app.follow.operateFollow({ followeeId: friend, status: 'following' }),
    { followerId: bigId, followeeId: bigId, status: 'mutual' },
  ],
  'follow.fetchRelation': [() => app.follow.fetchRelation({ followeeId: friend }), { status: 'mutual' }],
  'follow.pageFollowing': [
    () => app.follow.pageFollowing({ userId: me, pageNo: 1 }),
    some({ followeeId: bigId, user: expect.objectContaining({ nickName: text }) }),
  ],
  'follow.pageFollowers': [
    () => app.follow.pageFollowers({ userId: me, pageNo: 1, pageSize: 100 }),
    some({ followerId: bigId, createdAt: expect.any(Date) }),
  ],
  'follow.pageMutual': [
    () => app.follow.pageMutual({ userId: me, pageNo: 1, pageSize: 100 }),
    some({ status: 'mutual' }),
  ],
  'stats.queryUserStats': [
    () => app.stats.queryUserStats({ userId: me }),
    { userId: bigId, followingCount: expect.any(Number) },
  ],
  'relation.saveRemark': [() => app.relation.saveRemark({ targetUserId: friend, remark: '阿宁' }), null],
  'relation.clearRemark': [() => app.relation.clearRemark({ targetUserId: friend }), null],
  'relation.operateConversationMute': [
    () => app.relation.operateConversationMute({ targetUserId: friend, status: true }),
    null,
  ],
  'relation.operateBlock': [() => app.relation.operateBlock({ targetUserId: friend, status: true }), null],
  'relation.fetchBlockStatus': [
    () => app.relation.fetchBlockStatus({ targetUserId: friend }),
    { blockedByMe: true, blockedMe: false },
  ],
  'report.createReport': [
    () =>
      app.report.createReport({
        target: { type: 'user', targetId: friend },
        reportType: 'spam',
        reportContent: '',
        evidenceUrl: null,
      }),
    null,
  ],

  'textImage.watchEvents': [
    async () => {
      // Gathers the stream into a list that can be compared as a whole once it has ended.
      const events = [];
      // Resumes after event 2, so the first one expected is 3 and the last is 6, completed.
      // Heartbeats are left out, as how many arrive depends on timing. The loop ends only when the
      // stream does.
      for await (const event of app.textImage.watchEvents({
        generationId: said.generation as string,
        lastEventId: '2',
      }))
        if (event.type !== 'heartbeat') events.push(event);
      // Reached after the stream has closed, so the snapshot row that follows can expect completed
      // and 100.
      return events;
    },
    [
      { id: '3', type: 'rendering', progress: 60 },
      { id: '4', type: 'initialBatchReady', candidateCount: 3 },
      { id: '5', type: 'candidateBatchReady' },
      { id: '6', type: 'completed', status: 'completed' },
    ],
  ],
  'textImage.fetchSnapshot': [
    () => app.textImage.fetchSnapshot({ generationId: said.generation as string }),
    { status: 'completed', progress: 100, lastEventId: '6', candidateCount: 6 },
  ],
  'textImage.fetchCandidates': [
    async () => {
      // Starts at cursor 3 of the six candidates that the snapshot counts, and expects the rest in
      // one page, with hasMore false.
      const page = await app.textImage.fetchCandidates({
        generationId: said.generation as string,
        cursor: '3',
      });
      // The first of this page is confirmed in the next row, which shows that a candidate beyond
      // the first batch of three can be chosen too.
      said.candidate = page.candidates[0]?.candidateId;
      return page;
    },
    { hasMore: false, candidates: some({ candidateId: bigId, templateName: text }) },
  ],
  'textImage.confirmCandidate': [
    () =>
      app.textImage.confirmCandidate({
        generationId: said.generation as string,
        candidateId: said.candidate as string,
        idempotencyKey: 'k2',
      }),
    { generationId: bigId, media: [{ url: text, width: 900, height: 1200 }] },
  ],
  'textImage.cancelGeneration': [
    () => app.textImage.cancelGeneration({ generationId: said.generation as string }),
    null,
  ],

  'drama.getCategories': [
    async () => {
      const categories = await app.drama.getCategories();
      // Used to narrow the search below, which must still find something in this category.
      said.category = categories[0]?.categoryId;
      return categories;
    },
    some({ categoryId: bigId, categoryName: text }),
  ],
  'drama.search': [
    async () => {
      // Searches within one category, so the row also shows that the ids from getCategories are
      // the ones search understands.
      const page = await app.drama.search({ size: 7, categoryId: said.category as string });
      // The detail and episode rows both open this drama.
      said.drama = page.records[0]?.videoId;
      return page;
    },
    { records: some({ videoId: bigId, coverUrl: text, episode: expect.any(Number) }) },
  ],
  'drama.getDetail': [
    () => app.drama.getDetail({ videoId: said.drama as string }),
    {
      videoId: bigId,
      categoryIds: expect.arrayContaining([expect.stringMatching(/^\d{19}$/)]),
      content: text,
    },
  ],
  'drama.getEpisodes': [
    async () => {
      const episodes = await app.drama.getEpisodes({ videoId: said.drama as string });
      // The first episode is the one played later; the list is expected to hold an episode
      // numbered 1 with isWatch true.
      said.episode = episodes[0]?.videoFileId;
      return episodes;
    },
    some({ videoFileId: bigId, episode: 1, isWatch: true }),
  ],
  'drama.getPlaySource': [
    () => app.drama.getPlaySource({ videoFileId: said.episode as string }),
    { fileId: bigId, psign: text, encryptType: 'simple_aes', appId: expect.any(Number) },
  ],
  'teenVideo.search': [
    async () => {
      const page = await app.teenVideo.search({ current: 1, size: 20 });
      // One id serves for both the detail and the play source, as these videos are played by
      // videoId and not through episodes.
      said.lesson = page.records[0]?.videoId;
      return page;
    },
    { records: some({ videoId: bigId, videoName: text }) },
  ],
  'teenVideo.getDetail': [
    () => app.teenVideo.getDetail({ videoId: said.lesson as string }),
    { content: text },
  ],
  'teenVideo.getPlaySource': [
    () => app.teenVideo.getPlaySource({ videoId: said.lesson as string }),
    { fileId: bigId, psign: text },
  ],

  'level.getScoreLevelInfo': [
    () => app.level.getScoreLevelInfo(),
    { currentLevel: expect.any(Number), userLevelDetailDto: { levelName: text } },
  ],
  'level.getAnchorLevelInfo': [
    () => testApp(service, anchorId).level.getAnchorLevelInfo(),
    { totalGrowth: expect.any(Number), anchorLevelRes: { levelIcon: text } },
  ],
  'level.getScoreLevelList': [() => app.level.getScoreLevelList(), some({ level: 60, img: text })],
  'level.getAnchorLevelList': [() => app.level.getAnchorLevelList(), some({ level: 30, nextNeedGrowth: 0 })],
  'level.getAnchorLevelShortList': [() => app.level.getAnchorLevelShortList(), some({ level: 5 })],

  'prettyNo.getMallPage': [
    async () => {
      const page = await app.prettyNo.getMallPage({ current: 1, digits: 8 });
      // Not every number in the mall need be on offer, so the first with bizStatus 0 is taken. The
      // whole record is kept, because buying needs its pricing items as well.
      said.number = page.records.find(({ bizStatus }) => bizStatus === 0);
      return page;
    },
    { size: 20, records: some({ id: bigId, digits: 8, pricingItems: some({ pricingItemId: bigId }) }) },
  ],
  'prettyNo.getMallDetail': [
    () => app.prettyNo.getMallDetail({ prettyNo: (said.number as { prettyNo: string }).prettyNo }),
    { sourceType: 'SYSTEM', pricingItems: some({ packageCode: 'MONTH' }) },
  ],
  'prettyNo.purchase': [
    async () => {
      // Unpacks what getMallPage stored, cast to just the fields that buying uses.
      const { prettyNo, pricingItems } = said.number as {
        prettyNo: string;
        pricingItems: { pricingItemId: string }[];
      };
      // The first pricing item, or an empty string when there is none, on which the purchase would
      // fail.
      const pricingItemId = pricingItems[0]?.pricingItemId ?? '';
      // Kept for prettyNo.renew, which prolongs the number with the same package.
      said.package = pricingItemId;
      // The answer is the order's number and doubles as the row's result; pay needs it next.
      said.order = await app.prettyNo.purchase({ prettyNo, pricingItemId });
      return said.order;
    },
    bigId,
  ],
  'prettyNo.pay': [
    () => {
      // The wallet of the person who ordered; its literal types survive through as const.
      const wallet = { personId: me, type: 'WALLET', asset: 'DIAMOND' } as const;
      // Ten thousand diamonds from no other account, so that the payment doesn't hang on what me
      // happens to own.
      const moves = [{ from: null, to: wallet, amount: 10_000 }];
      // Booked right before paying, and after the purchase, which only places the order.
      service.world.get(ledger).book({ bizType: 'recharge', bizNo: '', remark: '', moves });
      return app.prettyNo.pay({ orderNo: said.order as string });
    },
    { orderNo: bigId, bizType: 'PURCHASE', payableAmount: expect.any(Number) },
  ],
  'prettyNo.getMyAssets': [
    async () => {
      const assets = await app.prettyNo.getMyAssets();
      // The number just paid for is what gives me an asset; renewing, wearing and taking off all
      // use its id.
      said.asset = assets[0]?.assetId;
      return assets;
    },
    some({ assetId: bigId, expireTimeMillis: expect.any(Number) }),
  ],
  'prettyNo.renew': [
    () => app.prettyNo.renew({ assetId: said.asset as string, pricingItemId: said.package as string }),
    bigId,
  ],
  'prettyNo.wear': [() => app.prettyNo.wear({ assetId: said.asset as string }), null],
  'prettyNo.unwear': [() => app.prettyNo.unwear({ assetId: said.asset as string }), null],

  'settlementAuth.getBankList': [
    () => app.settlementAuth.getBankList(),
    some({ dictCode: 'B001', dictLabel: '云桥银行' }),
  ],
  'settlementAuth.submitSettlementAuth': [
    () =>
      app.settlementAuth.submitSettlementAuth({
        auditType: 3,
        enterpriseName: '林女士',
        accountNo: '6200123412341234',
        bankBranchName: '',
        bankCode: 'B001',
      }),
    null,
  ],
  'settlementAuth.getSettlementAuthList': [
    async () => {
      const page = await app.settlementAuth.getSettlementAuthList();
      // Status 0 is expected here, before the account is verified in the next row.
      said.account = page.records[0]?.authId;
      return page;
    },
    { records: [{ authId: bigId, status: 0, taxpayerNo: null, isDefault: 0 }] },
  ],
  'settlementAuth.setDefaultAccount': [
    () => {
      // Verifies through the service's own development address over plain HTTP, as the app isn't
      // used for that step.
      const verified = fetch(`${service.addresses.api}/dev/settlement-accounts/verify`, { method: 'POST' });
      // Chained so that the default is set only after the answer is in. A fetch resolves for error
      // statuses too, so a failed verification would show up in setDefaultAccount and not here.
      return verified.then(() => app.settlementAuth.setDefaultAccount({ authId: said.account as string }));
    },
    null,
  ],
  'settlementAuth.deleteAccount': [
    () => app.settlementAuth.deleteAccount({ authId: said.account as string }),
    null,
  ],
  'ocr.recognize': [() => app.ocr.recognize({ imageType: 'OTHER', imageUrl: '/a.jpg' }), { name: null }],
  'ocr.recognizeIdCardFront': [() => app.ocr.recognizeIdCardFront({ imageUrl: '/a.jpg' }), { idNum: text }],
  'ocr.recognizeBankCard': [() => app.ocr.recognizeBankCard({ imageUrl: '/a.jpg' }), { cardNo: text }],
  'ocr.recognizeBusinessLicense': [
    () => app.ocr.recognizeBusinessLicense({ imageUrl: '/a.jpg' }),
    { enterpriseName: text },
  ],

  'partner.getPartnerInfo': [
    () => testApp(service, partnerId).partner.getPartnerInfo(),
    { nickName: text, teamMemberCount: expect.any(Number), pendingAmount: expect.any(Number) },
  ],
  'partner.exchangeWithdraw': [
    () => testApp(service, partnerId).partner.exchangeWithdraw({ amount: 1 }),
    { amount: 1, diamondAmount: 10 },
  ],
  'partner.submitWithdraw': [
    async () => {
      // An app acting as the partner, since me was chosen not to be one.
      const partner = testApp(service, partnerId);
      // A partner's earnings lie in a wallet and an asset of their own, CASH and not diamonds, so
      // money booked to WALLET wouldn't count here.
      const wallet = { personId: partnerId, type: 'PARTNER_WALLET', asset: 'CASH' } as const;
      // Far more than the 100 withdrawn below, so the row doesn't depend on what the partner had
      // earned or has just exchanged.
      const moves = [{ from: null, to: wallet, amount: 10_000 }];
      // Must be booked before submitWithdraw draws on the wallet.
      service.world.get(ledger).book({ bizType: 'system_adjust', bizNo: '', remark: '', moves });
      // Relies on an account the partner already has, as no row adds one for them.
      const [account] = (await partner.settlementAuth.getSettlementAuthList()).records;
      return partner.partner.submitWithdraw({ settlementAuthId: account?.authId ?? '', amount: 100 });
    },
    null,
  ],
  'family.getBoundAnchorPage': [
    () => testApp(service, chiefId).family.getBoundAnchorPage({ current: 1 }),
    { size: 20, records: some({ anchorUserId: bigId, bindTime: text, status: true }) },
  ],
};

// The app is passed as a function, since it doesn't exist until beforeAll has run.
testRows(rows, () => app);
