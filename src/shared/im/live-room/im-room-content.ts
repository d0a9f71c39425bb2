/** What viewers' texts and old gifts are in a room's group. Everything else there is an envelope. */
import { isJsonObject } from '@/core/json/json-object';
import { filled, intOrNull, trimmed } from '@/core/json/record';
import { decodePayload } from '../decode-payload';
import { ImLiveRoomEnvelopeParser } from './im-live-room-envelope-parser';
import type { ImRoomGiftMessage } from './im-room-gift-message';
import { extraToPayload, ImRoomMessageExtra, isEmptyExtra } from './im-room-message-extra';

export const ContentType = { plain: 1, textWithMeta: 1001, gift: 1002 } as const;

/** A viewer's text, with how its sender is shown. */
export interface ImRoomTextWithMetaContent {
  readonly kind: 'text';
  readonly content: string;
  /** The broadcast that it was said in; empty when it isn't said. */
  readonly liveRecordId: string;
  readonly extra: ImRoomMessageExtra | null;
}

/** A gift as rooms sent it before they had envelopes. */
export type ImRoomGiftMessageContent = { readonly kind: 'gift' } & Omit<
  ImRoomGiftMessage,
  | 'dedupeKey'
  | 'fromUid'
  | 'senderLevel'
  | 'senderClubLevel'
  | 'senderBadgeThemeColor'
  | 'senderBadgeUrl'
  | 'giftIcon'
>;

/** A number that the service has given a message is kept, whether this app knows it or not. */
export function resolveContentType(payload: string): number {
  const sent = decodePayload(payload);
  if (!sent || ImLiveRoomEnvelopeParser.looksLikeLiveRoomEnvelope(sent)) return ContentType.plain;
  return intOrNull(sent.type) ?? (trimmed(sent.content) ? ContentType.textWithMeta : ContentType.plain);
}

export function encodeTextWithViewerMeta(
  liveRecordId: string,
  content: string,
  extra: ImRoomMessageExtra | null,
): string {
  return JSON.stringify({
    content,
    liveRecordId: filled(liveRecordId) ?? undefined,
    ...(extra && extraToPayload(extra)),
    type: ContentType.textWithMeta,
  });
}

export function tryDecodeTextWithMeta(payload: string): ImRoomTextWithMetaContent | null {
  const sent = decodePayload(payload);
  const content = trimmed(sent?.content);
  if (!sent || !content) return null;
  const extra = ImRoomMessageExtra.fromJson(sent);
  return {
    kind: 'text',
    content,
    liveRecordId: trimmed(sent.liveRecordId),
    extra: isEmptyExtra(extra) ? null : extra,
  };
}

export function tryDecodeGift(payload: string): ImRoomGiftMessageContent | null {
  const sent = decodePayload(payload);
  if (!isJsonObject(sent)) return null;
  return {
    kind: 'gift',
    giftId: trimmed(sent.gift_id),
    giftName: trimmed(sent.gift_name),
    quantity: Math.max(1, intOrNull(sent.quantity) ?? 1),
    remark: trimmed(sent.remark),
    senderName: trimmed(sent.sender_name),
    senderAvatar: filled(sent.sender_avatar),
    senderProfileId: filled(sent.sender_profile_id),
    effectResourceUrl: trimmed(sent.effect_resource_url),
    giftTypes: integersOf(sent.gift_types),
    effectTypes: integersOf(sent.effect_types),
  };
}

const integersOf = (value: unknown): readonly number[] =>
  (Array.isArray(value) ? value : []).map(intOrNull).filter((number) => number !== null);
