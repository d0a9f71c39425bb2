/*
 * Shows the chosen settlement account in a row and offers the others in a bottom sheet. The choice
 * travels as an id: a tapped account closes the sheet with it, the waiting row receives it and
 * passes it to the caller. The caller owns both the list and the selection, so the row changes
 * only when new props arrive.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { type MineSettlementAccount, settlementAccountLabel } from '../../domain/withdraw-qualification';
import styles from './withdraw-settlement-account-field.module.css';

export interface WithdrawSettlementAccountFieldProps {
  readonly accounts: readonly MineSettlementAccount[];
  /**
   * Compared by identity in the sheet, so it must be the very object from the list; an equal copy
   * would get no check mark. Null leaves the row without a label.
   */
  readonly selected: MineSettlementAccount | null;
  readonly onChanged: (authId: string) => void;
}

/** Where the money goes. A tap lets the user choose another account. */
export function WithdrawSettlementAccountField({
  accounts,
  selected,
  onChanged,
}: WithdrawSettlementAccountFieldProps) {
  const screen = useScreen();
  const choose = async () => {
    // A sheet closed without a choice gives nothing, and the selection stays.
    const chosen = await MvBottomSheet.show<string>(
      screen,
      <Accounts accounts={accounts} selected={selected} />,
      { title: pick('选择提款账户', 'Select withdrawal account') },
    );
    if (chosen) onChanged(chosen);
  };
  return (
    <MvTapSurface className={styles.row} onTap={() => void choose()}>
      <span>{selected && settlementAccountLabel(selected)}</span>
      <MvSvg icon={MvSvgIcon.rightArrow} size={16} color="#a6a6a6" />
    </MvTapSurface>
  );
}

/**
 * Rendered inside the sheet, so the screen it gets is the sheet's own, and closing that hands over
 * the id. Accounts without an id are left out, since the id is both the key and the answer.
 */
function Accounts({ accounts, selected }: Omit<WithdrawSettlementAccountFieldProps, 'onChanged'>) {
  const sheet = useScreen();
  return (
    <div className={styles.accounts} role="radiogroup">
      {accounts
        .filter(({ authId }) => authId)
        .map((account) => (
          <MvTapSurface
            key={account.authId}
            role="radio"
            aria-checked={account === selected}
            className={styles.row}
            onTap={() => sheet.close(account.authId)}
          >
            <span>{settlementAccountLabel(account)}</span>
            {account === selected && (
              <MvSvg icon={AppSvgIcon.accountSelectedCheck} size={18} color={mvAccent} />
            )}
          </MvTapSurface>
        ))}
    </div>
  );
}
