/*
 * Puts the tick row for the two recharge agreements inside the main action bar and hands the
 * button's press to the caller. It keeps no state: a changed tick goes out through
 * `onAgreementChanged` and shows once the caller passes the new `hasAgreed`.
 */
import { agreementDocuments } from '../agreements/agreement-document';
import { DocumentAgreementRow } from '../agreements/document-agreement-row';
import { MainActBar } from '../scaffold/main-act-bar';

export interface MineWalletBottomPurchaseBarProps {
  readonly label: string;
  /**
   * Isn't combined with `disabled` here, so whoever handles `onPurchase` has to check it.
   */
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
  return (
    <MainActBar label={label} disabled={disabled} loading={loading} onPressed={onPurchase}>
      <DocumentAgreementRow
        documents={[agreementDocuments.recharge, agreementDocuments.rechargeSafety]}
        value={hasAgreed}
        onChanged={onAgreementChanged}
      />
    </MainActBar>
  );
}
