/*
 * Covers the picture with the offer of a ticket. Mounting the gate calls buyTicket once, and the
 * button calls it again with the same screen. The button's spinner follows the room's stage, not
 * the promise, so it also turns for the purchase that began by itself.
 */
import { useEffect, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { useRoom } from '../../room/state/use-room';
import { buyTicket } from '../../session/entry/buy-ticket';
import { LiveCloseAppBar } from '../scene-parts/live-close-app-bar';
import styles from './gates.module.css';

/** Asks for a ticket. It offers them by itself once, and then whenever the viewer wants to see them again. */
export function TicketGate() {
  const screen = useScreen();
  const isBuying = useRoom(({ stage }) => stage === 'audiencePurchasing');
  const hasOffered = useRef(false);
  useEffect(() => {
    if (hasOffered.current) return;
    // Set before the call and kept in a ref, so that a second run of the effect, through another
    // screen or React's Strict Mode, doesn't offer twice.
    hasOffered.current = true;
    void buyTicket(screen);
  }, [screen]);
  return (
    <div className={`${styles.gate} ${styles.dimmed}`}>
      <LiveCloseAppBar />
      <div className={styles.question}>
        <h1 className={styles.headline}>{pick('这是付费直播', 'This is a paid live')}</h1>
        <p className={styles.text}>
          {pick('可开通门票或月票继续观看直播', 'Buy a ticket or monthly pass to keep watching')}
        </p>
        <MvButton
          width={200}
          height={44}
          radius="full"
          label={pick('开通门票', 'Buy ticket')}
          loading={isBuying}
          onPressed={() => void buyTicket(screen)}
        />
      </div>
    </div>
  );
}
