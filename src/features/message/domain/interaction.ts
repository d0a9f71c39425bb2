/** What a row says of somebody who did something to the user's posts and comments, from what the service knows of it. */
import { fieldsIn } from '@/core/json/json-codec';
import { firstIn } from '@/core/json/record';
import { pick } from '@/core/l10n/pick';
import type { AppNotificationItem } from '@/core/network/api/notification/app-notification-item';
import {
  type AppNotificationInteractionActor,
  type AppNotificationInteractionType,
  canShowAvatar,
  interactionTypeOfSource,
  isCommentDeleted,
  isGenericInteractionActorLabel,
} from '@/core/network/api/notification/interaction-meta';
import { formatMonthAndDay } from '@/core/time/date-formats';

/**
 * The type named in the metadata wins. Missing metadata and a type of `UNKNOWN` are treated alike,
 * and both fall back to what `sourceType` says.
 */
export function resolveInteractionType({
  interactionMeta,
  sourceType,
}: AppNotificationItem): AppNotificationInteractionType {
  const type = interactionMeta?.type ?? 'UNKNOWN';
  return type === 'UNKNOWN' ? interactionTypeOfSource(sourceType) : type;
}

/**
 * The first actor stands for the whole row, for its name, its picture and the check of the
 * account. Null covers both missing metadata and an empty list.
 */
export const resolvePrimaryActor = ({
  interactionMeta,
}: AppNotificationItem): AppNotificationInteractionActor | null => interactionMeta?.actors[0] ?? null;

/** Null where nothing names them. */
export function actorNameIn(item: AppNotificationItem): string | null {
  // The order is the preference: the actor's nickname, then the source, then the title. A generic
  // label is passed over and the next name gets its turn, so a generic nickname with a source
  // called "Li" gives "Li".
  const names = [resolvePrimaryActor(item)?.nickname ?? null, item.sourceName, item.title];
  return names.find((name) => !isGenericInteractionActorLabel(name))?.trim() ?? null;
}

/**
 * Empty when there is no actor, when the picture may not be shown or when there is none, so
 * callers need only one check.
 */
export function actorAvatarIn(item: AppNotificationItem): string {
  const actor = resolvePrimaryActor(item);
  return actor && canShowAvatar(actor) ? (actor.avatarUrl?.trim() ?? '') : '';
}

/**
 * Trimmed and in upper case, so " comment " also counts as `COMMENT`. An empty result means that
 * no type was given, which `placeIn` treats differently from a foreign one.
 */
const targetTypeIn = ({ interactionMeta }: AppNotificationItem) =>
  interactionMeta?.targetType?.trim().toUpperCase() ?? '';

export const isAboutComment = (item: AppNotificationItem): boolean => targetTypeIn(item) === 'COMMENT';

/** What a reply needs: the post, the comment, and under which comment that stands. */
export function placeIn(item: AppNotificationItem) {
  const { interactionMeta: meta, jumpPayload, ext } = item;
  const payload = fieldsIn(jumpPayload);
  const type = targetTypeIn(item);
  // `||` turns a blank id into null, so that the `??` chains below move on to the next source.
  const target = meta?.targetId?.trim() || null;
  // `targetId` means a post or a comment depending on the type, so it may fill only the matching
  // field. With type `COMMENT`, target 9, no `commentId` and a payload with `postId` 4, the result
  // is post 4 and comment 9. Without a type the target is taken for a post. Each id may still be
  // null, and callers must expect that.
  return {
    postId: (type === '' || type === 'POST' ? target : null) ?? firstIn(payload, 'postId', 'post_id'),
    commentId:
      (meta?.commentId?.trim() || null) ??
      (type === 'COMMENT' ? target : null) ??
      firstIn(payload, 'commentId', 'comment_id'),
    rootId: firstIn(payload, 'rootId', 'root_id') ?? firstIn(fieldsIn(ext), 'rootId', 'root_id'),
  };
}

export function isInteractionCommentDeleted(item: AppNotificationItem): boolean {
  const type = resolveInteractionType(item);
  // Only comments and replies can be reported as deleted here; a like with `readStatus` -1 still
  // gives false.
  if (type !== 'COMMENT' && type !== 'REPLY') return false;
  const { interactionMeta: meta, readStatus } = item;
  // One sign is enough: the notification's status, the metadata, or an actor whose `userStatus`
  // isn't 1. An unknown actor or status counts as 1, so missing data alone never hides a comment.
  return (
    readStatus === -1 ||
    (meta !== null && isCommentDeleted(meta)) ||
    (resolvePrimaryActor(item)?.userStatus ?? 1) !== 1
  );
}

/** What was said, or that it isn't there any more. */
export function resolveCommentBody(item: AppNotificationItem): string {
  // This check goes first, because the preview or content may still hold the old text.
  if (isInteractionCommentDeleted(item)) return pick('原评论已删除', 'Original comment deleted');
  const { interactionMeta: meta, content, summary } = item;
  return [meta?.commentPreview, content, summary].find((text) => text?.trim())?.trim() ?? '';
}

/** What it is about, in a few words; null for a post that has none. */
export function resolveTargetThumbText(item: AppNotificationItem): string | null {
  // The summary stands in for a missing preview only for likes. For a comment without a preview
  // the result is null, even if there is a summary.
  const type = resolveInteractionType(item);
  if (type === 'FOLLOW') return null;
  const preview = item.interactionMeta?.targetPreview?.trim() || null;
  return preview ?? (type === 'LIKE' ? item.summary.trim() || null : null);
}

/** 03-07 beside likes and comments. */
export const formatInteractionMonthDay = (at: Date): string => formatMonthAndDay(at);
/**
 * `getMonth` counts from 0, hence the + 1: the seventh of March gives 3月7日 or 3/7, without leading
 * zeros.
 */
export const followDate = (at: Date): string =>
  pick(`${at.getMonth() + 1}月${at.getDate()}日`, `${at.getMonth() + 1}/${at.getDate()}`);
