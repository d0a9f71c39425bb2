/*
 * Lets the viewer choose among a room's offers and pay for one, and closes itself with the
 * outcome. The work of paying is done by `purchaseTicket`; its result decides whether the dialog
 * closes, shows a message or takes over new offers. Two things from outside can close it as well:
 * the end of the broadcast and the signal that the viewer has been let in. While a purchase runs,
 * the offers, the leave button and the way back are blocked.
 */
import { useEffect, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useBackGuard, useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { w } from '@/uikit/foundation/design-units';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { letInSignal } from '../../../room/signals/let-in';
import { useSignal } from '../../../room/signals/room-signal';
import { useRoom } from '../../../room/state/use-room';
import { amountOf, isMonthly, type LiveTicketOption, otherAssetOf } from '../../domain/live-ticket-option';
import styles from './live-ticket-purchase-dialog.module.css';
import { type LiveTicketPurchase, purchaseTicket } from './ticket-purchase';

/** A room's tickets, one of them chosen. It stays until the viewer has one, or goes, or the broadcast is over. */
export function LiveTicketPurchaseDialog({ offers: initial, ...purchase }: LiveTicketPurchase) {
  const dialog = useScreen();
  // Starts with the offers handed in and is replaced when a purchase finds that they have changed.
  // Later values of the prop are not taken over.
  const [offers, setOffers] = useState(initial);
  const [chosenId, choose] = useState<string | null>(null);
  // The choice is kept as an id and looked up on each render, so an id that is no longer offered
  // falls back to the first offer. It is undefined only when there are no offers. Being an element
  // of `offers`, it can be compared by identity when the rows are drawn.
  const chosen = offers.find(({ configId }) => configId === chosenId) ?? offers[0];

  const [isBusy, buy] = useOneAtATime(async () => {
    if (!chosen) return;
    const end = await purchaseTicket(dialog, chosen, purchase);
    // The dialog may have closed during the wait, as when the broadcast ends. Then there is
    // nothing left to close, and no message is shown on it.
    if (!dialog.isShown) return;
    if (end.type === 'bought') return dialog.close('purchased');
    // The viewer turned down the recharge or the dialog has gone, so there is nothing to tell
    // them.
    if (end.type === 'stopped') return;
    MvToast.show(dialog, end.message, { type: 'error' });
    // After a plain failure the offers and the choice stay, so the viewer can try again.
    if (end.type !== 'changed') return;
    // A room that sells nothing any more has become free.
    if (end.offers.length === 0) dialog.close();
    else {
      setOffers(end.offers);
      // Keeps the kind of ticket across new offers, whose ids may differ. If a monthly pass was
      // chosen and the offers are now a ticket with id 3 and a pass with id 5, 5 is chosen. If
      // that kind is gone, null leads to the first offer.
      choose(end.offers.find((offer) => isMonthly(offer) === isMonthly(chosen))?.configId ?? null);
    }
  });
  // What is being paid for can't be left half way.
  useBackGuard(() => !isBusy);
  // There is nothing left to buy a ticket for.
  const isOver = useRoom(({ stage }) => stage === 'audienceClosed');
  // Closes without an outcome, which `showLiveTicketPurchaseSheet` turns into `dismissed`. It also
  // applies during a purchase, which then stops at its next check of `isShown` if nothing has been
  // paid yet.
  useEffect(() => {
    if (isOver) dialog.close();
  }, [isOver, dialog]);
  // During a purchase the signal is passed over, and closing is left to that purchase's own
  // result.
  useSignal(letInSignal, () => !isBusy && dialog.close('purchased'));

  return (
    <div className={styles.card}>
      <MvScrollView className={styles.content}>
        <h2 className={styles.title}>{pick('免费试看结束', 'Free preview ended')}</h2>
        <p className={styles.subtitle}>
          {pick('可开通门票或月票继续观看直播', 'Buy a ticket or monthly pass to keep watching')}
        </p>
        <div role="radiogroup" className={styles.offers} inert={isBusy}>
          {offers.map((offer) => (
            <Offer
              key={offer.configId}
              offer={offer}
              isChosen={offer === chosen}
              onTap={() => choose(offer.configId)}
            />
          ))}
          {offers.length === 0 && (
            <p className={styles.none}>{pick('暂无可购买门票', 'No tickets available')}</p>
          )}
        </div>
      </MvScrollView>
      <div className={styles.actions}>
        <MvButton
          size="large"
          radius="full"
          width="100%"
          gradient={mvAccentGradient}
          label={
            chosen && isMonthly(chosen)
              ? pick('开通月票', 'Buy monthly pass')
              : pick('开通门票', 'Buy ticket')
          }
          disabled={!chosen}
          loading={isBusy}
          onPressed={() => void buy()}
        />
        <MvTapSurface className={styles.leave} disabled={isBusy} onTap={() => dialog.close('exitLive')}>
          {pick('退出当前直播间', 'Leave this live room')}
        </MvTapSurface>
      </div>
    </div>
  );
}

interface OfferProps {
  readonly offer: LiveTicketOption;
  readonly isChosen: boolean;
  readonly onTap: () => void;
}

/**
 * Keeps no state of its own: a tap is reported upwards, and the mark follows from what the dialog
 * has derived as chosen.
 */
function Offer({ offer, isChosen, onTap }: OfferProps) {
  const isPass = isMonthly(offer);
  return (
    <MvTapSurface
      role="radio"
      aria-checked={isChosen}
      className={`${styles.offer} ${isChosen ? styles.chosen : ''}`}
      onTap={onTap}
    >
      <img
        className={styles.picture}
        src={isPass ? AppLocalImageEnum.liveMonthlyPass : AppLocalImageEnum.liveTicketsPass}
        alt=""
      />
      <span className={styles.words}>
        <span className={styles.name}>
          {nameOf(offer)} <strong>{priceOf(offer)}</strong>
        </span>
        <span className={styles.description}>
          {isPass
            ? pick('当前主播30天内付费直播免费看', 'Watch this streamer’s paid lives free for 30 days')
            : pick('本场直播正常观看', 'Watch this live stream')}
        </span>
      </span>
      <span className={styles.mark}>
        {isChosen && <MvSvg icon={AppSvgIcon.accountSelectedCheck} size={w(11)} color="#fff" />}
      </span>
    </MvTapSurface>
  );
}

/** The ticket for one broadcast is the first offer, whatever the service calls it. */
const nameOf = (offer: LiveTicketOption): string =>
  isMonthly(offer) ? offer.ticketTypeName.trim() || pick('月票', 'Monthly') : pick('门票', 'Ticket');

/**
 * Another asset's name takes the place of the diamonds. In English only an amount of exactly 1
 * gives the singular: 1 diamond, but 30 diamonds.
 */
const priceOf = (offer: LiveTicketOption): string =>
  `${amountOf(offer)} ${otherAssetOf(offer) ?? pick('钻石', Number(amountOf(offer)) === 1 ? 'diamond' : 'diamonds')}`;
