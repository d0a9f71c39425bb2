/*
 * Draws the badges of one line in a fixed order, or nothing at all when the line has none to show.
 * The flags of the line are first narrowed by its role and by whether it is a notice; the same
 * narrowed values then decide both whether there is a row and what stands in it. The club's tag
 * takes its colour from `clubColorOf`.
 */
import { HexColorParser } from '@/core/format/hex-color-parser';
import { pick } from '@/core/l10n/pick';
import { MvUserLevelBadge } from '@/shared/badges/mv-user-level-badge';
import { DEFAULT_FAN_CLUB_TAG_COLOR, LiveFanClubTag } from '@/shared/fan-club/live-fan-club-tag';
import { livePrettyNoLiang } from '@/uikit/common/image/pictures/app-local-image-enum';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import type { LiveChatFanClubTagInfo } from '../../room/domain/live-chat-fan-club-tag-info';
import type { ChatMessage } from '../domain/chat-message';
import styles from './chat-line.module.css';

/** What stands before a sender's name. Beside a notice, nobody is host or staff. */
export function LineBadges({ line }: { readonly line: ChatMessage }) {
  const { isSystem, isStaff, isAnchor, isSupervisor, hasPrettyNo, userLevel, fanClubTag } = line;
  // The club's picture is only the second choice: it is drawn where no `fanClubTag` is, and not
  // for a host.
  const badgeUrl = isAnchor ? null : line.fanClubBadgeUrl;
  const isStaffTag = isStaff && !isSystem;
  const isHostTag = isAnchor && !isSystem;
  // A level of null or 0 counts as no badge, so a plain viewer gets no empty span before the name.
  const hasBadge =
    hasPrettyNo || isStaffTag || isHostTag || isSupervisor || (userLevel ?? 0) >= 1 || fanClubTag || badgeUrl;
  if (!hasBadge) return null;
  return (
    <span className={styles.badges}>
      {hasPrettyNo && <img className={styles.picture} src={livePrettyNoLiang} alt="" />}
      {isStaffTag && <StaffTag />}
      {isHostTag && <span className={styles.role}>{pick('主播', 'Host')}</span>}
      {isSupervisor && !isStaff && <span className={styles.moderator}>{pick('管', 'Mod')}</span>}
      <MvUserLevelBadge level={userLevel} />
      {fanClubTag && !isAnchor ? (
        <ClubTag tag={fanClubTag} />
      ) : (
        badgeUrl && <img className={styles.picture} src={resolveImageUrl(badgeUrl)} alt="" />
      )}
    </span>
  );
}

export function StaffTag() {
  return <span className={styles.role}>{pick('超管', 'Staff')}</span>;
}

export function ClubTag({ tag }: { readonly tag: LiveChatFanClubTagInfo }) {
  const color = clubColorOf(tag);
  return <LiveFanClubTag levelText={String(tag.clubLevel)} clubName={tag.clubName} color={color} />;
}

/**
 * Whoever needs a club's colour as it is drawn on its tag gets it here, as `ClubTag` does.
 */
export const clubColorOf = ({ themeColor }: LiveChatFanClubTagInfo): string =>
  HexColorParser.parse(themeColor, DEFAULT_FAN_CLUB_TAG_COLOR);
