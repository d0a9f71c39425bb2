import { type ReactNode, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { h, r, w } from '@/uikit/foundation/design-units';
import type { Length } from '@/uikit/foundation/length';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import { ChatEmojiCatalog, type ChatEmojiItem } from './chat-emoji-catalog';
import { chatEmojiRecentIdsProvider } from './chat-emoji-recent-ids';
import styles from './mv-chat-emoji-panel.module.css';

export interface MvChatEmojiPanelProps {
  /** A strip of those used last, or all of them. */
  readonly mode: 'recent' | 'full';
  readonly onEmojiSelected: (emoji: ChatEmojiItem) => void;
  /** This and the next four: of the full panel. */
  readonly height?: Length;
  readonly backgroundColor?: string;
  readonly borderRadius?: Length;
  readonly showRecentRow?: boolean;
  /** With it there is a button that closes the panel. */
  readonly onClose?: () => void;
  /** This and the next two: of the strip. */
  readonly recentStripPadding?: Length;
  /** All that were used last, one after another in a box, in place of seven. */
  readonly recentStripScrollable?: boolean;
  /** Whether somebody who hasn't used any is offered the most popular ones. */
  readonly useFallbackRecents?: boolean;
}

const IN_ROW = 7;

/** Emojis to choose from. Whatever is chosen counts as used. */
export function MvChatEmojiPanel({ mode, onEmojiSelected, ...look }: MvChatEmojiPanelProps) {
  const recents = useHandle(chatEmojiRecentIdsProvider);
  const choose = (emoji: ChatEmojiItem) => {
    onEmojiSelected(emoji);
    void recents.recordUsage(emoji.id);
  };
  return mode === 'full' ? <Full {...look} choose={choose} /> : <Strip {...look} choose={choose} />;
}

interface Choosing {
  readonly choose: (emoji: ChatEmojiItem) => void;
}

function Full({
  height = h(250),
  backgroundColor = mvColor.surface,
  borderRadius = r(12),
  showRecentRow = true,
  onClose,
  choose,
}: Omit<MvChatEmojiPanelProps, 'mode' | 'onEmojiSelected'> & Choosing) {
  return (
    <div className={styles.panel} style={{ height, background: backgroundColor, borderRadius }}>
      {showRecentRow && <MostUsed choose={choose} />}
      <div className={styles.heading}>
        <h3 className={styles.title}>{pick('全部表情', 'All emojis')}</h3>
        {onClose && (
          <MvIconButton
            icon={MvSvgIcon.close}
            dimension={w(38)}
            style={{ iconSize: w(20), radius: r(8) }}
            semanticLabel={pick('取消', 'Cancel')}
            onPressed={onClose}
          />
        )}
      </div>
      <div className={styles.all}>
        <Grid items={ChatEmojiCatalog.items} choose={choose} />
      </div>
    </div>
  );
}

function MostUsed({ choose }: Choosing) {
  const items = useRecentEmojis(true);
  return (
    <div className={styles.mostUsed}>
      <div className={styles.heading}>
        <h3 className={styles.title}>{pick('最常使用', 'Most used')}</h3>
      </div>
      <Grid items={items.slice(0, IN_ROW)} choose={choose} />
    </div>
  );
}

function Strip({
  recentStripPadding = 0,
  recentStripScrollable = false,
  useFallbackRecents = true,
  choose,
}: Omit<MvChatEmojiPanelProps, 'mode' | 'onEmojiSelected'> & Choosing) {
  const items = useRecentEmojis(useFallbackRecents);
  return (
    <div className={styles.strip} style={{ paddingInline: recentStripPadding }}>
      {recentStripScrollable ? (
        <div className={styles.box}>{cells(items, choose)}</div>
      ) : (
        <Grid items={items.slice(0, IN_ROW)} choose={choose} />
      )}
    </div>
  );
}

/** They keep their places while they are looked at: the finger may want one once more. */
function useRecentEmojis(withFallback: boolean): readonly ChatEmojiItem[] {
  const used = ChatEmojiCatalog.resolveItems(useWatch(chatEmojiRecentIdsProvider));
  const shown = useRef(used.length === 0 && withFallback ? ChatEmojiCatalog.fallbackRecentItems : used);
  if (used.some((emoji) => !shown.current.includes(emoji))) shown.current = used;
  return shown.current;
}

function Grid({ items, choose }: { items: readonly ChatEmojiItem[] } & Choosing) {
  return <div className={styles.grid}>{cells(items, choose)}</div>;
}

function cells(items: readonly ChatEmojiItem[], choose: Choosing['choose']): ReactNode {
  return items.map((emoji) => (
    <div key={emoji.id} className={styles.cell} {...tapTarget({ onTap: () => choose(emoji) })}>
      {emoji.text}
    </div>
  ));
}
