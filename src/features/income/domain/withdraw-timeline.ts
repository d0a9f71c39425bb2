/*
 * Builds the steps of a withdrawal's timeline. buildTimelineSteps formats the order's times, has
 * withdraw-order work out the status and the refusal reason, and lays out the steps for that
 * status from small functions that give the localized words. Nothing is kept between calls, so a
 * changed order needs a new call.
 */
import { pick } from '@/core/l10n/pick';
import { formatDetailTime, type MineWithdrawOrder, rejectReasonOf, withdrawStatusOf } from './withdraw-order';

export type StepVisual = 'done' | 'current' | 'pending' | 'error';

export interface WithdrawStep {
  readonly title: string;
  readonly description: string;
  /** May be nothing. */
  readonly time: string;
  readonly visual: StepVisual;
}

type Words = Pick<WithdrawStep, 'title' | 'description'>;

const submitted = (): Words => ({
  title: pick('申请已提交', 'Application submitted'),
  description: pick('提现申请已进入排队队列', 'Your request has entered the queue'),
});
const review = (): Words => ({
  title: pick('财务审核中', 'Finance review'),
  description: pick('财务正在核对发票及账单信息', 'Finance is verifying invoice and billing info'),
});
const bank = (): Words => ({
  title: pick('银行处理中', 'Bank processing'),
  description: pick('资金正在通过网银划转', 'Funds are being transferred via online banking'),
});
const paid = (): Words => ({
  title: pick('打款成功', 'Payment sent'),
  description: pick('请关注银行卡余额变动', 'Please check your bank account balance'),
});
const cancelled = (): Words => ({
  title: pick('已取消', 'Cancelled'),
  description: pick('该笔提现申请已取消', 'This withdrawal request was cancelled'),
});
const failed = (description: string): Words => ({
  title: pick('提现失败', 'Withdrawal failed'),
  description,
});

/** The road of a withdrawal, with how far it has come. */
export function buildTimelineSteps(order: MineWithdrawOrder): readonly WithdrawStep[] {
  // The transfer time goes before the completion time. The cast only tells the compiler that four
  // times in give four texts out.
  const [asked, audited, processed, ended] = [
    order.createTime,
    order.auditTime,
    order.processingTime,
    order.transferTime ?? order.completeTime,
  ].map(formatDetailTime) as [string, string, string, string];
  const step = (words: Words, visual: StepVisual, time = ''): WithdrawStep => ({ ...words, visual, time });
  const start = step(submitted(), 'done', asked);
  const reviewed = step(review(), 'done', audited);
  const atBank = step(bank(), 'done', processed);
  const reason = rejectReasonOf(order);

  // There is no default case, as every status has its own; one added to the type needs a case here
  // too.
  switch (withdrawStatusOf(order)) {
    case 'pending':
      return [
        start,
        step(review(), 'current', audited),
        step(bank(), 'pending', processed),
        step(paid(), 'pending', ended),
      ];
    case 'approved':
    case 'processing':
      // Approved and processing look alike: the bank step is done and the payment is current.
      return [start, reviewed, atBank, step(paid(), 'current', ended)];
    case 'completed':
      return [start, reviewed, atBank, step(paid(), 'done', ended)];
    case 'failed':
      return [start, reviewed, atBank, step(failed(reason || paid().description), 'error', ended)];
    case 'rejected':
      // A rejection ends after three steps, without the bank; with no reason given, the word for
      // rejected describes it.
      return [start, reviewed, step(failed(reason || pick('已拒绝', 'Rejected')), 'error', ended)];
    case 'cancelled':
      return [start, step(cancelled(), 'error', asked), step(review(), 'pending'), step(bank(), 'pending')];
  }
}
