/**
 * Who did what to something of the user's. The service says it in up to four places of a notification, and in as many
 * words for each thing as there were versions of it.
 */
import { decodeJson, fieldsIn } from '../../../json/json-codec';
import { isJsonObject, type JsonObject } from '../../../json/json-object';
import { filled, firstIn, firstOf, intOrNull, type RecordOf, record, trimmed } from '../../../json/record';

const interactionTypes = ['FOLLOW', 'LIKE', 'COMMENT', 'REPLY', 'UNKNOWN'] as const;
export type AppNotificationInteractionType = (typeof interactionTypes)[number];

/**
 * Codes are compared without regard to case or outer spaces, so the lists and tables they are
 * compared with must be in capitals.
 */
const codeOf = (value: unknown): string => trimmed(value).toUpperCase();

export const interactionTypeOf = (code: unknown): AppNotificationInteractionType =>
  interactionTypes.find((type) => type === codeOf(code)) ?? 'UNKNOWN';

/** `COMMUNITY_LIKE` and its like. */
export const interactionTypeOfSource = (sourceType: unknown): AppNotificationInteractionType => {
  // 'community_like' gives LIKE. All that follows the prefix is taken, so COMMUNITY_POST_LIKE
  // gives POST_LIKE, which is no known type and ends as UNKNOWN, as does a text that doesn't
  // match.
  const [, type] = /^COMMUNITY_(\w+)$/.exec(codeOf(sourceType)) ?? [];
  return interactionTypeOf(type);
};

/**
 * Names that can only mean the one who acted. They are kept apart from the plain userId, which
 * isAboutRecipient must be able to tell from them.
 */
const actorIds = [
  ...['actorId', 'actor_id', 'followerId', 'follower_id'],
  ...['fromUserId', 'from_user_id', 'actorUserId', 'actor_user_id'],
];

export const AppNotificationInteractionActor = record({
  /** Empty where nobody knows. */
  userId: (_, json) => firstIn(json, ...actorIds, 'userId', 'user_id', 'uid') ?? '',
  nickname: firstOf(
    ['nickName', 'nickname', 'fromNickName', 'from_nick_name', 'userName', 'user_name', 'userNick'],
    filled,
  ),
  avatarUrl: firstOf(
    ['avatarUrl', 'avatar_url', 'avatar', 'headImg', 'head_img', 'fromAvatar', 'from_avatar'],
    filled,
  ),
  /** 1 for an account as usual, 0 for one that is gone. */
  userStatus: (_, json) => userStatusIn(json),
  /** 1 a man, 2 a woman. */
  gender: (_, json) => genderIn(json),
});
export type AppNotificationInteractionActor = RecordOf<typeof AppNotificationInteractionActor>;

/** Whoever is gone has no face any more. */
export const canShowAvatar = ({ avatarUrl, userStatus }: AppNotificationInteractionActor): boolean =>
  Boolean(avatarUrl?.trim()) && (userStatus ?? 1) === 1;

export interface AppNotificationInteractionMeta {
  readonly type: AppNotificationInteractionType;
  readonly actors: readonly AppNotificationInteractionActor[];
  /** `POST`, `COMMENT` and their like. */
  readonly targetType: string | null;
  readonly targetId: string | null;
  readonly targetPreview: string | null;
  readonly commentId: string | null;
  readonly commentPreview: string | null;
  readonly commentStatus: string | null;
}

/**
 * The codes that `statuses` turns into DELETED are listed here too, so a raw status works as well
 * as one from commentStatusIn. Keep the two in step.
 */
export const isCommentDeleted = ({
  commentStatus,
}: Pick<AppNotificationInteractionMeta, 'commentStatus'>): boolean =>
  ['DELETED', 'DELETE', '0', '4', '5'].includes(codeOf(commentStatus));

const genericLabels = [
  ...['新的点赞', '新的关注', '新的关注预览', '新的评论', '新的回复'],
  ...['点赞通知', '关注通知', '评论通知', 'New Like', 'New Follow', 'New Comment', 'New Reply'],
];

/** Whether something that stands in the place of a name is none. */
export function isGenericInteractionActorLabel(label: string | null): boolean {
  const name = label?.trim() ?? '';
  // Besides the fixed labels, any text that starts with 有用户 ("some user has") is a sentence and
  // not a name.
  return name === '' || genericLabels.includes(name) || name.startsWith('有用户');
}

/** Null for a notification about something else. */
export function readInteractionMeta(json: JsonObject): AppNotificationInteractionMeta | null {
  const isOfCommunity = codeOf(json.sourceType).startsWith('COMMUNITY_');
  const ext = fieldsIn(json.ext);
  const isInteraction = isOfCommunity || codeOf(json.category) === 'INTERACTION';
  // The jump payload is read only for interactions; that of another notification would make it
  // look like one.
  const payload = isInteraction ? fieldsIn(json.jumpPayload ?? json.jump_payload) : {};
  // Later sources win: the payload is overridden by jumpParams, that by ext itself, and that by
  // extParams. With targetId 1 in the payload and 2 in extParams the result is 2.
  const merged: JsonObject = {
    ...payload,
    ...fieldsIn(ext.jumpParams ?? ext.jump_params),
    ...ext,
    ...fieldsIn(ext.extParams ?? ext.ext_params),
  };
  // A community notification goes on even with nothing merged, because its source type and source
  // name may be enough: COMMUNITY_LIKE from 小林 gives a LIKE with one actor.
  if (!isOfCommunity && Object.keys(merged).length === 0) return null;

  const said = interactionTypeOf(merged.interactionType ?? merged.interaction_type);
  // The type that is stated goes first; the source type helps out only where that is missing or
  // unknown.
  const type = said === 'UNKNOWN' ? interactionTypeOfSource(json.sourceType) : said;
  const actors = actorsOf(merged, json.sourceName);
  const targetPreview = firstIn(merged, 'targetPreview', 'target_preview');
  const commentPreview = firstIn(merged, 'commentPreview', 'comment_preview');
  // Without a type, an actor or a preview there is nothing to show as an interaction.
  if (type === 'UNKNOWN' && actors.length === 0 && !targetPreview && !commentPreview) return null;

  const commentId = firstIn(merged, 'commentId', 'comment_id');
  return {
    type,
    actors,
    targetType:
      firstIn(merged, 'targetType', 'target_type', 'likeTargetType', 'like_target_type') ??
      (commentId && 'COMMENT'),
    targetId: firstIn(merged, 'targetId', 'target_id'),
    targetPreview: targetPreview ?? firstIn(merged, 'contentPreview', 'postPreview'),
    commentId,
    commentPreview,
    commentStatus: commentStatusIn(merged),
  };
}

/**
 * Tries three sources in turn: the actors given as such, then one actor whose fields lie loose
 * among the merged ones, then the source name. The last counts only if it is a name and not a
 * label such as 点赞通知.
 */
function actorsOf(merged: JsonObject, sourceName: unknown): readonly AppNotificationInteractionActor[] {
  const named = actorsIn(merged.actors ?? merged.actor);
  if (named.length > 0) return named;
  const actor = isAboutRecipient(merged) ? null : readActor(merged);
  if (actor) return [actor];
  const name = filled(sourceName);
  return isGenericInteractionActorLabel(name)
    ? []
    : [AppNotificationInteractionActor.fromJson({ nickname: name })];
}

/**
 * Takes a list, a single object or either of them as JSON text. Entries that aren't objects, or
 * that name nobody, are dropped.
 */
function actorsIn(value: unknown): readonly AppNotificationInteractionActor[] {
  const given = typeof value === 'string' ? decoded(value) : value;
  const list = Array.isArray(given) ? given : [given];
  return list.filter(isJsonObject).flatMap((one) => readActor(one) ?? []);
}

function readActor(json: JsonObject): AppNotificationInteractionActor | null {
  const actor = AppNotificationInteractionActor.fromJson(json);
  // A status or a gender alone doesn't make an actor.
  return actor.userId || actor.nickname || actor.avatarUrl ? actor : null;
}

/** A plain user id may be the id of who reads this. */
function isAboutRecipient(json: JsonObject): boolean {
  const userId = firstIn(json, 'userId', 'user_id', 'uid');
  const recipient = firstIn(json, 'recipientUserId', 'recipient_user_id', 'followeeId', 'followee_id');
  // True only if no actor id is there and the plain id equals the recipient's: userId 7 with
  // followeeId 7 would show readers to themselves. With a followerId as well the actor is known,
  // and the result is false.
  return firstIn(json, ...actorIds) === null && userId !== null && userId === recipient;
}

/**
 * A flag of true beats any status. After that the first status that is given decides: booleans
 * become 1 or 0, known words likewise, and other values are read as a number, or null if they are
 * none.
 */
function userStatusIn(json: JsonObject): number | null {
  if ([json.deleted, json.isDeleted, json.is_deleted].includes(true)) return 0;
  const status = json.status ?? json.userStatus ?? json.accountStatus ?? json.user_status;
  if (typeof status === 'boolean') return Number(status);
  const code = codeOf(status);
  if (/^(?:DELETED?|DISABLED|CANCELL?ED|INACTIVE|FALSE)$/.test(code)) return 0;
  return /^(?:NORMAL|ACTIVE|TRUE|ENABLED)$/.test(code) ? 1 : intOrNull(status);
}

function genderIn({ gender, sex }: JsonObject): number | null {
  const known = intOrNull(gender);
  if (known === 1 || known === 2) return known;
  // `sex` has a code of its own, in which 0 is a woman, so it is translated: gender 0 with sex 'f'
  // gives 2.
  return { 1: 1, M: 1, 0: 2, F: 2 }[codeOf(sex)] ?? null;
}

function commentStatusIn(json: JsonObject): string | null {
  const { deleted, commentDeleted, comment_deleted, isCommentDeleted, comment } = json;
  const status = statusOf(
    json.commentStatus ?? json.comment_status ?? json.commentState ?? json.comment_state,
  );
  const isDeleted =
    [deleted, commentDeleted, comment_deleted, isCommentDeleted].includes(true) ||
    (isJsonObject(comment) &&
      (comment.deleted === true || statusOf(comment.status ?? comment.commentStatus) === 'DELETED'));
  // Any sign of deletion beats the status: commentStatus 1 with deleted true gives DELETED. The
  // nested comment is asked only whether it is deleted; any other status it has is ignored.
  return isDeleted ? 'DELETED' : status;
}

const statuses: Readonly<Record<string, string>> = {
  0: 'DELETED',
  1: 'NORMAL',
  2: 'PENDING',
  3: 'REJECTED',
  4: 'DELETED',
  5: 'DELETED',
  DELETE: 'DELETED',
};

function statusOf(value: unknown): string | null {
  const code = codeOf(value);
  // A code outside the table passes through in capitals, so 'hidden' gives HIDDEN; an empty one
  // gives null.
  return (Object.hasOwn(statuses, code) ? statuses[code] : code) || null;
}

function decoded(text: string): unknown {
  // Text that starts with neither { nor [ can't hold actors, so a plain name gives null without
  // being decoded.
  if (!/^\s*[{[]/.test(text)) return null;
  try {
    return decodeJson(text);
  } catch {
    // Broken JSON counts as no actors, so that the rest of the notification can still be read.
    return null;
  }
}
