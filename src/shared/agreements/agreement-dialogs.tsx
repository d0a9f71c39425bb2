/** The dialogs that ask for an agreement before something is done. Only true is a yes. */
import { Fragment } from 'react';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvDialog, type MvDialogOptions } from '@/uikit/feedback/dialog/mv-dialog';
import { mvDialogGold } from '@/uikit/feedback/dialog/mv-styled-dialog';
import { mvScale } from '@/uikit/foundation/theme/mv-theme';
import {
  type AgreementDocument,
  agreementDocuments,
  mentionOf,
  openAgreementDocument,
} from './agreement-document';
import { TextLink } from './text-link';

/**
 * The order matters: a pair is spread straight into pick, which takes the Chinese first.
 */
type Text = readonly [zh: string, en: string];

/**
 * What one dialog differs in. Variant and confirmGradient keep the types that MvDialog gives them,
 * and confirmGradient is handed on to it untouched.
 */
interface AgreementDialog extends Pick<MvDialogOptions, 'variant' | 'confirmGradient'> {
  readonly documents: readonly AgreementDocument[];
  readonly title: Text;
  readonly confirm: Text;
  readonly cancel?: Text;
  /** Leads to the names of the documents. */
  readonly leadIn?: Text;
  /** Goes on after them. */
  readonly leadOut?: Text;
  readonly linkColor?: string;
}

/**
 * Has to stand above the first call of asksFor: it is the default for leadIn, and that default is
 * read while the module loads.
 */
const toTheDocument: Text = [
  '为保障你的合法权益，请阅读并同意',
  'To protect your rights, please read and agree to the ',
];
/**
 * The same Chinese, but English without the article, for names that read better without it: "agree
 * to Partner Withdrawal Rules".
 */
const toDocuments: Text = [toTheDocument[0], 'To protect your rights, please read and agree to '];

/**
 * With two documents the English message reads "To protect your rights, please read and agree to
 * the Recharge Agreement and Recharge Safety Tips".
 */
export const showRechargeAgreementDialog = asksFor({
  title: ['充值协议和安全提示', 'Recharge Agreement & Safety'],
  documents: [agreementDocuments.recharge, agreementDocuments.rechargeSafety],
  confirm: ['同意并充值', 'Agree & Recharge'],
});

export const showAnchorEntryAgreementDialog = asksFor({
  title: ['主播认证协议', 'Anchor Certification Agreement'],
  documents: [agreementDocuments.anchorEntry],
  confirm: ['同意并提交', 'Agree & Submit'],
});

export const showAnchorLiveStartAgreementDialog = asksFor({
  title: ['主播开播协议', 'Anchor Live Start Agreement'],
  documents: [agreementDocuments.anchorLiveStart],
  confirm: ['同意并直播', 'Agree & Go Live'],
});

export const showAnchorWithdrawAgreementDialog = asksFor({
  title: ['主播提现协议和收益结算规则', 'Withdrawal Agreement & Settlement Rules'],
  documents: [agreementDocuments.anchorWithdraw, agreementDocuments.anchorSettlement],
  confirm: ['同意并提现', 'Agree & Withdraw'],
  leadIn: toDocuments,
  variant: 'gradient',
  linkColor: '#ff50dc',
});

export const showPartnerWithdrawAgreementDialog = asksFor({
  title: ['合伙人提现规则', 'Partner Withdrawal Rules'],
  documents: [agreementDocuments.partnerWithdraw],
  confirm: ['同意并提现', 'Agree & Withdraw'],
  leadIn: toDocuments,
  variant: 'gradient',
  confirmGradient: mvDialogGold,
  linkColor: '#ff8000',
});

export const showPersonalRealNameAgreementDialog = asksFor({
  title: ['个人实名认证协议', 'Personal Verification Agreement'],
  documents: [agreementDocuments.personalRealName],
  confirm: ['同意并提交', 'Agree & Submit'],
});

export const showAccountCancellationAgreementDialog = asksFor({
  title: ['注销须知', 'Deletion Notice'],
  documents: [agreementDocuments.accountCancellation],
  confirm: ['同意并继续', 'Agree and continue'],
});

/**
 * The only one with words after the document: "Please read and agree to the Outdoor Live Statement
 * before viewing outdoor live content." OutdoorStatementGate stores a yes for a user it knows, so
 * the question is not put to them again.
 */
export const showOutdoorStatementDialog = asksFor({
  title: ['户外板块声明', 'Outdoor Live Statement'],
  documents: [agreementDocuments.outdoorStatement],
  cancel: ['暂不查看', 'Not now'],
  confirm: ['同意并继续', 'Agree and continue'],
  leadIn: ['请阅读并同意', 'Please read and agree to the '],
  leadOut: ['后查看户外直播内容', ' before viewing outdoor live content.'],
});

/**
 * Turns a description into a function that shows the dialog. It is called above its own place in
 * the module, which works because function declarations are hoisted; a const arrow function here
 * would fail on loading.
 */
function asksFor({
  documents,
  title,
  confirm,
  cancel = ['不同意', 'Disagree'],
  leadIn = toTheDocument,
  leadOut = ['', ''],
  linkColor,
  variant = 'mallGradient',
  ...look
}: AgreementDialog) {
  // The texts are picked on each showing. Picked outside this function, they would keep the
  // language in force when the module was loaded.
  return async (screen: ScreenContext): Promise<boolean> => {
    const answer = await MvDialog.show(screen, pick(...title), {
      ...look,
      variant,
      // English says it in longer words.
      actionFontSize: pick('14px', '13px'),
      messageBuilder: () => (
        <AgreementMessage
          leadIn={pick(...leadIn)}
          leadOut={pick(...leadOut)}
          documents={documents}
          linkColor={linkColor}
        />
      ),
      cancelText: pick(...cancel),
      confirmText: pick(...confirm),
    });
    // Declining or dismissing gives something other than true, and all of that becomes false, so
    // callers may go ahead on the result alone.
    return answer === true;
  };
}

interface AgreementMessageProps extends Pick<AgreementDialog, 'documents'> {
  readonly leadIn: string;
  readonly leadOut: string;
  /**
   * Undefined leaves the link in TextLink's accent colour. The style then gets no color key at
   * all, since a key holding undefined would overwrite the accent when the styles are merged.
   */
  readonly linkColor: string | undefined;
}

/** A document opens above the dialog, which is there to be answered afterwards. */
function AgreementMessage({ leadIn, leadOut, documents, linkColor }: AgreementMessageProps) {
  // The dialog's own screen, not the one that asked for it: the document opens above the dialog,
  // and a tap while the dialog is going away is ignored by openRichTextPage.
  const dialog = useScreen();
  return (
    <div style={{ fontSize: mvScale.text(13), lineHeight: 1.45, color: '#888888', textAlign: 'center' }}>
      {leadIn}
      {documents.map((document, at) => (
        <Fragment key={document.configKey}>
          {at > 0 && pick('和', ' and ')}
          <TextLink
            // A name stays in one piece.
            style={{ display: 'inline-block', ...(linkColor && { color: linkColor }) }}
            onTap={() => openAgreementDocument(dialog, document)}
          >
            {mentionOf(document)}
          </TextLink>
        </Fragment>
      ))}
      {leadOut}
    </div>
  );
}
