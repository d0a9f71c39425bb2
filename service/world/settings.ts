/*
 * Holds the fixed lists and values that operators would set: kinds of transaction, dictionaries of
 * choices and a map of settings. The transaction types are written once and feed the dictionary of
 * bill filters, where their numeric codes become texts behind an extra '0' for all, so no real
 * type may use 0. Settings are texts throughout: switches are the word 'true', and the renewal
 * rules are one JSON text that a reader has to parse. Their 7 grace days are written out here and
 * not taken from the constant that PrettyNumbers goes by, so a change to one needs the same change
 * to the other.
 */
import { invoicePicture } from '../pictures/invoice-picture';
import { seedOfText } from '../pictures/written';
import { worldPart } from './world';

/** What a change of a balance was for, as bills are filtered by it; the ledger knows it by its word. */
export const transactionTypes = [
  { code: 1, label: '充值', bizType: 'recharge' },
  { code: 2, label: '礼物', bizType: 'gift_send' },
  { code: 3, label: '兑换', bizType: 'exchange' },
  { code: 4, label: '靓号', bizType: 'pretty_no' },
  { code: 5, label: '修改昵称', bizType: 'nickname_change' },
  { code: 6, label: '系统调整', bizType: 'system_adjust' },
  { code: 7, label: '购票', bizType: 'ticket_buy' },
  { code: 8, label: '加入真爱团', bizType: 'fan_club_join' },
  { code: 9, label: '收礼', bizType: 'gift_receive' },
  { code: 10, label: '门票收入', bizType: 'ticket_settle' },
  { code: 11, label: '平台分成', bizType: 'platform_commission' },
  { code: 12, label: '提现', bizType: 'withdraw' },
  { code: 13, label: '退款', bizType: 'refund' },
  { code: 14, label: '购物', bizType: 'asset_pay' },
] as const;

interface DictItem {
  /**
   * A text even where the source has a number, so compare it with '4' and not 4.
   */
  readonly code: string;
  readonly label: string;
}

/** The operators' lists of choices, by type. */
export const dictionaries: Readonly<Record<string, readonly DictItem[]>> = {
  asset_app_transaction_type: [
    { code: '0', label: '全部' },
    ...transactionTypes.map(({ code, label }) => ({ code: String(code), label })),
  ],
  user_pretty_no_digits: [3, 4, 5, 6, 7, 8].map((digits) => ({ code: String(digits), label: `${digits}位` })),
  LIVE_WARNING_MESSAGE_CONFIG: [
    {
      code: 'LIVE_DISCLAIMER_NOTICE',
      label:
        '直播内容由主播本人提供，不代表平台立场。请勿模仿危险动作，切勿相信私下转账、代充、返利等信息，谨防诈骗。',
    },
  ],
};

/**
 * Serves only as the seed for the path of the sample picture under INVOICDE_SAMPLE_ICON_ADDRESS;
 * the lines are joined in this order, so moving or editing one changes the text that the seed is
 * made from.
 */
const sampleInvoice = [
  '25312000000012345678',
  '2025年11月03日',
  '墨凡文化传媒有限公司',
  '信息技术服务*推广服务费',
  '1000.00',
  '你的公司名称',
].join('\n');

/** The operators' switches and values, by key. All are texts. */
export const settings = worldPart(
  'settings',
  () =>
    new Map([
      ['PRIVATE_CHAT_SWITCH', 'true'],
      ['aliPaySwitch', 'true'],
      ['wxPaySwitch', 'true'],
      ['balancePaySwitch', 'true'],
      ['INVOICDE_SAMPLE_ICON_ADDRESS', invoicePicture.path('electronic', seedOfText(sampleInvoice))],
      [
        'PRETTY_NO_RENEW_CONFIG',
        JSON.stringify({
          prettyNoRenewGraceSwitch: true,
          prettyNoRenewGraceDays: 7,
          prettyNoRenewNoticeSwitch: true,
          prettyNoRenewNoticeAdvanceDays: 15,
          prettyNoRenewNoticeFrequencyDays: 3,
          prettyNoRenewNoticeTitle: '靓号即将到期',
          prettyNoRenewNoticeSummaryTemplate: '你的靓号 {prettyNo} 将于 {expireTime} 到期',
          prettyNoRenewNoticeContentTemplate: '到期后 7 天内仍可续费，逾期靓号将重新上架。',
        }),
      ],
    ]),
);
