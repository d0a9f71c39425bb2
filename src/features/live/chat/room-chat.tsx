/*
 * Draws the room's chat lines with the activity slot below them, and publishes the chat's height
 * in lines to the layers around it. The lines come through a hook that holds on to the last seen
 * list while the chat is out of sight. For an anchor the height follows the lines, for others it
 * is fixed.
 */
import { useLayoutEffect, useRef } from 'react';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { useWatch } from '@/core/state/react-binding';
import { useCovered } from '@/router/use-screen';
import { roomFootProvider } from '../room/state/room-foot';
import { useRoom } from '../room/state/use-room';
import { useInVisit } from '../room/visit/use-visit';
import { LiveRoomActivitySlot } from './activity/live-room-activity-slot';
import type { ChatMessage } from './domain/chat-message';
import { FEWEST_TEXT_LINES, visibleTextLines } from './domain/visible-text-lines';
import { LiveChatMessageViewport } from './lines/live-chat-message-viewport';
import { shownLinesProvider } from './lines/shown-lines';
import styles from './room-chat.module.css';

/** Taps on the chat leave its input open: both say that they belong to this group. */
export const ROOM_CHAT_TAP_GROUP = 'room-chat';

/** What is said in the room, over its picture. */
export function RoomChat() {
  const box = useRef<HTMLDivElement>(null);
  const isAnchor = useRoom(({ visit }) => visit?.role === 'anchor');
  const hasTicketCard = useRoom(({ preview }) => preview !== null);
  const lines = useLines();
  const height = isAnchor ? visibleTextLines(lines) : FEWEST_TEXT_LINES;
  useLayoutEffect(() => {
    // The property is set on the enclosing layers' element, so parts outside this box can be laid
    // out by it too. A layout effect does it before the browser paints.
    const room = box.current?.closest<HTMLElement>('[data-room-layers]');
    room?.style.setProperty('--chat-lines', String(height));
  }, [height]);
  return (
    <div
      ref={box}
      className={`${styles.chat} ${hasTicketCard ? styles.narrow : ''}`}
      data-tap-group={ROOM_CHAT_TAP_GROUP}
    >
      <LiveChatMessageViewport lines={lines} height={height} />
      <LiveRoomActivitySlot />
    </div>
  );
}

/** While nobody can see the chat, its lines change and nothing is drawn. */
function useLines(): readonly ChatMessage[] {
  const isCovered = useCovered();
  const isInFront = useWatch(inForegroundProvider);
  const isHidden = useInVisit(roomFootProvider, (foot) => foot.isHidden);
  const seen = useRef<readonly ChatMessage[]>([]);
  // While hidden, the selector answers with the very array of the last render, so the selected
  // value stays identical however many lines arrive. Once visible again, it picks up the current
  // list in one go.
  seen.current = useInVisit(shownLinesProvider, (lines) =>
    isCovered || isHidden || !isInFront ? seen.current : lines,
  );
  return seen.current;
}
