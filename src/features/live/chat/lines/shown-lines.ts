/*
 * Merges the spoken lines, the gifts, the muted users and the welcome tip into the one list the
 * chat shows. Each source is listened to, and any change ends in compose, which reads them all
 * afresh and replaces the state. Texts, mutes and the tip are drawn at once, gifts only after a
 * wait, unless one of the others draws them sooner.
 */
import { clock } from '@/core/async/clock';
import { perFrame } from '@/core/state/per-frame';
import { Controller, provideController } from '@/core/state/provider';
import { mutedProfileIdsProvider } from '@/shared/account/muted-profile-ids';
import { sysConfigProvider } from '@/shared/sys/sys-repository-impl';
import { giftNoticesProvider } from '../../room/state/gift-notices';
import { roomProvider } from '../../room/state/room';
import { roomsClubProvider } from '../../room/state/rooms-club';
import type { ChatMessage } from '../domain/chat-message';
import { composeChat } from '../domain/compose-chat';
import { GIFT_LINES_WAIT, LiveRoomChatRetentionConfig } from '../domain/room-limits';
import { welcomeTip } from '../domain/welcome-tip';
import { giftLineOf } from './gift-line';
import { liveRoomChatProvider } from './live-room-chat-message-buffer';

/** What the chat shows, from all who have a say in it, the newest first. */
export class ShownLines extends Controller<readonly ChatMessage[]> {
  /**
   * Set by the first listener in start, which runs immediately, so it is there before compose
   * first needs it.
   */
  private tip!: ChatMessage;
  /** Gifts come in between all the time. In a busy room they are drawn with the next texts. */
  private readonly showSoon = perFrame<void>(() => this.compose(), {
    every: LiveRoomChatRetentionConfig.flushInterval + GIFT_LINES_WAIT,
  });

  protected override build(): readonly ChatMessage[] {
    this.ref.onDispose(() => this.showSoon.cancel());
    return [];
  }

  /**
   * The tip's listener comes first for that reason.
   */
  protected override start(): void {
    const { container } = this.ref;
    // Taken once, so the tip keeps its time when its text arrives later.
    const openedAt = clock.now();
    const isAnchor = container.read(roomProvider).visit?.role === 'anchor';
    const rules = sysConfigProvider(
      isAnchor ? 'LIVE_RISK_NOTICE_ANCHOR_CONFIG' : 'LIVE_RISK_NOTICE_AUDIENCE_CONFIG',
    );
    this.ref.listen(
      rules,
      ({ data }) => {
        this.tip = welcomeTip(openedAt, isAnchor, data ?? '');
        this.showNow();
      },
      { immediate: true },
    );
    this.ref.listen(liveRoomChatProvider, () => this.showNow());
    this.ref.listen(mutedProfileIdsProvider, () => this.showNow());
    this.ref.listen(giftNoticesProvider, () => this.showSoon());
  }

  /**
   * Asks for a draw and then carries it out without the wait; gifts already waiting go along with
   * it.
   */
  private showNow(): void {
    this.showSoon();
    this.showSoon.flush();
  }

  private compose(): void {
    const { container } = this.ref;
    const club = container.read(roomsClubProvider);
    const { since } = container.handle(liveRoomChatProvider);
    // Gifts older than the chat's present beginning are left out: with since at 5000, one sent at
    // 4999 goes and one sent at 5000 stays.
    const gifts = container.read(giftNoticesProvider).filter(({ sentAt }) => sentAt >= since);
    this.state = composeChat({
      lines: container.read(liveRoomChatProvider),
      gifts: gifts.map((notice) => giftLineOf(notice, club)),
      muted: container.read(mutedProfileIdsProvider),
      tip: this.tip,
    });
  }
}

export const shownLinesProvider = provideController('shownLines', () => new ShownLines(), { keep: 'visit' });
