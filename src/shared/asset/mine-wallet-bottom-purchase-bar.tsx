import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { agreementDocuments, mentionOf, openAgreementDocument } from '../agreements/agreement-document';
import { CommonAgreementRow } from '../agreements/common-agreement-row';
import { MainActBar } from '../scaffold/main-act-bar';

export interface MineWalletBottomPurchaseBarProps {
  readonly label: string;
  readonly hasAgreed: boolean;
  readonly onAgreementChanged: (hasAgreed: boolean) => void;
  readonly disabled: boolean;
  readonly loading: boolean;
  readonly onPurchase: () => void;
}

/** The button that pays for diamonds, with what is agreed to above it. */
export function MineWalletBottomPurchaseBar({
  label,
  hasAgreed,
  onAgreementChanged,
  disabled,
  loading,
  onPurchase,
}: MineWalletBottomPurchaseBarProps) {
  const screen = useScreen();
  return (
    <MainActBar label={label} disabled={disabled} loading={loading} onPressed={onPurchase}>
      <CommonAgreementRow
        value={hasAgreed}
        onChanged={onAgreementChanged}
        leadingText={pick('我已阅读并同意', 'I have read and agree to')}
        items={[agreementDocuments.recharge, agreementDocuments.rechargeSafety].map((document) => ({
          text: mentionOf(document),
          onTap: () => openAgreementDocument(screen, document),
        }))}
      />
    </MainActBar>
  );
}
