/*
 * Draws the bar in which a room's chat is written and tells the rest of the room about it. The
 * draft and its sending come from useRoomDraft, the keyboard and emoji state from the shared chat
 * hooks, and what differs between the open and the closed bar follows from one value, isOpen.
 * Typed words pass the formatters, emojis and mentions go through insert, and both ways keep to
 * the same limit. Two small effects publish whether the bar is open and how high it is.
 */
import { type ReactNode, useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { ChatEmojiCatalog } from '@/shared/chat/emoji/chat-emoji-catalog';
import { chatEmojiRecentIdsProvider } from '@/shared/chat/emoji/chat-emoji-recent-ids';
import { MvChatEmojiButton } from '@/shared/chat/emoji/mv-chat-emoji-button';
import { MvChatEmojiPanel } from '@/shared/chat/emoji/mv-chat-emoji-panel';
import { MvChatBottomContainerAdapter } from '@/shared/chat/input/mv-chat-bottom-container-adapter';
import { useChatBottom, useChatField } from '@/shared/chat/input/use-chat-input';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvInput } from '@/uikit/form/input/mv-input';
import { h, sp, w } from '@/uikit/foundation/design-units';
import { ROOM_CHAT_TAP_GROUP } from '../../../chat/room-chat';
import { focusChatInputSignal } from '../../../room/signals/focus-chat-input';
import { useSignal } from '../../../room/signals/room-signal';
import { composerProvider } from '../../../room/state/composer';
import { keepMentionsWhole, keepToLength } from './chat-edits';
import styles from './live-room-bottom-bar.module.css';
import { useRoomDraft } from './use-room-draft';

const textStyle = { fontSize: sp(13), lineHeight: `max(${h(18)}, ${sp(18)})` };

/**
 * What stands at a room's foot: the chat's input, and beside it what else can be done there (`children`). Open, it is as wide
 * as the room and stands on the keyboard or on the emojis.
 */
export function LiveRoomBottomBar({ children }: { readonly children: ReactNode }) {
  const screen = useScreen();
  const bar = useRef<HTMLDivElement>(null);
  const { input, insert, send, canSend, tellTooLong } = useRoomDraft();
  const { shows } = useChatBottom(input);
  const field = useChatField(input);
  const isOpen = shows !== 'nothing';
  const hasUsedEmojis = useWatch(
    chatEmojiRecentIdsProvider,
    (ids) => ChatEmojiCatalog.resolveItems(ids).length > 0,
  );
  // Holds what was true when the bar was last closed. Somebody who opens it without any recent
  // emojis and picks one still has false here until it closes, so the recent row stays inside the
  // full panel and the strip below doesn't appear in between; with true it is the other way round.
  const hasRecents = useRef(hasUsedEmojis);
  // The first one that is ever chosen moves the others only once the panel has closed: the finger may want it again.
  if (!isOpen) hasRecents.current = hasUsedEmojis;
  // tellTooLong changes only with the screen, so the field gets the same list at each render until
  // then.
  const inputFormatters = useMemo(() => [keepMentionsWhole, keepToLength(tellTooLong)], [tellTooLong]);
  useTellComposer(isOpen);
  useTellTop(bar);
  useSignal(focusChatInputSignal, ({ mention }) => {
    // The mention goes in even while this screen isn't the one shown, but the keyboard then stays
    // down.
    insert(mention);
    if (screen.isShown) input.showKeyboard();
  });

  // Used in two places while closed; the span is hidden from screen readers, which can already get
  // the words from the field's placeholder.
  const hint = pick('说点什么...', 'Say something...');
  return (
    <div ref={bar} className={`${styles.bar} ${isOpen ? styles.open : ''}`}>
      <MvChatBottomContainerAdapter
        controller={input}
        tapGroup={ROOM_CHAT_TAP_GROUP}
        restingHeight={`max(var(--mv-safe-bottom), ${h(10)})`}
        panelBuilder={(_, height) => (
          <MvChatEmojiPanel
            mode="full"
            height={height}
            borderRadius={0}
            showRecentRow={!hasRecents.current}
            onEmojiSelected={({ text }) => insert(text)}
            onClose={() => input.close()}
          />
        )}
      >
        <div className={styles.row}>
          <div className={styles.pill}>
            <MvInput
              {...field}
              placeholder={hint}
              placeholderStyle={isOpen ? undefined : { color: 'rgb(255 255 255 / 0.8)' }}
              textStyle={textStyle}
              contentPadding={`${h(9)} ${w(10)}`}
              fillColor="transparent"
              showBorder={false}
              minLines={1}
              maxLines={4}
              textInputAction="send"
              unfocusOnTapOutside={false}
              inputFormatters={inputFormatters}
              onSubmitted={() => void send()}
            />
            {!isOpen && (
              <span className={styles.hint} aria-hidden="true">
                {hint}
              </span>
            )}
            <MvChatEmojiButton
              plain
              isPanelOpen={shows === 'emoji'}
              size={w(36)}
              iconSize={w(22)}
              iconColor={isOpen ? '#333' : '#fff'}
              onTap={() => input.toggleEmojis()}
            />
          </div>
          {isOpen ? (
            <MvButton
              size="small"
              width={w(52)}
              height={w(30)}
              radius="radius8"
              backgroundColor="#ff61af"
              foregroundColor="#fff"
              style={{ padding: 0 }}
              label={pick('发送', 'Send')}
              disabled={!canSend}
              onPressed={() => void send()}
            />
          ) : (
            children
          )}
        </div>
        {isOpen && hasRecents.current && (
          <MvChatEmojiPanel
            mode="recent"
            recentStripPadding={w(10)}
            useFallbackRecents={false}
            onEmojiSelected={({ text }) => insert(text)}
          />
        )}
      </MvChatBottomContainerAdapter>
    </div>
  );
}

/** What flies over the picture hides while somebody writes. */
function useTellComposer(isOpen: boolean): void {
  const container = useContainer();
  useEffect(() => {
    const composer = container.handle(composerProvider);
    composer.tell(isOpen);
    // Also runs when the bar unmounts: a room left with its input open would otherwise still count
    // as being written in.
    return () => composer.tell(false);
  }, [container, isOpen]);
}

/** The chat and the others stand above the input by this property, also in each frame in which it moves. */
function useTellTop(bar: React.RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const element = bar.current as HTMLElement;
    // Without such an ancestor this is null, and the height is simply not told.
    const room = element.closest<HTMLElement>('[data-room-layers]');
    const tell = () => room?.style.setProperty('--composer-top', `${Math.round(element.offsetHeight)}px`);
    const observer = new ResizeObserver(tell);
    // Observing reports the current size once by itself, so no first call of tell is needed; after
    // that a change of size is reported before the frame is painted.
    observer.observe(element);
    return () => {
      // First the observer, so that no late report writes the property again after it has been
      // removed.
      observer.disconnect();
      room?.style.removeProperty('--composer-top');
    };
  }, [bar]);
}
