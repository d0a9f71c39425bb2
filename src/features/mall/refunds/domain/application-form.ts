import { pick } from '@/core/l10n/pick';
import {
  displayRefundableAmount,
  type MallRefundApplication,
  type MallRefundApplyRouteExtra,
  refundGoodsNum,
  remainingRefundableGoodsCount,
  resolveSubmitRefundAmount,
} from '../../shop/domain/refund';
import { isMobileWrong } from './return-form';

/** What a buyer has filled in to get money back. */
export interface ApplicationForm {
  readonly amountText: string;
  readonly reason: number;
  readonly phone: string;
  readonly description: string;
  readonly photoUrls: readonly string[];
}

export const refundReasons = [1, 2, 3] as const;
const QUALITY = 2;
/** The same of something that the buyer hasn't seen yet. */
const QUALITY_UNSEEN = 6;
const SENT = 3;

export const isSent = ({ orderDetail }: MallRefundApplyRouteExtra) => orderDetail.status >= SENT;

export const refundReasonText = (reason: number) =>
  reason === 1
    ? pick('不想要了', 'No longer needed')
    : reason === QUALITY
      ? pick('商品质量问题', 'Quality issue')
      : pick('其他原因', 'Other reason');

/** 0 for whatever isn't written as an amount is. */
const parseAmount = (text: string) => (/^(\d+\.?\d*|\.\d+)$/.test(text.trim()) ? Number(text) : 0);

/** What is wrong with an amount, in words for the user; null when nothing is. */
export function amountFault(text: string, extra: MallRefundApplyRouteExtra): string | null {
  const amount = parseAmount(text);
  if (amount <= 0) return pick('提交失败', 'Submit failed');
  return amount > displayRefundableAmount(extra)
    ? pick('退款金额不能超过可退上限', 'The refund amount exceeds the allowed limit.')
    : null;
}

/** The first thing that is wrong with the form. */
export function applicationFault(form: ApplicationForm, extra: MallRefundApplyRouteExtra): string | null {
  const fault = amountFault(form.amountText, extra);
  if (fault) return fault;
  if (isMobileWrong(form.phone)) return pick('请输入正确的手机号', 'Enter a valid phone number');
  return extra.orderDetail.orderId === '0'
    ? pick('当前订单暂不可申请售后', 'This order is not available for after-sales right now.')
    : null;
}

export function applicationOf(
  form: ApplicationForm,
  extra: MallRefundApplyRouteExtra,
): MallRefundApplication {
  const hasGoods = isSent(extra);
  return {
    ...extra,
    refundId: '0',
    hasGoods,
    buyerReason: form.reason === QUALITY && !hasGoods ? QUALITY_UNSEEN : form.reason,
    goodsNum: extra.item ? refundGoodsNum(extra) : remainingRefundableGoodsCount(extra),
    amount: resolveSubmitRefundAmount(extra, parseAmount(form.amountText)),
    mobile: form.phone.trim(),
    description: form.description.trim(),
    photoFiles: form.photoUrls,
  };
}
