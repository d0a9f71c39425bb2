/*
 * Draws what somebody says: badges, the name with a colon, then the text, in which splitAtMentions
 * leaves plain words at even places and mentions at odd ones, so only the odd parts get the
 * mention's look.
 */
import { pick } from '@/core/l10n/pick';
import type { ChatMessage } from '../domain/chat-message';
import { splitAtMentions } from '../domain/mentions';
import styles from './chat-line.module.css';
import { LineBadges } from './line-badges';
import { LineName } from './line-name';

/** What somebody says. */
export function SaidContent({ line }: { readonly line: ChatMessage }) {
  const { isSelf, isStaff, senderName, text } = line;
  // The fallback uses || because a name of blanks trims to an empty string, which ?? would let
  // through.
  const name = isSelf ? pick('我', 'Me') : senderName?.trim() || pick('观众', 'Guest');
  return (
    <>
      <LineBadges line={line} />
      <LineName line={line} className={`${styles.name} ${isSelf ? styles.own : ''}`}>
        {`${name}:`}
      </LineName>
      <span className={`${styles.apart} ${isStaff ? styles.gold : ''}`}>
        {splitAtMentions(text).map((part, at) =>
          at % 2 === 0 ? (
            part
          ) : (
            // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a text never change places.
            <span key={at} className={styles.mention}>
              {part}
            </span>
          ),
        )}
      </span>
    </>
  );
}
