import type { OutgoingContent } from '@/shared/chat/outgoing/outgoing-content';
import type { TimelineMessage } from '@/shared/chat/timeline/timeline-message';

/** What a message of a private chat says. */
export interface PrivateChatContent extends OutgoingContent {
  readonly type: 'text' | 'image' | 'system';
  /** The service took none until the other answers or follows back; a hint beneath the message says so. */
  readonly isOverQuota?: boolean;
}

export type PrivateChatMessageEntity = TimelineMessage<PrivateChatContent>;

/** Never sent, however it is written. */
const SENSITIVE = ['共产狗'];

export const PrivateChatSensitivePhraseGuard = {
  containsSensitivePhrase(text: string): boolean {
    const bare = text.replace(/\s+/g, '').toLowerCase();
    return SENSITIVE.some((phrase) => bare.includes(phrase));
  },
};
