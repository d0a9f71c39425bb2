/** What opening a notification does. Everything that it says may be wrong, or meant to lead astray. */
import { fieldsIn } from '@/core/json/json-codec';
import type { JsonObject } from '@/core/json/json-object';
import { firstIn } from '@/core/json/record';
import type {
  AppNotificationItem,
  MessageCenterCategory,
} from '@/core/network/api/notification/app-notification-item';
import { parseLocation } from '@/router/location';
import { MineAnchorCenterRoute } from '../routes/income-routes';
import { MineLevelCenterRoute } from '../routes/level-routes';
import {
  MallOrderDetailRoute,
  MallOrdersRoute,
  MallProductDetailRoute,
  MallRefundDetailRoute,
} from '../routes/mall-routes';
import { MessageNotificationDetailRoute } from '../routes/message-routes';
import { MinePrettyNumberStoreRoute } from '../routes/pretty-number-routes';
import { UserProfileRoute } from '../routes/profile-routes';
import type { InAppNotificationAction } from './in-app-notification-center';
import { codedPlace, dictionaryCode, placeOfPost, positiveId } from './jump-payload';
import { isSafeAppRouteLocation } from './open-notification-target';

export const AppNotificationActionMapper = {
  /** Null when it leads nowhere. `fallbackToDetail`: off for the page that it would lead to. */
  fromDetail,
  /** For who knows no more of it. */
  defaultAction,
  /** Whether a tap goes straight to what the service tells of, which has a page of its own that says more. */
  leadsStraightOn,
  /** An address of the web, bare or in an object. */
  resolveSafeH5Url,
};

/** Where a notification can be read, if it leads nowhere else. */
const notificationDetailLocation = (category: MessageCenterCategory, notificationId: string): string =>
  MessageNotificationDetailRoute.at({ category, notificationId });

function defaultAction(category: MessageCenterCategory, notificationId: string): InAppNotificationAction {
  if (category === 'CUSTOMER_SERVICE') return { notificationId, kind: 'customerService' };
  const location = notificationDetailLocation(category, notificationId);
  return { notificationId, kind: 'routeLocation', location };
}

function fromDetail(
  item: AppNotificationItem,
  { fallbackToDetail = true } = {},
): InAppNotificationAction | null {
  if (item.readStatus === -1) return null;
  const { id: notificationId, category, jumpPayload } = item;
  const jumpType = codeOf(item.jumpType);
  const at = (location: string | null): InAppNotificationAction | null =>
    location === null ? null : { notificationId, kind: 'routeLocation', location };

  const coded = jumpType === 'APP_ROUTE' || jumpType === 'BIZ_DETAIL' ? codedPlace(item) : null;
  if (typeof coded === 'string') return at(coded);
  if (coded) return fanClub(notificationId, coded.fanClubOf);
  const known = knownPlace(item);
  if (known) return at(known);
  if (codeOf(item.sourceType) === 'FAN_CLUB') return fanClub(notificationId, anchorOf(item));
  if (jumpType === 'NONE') return at(placeOfContent(item));

  const own = notificationDetailLocation(category, notificationId);
  const route = jumpType === 'APP_ROUTE' ? routeIn(jumpPayload) : null;
  if (route && (fallbackToDetail || route !== own)) return at(route);
  if (jumpType === 'BIZ_DETAIL') {
    const codes = codesOf(item);
    if (codes.some((code) => ['CUSTOMER_SERVICE', 'SERVICE'].includes(code)))
      return { notificationId, kind: 'customerService' };
    const place = businessPlace(item, codes);
    if (place) return at(place);
  }
  if (jumpType === 'H5') {
    const location = resolveSafeH5Url(jumpPayload);
    return location === null ? null : { notificationId, kind: 'openH5', location };
  }
  const place = orderPlace(item) ?? placeOfContent(item);
  if (place) return at(place);
  return fallbackToDetail ? defaultAction(category, notificationId) : null;
}

function leadsStraightOn(item: AppNotificationItem): boolean {
  const [jumpType, code] = [codeOf(item.jumpType), dictionaryCode(item)];
  return (
    knownPlace(item) !== null ||
    codeOf(item.sourceType) === 'FAN_CLUB' ||
    code === 'TRADE_ORDER' ||
    code === 'PRODUCT' ||
    (jumpType === 'APP_ROUTE' && routeIn(item.jumpPayload) !== null) ||
    ((jumpType === 'APP_ROUTE' || jumpType === 'BIZ_DETAIL') && codedPlace(item) !== null)
  );
}

function resolveSafeH5Url(jumpPayload: string | null): string | null {
  const text = jumpPayload?.trim() ?? '';
  const { url, href, link } = fieldsIn(text);
  const address = text.startsWith('{') ? String(url ?? href ?? link ?? '').trim() : text;
  if (!URL.canParse(address)) return null;
  const { protocol, hostname } = new URL(address);
  return /^https?:$/.test(protocol) && hostname ? address : null;
}

const codeOf = (text: string | null): string => text?.trim().toUpperCase() ?? '';

const fanClub = (notificationId: string, anchorId: string | null): InAppNotificationAction =>
  anchorId
    ? { notificationId, kind: 'mineFanClubDetail', anchorId }
    : { notificationId, kind: 'mineFanClubList' };

function anchorOf({ jumpPayload }: AppNotificationItem): string | null {
  const json = fieldsIn(jumpPayload);
  const id = positiveId(firstIn(json, 'anchorId', 'anchor_id'));
  if (id) return id;
  const path = firstIn(json, 'path', 'location', 'route') ?? routeIn(jumpPayload) ?? '';
  return positiveId(
    parseLocation(path.replace(/^(?!\/)/, '/'))
      ?.query.get('anchorId')
      ?.trim() ?? null,
  );
}

// ── what only its words tell ────────────────────────────────────────────────────────────────────────────────────────

const LEVEL = /MEMBER|VIP|LEVEL|GRADE|会员|等級|等级/;
const RISE = /UPGRADE|PROMOTE|升級|升级|提升|晋级|晉級|进阶/;

/** Null for most. What people write to each other is no word of the service's. */
function knownPlace(item: AppNotificationItem): string | null {
  const { title, summary, sourceType, sourceName, categoryName, bizId, category } = item;
  if (category === 'INTERACTION') return null;
  const code = dictionaryCode(item);
  const words = `${title}|${summary}`;
  if (code === 'LIVE_ANCHOR' || bizId?.trim() === '1840' || /主播升级|主播等级/.test(words))
    return MineLevelCenterRoute.at({ tab: 'anchor' });
  const all = [sourceType, sourceName, categoryName, words].join('|').toUpperCase();
  if (LEVEL.test(all) && RISE.test(all)) return MineLevelCenterRoute.at();
  if (words.includes('主播认证已通过')) return MineAnchorCenterRoute.at();
  return code === 'PETTY' ? MinePrettyNumberStoreRoute.at() : null;
}

// ── what its payload tells ──────────────────────────────────────────────────────────────────────────────────────────

/** A place of this app that stands in the payload as it is. */
function routeIn(jumpPayload: string | null): string | null {
  const text = jumpPayload?.trim() ?? '';
  const { path, location, route } = fieldsIn(text);
  const place = text.startsWith('{') ? String(path ?? location ?? route ?? '').trim() : text;
  return isSafeAppRouteLocation(place) ? place : null;
}

/** Letters, digits, "-" and "_". */
const isSegment = (text: string | null): text is string => text !== null && /^[\w-]{1,128}$/.test(text);
const segmentIn = (json: JsonObject, ...keys: readonly string[]): string | null =>
  keys.map((key) => firstIn(json, key)).find(isSegment) ?? null;
const segmentOf = (text: string | null): string | null => {
  const id = text?.trim() ?? null;
  return isSegment(id) ? id : null;
};

const targetTypeOf = (json: JsonObject) => codeOf(firstIn(json, 'targetType', 'target_type', 'type'));
const codesOf = ({ sourceType, jumpPayload }: AppNotificationItem): readonly string[] => [
  codeOf(sourceType),
  targetTypeOf(fieldsIn(jumpPayload)),
];
const orderKeys = ['orderNumber', 'order_number', 'orderId', 'order_id'];

function businessPlace(item: AppNotificationItem, codes: readonly string[]): string | null {
  const json = fieldsIn(item.jumpPayload);
  const bizId = segmentOf(item.bizId);
  const isAbout = (...wanted: readonly string[]) => codes.some((code) => wanted.includes(code));
  const refundId =
    segmentIn(json, 'refundId', 'refund_id', 'afterSalesId', 'after_sales_id') ??
    (isAbout('REFUND', 'AFTER_SALES') ? bizId : null);
  if (refundId) return MallRefundDetailRoute.at({ refundId });
  const productId =
    segmentIn(json, 'productId', 'product_id', 'prodId', 'spuId', 'goodsId') ??
    (isAbout('PRODUCT', 'GOODS', 'MALL_PRODUCT') ? segmentIn(json, 'targetId') : null);
  if (productId) return MallProductDetailRoute.at({ productId });
  const orderId =
    segmentIn(json, ...orderKeys) ?? (isAbout('TRADE_ORDER', 'MALL_ORDER', 'ORDER') ? bizId : null);
  if (orderId) return MallOrderDetailRoute.at({ orderId });
  const followerId = segmentIn(json, 'actorId', 'actor_id', 'followerId', 'follower_id');
  if (codeOf(item.sourceType) === 'COMMUNITY_FOLLOW' && followerId)
    return UserProfileRoute.at({ userId: followerId });
  return placeOfContent(item);
}

const SHOPPING = /^(?:SHOP|SHOPPING|MALL|ORDER|TRADE_ORDER|MALL_ORDER|LOGISTICS?|DELIVERY|EXPRESS)$/;

/** The order, or all of them where none is named. */
function orderPlace(item: AppNotificationItem): string | null {
  if (!codesOf(item).some((code) => SHOPPING.test(code))) return null;
  const orderId = segmentIn(fieldsIn(item.jumpPayload), ...orderKeys) ?? segmentOf(item.bizId);
  return orderId ? MallOrderDetailRoute.at({ orderId }) : MallOrdersRoute.at();
}

/** The post, and the comment in it, that somebody has done something to. */
function placeOfContent({
  jumpPayload,
  sourceType,
  interactionMeta: meta,
}: AppNotificationItem): string | null {
  const json = fieldsIn(jumpPayload);
  const metaType = codeOf(meta?.targetType ?? null);
  const type = targetTypeOf(json) || metaType;
  const isOfContent =
    /^(?:COMMUNITY_(?:LIKE|COMMENT|REPLY)|POST|COMMENT)$/.test(codeOf(sourceType)) ||
    /^(?:POST|COMMENT)$/.test(type);
  if (!isOfContent && !meta) return null;
  const target = () => segmentIn(json, 'targetId', 'target_id') ?? meta?.targetId ?? null;
  const postId =
    segmentIn(json, 'postId', 'post_id') ??
    (metaType === '' || metaType === 'POST' ? meta?.targetId : null) ??
    (type === 'POST' ? target() : null);
  const commentId =
    segmentIn(json, 'commentId', 'comment_id', 'rootId', 'root_id') ??
    meta?.commentId ??
    (type === 'COMMENT' ? target() : null);
  return segmentOf(postId ?? null) && placeOfPost(postId as string, segmentOf(commentId));
}
