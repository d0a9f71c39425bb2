import type { TimelineMessage } from '@/shared/chat/timeline/timeline-message';

/** What a message of a private chat says. */
export interface PrivateChatContent {
  readonly type: 'text' | 'image' | 'system';
  /** The text, or the picture's address; empty until it is uploaded. */
  readonly content: string;
  /** The picture on this device, for as long as it may have to be sent again. */
  readonly localImage?: LocalImage | null;
  /** The service took none until the other answers or follows back; a hint beneath the message says so. */
  readonly isOverQuota?: boolean;
}

export interface LocalImage {
  /** For every call of the host that takes a file. */
  readonly path: string;
  readonly fileName: string;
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
