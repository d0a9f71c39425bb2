/** Somebody liked, followed, commented or answered: one row for each, in the look of its kind. */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import type { AppNotificationItem } from '@/core/network/api/notification/app-notification-item';
import { AsyncValue } from '@/core/state/async-value';
import { provide } from '@/core/state/provider';
import { useWatch } from '@/core/state/react-binding';
import { sharedUserProfileProvider } from '@/shared/account/current-user';
import type { CurrentUserProfile } from '@/shared/account/current-user-profile';
import { MvGenderBadge } from '@/shared/badges/mv-gender-badge';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import {
  actorAvatarIn,
  actorNameIn,
  followDate,
  formatInteractionMonthDay,
  isAboutComment,
  isInteractionCommentDeleted,
  placeIn,
  resolveCommentBody,
  resolveInteractionType,
  resolvePrimaryActor,
  resolveTargetThumbText,
} from '../../domain/interaction';
import { CommentLikePill } from './comment-like-pill';
import { FollowChip } from './follow-chip';
import styles from './interaction-rows.module.css';
import { Pill } from './pill';
import { type Relation, useRelation } from './use-relation';

interface RowProps {
  readonly item: AppNotificationItem;
  /** Opens what it is about. */
  readonly onTap: () => void;
  /**
   * Begins an answer to the comment. Only CommentRow offers it, so the other two rows take these
   * props without it.
   */
  readonly onReply: () => void;
}

/**
 * Picks the row by the resolved type. LikeRow is the last resort: a type that is neither FOLLOW,
 * COMMENT nor REPLY is drawn as a like, too.
 */
export function InteractionMessageListItem({ item, onTap, onReply }: RowProps) {
  const type = resolveInteractionType(item);
  if (type === 'FOLLOW') return <FollowRow item={item} onTap={onTap} />;
  if (type === 'COMMENT' || type === 'REPLY')
    return <CommentRow item={item} isReply={type === 'REPLY'} onTap={onTap} onReply={onReply} />;
  return <LikeRow item={item} onTap={onTap} />;
}

/**
 * A profile that is there at once and holds nothing. useActor watches it when it needs no real
 * one, because the hook has to be called on each render, whatever the notification contains.
 */
const noProfileProvider = provide<AsyncValue<CurrentUserProfile | null>>('noProfileProvider', () =>
  AsyncValue.data(null),
);

/** Who it was. What the notification doesn't say of them, their profile does. */
function useActor(item: AppNotificationItem) {
  const actor = resolvePrimaryActor(item);
  const userId = actor?.userId.trim() ?? '';
  // The two helpers mark a gap differently: a missing name is null, a missing picture is an empty
  // string. The checks below depend on that difference.
  const [name, avatar, gender] = [actorNameIn(item), actorAvatarIn(item), actor?.gender ?? null];
  // Without a user id there is nobody whose profile could be asked for, so the notification counts
  // as complete however little it says. With an id, one gap is enough: a name without a picture
  // makes the hook watch the shared profile.
  const isComplete = userId === '' || (name !== null && avatar !== '' && gender !== null);
  const profile = useWatch(isComplete ? noProfileProvider : sharedUserProfileProvider(userId)).data;
  // What the notification says wins over the profile. The nickname is trimmed and then tested with
  // ||, so one made of blanks gives way to the general word for a user, which also stands there as
  // long as the profile has no data.
  return {
    userId,
    name: name ?? (profile?.nickName?.trim() || pick('用户', 'User')),
    avatar: avatar || (profile?.pic?.trim() ?? ''),
    gender,
  };
}

/**
 * The chip lies beside the tap surface and not within it, so following somebody back doesn't also
 * open the notification. Without a user id there is no chip, as it would have nobody to follow.
 */
function FollowRow({ item, onTap }: Omit<RowProps, 'onReply'>) {
  const { userId, name, avatar, gender } = useActor(item);
  return (
    <div className={styles.row}>
      <MvTapSurface className={styles.main} onTap={onTap}>
        <Face url={avatar} isNew={item.readStatus === 0} />
        <div className={styles.words}>
          <Name name={name} gender={gender} />
          <span className={styles.what}>
            {followDate(item.createTime)} {pick('关注了你', 'followed you')}
          </span>
        </div>
      </MvTapSurface>
      {userId && <FollowChip userId={userId} />}
    </div>
  );
}

/**
 * The whole row is one tap surface here, since the relation is only shown and can't be tapped. The
 * tag needs a user id and is left out without one.
 */
function LikeRow({ item, onTap }: Omit<RowProps, 'onReply'>) {
  const { userId, name, avatar, gender } = useActor(item);
  return (
    <MvTapSurface className={styles.row} onTap={onTap}>
      <Face url={avatar} isNew={item.readStatus === 0} />
      <div className={styles.words}>
        <Name name={name} gender={gender}>
          {userId && <RelationTag userId={userId} />}
        </Name>
        <span className={styles.what}>
          {isAboutComment(item)
            ? pick('赞了你的评论', 'liked your comment')
            : pick('赞了你的笔记', 'liked your note')}{' '}
          {formatInteractionMonthDay(item.createTime)}
        </span>
      </div>
      <Thumb text={resolveTargetThumbText(item)} />
    </MvTapSurface>
  );
}

function CommentRow({ item, isReply, onTap, onReply }: RowProps & { readonly isReply: boolean }) {
  const { name, avatar } = useActor(item);
  // A deleted comment keeps its row, with resolveCommentBody supplying the words, but loses the
  // quote and both pills: there is nothing left to like or answer.
  const gone = isInteractionCommentDeleted(item);
  // Only a reply quotes what it answers. A preview of nothing but blanks is trimmed to an empty
  // string, which is falsy, so no empty paragraph is drawn.
  const quote = isReply && !gone ? item.interactionMeta?.targetPreview?.trim() : null;
  // Either id may be null; CommentLikePill copes with both cases, so the pill is drawn regardless.
  const { commentId, postId } = placeIn(item);
  return (
    <MvTapSurface className={`${styles.row} ${styles.tall}`} onTap={onTap}>
      <Face url={avatar} isNew={item.readStatus === 0} />
      <div className={styles.words}>
        <Name name={name} gender={null} />
        <span className={styles.what}>
          {isReply
            ? pick('回复了你的评论 ', 'replied to your comment ')
            : pick('评论了你的笔记 ', 'commented on your note ')}
          {formatInteractionMonthDay(item.createTime)}
        </span>
        <p className={gone ? `${styles.said} ${styles.gone}` : styles.said}>{resolveCommentBody(item)}</p>
        {quote && <p className={styles.quote}>{quote}</p>}
        {!gone && (
          <div className={styles.pills}>
            <CommentLikePill commentId={commentId} postId={postId} />
            <Pill icon={AppSvgIcon.icComment12px} label={pick('回复', 'Reply')} onTap={onReply} />
          </div>
        )}
      </div>
      <Thumb text={resolveTargetThumbText(item)} />
    </MvTapSurface>
  );
}

/**
 * The dot carries a label because it is the only sign in the row that the message is unread.
 * Callers set isNew for readStatus 0 alone, so a status of -1 shows no dot.
 */
function Face({ url, isNew }: { readonly url: string; readonly isNew: boolean }) {
  return (
    <span className={styles.face}>
      <MvAvatar url={url} size={w(42)} />
      {isNew && <i role="img" aria-label={pick('未读', 'Unread')} className={styles.dot} />}
    </span>
  );
}

interface NameProps {
  readonly name: string;
  readonly gender: number | null;
  readonly children?: ReactNode;
}

/**
 * The gender is compared with null and not tested for truth, so a gender of 0 still gets its
 * badge. CommentRow passes null to leave the badge out.
 */
function Name({ name, gender, children }: NameProps) {
  return (
    <div className={styles.nameLine}>
      <span className={styles.name}>{name}</span>
      {gender !== null && <MvGenderBadge gender={gender} />}
      {children}
    </div>
  );
}

/**
 * A component of its own, so that useRelation runs only in rows that have a user id; a hook can't
 * be called conditionally within LikeRow itself.
 */
function RelationTag({ userId }: { readonly userId: string }) {
  const label = labelOf(useRelation(userId));
  return label && <span className={styles.tag}>{label}</span>;
}

/**
 * Unlike the chip, the tag claims nothing for a status it doesn't know. Your follower needs
 * exactly 'unfollowed' together with isMyFollower; a stranger or another status yields null, and
 * no tag is drawn.
 */
function labelOf({ status, isMyFollower }: Relation): string | null {
  if (status === 'mutual') return pick('互相关注', 'Mutual');
  if (status === 'following') return pick('你的关注', 'Following');
  return status === 'unfollowed' && isMyFollower ? pick('你的粉丝', 'Your follower') : null;
}

/**
 * The outer span is rendered even without a text; only the inner one is dropped.
 */
const Thumb = ({ text }: { readonly text: string | null }) => (
  <span className={styles.thumb}>{text && <span>{text}</span>}</span>
);
