/*
 * Draws the current activity as a chat bubble, or nothing while there is none. Single arrivals and
 * likes keep their message's text, while a summary of arrivals gets one made here.
 */
import { pick } from '@/core/l10n/pick';
import { useInVisit } from '../../room/visit/use-visit';
import type { LiveRoomActivity } from '../domain/live-room-activity-scheduler';
import { LiveRoomChatBubble } from '../lines/live-room-chat-bubble';
import { liveRoomActivityProvider } from './live-room-activity-controller';
import styles from './live-room-activity-slot.module.css';

/** Beneath the chat's lines: who has just come or likes the room. */
export function LiveRoomActivitySlot() {
  const activity = useInVisit(liveRoomActivityProvider, (now) => now);
  if (!activity) return null;
  const { kind, message } = activity;
  return (
    <div className={styles.slot}>
      <LiveRoomChatBubble key={`${kind}_${message.id}`} line={{ ...message, text: textOf(activity) }} />
    </div>
  );
}

function textOf({ kind, message, count }: LiveRoomActivity): string {
  if (kind !== 'arrivalSummary') return message.text;
  // A blank name falls back to the guest word too, not just a missing one.
  const name = message.senderName?.trim() || pick('观众', 'Guest');
  // Without a count no number is named; with 5, Ann's summary ends in "(5 people)".
  if (count === null) return pick(`${name}等人来了`, `${name} and others arrived`);
  return pick(`${name}等${count}人来了`, `${name} and others arrived (${count} people)`);
}
