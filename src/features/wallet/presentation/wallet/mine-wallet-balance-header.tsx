/*
 * Shows the user's diamond balance on a card beside a picture. The balance is watched through its
 * provider, so the card follows its changes, and balanceText makes the words from it with the
 * amount formatter.
 */
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { balanceText, diamondWallet, ownBalanceProvider } from '@/shared/asset/own-balance';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import styles from './mine-wallet-balance-header.module.css';

/** The card that says how many diamonds there are. */
export function MineWalletBalanceHeader() {
  const balance = useWatch(ownBalanceProvider(diamondWallet));
  // The empty alt marks the picture as decoration, so screen readers pass over it.
  return (
    <div className={styles.card}>
      <div className={styles.words}>
        <div className={styles.caption}>{pick('当前钻石余额', 'Current Diamond Balance')}</div>
        <div className={styles.amount}>{balanceText(balance, AmountFormatter.amount)}</div>
      </div>
      <img className={styles.picture} src={AppLocalImageEnum.mineWalletIpImage} alt="" />
    </div>
  );
}
