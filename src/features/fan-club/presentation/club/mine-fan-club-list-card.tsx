/*
 * Draws one club as a card: the anchor, the club's name and tag, the growth towards the next
 * level, and how long the membership lasts, with a button to join or renew. What it says about
 * term and growth comes from the club-card functions, and what a tap does comes from the caller,
 * except for the avatar, which finds its own way. The caller must make onPay match joins, since
 * the card changes just the button's words.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { formatReadableCount } from '@/core/format/format-readable-count';
import { HexColorParser } from '@/core/format/hex-color-parser';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { GrowthBar } from '@/shared/fan-club/cards/growth-bar';
import { DEFAULT_FAN_CLUB_TAG_COLOR, LiveFanClubTag } from '@/shared/fan-club/live-fan-club-tag';
import { enterLiveRoom } from '@/shared/live/enter-live-room';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { r } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import {
  type CardItem,
  canBePaid,
  highestLevel,
  intimacyOf,
  isExpired,
  validityOf,
} from '../../domain/club-card';
import styles from './mine-fan-club-list-card.module.css';

export interface MineFanClubListCardProps {
  /**
   * Used for a club from the user's list as well as for one put together from a club's home, so
   * any field may be null.
   */
  readonly item: CardItem;
  /**
   * Left out where the card already stands on the club's own page.
   */
  readonly onOpen?: () => void;
  /** Joins or renews, as the card says. */
  readonly onPay: () => Promise<unknown>;
  /** Somebody who isn't a member yet joins. */
  readonly joins?: boolean;
  /**
   * Its presence does two things: it shows the button to leave, and it takes the growth bar away.
   */
  readonly onQuit?: () => void;
}

/** A club that the user belongs to, or could. */
export function MineFanClubListCard({
  item,
  onOpen,
  onPay,
  joins = isExpired(item),
  onQuit,
}: MineFanClubListCardProps) {
  // The button is marked busy while onPay runs, until its promise settles; hence onPay has to
  // return the promise of the whole flow.
  const [isPaying, pay] = useOneAtATime(onPay);
  const { clubLevel, continuousActiveDays: days } = item;
  // A blank name becomes an empty string, which also keeps the tag away. The tag needs a level of
  // at least 1 besides.
  const clubName = item.clubName?.trim() ?? '';
  // Decides the line above the bar. At the highest level it says so; with growth still missing it
  // names the rest, so level 3 with 12345 of 20000 reads "7655 intimacy to reach LV4". If neither
  // holds, the line stays empty.
  const intimacy = intimacyOf(item);
  const total = formatReadableCount(item.clubTotalGrowthValue ?? 0);
  // The button to pay is there for who joins and for a membership that can be paid. One without an
  // end that hasn't expired gets none.
  return (
    <article className={styles.card}>
      <div className={styles.top}>
        <Anchor item={item} />
        <MvTapSurface className={styles.club} onTap={onOpen}>
          <span className={styles.name}>{clubName}</span>
          {clubName && (clubLevel ?? 0) >= 1 && (
            <LiveFanClubTag
              levelText={String(clubLevel)}
              clubName={clubName}
              color={HexColorParser.parse(item.badgeThemeColor, DEFAULT_FAN_CLUB_TAG_COLOR)}
            />
          )}
          <span className={styles.meta}>
            {pick(
              `亲密度 ${total} | 陪伴天数 ${days ?? 0}`,
              `Intimacy ${total} | Days together ${days ?? 0}`,
            )}
          </span>
        </MvTapSurface>
        {onQuit && (
          <MvTapSurface className={styles.quit} onTap={onQuit}>
            <span>{pick('退出团', 'Leave')}</span>
          </MvTapSurface>
        )}
      </div>
      {!onQuit && (
        <div className={styles.growth}>
          <span>
            {intimacy.isHighest
              ? highestLevel()
              : intimacy.isNear &&
                pick(
                  `还差${intimacy.left}亲密度可升级至LV${(clubLevel ?? 0) + 1}`,
                  `${intimacy.left} intimacy to reach LV${(clubLevel ?? 0) + 1}`,
                )}
          </span>
          <GrowthBar part={intimacy.part} text={intimacy.text} look="onGrey" />
        </div>
      )}
      <div className={styles.foot}>
        <span className={styles.validity}>{validityOf(item)}</span>
        {(joins || canBePaid(item)) && (
          <MvTapSurface className={styles.pay} aria-busy={isPaying} onTap={() => void pay()}>
            <span>{joins ? pick('加入', 'Join') : pick('续费', 'Renew')}</span>
          </MvTapSurface>
        )}
      </div>
    </article>
  );
}

/** Leads into the room while they are live, else to their page. */
function Anchor({ item }: { readonly item: CardItem }) {
  const screen = useScreen();
  const { anchorId, anchorAvatarUrl, liveRoomId } = item;
  // Number() turns null and an empty string into 0 and undefined into NaN, so none of them counts
  // as a live room.
  const isLive = Number(liveRoomId) >= 1;
  // Without a live room and without an anchor id of at least 1, a tap does nothing.
  const open = () => {
    if (isLive) void enterLiveRoom(screen, { roomId: liveRoomId ?? '', anchorUserId: anchorId });
    else if (Number(anchorId) >= 1) void AppRouteFacade.pushUserProfile(screen, anchorId ?? '');
  };
  return (
    <div className={isLive ? `${styles.anchor} ${styles.live}` : styles.anchor}>
      <MvAvatar url={anchorAvatarUrl ?? ''} size={r(50)} onTap={open} />
      {isLive && <span className={styles.mark}>{pick('直播中', 'Live')}</span>}
    </div>
  );
}
