/*
 * Draws an address message as a card and copies the address on a tap. The content is read once per
 * text; if it can't be read as a full address, it is shown as it came.
 */
import { useMemo } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { copyText } from '@/uikit/common/copy/copy-text';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { displayReceiver, fullAddressLine, fullRegion, readAddressCard } from '../../domain/message-cards';
import styles from './cards.module.css';

/** An address in the conversation. A tap copies it. */
export function CustomerServiceAddressBubble({ content }: { readonly content: string }) {
  const screen = useScreen();
  const card = useMemo(() => readAddressCard(content), [content]);
  // An address without a mobile, for one, also gives null, and its raw text is then shown, with
  // nothing to tap.
  if (!card) return <div className={`${styles.card} ${styles.name}`}>{content}</div>;
  const copy = () => {
    // The region has no line of its own here, because fullAddressLine already starts with
    // province, city and area.
    const lines = [displayReceiver(card), fullAddressLine(card)].filter(Boolean);
    void copyText(screen, lines.join('\n'), pick('已复制地址', 'Address copied'));
  };
  return (
    <MvTapSurface className={`${styles.card} ${styles.address} ${styles.words}`} onTap={copy}>
      <span className={styles.cut}>{fullRegion(card)}</span>
      <span className={`${styles.name} ${styles.strong}`}>{card.addr}</span>
      <span className={styles.cut}>{displayReceiver(card)}</span>
    </MvTapSurface>
  );
}
