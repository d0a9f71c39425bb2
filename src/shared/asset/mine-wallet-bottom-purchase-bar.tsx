import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { agreementDocuments, mentionOf, openAgreementDocument } from '../agreements/agreement-document';
import { CommonAgreementRow } from '../agreements/common-agreement-row';
import styles from './mine-wallet-bottom-purchase-bar.module.css';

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
    <div className={styles.bar}>
      <CommonAgreementRow
        value={hasAgreed}
        onChanged={onAgreementChanged}
        leadingText={pick('我已阅读并同意', 'I have read and agree to')}
        items={[agreementDocuments.recharge, agreementDocuments.rechargeSafety].map((document) => ({
          text: mentionOf(document),
          onTap: () => openAgreementDocument(screen, document),
        }))}
      />
      <MvButton
        size="large"
        width={Number.POSITIVE_INFINITY}
        height={44}
        gradient={`linear-gradient(90deg, #ff5f8a, ${mvAccent})`}
        label={label}
        disabled={disabled}
        loading={loading}
        onPressed={onPurchase}
      />
    </div>
  );
}
