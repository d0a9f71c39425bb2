import type { ImRawMessage } from '../im-message';
import type { ImLiveRoomEnvelope } from './im-live-room-envelope';
import { ImLiveRoomEnvelopeParser } from './im-live-room-envelope-parser';
import { ImLiveRoomSignalPayload } from './im-live-room-signal-payload';
import { ContentType, type ImRoomGiftMessageContent } from './im-room-content';
import type { ImRoomTextMessage } from './im-room-text-message';
import { ImSystemSignalFilter } from './im-system-signal-filter';

/** What a message is to a live room. `reason` is for the log. */
export type ImPublicChatIngressDecision =
  | { readonly channel: 'text'; readonly text: ImRoomTextMessage }
  | { readonly channel: 'gift'; readonly content: ImRoomGiftMessageContent }
  | { readonly channel: 'envelope'; readonly envelope: ImLiveRoomEnvelope }
  | { readonly channel: 'none'; readonly reason: string };

/** Only words that somebody has said reach the chat: everything else has its own way, or none. */
export const ImPublicChatAllowlist = {
  classify(message: ImRawMessage): ImPublicChatIngressDecision {
    const { contentType, decodedContent, payload } = message;
    if (decodedContent?.kind === 'gift') return { channel: 'gift', content: decodedContent };
    if (contentType !== ContentType.plain && contentType !== ContentType.textWithMeta)
      return none(`unsupported_content_type_${contentType}`);
    const text = roomTextOf(message);
    if (!text) return none('empty_or_unreadable_text');
    const envelope = ImLiveRoomEnvelopeParser.tryParse({ ...text, text: payload });
    if (envelope) return { channel: 'envelope', envelope };
    if (ImLiveRoomEnvelopeParser.looksLikeLiveRoomEnvelope(payload))
      return none('broken_or_unrecognized_envelope');
    if (
      ImSystemSignalFilter.isLiveControlSignal(payload) ||
      ImLiveRoomSignalPayload.tryParseAnyAudienceStop(payload) !== null
    )
      return none('control_or_stop_signal');
    return ImPublicChatAllowlist.allowsDecodedPublicChatText(text.text)
      ? { channel: 'text', text }
      : none('display_text_not_allowlisted');
  },

  allowsDecodedPublicChatText: (text: string): boolean =>
    text.trim() !== '' && !ImSystemSignalFilter.looksLikeJsonEnvelope(text),
};

const none = (reason: string) => ({ channel: 'none', reason }) as const;

function roomTextOf(message: ImRawMessage): ImRoomTextMessage | null {
  const { decodedContent, payload, searchableWord, fromUid, fromName } = message;
  const said = decodedContent?.kind === 'text' ? decodedContent : null;
  const text = said?.content || payload || searchableWord;
  if (!text) return null;
  return {
    dedupeKey: message.clientMsgNo,
    channelId: message.channelId,
    fromUid,
    isFromService: message.isFromService,
    text,
    liveRecordId: said?.liveRecordId || null,
    senderName: fromName?.trim() || fromUid || null,
    viewerMeta: said?.extra ?? null,
  };
}
