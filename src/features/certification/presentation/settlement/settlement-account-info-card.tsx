/*
 * Shows one payout account with its review stage, and lets the user delete it or make it the
 * default. The stage is derived from the account's status and decides the chip and whether a
 * rejection reason or the default switch appears. Deleting is done here, after a confirmation, and
 * the parent is then told to bring its list up to date. Choosing the default is left entirely to
 * the parent, which passes the result back as `isDefault`.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvSwitch } from '@/uikit/common/switch/mv-switch';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { certificationRepositoryProvider } from '../../data/certification-repository';
import { bankListProvider } from '../../data/settlement-accounts';
import { reviewOf } from '../../domain/review';
import {
  accountTitle,
  isCard,
  maskSensitiveAccount,
  type SettlementAccount,
} from '../../domain/settlement-account';
import styles from './settlement-account-info-card.module.css';

export interface SettlementAccountInfoCardProps {
  readonly account: SettlementAccount;
  /**
   * Comes from the parent and isn't copied into state, so the switch moves only when the parent
   * passes a new value.
   */
  readonly isDefault: boolean;
  readonly onMakeDefault: (authId: string) => Promise<void>;
  /** Also when the answer was lost, and it may still be there. */
  readonly onDeleted: () => void;
}

/** An account for paying out, and how its review went. */
export function SettlementAccountInfoCard({
  account,
  isDefault,
  onMakeDefault,
  onDeleted,
}: SettlementAccountInfoCardProps) {
  const screen = useScreen();
  const { authId, submitTime, accountNo, enterpriseName } = account;
  // Empty until the bank list has loaded; the title is worked out again once the names are there.
  const banks = useWatch(bankListProvider, ({ data }) => data) ?? [];
  // An account without a status is treated as status 0.
  const { stage } = reviewOf(account.status ?? 0);
  // A reason made up only of spaces becomes an empty string, which counts as none, so no row is
  // drawn for it.
  const reason = account.rejectReason?.trim();

  const [, remove] = useOneAtATime(async () => {
    // Without an id there is nothing to delete by, so the tap ends before the question is asked.
    if (!authId) return;
    const isMeant = await MvDialog.show(screen, pick('删除账户', 'Delete account'), {
      variant: 'gradient',
      message: pick(
        '确定要删除该收款账户吗？删除后需重新提交认证。',
        'Remove this payout account? You will need to submit verification again.',
      ),
    });
    // Stops both when the user declines and when the page has gone while the dialog was open.
    if (!isMeant || !screen.isShown) return;
    // The parent is told whether the request succeeds or fails, because a failed answer doesn't
    // prove that the account is still there. There is no catch: an error goes on to the caller
    // after the `finally`, so the success toast below is reached only when the deletion went
    // through.
    try {
      await screen.container.read(certificationRepositoryProvider).deleteAccount({ authId });
    } finally {
      if (screen.isShown) onDeleted();
    }
    if (screen.isShown) MvToast.show(screen, pick('已删除', 'Deleted'), { type: 'success' });
  });

  const byDefault = pick('默认提现账户', 'Default withdrawal account');
  // `none` shares its wording with `refused`, but only `refused` can show a reason below. The
  // chip's colour class also follows the stage, so the two may look different.
  const chip = {
    pending: pick('待审核', 'Pending'),
    verified: pick('已认证', 'Verified'),
    refused: pick('认证失败', 'Rejected'),
    none: pick('认证失败', 'Rejected'),
  }[stage];
  // The switch exists only for a verified account and is disabled once that account is the
  // default. It can thus be turned on but not off here; the default moves away when another
  // account takes it. An account without an id ignores the switch.
  return (
    <section className={styles.card}>
      <header className={styles.header}>
        <h3 className={styles.title}>{accountTitle(account, banks)}</h3>
        <span className={`${styles.chip} ${styles[stage]}`}>{chip}</span>
        <MvTapSurface
          className={styles.delete}
          aria-label={pick('删除账户', 'Delete account')}
          onTap={() => void remove()}
        >
          <MvSvg icon={MvSvgIcon.delete} size={18} color="#e55353" />
        </MvTapSurface>
      </header>
      {isCard(account) ? (
        <SettlementInfoRow label={pick('账户卡号', 'Card number')} value={maskSensitiveAccount(accountNo)} />
      ) : (
        <>
          <SettlementInfoRow
            label={pick('认证主体', 'Verified subject')}
            value={enterpriseName?.trim() || '—'}
          />
          <SettlementInfoRow
            label={pick('对公账户', 'Corporate account')}
            value={maskSensitiveAccount(accountNo)}
          />
        </>
      )}
      <SettlementInfoRow label={pick('认证时间', 'Verified on')} value={submitTime?.trim() || '—'} />
      {stage === 'refused' && reason && <RejectReason reason={reason} />}
      {stage === 'verified' && (
        <div className={`${styles.row} ${styles.default}`}>
          <span>{byDefault}</span>
          <MvSwitch
            semanticLabel={byDefault}
            value={isDefault}
            disabled={isDefault}
            activeColor={mvAccent}
            onChanged={() => authId && void onMakeDefault(authId)}
          />
        </div>
      )}
    </section>
  );
}

/**
 * Prints the value as it comes. Masking the number and putting a dash for a blank text are up to
 * the caller, so a new row has to do that itself.
 */
function SettlementInfoRow({ label, value }: { label: string; value: string }) {
  return (
    <div className={styles.row}>
      <span>{label}</span>
      <span className={styles.value}>{value}</span>
    </div>
  );
}

/** One line of it, until somebody wants to read it all. */
function RejectReason({ reason }: { reason: string }) {
  // Kept per row and closed at first, so opening one account's reason leaves those of the others
  // as they are.
  const [isOpen, setOpen] = useState(false);
  return (
    <MvTapSurface
      className={`${styles.row} ${styles.reason} ${isOpen ? styles.open : ''}`}
      aria-expanded={isOpen}
      onTap={() => setOpen(!isOpen)}
    >
      <span>{pick('拒绝原因', 'Rejection reason')}</span>
      <span className={styles.value}>{reason}</span>
      <MvSvg icon={MvSvgIcon.rightArrow} size={12} color="#a6a6a6" />
    </MvTapSurface>
  );
}
