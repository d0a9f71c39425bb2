/*
 * Turns a withdrawal order from the backend into what a screen can show: one status out of seven,
 * a refusal reason, a readable time and a line for the payee. The functions keep no state and take
 * the order or a few of its fields. The status from withdrawStatusOf is the key into
 * withdrawStatusWords.
 */
import { decodeJson } from '@/core/json/json-codec';
import { isJsonObject } from '@/core/json/json-object';
import { trimmed } from '@/core/json/record';
import { pick } from '@/core/l10n/pick';
import type { AssetWithdrawOrderDto } from '@/core/network/api/asset/asset-withdraw-api';
import { formatBackendDateTime } from '@/core/time/date-formats';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';

/** Income on its way to a bank. */
export type MineWithdrawOrder = AssetWithdrawOrderDto;

export type MineWithdrawOrderStatus =
  'pending' | 'approved' | 'processing' | 'completed' | 'rejected' | 'failed' | 'cancelled';

const words: Readonly<Record<string, MineWithdrawOrderStatus>> = {
  PENDING: 'pending',
  APPROVED: 'approved',
  PROCESSING: 'processing',
  COMPLETED: 'completed',
  SUCCESS: 'completed',
  REJECTED: 'rejected',
  FAILED: 'failed',
  CANCELLED: 'cancelled',
};

/**
 * 0 has no entry: like a missing number, it ends as 'pending' in withdrawStatusOf.
 */
const codes: Readonly<Record<number, MineWithdrawOrderStatus>> = {
  1: 'approved',
  2: 'processing',
  3: 'completed',
  4: 'rejected',
  [-1]: 'failed',
  [-2]: 'cancelled',
};

/** The word decides; one that nobody knows leaves it to the number. */
export function withdrawStatusOf({
  status,
  statusCode,
}: Pick<MineWithdrawOrder, 'status' | 'statusCode'>): MineWithdrawOrderStatus {
  // 'success' gives 'completed' whatever the number; 'FOO' gives 'failed' with -1 and 'pending'
  // with 9.
  return words[trimmed(status).toUpperCase()] ?? codes[statusCode ?? 0] ?? 'pending';
}

/** Why it was refused; may be nothing. It comes as plain words, or as JSON with a "reason". */
export function rejectReasonOf({
  rejectReason,
  auditRemark,
}: Pick<MineWithdrawOrder, 'rejectReason' | 'auditRemark'>): string {
  // auditRemark counts only when rejectReason is null or undefined, not when it is empty.
  const text = rejectReason ?? auditRemark ?? '';
  try {
    const json = decodeJson(text);
    // Other JSON, such as a bare 123, falls through and is returned as its own text.
    if (isJsonObject(json) && 'reason' in json) return trimmed(json.reason);
  } catch {
    // Plain words.
  }
  return text.trim();
}

/** 2027-01-05 09:07; what is no time stays as it came. */
export function formatDetailTime(text: string | null): string {
  const at = parseBackendDateTime(text || null);
  return at ? formatBackendDateTime(at) : (text ?? '');
}

/** Where the money goes. */
export function withdrawTargetOf(order: MineWithdrawOrder): string {
  const { accountTypeDesc, accountName, accountNo, accountInfoDisplay } = order;
  // Empty parts are dropped, so no stray space or empty brackets appear.
  const parts = [accountTypeDesc, accountName, accountNo && `(${accountNo})`].filter(Boolean);
  return parts.length > 0 ? parts.join(' ') : (accountInfoDisplay ?? '');
}

/**
 * Functions, so that pick runs at each call and not once when the module loads.
 */
export const withdrawStatusWords: Readonly<Record<MineWithdrawOrderStatus, () => string>> = {
  pending: () => pick('审核中', 'Pending'),
  approved: () => pick('审核通过', 'Approved'),
  processing: () => pick('处理中', 'Processing'),
  completed: () => pick('提现成功', 'Successful'),
  rejected: () => pick('已拒绝', 'Rejected'),
  failed: () => pick('提现失败', 'Failed'),
  cancelled: () => pick('已取消', 'Cancelled'),
};
