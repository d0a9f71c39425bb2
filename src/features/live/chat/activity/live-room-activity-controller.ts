/*
 * Passes arrivals and likes from the chat to a scheduler and publishes whichever one it names as
 * current. New lines, changes to the muted users and the timer's wake all end in publish, which
 * copies the scheduler's current activity and arms the timer for its next change.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { Controller, provideController } from '@/core/state/provider';
import { mutedProfileIdsProvider } from '@/shared/account/muted-profile-ids';
import type { ChatMessage } from '../domain/chat-message';
import { type LiveRoomActivity, LiveRoomActivityScheduler } from '../domain/live-room-activity-scheduler';
import { isMemberEnterSystemNotice, namedNoticeOf } from '../domain/named-notices';

/** The one arrival or like that stands beneath the chat's lines just now. */
export class LiveRoomActivityController extends Controller<LiveRoomActivity | null> {
  private readonly scheduler = new LiveRoomActivityScheduler();
  private cancelWake: Cancel = () => {};

  protected override build(): null {
    this.ref.onDispose(() => this.cancelWake());
    return null;
  }

  protected override start(): void {
    this.ref.listen(
      mutedProfileIdsProvider,
      (ids) => {
        // Runs once at the start as well, so that users already muted are known to the scheduler.
        this.scheduler.setMutedUsers([...ids]);
        this.publish();
      },
      { immediate: true },
    );
  }

  /** Answers false for a line that belongs among the others. */
  project(line: ChatMessage): boolean {
    const kind = classifyLiveRoomActivity(line);
    if (!kind) return false;
    this.scheduler.add(kind, line);
    this.publish();
    return true;
  }

  private publish(): void {
    const { current, nextWakeAt } = this.scheduler;
    if (this.state !== current) this.state = current;
    // The old timer goes before a new one is set, and also when nothing is left to wake for, so at
    // most one is pending.
    this.cancelWake();
    if (nextWakeAt === null) return;
    // A wake time that has passed gives no negative delay: 900 at the time 1000 becomes 0.
    this.cancelWake = clock.after(Math.max(0, nextWakeAt - clock.now()), () => {
      this.scheduler.advance();
      this.publish();
    });
  }
}

/** Null for everything but somebody who comes or likes. */
export function classifyLiveRoomActivity(line: ChatMessage): 'arrival' | 'like' | null {
  const { isSystem, text, senderName, displayName } = line;
  const hasLook = (line.clubLevelUpStyle ?? line.intimacyLevelUpStyle ?? line.joinStyle) !== null;
  if (!isSystem || hasLook || displayName !== null || line.giftName !== null) return null;
  // Without a name the text alone decides, and it can only tell an arrival. With one, a follow or
  // a renewal is recognised too but stays in the chat.
  if (!senderName?.trim()) return isMemberEnterSystemNotice(text) ? 'arrival' : null;
  const notice = namedNoticeOf(text, senderName);
  return notice === 'arrival' || notice === 'like' ? notice : null;
}

export const liveRoomActivityProvider = provideController(
  'liveRoomActivity',
  () => new LiveRoomActivityController(),
  { keep: 'visit' },
);
