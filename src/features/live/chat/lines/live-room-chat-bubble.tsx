import { useState } from 'react';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { ChatMessage } from '../domain/chat-message';
import { isWelcomeTip } from '../domain/welcome-tip';
import styles from './chat-line.module.css';
import { NoticeContent } from './notice-content';
import { SaidContent } from './said-content';

/** One line of the chat in its bubble: two rows of it, and all after a tap. */
export function LiveRoomChatBubble({ line }: { readonly line: ChatMessage }) {
  // Another text in the same bubble begins closed.
  const [opened, setOpened] = useState<string | null>(null);
  const isTip = isWelcomeTip(line);
  const isOpen = isTip || opened === line.text;
  const content = line.isSystem ? <NoticeContent line={line} /> : <SaidContent line={line} />;
  const toggle = () => setOpened(isOpen ? null : line.text);
  return (
    <MvTapSurface className={styles.bubble} tabIndex={-1} onTap={isTip ? undefined : toggle}>
      <div className={isOpen ? undefined : styles.clamped}>
        {line.emoji && <span className={styles.emoji}>{line.emoji}</span>}
        {content}
      </div>
    </MvTapSurface>
  );
}
