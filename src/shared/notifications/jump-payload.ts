/**
 * Where a notification says that it leads, as a word of a dictionary: bare, or in an object beside the ids that it needs.
 * All of it comes from outside. What gets into a place of this app is an identifier and nothing else.
 */
import { fieldsIn } from '@/core/json/json-codec';
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { filled, firstIn } from '@/core/json/record';
import type { AppNotificationItem } from '@/core/network/api/notification/app-notification-item';
import {
  MineCertificationCenterRoute,
  type RealNameVerificationStatus,
  RealNameVerificationStatusRoute,
} from '../routes/certification-routes';
import { MineAnchorCenterRoute } from '../routes/income-routes';
import { MineLevelCenterRoute } from '../routes/level-routes';
import { MallOrderDetailRoute, MallProductDetailRoute } from '../routes/mall-routes';
import { MinePrettyNumberStoreRoute } from '../routes/pretty-number-routes';
import { AccountAndSecurityRoute, SettingsRoute } from '../routes/settings-routes';
import { CommunityPostDetailRoute } from '../routes/square-routes';
import { MineWalletTransactionsRoute } from '../routes/wallet-routes';

/**
 * Only the word and the two general ids are kept; `postPlace` reads the names special to posts and
 * comments from the raw payload again.
 */
interface JumpPayload {
  readonly code: string;
  readonly targetId: string | null;
  readonly bizId: string | null;
}

/** A fan club's page stands for itself, since it isn't opened by its location. */
export type CodedPlace = string | { readonly fanClubOf: string | null };

/** Nothing that could lead elsewhere once it stands in a location. */
function safeId(text: string | null): string | null {
  const id = text?.trim() ?? '';
  // Blank text, `.` and `..` are refused, and so is an id holding a slash, a backslash, `?` or
  // `#`: `42` stays, while `../7` and `7?x=1` become null.
  return /^\.{0,2}$|[/?#\\]/.test(id) ? null : id;
}
/**
 * `firstIn` picks one value before `safeId` judges it, so when that one is refused the remaining
 * keys aren't tried.
 */
const idIn = (json: JsonObject, ...keys: readonly string[]) => safeId(firstIn(json, ...keys));

function parseJumpPayload(payload: string | null): JumpPayload | null {
  const text = payload?.trim() ?? '';
  const json = fieldsIn(text);
  // Without a leading brace the whole text is the word, so `post` and `{"type":"post"}` both end
  // as `POST`.
  const code = text.startsWith('{') ? firstIn(json, 'targetType', 'target_type', 'type') : text;
  if (!code || !/^[A-Za-z]\w{0,63}$/.test(code)) return null;
  return {
    code: code.toUpperCase(),
    targetId: idIn(json, 'targetId', 'target_id'),
    bizId: idIn(json, 'bizId', 'biz_id'),
  };
}

/**
 * Ignores `jumpType`, so it can answer a code where `codedPlace` answers null.
 */
export const dictionaryCode = ({ jumpPayload }: AppNotificationItem): string | null =>
  parseJumpPayload(jumpPayload)?.code ?? null;

/** Null when there is no such word, or an id is missing. */
export function codedPlace(item: AppNotificationItem): CodedPlace | null {
  const payload = parseJumpPayload(item.jumpPayload);
  if (!payload || !item.jumpType?.trim()) return null;
  // The notification's own ids go before those in its payload. The payload's `targetId` is the
  // last resort for both, so the two can be equal.
  const bizId = safeId(item.bizId) ?? payload.bizId ?? payload.targetId;
  const number = safeId(item.orderNumber) ?? payload.targetId;
  // The same ids in opposite preference: with order number `A1` and `bizId` `9`, an order opens by
  // `A1` and a product by `9`. If only one is there, it serves both.
  const [first, second] = [number ?? bizId, bizId ?? number];
  switch (payload.code) {
    case 'PETTY':
      return MinePrettyNumberStoreRoute.at();
    case 'COMMUNITY_TARGET':
    case 'POST':
    case 'COMMENT':
      return postPlace(payload.code, fieldsIn(item.jumpPayload), number, bizId);
    case 'TRADE_ORDER':
      return first && MallOrderDetailRoute.at({ orderId: first });
    case 'PRODUCT':
      return second && MallProductDetailRoute.at({ productId: second });
    case 'USER_MEMBER':
    case 'USER_SCORE':
      return MineLevelCenterRoute.at();
    case 'USER_SECURITY':
      return AccountAndSecurityRoute.at();
    case 'LIVE_ANCHOR':
      return MineLevelCenterRoute.at({ tab: 'anchor' });
    case 'FAN_CLUB':
      // An id that isn't a positive number leaves `fanClubOf` null, yet a place is still answered,
      // unlike an order or a product without an id.
      return { fanClubOf: positiveId(second) };
    case 'USER_INTERACTION_MUTE':
      return SettingsRoute.at();
    case 'RECHARGE_REFUND':
      return MineWalletTransactionsRoute.at();
    case 'ANCHOR_PUNISH':
      return MineAnchorCenterRoute.at();
    case 'USER_REAL_NAME_AUTH':
      return realNamePlace(item);
    case 'USER_ANCHOR_AUTH':
      return MineCertificationCenterRoute.at();
    default:
      return null;
  }
}

/** Anchors have numbers. */
export const positiveId = (text: string | null): string | null =>
  text && /^\d+$/.test(text) && BigInt(text) > 0n ? text : null;

/** A post, and in it the comment that it is about. */
export const placeOfPost = (postId: string, commentId: string | null): string =>
  CommunityPostDetailRoute.at({
    postId,
    commentId: commentId && commentId !== postId ? commentId : undefined,
  });

function postPlace(
  code: 'COMMUNITY_TARGET' | 'POST' | 'COMMENT',
  json: JsonObject,
  number: string | null,
  bizId: string | null,
): string | null {
  const posts = ['postId', 'post_id'];
  const targets = ['targetId', 'target_id'];
  const comments = ['commentId', 'comment_id'];
  // Each entry gives the post first, then the comment. For `COMMENT` the `bizId` goes before a
  // `commentId` in the payload; for `POST` it is the other way round.
  const ids = {
    COMMENT: () => [number ?? idIn(json, ...posts), bizId ?? idIn(json, ...comments, ...targets)],
    POST: () => [number ?? idIn(json, ...targets, ...posts), idIn(json, ...comments) ?? bizId],
    // A `bizId` is the comment only while `number` names the post. Number `12` with `bizId` `34`
    // gives comment 34 in post 12; `34` alone gives post 34 and no comment. A lone `targetId`
    // fills both, and `placeOfPost` then drops the equal comment.
    COMMUNITY_TARGET: () => [number ?? bizId ?? idIn(json, ...posts, ...targets), number && bizId],
  } as const;
  const [postId = null, commentId = null] = ids[code]();
  return postId && placeOfPost(postId, commentId);
}

const WHY = '原因：';

function realNamePlace({ title, summary, sourceName, ext: said }: AppNotificationItem): string {
  const ext = fieldsIn(said);
  const words = [title, summary, sourceName, firstIn(ext, 'dedupeKey'), firstIn(ext, 'sendType')];
  // Upper case lets the English words below match however they were written.
  const text = words.join('|').toUpperCase();
  // Failure has to be tested first: `未通过审核` also contains `通过审核` and would otherwise count as
  // success. What matches neither is taken as still submitted.
  const status: RealNameVerificationStatus = /REJECT|未通过|失败|FAILED/.test(text)
    ? 'failed'
    : /SUCCESS|APPROVE|已通过|通过审核/.test(text)
      ? 'success'
      : 'submitted';
  const params = isJsonObject(ext.templateParams) ? ext.templateParams : {};
  // Everything after the first marker is the reason, and joining puts back any marker inside it:
  // `未通过。原因：照片模糊` gives `照片模糊`. It is used only when neither the template parameters nor `ext`
  // name a reason.
  const [, ...rest] = summary.split(WHY);
  const reason =
    firstIn(params, 'reason') ?? firstIn(ext, 'rejectMessage', 'remark') ?? filled(rest.join(WHY));
  return RealNameVerificationStatusRoute.at({ status, reason: reason ?? undefined });
}
