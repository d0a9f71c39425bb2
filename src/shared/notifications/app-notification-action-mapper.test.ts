import { expect, it } from 'vitest';
import { AppNotificationItem } from '@/core/network/api/notification/app-notification-item';
import { AppNotificationActionMapper } from './app-notification-action-mapper';

const { fromDetail, leadsStraightOn, resolveSafeH5Url } = AppNotificationActionMapper;

/** Where a notification leads from the page that shows it, in short. */
function wayOf(fields: object, fallbackToDetail = false): string | null {
  const action = fromDetail(AppNotificationItem.fromJson({ id: 'n', ...fields }), { fallbackToDetail });
  if (!action) return null;
  if (action.kind === 'mineFanClubDetail') return `fan club ${action.anchorId}`;
  return 'location' in action ? action.location : action.kind;
}

const interaction = (sourceType: string, jumpPayload: object, ext: object = {}) => ({
  category: 'INTERACTION',
  sourceType,
  jumpType: 'BIZ_DETAIL',
  jumpPayload,
  ext,
});
const coded = (jumpPayload: unknown, more: object = {}) => ({ jumpType: 'app_route', jumpPayload, ...more });
const business = (jumpPayload: object, more: object = {}) => ({
  jumpType: 'BIZ_DETAIL',
  jumpPayload,
  ...more,
});

const post = '/mall/post/detail/p';
it.each<[object, string | null]>([
  // The dictionary, with ids from wherever they stand.
  [coded('trade_order', { orderNumber: '7' }), '/mall_shop/orders/7'],
  [coded('TRADE_ORDER'), null],
  [coded({ targetType: 'PRODUCT', targetId: 12 }), '/mall_shop/product/12'],
  [coded({ type: 'TRADE_ORDER', targetId: 'a/b' }), '/mall_shop/orders'],
  [coded({ type: 'TRADE_ORDER', targetId: '..' }), '/mall_shop/orders'],
  [coded({ type: 'FAN_CLUB', bizId: 'abc' }), 'mineFanClubList'],
  [coded({ type: 'FAN_CLUB', bizId: '123' }), 'fan club 123'],
  [coded('LIVE_ANCHOR'), '/mine/level-center?tab=anchor'],
  [coded('A-B'), null],
  [coded('x'.repeat(65)), null],
  [
    coded('USER_REAL_NAME_AUTH', { title: '实名认证未通过', summary: '原因：照片不清' }),
    '/mine/real-name-verification-status?status=failed&reason=%E7%85%A7%E7%89%87%E4%B8%8D%E6%B8%85',
  ],
  [coded('USER_REAL_NAME_AUTH'), '/mine/real-name-verification-status?status=submitted'],
  [coded({ type: 'POST', targetId: 'p', commentId: 'c' }), `${post}?comment-id=c`],
  [coded({ type: 'COMMENT', targetId: 'p', bizId: 'c' }), `${post}?comment-id=c`],
  [coded({ type: 'COMMUNITY_TARGET', targetId: 'p' }), post],
  // What people do.
  [interaction('COMMUNITY_LIKE', { postId: 'p' }), post],
  [interaction('COMMUNITY_REPLY', { post_id: 'p', comment_id: 'c' }), `${post}?comment-id=c`],
  [interaction('COMMUNITY_FOLLOW', { actorId: '5' }), '/user-profile?user-id=5'],
  [interaction('COMMUNITY_COMMENT', {}, { targetId: 'p', commentId: 'p', targetType: 'POST' }), post],
  // Somebody's own words lead nowhere.
  [{ ...interaction('COMMUNITY_LIKE', { postId: 'p' }), summary: '会员升级' }, post],
  [{ title: '会员升级' }, '/mine/level-center'],
  [{ summary: '主播认证已通过' }, '/mine/anchor-center'],
  [{ sourceType: 'fan_club', jumpPayload: { path: 'pages/club?anchorId=9' } }, 'fan club 9'],
  [{ sourceType: 'FAN_CLUB', jumpPayload: { anchorId: -1 } }, 'mineFanClubList'],
  [business({ refundId: 'r' }), '/mall_shop/details-of-refund/r'],
  [business({ productId: 'a/b', targetId: 'p' }, { sourceType: 'GOODS' }), '/mall_shop/product/p'],
  [business({}, { sourceType: 'SERVICE' }), 'customerService'],
  [{ sourceType: 'LOGISTICS' }, '/mall_shop/orders'],
  [{ jumpType: 'NONE', title: 'x', jumpPayload: '/mine/wallet' }, null],
  // What comes from outside stays outside.
  [coded('/mine/wallet'), '/mine/wallet'],
  [coded({ path: '//evil.test' }), null],
  [coded({ path: '/\\evil.test' }), null],
  [coded('https://evil.test/'), null],
  [coded('/message/notifications/SYSTEM/n'), null],
  [{ jumpType: 'h5', jumpPayload: { url: 'https://news.test/a' } }, 'https://news.test/a'],
  [{ jumpType: 'H5', jumpPayload: 'javascript:alert(1)', sourceType: 'ORDER' }, null],
  [{ jumpType: 'H5', jumpPayload: '/mine' }, null],
  [{ ...coded('LIVE_ANCHOR'), readStatus: -1 }, null],
])('%j leads to %s', (fields, way) => {
  expect(wayOf(fields)).toBe(way);
});

it('leads to itself where it leads nowhere else, but from its own page', () => {
  expect(wayOf({ title: 'x' }, true)).toBe('/message/notifications/SYSTEM/n');
  expect(wayOf({ category: 'CUSTOMER_SERVICE' }, true)).toBe('customerService');
  expect(wayOf({ title: 'x' })).toBeNull();
});

it('is read on a page of its own, unless what it tells of has one', () => {
  const isDirect = (fields: object) => leadsStraightOn(AppNotificationItem.fromJson(fields));
  expect([coded('/mine/wallet'), coded('TRADE_ORDER'), { title: '会员升级' }].map(isDirect)).toEqual([
    true,
    true,
    true,
  ]);
  expect(
    [business({ refundId: 'r' }), { jumpType: 'H5', jumpPayload: 'https://a.test' }].map(isDirect),
  ).toEqual([false, false]);
});

it.each(['file:///etc/passwd', '//evil.test', 'https://', '{"url":"data:text/html,x"}', 'mv://x'])(
  'opens no page at %s',
  (address) => expect(resolveSafeH5Url(address)).toBeNull(),
);
