/*
 * Lists the agreements that the app can show and opens them by their key. Each entry pairs a key
 * of the service's with its name in both languages; mentionOf makes that name fit for a sentence,
 * while openAgreementDocument uses it bare as the page's title. The dialogs and the agreement row
 * take their documents from here.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { openRichTextPage } from './open-rich-text-page';

/** A text of the service's that users agree to. */
export interface AgreementDocument {
  /**
   * Finds the text at the service, and also serves as the React key in the dialogs, so two
   * documents of one dialog may not share it.
   */
  readonly configKey: string;
  readonly zh: string;
  readonly en: string;
}

/**
 * Checked with `satisfies` instead of a type annotation, so that the entry names stay known and a
 * misspelt one does not compile.
 */
export const agreementDocuments = {
  recharge: { configKey: 'RECHARGE_AGREEMENT_CONFIG', zh: '充值协议', en: 'Recharge Agreement' },
  rechargeSafety: { configKey: 'RECHARGE_SAFETY_CONFIG', zh: '充值安全提示', en: 'Recharge Safety Tips' },
  anchorEntry: {
    configKey: 'ANCHOR_ENTRY_AGREEMENT_CONFIG',
    zh: '主播认证协议',
    en: 'Anchor Certification Agreement',
  },
  anchorLiveStart: {
    configKey: 'ANCHOR_LIVE_START_AGREEMENT_CONFIG',
    zh: '主播开播协议',
    en: 'Anchor Live Start Agreement',
  },
  anchorWithdraw: {
    configKey: 'ANCHOR_WITHDRAW_AGREEMENT_CONFIG',
    zh: '主播提现协议',
    en: 'Anchor Withdrawal Agreement',
  },
  anchorSettlement: {
    configKey: 'ANCHOR_SETTLEMENT_RULE_CONFIG',
    zh: '收益结算规则',
    en: 'Revenue Settlement Rules',
  },
  partnerWithdraw: {
    configKey: 'PARTNER_WITHDRAW_AGREEMENT_CONFIG',
    zh: '合伙人提现规则',
    en: 'Partner Withdrawal Rules',
  },
  personalRealName: {
    configKey: 'REAL_NAME_AUTH_AGREEMENT_CONFIG',
    zh: '个人实名认证协议',
    en: 'Personal Verification Agreement',
  },
  accountCancellation: { configKey: 'ACCOUNT_CANCELLATION_NOTICE', zh: '注销须知', en: 'Deletion Notice' },
  outdoorStatement: {
    configKey: 'OUTDOOR_STATEMENT_CONFIG',
    zh: '户外板块声明',
    en: 'Outdoor Live Statement',
  },
} satisfies Record<string, AgreementDocument>;

/** How a sentence names it: in Chinese between the marks of a title. */
export function mentionOf({ zh, en }: AgreementDocument): string {
  // The recharge agreement becomes 《充值协议》 in Chinese and stays "Recharge Agreement" in English.
  return pick(`《${zh}》`, en);
}

export function openAgreementDocument(screen: ScreenContext, { configKey, zh, en }: AgreementDocument): void {
  openRichTextPage(screen, configKey, pick(zh, en));
}

/**
 * Binds a document and leaves the screen open, for callers that need a ready function for one
 * page.
 */
const opens = (document: AgreementDocument) => (screen: ScreenContext) =>
  openAgreementDocument(screen, document);

export const openAnchorLiveStartAgreementPage = opens(agreementDocuments.anchorLiveStart);
export const openAnchorWithdrawAgreementPage = opens(agreementDocuments.anchorWithdraw);
export const openAnchorSettlementRulesPage = opens(agreementDocuments.anchorSettlement);
export const openPartnerWithdrawAgreementPage = opens(agreementDocuments.partnerWithdraw);
