/*
 * Draws one sent gift as a row: picture, name and count, receiver, date and price. Tickets get a
 * local picture, other gifts the one from their record. The receiver's id decides whether the row
 * can be tapped, and signedDiamonds turns the price into a signed text.
 */
import { pick } from '@/core/l10n/pick';
import { formatAbsoluteDate } from '@/core/time/date-formats';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { isTicket, type MineSentGiftRecord } from './mine-sent-gift-records-controller';
import styles from './sent-gift-row.module.css';

/** A gift with who got it, who is a tap away. */
export function SentGiftRow({ gift }: { readonly gift: MineSentGiftRecord }) {
  const screen = useScreen();
  // A blank id becomes '', which is falsy, so the row gets no tap handler and can't open a profile
  // for nobody.
  const receiver = gift.objectId.trim();
  // A time that can't be parsed leaves the date empty and the rest of the row stands. Otherwise
  // 2024-03-02 is shown as 2024.03.02.
  const at = parseBackendDateTime(gift.sendTime);
  return (
    <MvTapSurface
      className={styles.row}
      onTap={receiver ? () => void AppRouteFacade.pushUserProfile(screen, receiver) : undefined}
    >
      <div className={styles.picture}>
        {isTicket(gift) ? (
          <img src={AppLocalImageEnum.giftTickets} alt="" width={32} height={32} />
        ) : (
          <MvNetImage url={gift.coverImgUrl} width={32} height={32} fit="contain" />
        )}
      </div>
      <div className={styles.words}>
        <div className={styles.what}>
          {gift.giftName} x{gift.giftCount}
        </div>
        <div className={styles.who}>
          {pick('送给:', 'To:')}
          <MvAvatar url={gift.objectPic} size={20} />
          <span>{gift.objectNickname.trim() || '--'}</span>
        </div>
      </div>
      <div className={styles.price}>
        <span>{at && formatAbsoluteDate(at).replaceAll('-', '.')}</span>
        <b>{signedDiamonds(gift.price)}</b>
      </div>
    </MvTapSurface>
  );
}

/** What was spent goes out; what came back comes in. */
function signedDiamonds(price: number): string {
  // The price counts what was spent, so its sign is turned round: 10 gives '-10' and -5 gives
  // '+5'. Math.abs keeps a second minus from appearing.
  const amount = `${price < 0 ? '+' : '-'}${Math.abs(price)}`;
  // English takes the singular for one diamond in either direction, '-1 diamond' or '+1 diamond';
  // Chinese needs no such choice.
  return pick(`${amount}钻石`, `${amount} ${Math.abs(price) === 1 ? 'diamond' : 'diamonds'}`);
}
