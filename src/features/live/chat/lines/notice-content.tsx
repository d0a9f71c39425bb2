/** What the service or the room itself tells, each kind in words and colours of its own. */
import { isChinese, pick } from '@/core/l10n/pick';
import { MvUserLevelBadge } from '@/shared/badges/mv-user-level-badge';
import type { ChatMessage } from '../domain/chat-message';
import { namedNoticeOf } from '../domain/named-notices';
import { isWelcomeTip } from '../domain/welcome-tip';
import styles from './chat-line.module.css';
import { LineBadges, StaffTag } from './line-badges';
import { LineName } from './line-name';

interface LineProps {
  readonly line: ChatMessage;
}

export function NoticeContent({ line }: LineProps) {
  // The first check that fits decides, so the order matters: a line with both a joinStyle and a
  // giftName is drawn as a club notice, not as a gift.
  if (isWelcomeTip(line)) return <span className={styles.cyan}>{line.text}</span>;
  if (line.clubLevelUpStyle ?? line.intimacyLevelUpStyle ?? line.joinStyle) return <ClubNotice line={line} />;
  if (line.displayName) return <Inspection name={line.displayName} />;
  return line.giftName !== null ? <GiftNotice line={line} /> : <PlainNotice line={line} />;
}

/** In Chinese without a space between them, as the texts are written. */
const levelled = (zh: string, en: string, level: number) => `${pick(zh, en)}Lv.${level}`;

/**
 * The club's own rise and the part about a member don't depend on each other: a line that carries
 * both shows them one after the other behind a single congratulation.
 */
function ClubNotice({ line }: LineProps) {
  const { clubLevelUpStyle: club, intimacyLevelUpStyle: member, joinStyle: join } = line;
  // A member's new level goes before a joining. The wording further down asks for member first as
  // well, so both places must keep the same order, or the name of one would stand beside the words
  // of the other.
  const subject = member ?? join;
  // The member's card can be opened only if the notice says who it is.
  const about = subject && { ...line, senderId: subject.userId, senderName: subject.nickName };
  return (
    <span className={styles.goldMedium}>
      {pick('恭喜', 'Congrats')}
      {club && (
        <>
          <span className={`${styles.apart} ${styles.cyanMedium}`}>{club.clubName}</span>
          <span
            className={styles.apart}
          >{`${club.clubType}${levelled('升至', ' rose to', club.level)}`}</span>
        </>
      )}
      {about && subject && (
        <>
          <span className={styles.apart}>
            <MvUserLevelBadge level={line.userLevel} />
          </span>
          <LineName line={about} className={`${styles.apart} ${styles.cyanMedium}`}>
            {subject.nickName}
          </LineName>
          <span className={styles.apart}>
            {member
              ? `${pick('的', "'s")}${member.clubName}${levelled('灯牌升级至', 'badge upgraded to', member.level)}`
              : `${pick('加入', 'joined ')}${subject.clubName}`}
          </span>
        </>
      )}
    </span>
  );
}

/**
 * Takes the name alone, so the name is plain text here and not a LineName, and the staff tag
 * stands where other notices have the line's badges.
 */
function Inspection({ name }: { readonly name: string }) {
  return (
    <span className={styles.cyan}>
      <span className={styles.badges}>
        <StaffTag />
      </span>
      {name}
      <span className={styles.apart}>{pick('已进入直播间进行巡检', 'entered the room for inspection')}</span>
    </span>
  );
}

function GiftNotice({ line }: LineProps) {
  const { senderName, giftName, giftCount } = line;
  // A gift without a count is taken as one. Null gives "sent Rose", while 3 gives "sent
  // continuously Rose X 3": the words and the number both turn at two.
  const count = giftCount ?? 1;
  // A name of blanks only becomes an empty string and is left out, while the badges and the gift
  // still show.
  const name = senderName?.trim();
  return (
    <>
      <LineBadges line={line} />
      {name && (
        <LineName line={line} className={`${styles.name} ${styles.giver}`}>
          {name}
        </LineName>
      )}
      <span className={`${styles.apart} ${styles.gold}`}>
        {count >= 2 ? pick('连续送出', 'sent continuously') : pick('送出了', 'sent')}
      </span>
      <span className={`${styles.apart} ${styles.gift}`}>{giftName}</span>
      {count >= 2 && (
        <span className={`${styles.apart} ${styles.gift}`}>
          <span className={styles.times}>X</span>
          {count}
        </span>
      )}
    </>
  );
}

/** A text that begins with the sender's name shows the name as one; a text about nobody stands in one colour. */
function PlainNotice({ line }: LineProps) {
  const { text, senderName } = line;
  const name = senderName?.trim() ?? '';
  // The name goes in along with the text, and the answer picks the colours only; the words shown
  // are those of the text.
  const notice = namedNoticeOf(text, name);
  const isOwnDoing = notice === 'follow' || notice === 'share';
  // First the look of the whole text, then that of the name. For a follow or a share they are the
  // same, so the line reads as one piece.
  const [root, nameLook] = isOwnDoing
    ? [styles.cyanMedium, styles.cyanMedium]
    : [notice === 'renewal' ? styles.gold : styles.plain, styles.cyan];
  // Every text starts with an empty string, so without the first check a notice about nobody would
  // get an empty name. With "Ben" and "Ben came back" the name is split off and "came back"
  // follows it.
  const hasName = name !== '' && text.startsWith(name);
  return (
    <span className={hasName || notice ? root : styles.cyan}>
      <LineBadges line={line} />
      {hasName ? (
        <>
          <LineName line={line} className={`${styles.name} ${nameLook}`}>
            {name}
          </LineName>
          <span className={isChinese() ? '' : styles.apart}>{text.slice(name.length).trimStart()}</span>
        </>
      ) : (
        text
      )}
    </span>
  );
}
