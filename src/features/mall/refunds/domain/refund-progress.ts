/** The history of a refund. The service sends no list of it, only when something was reached. */
import { pick } from '@/core/l10n/pick';
import type { MallRefundSummary } from '../../shop/domain/refund';
import { daysToAnswer, displayReason, isReturn } from './refund-texts';

/**
 * One entry of the history. Its words are already in the display language, and time is the
 * service's own string, passed on unparsed.
 */
export interface RefundProgressStep {
  readonly title: string;
  readonly description: string;
  readonly time: string;
  /**
   * Rows with a blank value are dropped by detailsOf before a step is made, so an empty list
   * simply means there is nothing to tell.
   */
  readonly details: readonly (readonly [label: string, value: string])[];
  readonly images: readonly string[];
  /** The money is back. */
  readonly isSuccess: boolean;
}

/**
 * Whitespace counts as empty. For the times this decides whether a stage was reached at all.
 */
const has = (text: string) => text.trim() !== '';

/** The newest first. */
export function refundProgress(refund: MallRefundSummary): readonly RefundProgressStep[] {
  // The order comes from the sequence of the blocks below, latest stage first. Nothing is sorted
  // by time, so moving a block moves its step.
  const { returnLogistics, handelTime, rejectTime, refundTime, receiveTime, shipTime, applyTime } = refund;
  const steps: RefundProgressStep[] = [];
  // rest is spread last, so whatever a caller gives replaces the empty defaults.
  const add = (title: string, description: string, time: string, rest: Partial<RefundProgressStep> = {}) =>
    steps.push({ title, description, time, details: [], images: [], isSuccess: false, ...rest });
  const withReturn = isReturn(refund);

  // closing is asked only at status -1. It may still find no time and return null, and then a
  // closed refund has no closing step.
  const end = refund.returnMoneySts === -1 && closing(refund);
  if (end)
    add(pick('退款关闭', 'Refund closed'), end.words, end.time, {
      details: detailsOf([[pick('拒绝理由', 'Rejection reason'), refund.rejectMessage]]),
      images: refund.shopImgUrls,
    });
  // A rejection time keeps this step out even when a refund time is there.
  if (has(refundTime) && !has(rejectTime))
    add(
      pick('退款成功', 'Refund successful'),
      pick('商家已退款，请您注意查收', 'The seller has refunded you. Please check your account.'),
      refundTime,
      { isSuccess: true },
    );
  if (withReturn && has(receiveTime))
    add(
      pick('商家收货', 'Seller received return'),
      pick('商家已收到退货商品，等待处理', 'The seller received the returned item and is processing it.'),
      receiveTime,
    );
  if (withReturn && has(shipTime))
    add(
      pick('买家退货', 'Buyer shipped return'),
      pick('买家已寄回商品，等待商家收货', 'The buyer shipped the item back. Waiting for seller receipt.'),
      shipTime,
      { images: returnLogistics?.images ?? [] },
    );
  // Who refuses at once has handled it, too, and agreed to nothing.
  const wasShipped = withReturn && Number(returnLogistics?.refundDeliveryId ?? 0) >= 1;
  // handelTime is filled by a refusal as well, so alone it proves no approval. With apply, handel
  // and reject times the step is left out; the same times on a return whose refundDeliveryId is 1
  // keep it, since goods are sent only after a yes.
  if (has(handelTime) && (!has(rejectTime) || wasShipped))
    add(
      pick('商家同意', 'Seller approved'),
      withReturn
        ? pick(
            '商家已同意，请按照给出地址寄回商品',
            'The seller approved. Please ship the item to the given address.',
          )
        : pick('商家已同意，等待退款', 'The seller approved the refund request.'),
      handelTime,
    );
  // This step and the next have no condition, so the list has at least two entries, even for a
  // refund without any times.
  add(pick('等待处理', 'Waiting for processing'), waiting(refund), applyTime);
  // displayReason answers '-' when it knows nothing. Turned into an empty string here, that row is
  // filtered out by detailsOf.
  const reason = displayReason(refund);
  add(pick('提交售后申请', 'After-sales request submitted'), '', applyTime, {
    details: detailsOf([
      [pick('退款原因', 'Refund Reason'), reason === '-' ? '' : reason],
      [pick('退款说明', 'Refund note'), refund.buyerDesc],
    ]),
    images: refund.photoFiles,
  });
  return steps;
}

const detailsOf = (rows: RefundProgressStep['details']) => rows.filter(([, value]) => has(value));

/**
 * Promises an automatic refund only where daysToAnswer gives a number of days; 0 means there is no
 * such deadline to mention.
 */
function waiting(refund: MallRefundSummary): string {
  const days = daysToAnswer(refund);
  if (days === 0)
    return pick(
      '你已提交退款申请，等待商家处理',
      'Your refund request has been submitted. Waiting for the seller.',
    );
  return pick(
    `您已提交申请，商家将在${days}天内处理，如超时未处理，平台将自动退款`,
    `Your request was submitted. The seller will respond within ${days} ${days === 1 ? 'day' : 'days'}, or the platform will refund automatically.`,
  );
}

/**
 * The first filled time wins: withdrawn, then rejected, then merely handled, which is told as the
 * buyer having let it lapse. A rejected refund has a handelTime too, so rejectTime must be asked
 * first.
 */
function closing({ cancelTime, rejectTime, handelTime }: MallRefundSummary) {
  if (has(cancelTime))
    return {
      words: pick('买家已撤销售后申请', 'You withdrew the after-sales request.'),
      time: cancelTime,
    };
  if (has(rejectTime))
    return { words: pick('商家拒绝退款', 'The seller rejected the refund request.'), time: rejectTime };
  if (has(handelTime))
    return {
      words: pick(
        '您未及时处理，退款已关闭',
        'The refund request was closed because it was not handled in time.',
      ),
      time: handelTime,
    };
  return null;
}
