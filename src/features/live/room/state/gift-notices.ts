import { Controller, provideController } from '@/core/state/provider';
import type { GiftChatNotice } from '../domain/gift-chat-notice';

export class GiftNotices extends Controller<readonly GiftChatNotice[]> {
  protected override build(): readonly GiftChatNotice[] {
    return [];
  }

  /** For gifts alone. */
  show(notices: readonly GiftChatNotice[]): void {
    this.state = notices;
  }
}

/** The newest gifts of the room as the chat tells them, the last one first. */
export const giftNoticesProvider = provideController('giftNotices', () => new GiftNotices(), {
  keep: 'visit',
});
