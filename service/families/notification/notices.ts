/*
 * Turns a stored happening into the words, the category and the jump that a person sees. noticeOf
 * picks the writer for the kind of happening, which builds a Notice from what was told and, for
 * likes, follows and comments, from the world as it is now. Those three share interaction, which
 * adds the actor; orders, money, levels and identity checks share system. Nothing is stored here,
 * so a changed nickname or a deleted post shows the next time a notice is made.
 */
import type { MessageCenterCategory } from '@/core/network/api/notification/app-notification-item';
import { comments } from '../../world/community/comments';
import { posts } from '../../world/community/posts';
import { findOwner, type Target } from '../../world/community/target';
import { dramas } from '../../world/films/dramas';
import type { Happened } from '../../world/happenings';
import { reviews } from '../../world/mall/reviews';
import type { Notifiable, Notification } from '../../world/messaging/notifications';
import { yuan } from '../../world/money/money';
import { taxOn } from '../../world/money/withdrawals';
import { people } from '../../world/people/people';
import type { World } from '../../world/world';
import { displayOf } from '../community/community-comment';

/** What a notification says, and where it leads. */
export interface Notice {
  readonly category: MessageCenterCategory;
  readonly sourceType: string;
  readonly title: string;
  readonly summary: string;
  /** HTML. */
  readonly content?: string;
  /**
   * The named values are the ones the writers here use; string lets an announcement carry whatever
   * the operators sent.
   */
  readonly jumpType: 'APP_ROUTE' | 'BIZ_DETAIL' | 'H5' | 'NONE' | string;
  /** A word of the app's dictionary, or what it needs. */
  readonly jumpPayload?: string | object;
  readonly bizId?: string;
  readonly orderNumber?: string;
  readonly sourceName?: string;
  readonly ext?: object;
  /** What it was about has been deleted since. */
  readonly isGone?: boolean;
}

/**
 * Gives each writer the data of its own kind of happening. The world comes second so that writers
 * which need only what was told can leave it out.
 */
type Writer<What extends Notifiable> = (told: Happened[What], world: World) => Notice;

const nameOf = (world: World, personId: string) => world.get(people).get(personId)?.nickName ?? '用户';

/** What it was about, in words; empty for what is gone or has none. */
function textOf(world: World, { type, id }: Target): string {
  if (type === 'POST') return world.get(posts).find(id)?.content ?? '';
  if (type === 'COMMENT') return world.get(comments).find(id)?.content ?? '';
  // Each remaining type is looked for among the product reviews; what isn't found there has no
  // words.
  return world.get(reviews).find((review) => review.id === id)?.content ?? '';
}

/** The page on which it stands: of a comment, that of what it is about. */
function pageOf(world: World, target: Target): object | null {
  const comment = target.type === 'COMMENT' ? world.get(comments).find(target.id) : null;
  // A comment that is gone leaves the target itself, which then falls through to the episode
  // search below.
  const place = comment?.target ?? target;
  // For comment c1 on post p9, targetType is COMMENT but targetId and postId are p9, and c1 is its
  // own root unless it answers another. The post isn't looked up: that it was deleted is told by
  // isGone.
  if (place.type === 'POST')
    return {
      targetType: comment ? 'COMMENT' : 'POST',
      targetId: place.id,
      postId: place.id,
      ...(comment && {
        bizId: comment.id,
        commentId: comment.id,
        rootId: comment.reply?.rootId ?? comment.id,
      }),
    };
  if (place.type === 'PRODUCT_COMMENT') {
    const review = world.get(reviews).find(({ id }) => id === place.id);
    return review ? { targetType: 'PRODUCT', targetId: review.productId } : null;
  }
  // What is left is taken for an episode. The route needs the drama as well, so the dramas are
  // searched for the one that holds it.
  const isIts = ({ episodes }: { episodes: readonly { id: string }[] }) =>
    episodes.some(({ id }) => id === place.id);
  const drama = [...world.get(dramas).values()].find(isIts);
  return drama ? { path: `/drama/detail/${drama.id}/play/${place.id}` } : null;
}

/**
 * A target with a path opens as a route in the app, any other as BIZ_DETAIL. A null target leaves
 * jumpPayload out altogether.
 */
function interaction(
  world: World,
  type: 'LIKE' | 'FOLLOW' | 'COMMENT' | 'REPLY',
  personId: string,
  { target, ...notice }: Pick<Notice, 'title' | 'summary' | 'isGone' | 'ext'> & { target: object | null },
): Notice {
  const actor = displayOf(world, personId);
  // ext has to come after the spread notice: it merges the writer's ext with the type and the
  // actors, where the spread alone would lose these two.
  return {
    category: 'INTERACTION',
    sourceType: `COMMUNITY_${type}`,
    sourceName: nameOf(world, personId),
    jumpType: target && 'path' in target ? 'APP_ROUTE' : 'BIZ_DETAIL',
    ...(target && { jumpPayload: target }),
    ...notice,
    ext: { interactionType: type, actors: actor ? [actor] : [], ...notice.ext },
  };
}

const system = (sourceType: string, notice: Omit<Notice, 'category' | 'sourceType'>): Notice => ({
  category: 'SYSTEM',
  sourceType,
  ...notice,
});

/**
 * Mapped over Notifiable, so a new kind of happening doesn't compile until it has a writer.
 */
const writers: { readonly [What in Notifiable]: Writer<What> } = {
  liked: ({ target, personId }, world) => {
    // Whatever isn't a post is worded as a comment, product reviews included.
    const isComment = target.type !== 'POST';
    return interaction(world, 'LIKE', personId, {
      title: `${nameOf(world, personId)}赞了你的${isComment ? '评论' : '笔记'}`,
      summary: textOf(world, target),
      isGone: findOwner(world, target) === undefined,
      target: pageOf(world, target),
      ext: {
        targetType: isComment ? 'COMMENT' : 'POST',
        targetId: target.id,
        targetPreview: textOf(world, target),
      },
    });
  },
  // Sets no isGone, so a follow that was taken back still counts as unread until it is read.
  followed: ({ followerId }, world) =>
    interaction(world, 'FOLLOW', followerId, {
      title: `${nameOf(world, followerId)}关注了你`,
      summary: '去看看TA的主页吧',
      target: { actorId: followerId },
    }),
  // The summary is the content as it was told, so it outlives the comment. The notice is gone when
  // either the comment or what it stands under has been deleted.
  commented: ({ id, target, authorId, content, reply }, world) => {
    // An answer previews the comment it answers, though targetType and targetId still name what
    // both stand under.
    const answered = reply && ({ type: 'COMMENT', id: reply.parentId } as const);
    return interaction(world, reply ? 'REPLY' : 'COMMENT', authorId, {
      title: `${nameOf(world, authorId)}${reply ? '回复了你的评论' : '评论了你的笔记'}`,
      summary: content,
      isGone: findOwner(world, target) === undefined || !world.get(comments).find(id),
      target: pageOf(world, { type: 'COMMENT', id }),
      ext: {
        targetType: target.type,
        targetId: target.id,
        targetPreview: textOf(world, answered ?? target),
        commentId: id,
        commentPreview: content,
      },
    });
  },

  parcelSent: ({ order, parcel }) => {
    // The count includes the first line: three lines read as the first name followed by 等3件商品, a
    // single line as its name alone.
    const [first, ...more] = parcel.lines;
    return system('ORDER', {
      title: '订单已发货',
      summary: `「${first?.name}」${more.length > 0 ? `等${parcel.lines.length}件商品` : ''}已交给${parcel.carrier}，运单号${parcel.number}`,
      jumpType: 'BIZ_DETAIL',
      jumpPayload: { targetType: 'TRADE_ORDER', targetId: order.number },
      orderNumber: order.number,
    });
  },
  // Any status but paid is worded as a refusal.
  refundEnded: ({ sn, status, amount, lines }) => {
    const what = `「${lines[0]?.name}」`;
    return system('REFUND', {
      title: status === 'paid' ? '退款已到账' : '退款申请未通过',
      summary:
        status === 'paid'
          ? `${what}的退款¥${yuan(amount).toFixed(2)}已原路退回`
          : `商家没有同意${what}的退款，可以查看原因后重新申请`,
      jumpType: 'BIZ_DETAIL',
      jumpPayload: { refundId: sn },
    });
  },
  userRose: ({ to }) =>
    system('USER_MEMBER', {
      title: '用户等级提升',
      summary: `恭喜你升到${to.level}级「${to.name}」`,
      jumpType: 'APP_ROUTE',
      jumpPayload: 'USER_MEMBER',
    }),
  anchorRose: ({ to }) =>
    system('LIVE_ANCHOR', {
      title: '主播等级提升',
      summary: `恭喜你升到主播${to.level}级「${to.name}」`,
      jumpType: 'APP_ROUTE',
      jumpPayload: 'LIVE_ANCHOR',
    }),
  // Only status 1 means passed; any other shows rejectReason.
  identityDecided: ({ status, rejectReason }) =>
    system('USER_REAL_NAME_AUTH', {
      title: status === 1 ? '实名认证已通过' : '实名认证未通过',
      summary: status === 1 ? '现在可以使用需要实名的功能了' : `原因：${rejectReason}`,
      jumpType: 'APP_ROUTE',
      jumpPayload: 'USER_REAL_NAME_AUTH',
    }),
  anchorDecided: ({ status, rejectReason }) =>
    system('USER_ANCHOR_AUTH', {
      title: status === 1 ? '主播认证已通过' : '主播认证未通过',
      summary: status === 1 ? '现在可以开始你的第一场直播了' : `原因：${rejectReason}`,
      jumpType: 'APP_ROUTE',
      jumpPayload: 'USER_ANCHOR_AUTH',
    }),
  accountVerified: ({ account }) =>
    system('SETTLEMENT_ACCOUNT', {
      title: '收款账户已通过认证',
      summary: `尾号${account.accountNo.slice(-4)}的账户可以收款了`,
      jumpType: 'APP_ROUTE',
      jumpPayload: 'USER_ANCHOR_AUTH',
    }),
  withdrawalEnded: (withdrawal) => {
    const { amount, to, orderNo, rejectReason } = withdrawal;
    const isPaid = withdrawal.status === 'COMPLETED';
    // Tax comes off only when the money went out. With an amount of 20000 and a tax of 4000, a
    // completed withdrawal shows 16000 and a returned one the full 20000, each converted by yuan.
    const moved = isPaid ? amount - taxOn(withdrawal) : amount;
    const [sum, card] = [`¥${yuan(moved).toFixed(2)}`, `尾号${to.accountNo.slice(-4)}的账户`];
    return system('WITHDRAW', {
      title: isPaid ? '提现已到账' : '提现已退回',
      summary: isPaid ? `${sum}已转入${card}` : `${sum}已退回余额，原因：${rejectReason}`,
      content: [
        `<p>${isPaid ? `你的提现已转入${card}。` : '你的提现没有成功，款项已退回余额。'}</p>`,
        `<p>金额：<strong>${sum}</strong><br>单号：${orderNo}</p>`,
        isPaid ? '' : `<p>原因：${rejectReason}</p>`,
      ].join(''),
      jumpType: 'NONE',
    });
  },
  // Built by hand because interaction and system each fix a category of their own.
  serviceUnheard: ({ text }) => ({
    category: 'CUSTOMER_SERVICE',
    sourceType: 'SERVICE',
    title: '客服回复了你',
    summary: text,
    jumpType: 'APP_ROUTE',
    jumpPayload: { path: '/customer_service?input-mode=mall' },
  }),
  // personId only says whom to tell. It is dropped here because record passes on the notice fields
  // it doesn't know.
  announced: ({ personId, ...notice }) => system('SYSTEM', notice),
};

/** Everything that somebody is told of. */
export const notifiable = Object.keys(writers) as readonly Notifiable[];

/**
 * The compiler can't see that what and told belong together, hence the cast; it holds as long as
 * news is stored with the data of its own kind. Lists call this for each entry on each request, so
 * writers must not change the world.
 */
export function noticeOf(world: World, { news: { what, told } }: Notification): Notice {
  return (writers[what] as Writer<Notifiable>)(told, world);
}
