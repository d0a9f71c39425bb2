/** What a refund is and where it stands, in words. */
import { pick } from '@/core/l10n/pick';
import type { MallRefundSummary } from '../../shop/domain/refund';

type Refund = MallRefundSummary;

/**
 * Any applyType other than 2 is treated as money only.
 */
export const isReturn = ({ applyType }: Pick<Refund, 'applyType'>) => applyType === 2;

/** The goods are on their way back; until they arrive, the buyer can correct what was written about the parcel. */
export const hasShipped = (refund: Refund) => isReturn(refund) && refund.returnMoneySts === 3;

/**
 * Wider than hasShipped: status 2 lets the buyer enter the parcel for the first time, status 3
 * lets them correct it.
 */
export const canShip = (refund: Refund) => isReturn(refund) && [2, 3].includes(refund.returnMoneySts);

export const refundApplyTypeText = (refund: Pick<Refund, 'applyType'>) =>
  isReturn(refund) ? pick('退货退款', 'Return & Refund') : pick('仅退款', 'Refund Only');

/**
 * Without a refund, for instance before one has been read, the label is the one for a first entry.
 */
export const shipLabel = (refund?: Refund) =>
  refund && hasShipped(refund)
    ? pick('修改退货物流', 'Edit return shipping')
    : pick('填写退货物流', 'Fill return shipping');

/**
 * A line with a count below 1 still stands for one thing. The sum is 0 only when there are no
 * lines, and then 1 is shown instead.
 */
const ofLines = ({ items }: Refund) =>
  items.reduce((sum, { prodCount }) => sum + Math.max(prodCount, 1), 0) || 1;

/**
 * The refund's own number goes first; the lines are counted only when it is 0 or less.
 */
export const refundDisplayGoodsCount = (refund: Refund) =>
  refund.goodsNum > 0 ? refund.goodsNum : ofLines(refund);

/** The variant, as the buyer knows it, and how many of it. */
export function refundLineText({ skuName, prodCount }: Refund['items'][number]): string {
  // The same lower bound as in ofLines, so a line never reads as zero pieces.
  const count = Math.max(prodCount, 1);
  const name = skuName.trim();
  return name
    ? pick(`${name} ×${count}`, `Qty ${name} * ${count}`)
    : pick(`商品数量×${count}`, `Qty ×${count}`);
}

/** After how many days without an answer the money comes by itself; 0 when it doesn't. Large numbers are seconds. */
export const daysToAnswer = ({ refundTimeOutType, maxRefundApplyTime: time }: Refund) =>
  refundTimeOutType !== 1 || time <= 0 ? 0 : time <= 30 ? time : Math.ceil(time / 86_400);

/**
 * buyerReason is the index into this list, from 0 to 10, so entries must keep their places and new
 * ones belong at the end. They are functions so that pick runs when a text is shown, not once when
 * the module loads.
 */
const reasons: readonly (() => string)[] = [
  () => pick('多拍/错拍/不想要', 'Multiple purchase / wrong order / no longer needed'),
  () => pick('协商一致退款', 'Refund by mutual agreement'),
  () => pick('商品破损/少件', 'Damaged item / missing parts'),
  () => pick('商品与描述不符', 'Item not as described'),
  () => pick('卖家发错货', 'Wrong item sent'),
  () => pick('质量问题', 'Quality issue'),
  () => pick('其他', 'Other'),
  () => pick('拼团失败', 'Group purchase failed'),
  () => pick('发货超时', 'Shipment timeout'),
  () => pick('商家主动退款', 'Seller-initiated refund'),
  () => pick('虚拟商品过期未使用', 'Virtual item expired unused'),
];

/**
 * Goes from the most exact to the least: the service's text, the listed reason, the buyer's note,
 * then '-'. An index outside the list yields undefined, which the optional call passes over.
 * refundProgress compares with this '-', so both must change together.
 */
export const displayReason = ({ buyerReasonText, buyerReason, buyerDesc }: Refund) =>
  buyerReasonText || reasons[buyerReason]?.() || buyerDesc || '-';

/**
 * What both status functions return: a heading and the sentence below it. The card and the page
 * word most headings differently but share withdrawn, refused, closed and waiting.
 */
export interface Told {
  readonly title: string;
  readonly words: string;
}

const withdrawn = () =>
  pick(
    '您已主动撤回本次售后申请，如有需要可重新发起',
    'You cancelled this after-sales request. You can submit a new one if needed.',
  );
/**
 * The seller's own words go first. A message of only spaces trims to nothing and gives way to the
 * general advice, while ' worn ' becomes 'worn'.
 */
const refused = ({ rejectMessage }: Refund) =>
  rejectMessage.trim() ||
  pick('请查看处理说明后重新提交售后申请', 'Check the handling note and resubmit if needed.');
/**
 * Falls back the same way as refused, but to words that point to customer service, as this request
 * is over.
 */
const closed = ({ rejectMessage }: Refund) =>
  rejectMessage.trim() ||
  pick(
    '本次售后已结束，如仍有问题可联系客服协助处理',
    'This after-sales request has ended. Contact service if you still need help.',
  );
/**
 * Used for every status without a case of its own, so it must stay true of a refund about which
 * nothing more is known.
 */
const waiting = () =>
  pick(
    '售后申请已提交，商家会尽快处理，请耐心等待',
    'Your after-sales request has been submitted. Please wait for the seller to respond.',
  );

/** On its card. */
export function refundCardStatus(refund: Refund): Told {
  // The cases are the service's status numbers. The title tells whose turn it was, and the words
  // what comes next or where the money went.
  switch (refund.returnMoneySts) {
    // The only status whose words depend on the deadline; see requested.
    case 1:
      return { title: pick('买家申请', 'Buyer requested'), words: requested(refund) };
    case 2:
      return {
        title: pick('卖家同意', 'Seller approved'),
        words: isReturn(refund)
          ? pick('商家已同意，请尽快退货', 'Seller approved. Please return the item soon')
          : pick(
              '商家已同意，退款将原路退回',
              'Seller approved. The refund will be returned to the original payment method',
            ),
      };
    case 3:
      return {
        title: pick('买家发货', 'Buyer shipped'),
        words: pick('买家已退货，等待商家收货', 'Item shipped back. Waiting for seller to receive it'),
      };
    case 4:
      return {
        title: pick('卖家收货', 'Seller received'),
        words: pick('商家已收货，等待退款处理', 'Seller received the return. Waiting for refund processing'),
      };
    case 5:
      // refundAccount is shown as it came, and an empty one gives way to the general phrase.
      return {
        title: pick('退款成功', 'Refund successful'),
        words: refund.refundAccount || pick('退回原支付方式', 'Refund to original payment method'),
      };
    case 6:
      return { title: pick('买家撤回', 'Buyer withdrew'), words: withdrawn() };
    case 7:
      return { title: pick('商家拒绝', 'Seller rejected'), words: refused(refund) };
    case -1:
      return { title: pick('退款关闭', 'Refund closed'), words: closed(refund) };
    // A number added by the service later lands here instead of leaving the card without words.
    default:
      return { title: pick('退款中', 'Refund in Progress'), words: waiting() };
  }
}

/**
 * A running deadline outranks the kind of refund: with 172,801 seconds the words are 'Automatic
 * refund in 3 days' for both kinds. Only without one does it matter whether goods come back.
 */
function requested(refund: Refund): string {
  const days = daysToAnswer(refund);
  if (days > 0)
    return pick(`${days}天后系统将自动退款`, `Automatic refund in ${days} ${days === 1 ? 'day' : 'days'}`);
  return isReturn(refund)
    ? pick('等待商家处理退货退款申请', 'Waiting for seller to review the return and refund request')
    : pick('等待商家处理退款申请', 'Waiting for seller to process the refund request');
}

/** At the head of its page. */
export function refundPageStatus(refund: Refund): Told {
  // Reads the same status as the card but speaks to the buyer at more length. Status 1 has no case
  // here, so a fresh request gets the default and no count of days.
  switch (refund.returnMoneySts) {
    // The two kinds part here: a return needs the buyer to send the goods and fill in the parcel,
    // while for money only there is nothing left to do but wait.
    case 2:
      return isReturn(refund)
        ? {
            title: pick('商家已同意退货退款', 'Seller approved the return request'),
            words: pick(
              '请按照商家提供的地址尽快退货，并填写物流信息',
              'Please return the item to the seller and fill in the shipping details.',
            ),
          }
        : {
            title: pick('商家已同意退款', 'Seller approved the refund'),
            words: pick(
              '退款将按原支付路径退回，请留意到账情况',
              'The refund will be sent back through the original payment method.',
            ),
          };
    // Reached once the parcel is under way, which is also when shipLabel turns to editing.
    case 3:
      return {
        title: pick('请关注寄件物流进度', 'Track your return shipment'),
        words: pick(
          '退货包裹已寄出，可前往寄件详情查看最新物流进度',
          'The package has been shipped back. Open shipping details for the latest updates.',
        ),
      };
    case 4:
      return {
        title: pick('商家已收到退货', 'Seller received the return'),
        words: pick(
          '平台正在为您处理退款，请耐心等待到账结果',
          'The platform is processing your refund. Please wait for the funds to arrive.',
        ),
      };
    case 5:
      return {
        title: pick('平台为您极速退款成功', 'Your refund was completed quickly'),
        words: pick(
          '因您信誉良好，已享平台极速退款服务，退款即刻到账',
          'Thanks to your account standing, the platform fast-tracked the refund.',
        ),
      };
    case 6:
      return { title: pick('您已撤销售后申请', 'You withdrew the request'), words: withdrawn() };
    case 7:
      return { title: pick('商家拒绝退款申请', 'Seller rejected the request'), words: refused(refund) };
    // The seller's rejectMessage, where there is one, replaces the general words here as it does
    // on the card.
    case -1:
      return { title: pick('退款申请已关闭', 'Refund request closed'), words: closed(refund) };
    default:
      return { title: pick('商家正在处理中', 'Seller is processing your request'), words: waiting() };
  }
}
