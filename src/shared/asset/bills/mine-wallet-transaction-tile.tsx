/*
 * Draws one bill as a row with its title, its counterparty, its time and its signed amount. The
 * wording and the amount come from the functions in bill; what is decided here is which parts
 * appear and whether the row can be tapped.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { AppRouteFacade } from '../../navigation/app-route-facade';
import { type Bill, billListDateTime, billTitle, signedAmount } from './bill';
import styles from './mine-wallet-transaction-tile.module.css';
import { MineWalletTransactionTitleRow } from './mine-wallet-transaction-title-row';

/** One bill. It leads to whoever was on its other side. */
export function MineWalletTransactionTile({ bill }: { bill: Bill }) {
  const screen = useScreen();
  const { targetSnap: other, createTime, changeDirection } = bill;
  // An empty id counts like a missing one: the row then has no tap action, since there is no
  // profile to open.
  const otherId = other?.userId;
  return (
    <MvTapSurface
      className={styles.tile}
      onTap={otherId ? () => void AppRouteFacade.pushUserProfile(screen, otherId) : undefined}
    >
      <div className={styles.words}>
        <MineWalletTransactionTitleRow title={billTitle(bill)} giftValue={bill.giftTotalCashAmount} />
        {other && <BillCounterparty {...other} />}
        {createTime && <div className={styles.time}>{billListDateTime(createTime)}</div>}
      </div>
      <div className={`${styles.amount} ${changeDirection === 'decrease' ? '' : styles.income}`}>
        {signedAmount(bill)}
      </div>
    </MvTapSurface>
  );
}

/** Who a gift went to, or came from. */
export function BillCounterparty({ userId, nickName, pic }: NonNullable<Bill['targetSnap']>) {
  // Nothing is drawn for a counterparty with neither id nor name. With an id alone, the avatar
  // stands beside a general word for a host; with a name alone, it is shown but leads nowhere.
  if (!userId && !nickName) return null;
  return (
    <div className={styles.other}>
      <MvAvatar url={pic} size={w(20)} />
      <span className={styles.name}>{nickName || pick('主播', 'Host')}</span>
    </div>
  );
}
