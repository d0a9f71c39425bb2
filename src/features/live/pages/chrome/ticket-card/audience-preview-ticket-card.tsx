/*
 * Shows a card with a running countdown while the room has a free preview, and opens the ticket
 * purchase when it is tapped. The outer component looks for an end time in the room; the inner one
 * turns it into a deadline and draws again as the seconds go by. The card disappears both when the
 * room drops its preview and when the countdown reaches 0.
 */
import { useMemo } from 'react';
import { Deadline } from '@/core/async/deadline';
import { useSecondsLeft } from '@/core/async/use-seconds-left';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { stretchedSvg } from '@/uikit/common/image/mv-svg';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { coverOf } from '../../../room/domain/room-facts';
import { useRoom } from '../../../room/state/use-room';
import { buyTicket } from '../../../session/entry/buy-ticket';
import styles from './audience-preview-ticket-card.module.css';
import { countdownText, shortTitle } from './card-texts';

/** Says how long a paid room can still be seen for nothing, and sells the ticket before that is over. */
export function AudiencePreviewTicketCard() {
  const endsAt = useRoom(({ preview }) => preview?.endsAt);
  // Splitting the card off lets its hooks count on a real end time, as it is mounted just while
  // there is one.
  return endsAt === undefined ? null : <Card endsAt={endsAt} />;
}

function Card({ endsAt }: { readonly endsAt: number }) {
  const screen = useScreen();
  // The memo keeps one Deadline across renders. Without it, every tick would hand the countdown a
  // new object; a changed `endsAt` still makes a new one.
  const left = useSecondsLeft(useMemo(() => Deadline.at(endsAt), [endsAt]));
  const cover = useRoom(coverOf);
  const title = useRoom(({ info }) => info?.liveRoom?.name?.trim()) || pick('付费直播', 'Paid live');
  // Has to stay below the hooks, which React needs to run in the same order on every render.
  if (left === 0) return null;
  // One text for both the label and the cover, so what is read aloud matches what is seen: 73
  // seconds left gives "01:13".
  const time = countdownText(left);
  const label = pick(`试看剩余 ${time}，点击购买门票`, `Preview time left ${time}. Tap to buy a ticket.`);
  return (
    <MvTapSurface className={styles.card} aria-label={label} onTap={() => void buyTicket(screen)}>
      <img className={styles.ground} src={stretchedSvg(AppSvgIcon.liveTicketPreviewCardWave)} alt="" />
      <div className={styles.cover}>
        {cover && (
          <div className={styles.picture}>
            <MvNetImage url={cover} width="100%" height="100%" fit="cover" errorView={<span />} />
          </div>
        )}
        <span className={styles.time}>
          {pick('试看中', 'Previewing')} {time}
        </span>
      </div>
      <p className={styles.title}>{shortTitle(title)}</p>
      <p className={styles.popular}>{pick('近期多人购买', 'Recently popular')}</p>
      <span className={styles.buy}>{pick('购买门票', 'Buy ticket')}</span>
    </MvTapSurface>
  );
}
