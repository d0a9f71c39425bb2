/*
 * Turns a raw payload into the type and content that the customer service chat shows. The envelope
 * is taken off first, then the codec sorts the message by kind. Text, notices and pictures give
 * plain strings; product, order and address cards give JSON as a string, and whatever else comes
 * in ends up as text.
 */
import { encodeJson } from '@/core/json/json-codec';
import type { JsonObject } from '@/core/json/json-object';
import { filled, int } from '@/core/json/record';
import { ImMessageProtocolCodec } from '@/shared/im/chat/im-message-protocol-codec';
import type {
  ImAddressCardData,
  ImOrderCardData,
  ImProductCardData,
  ImProtocolCardDisplay,
} from '@/shared/im/chat/im-protocol-card';
import type { ImProtocolCardMessage } from '@/shared/im/chat/im-protocol-message';
import { decodePayload } from '@/shared/im/decode-payload';
import type { ChatMessageContent } from '../domain/chat-message';

const AUTO_REPLY = -1;

/** What a message of the messaging cloud says in the conversation with customer service. */
export function parseCustomerServiceMessageContent({
  payload,
}: {
  readonly payload: unknown;
}): ChatMessageContent {
  const message = ImMessageProtocolCodec.parse(ImMessageProtocolCodec.unwrapSdkContentEnvelope(payload));
  switch (message.kind) {
    case 'text':
      return { type: 'text', content: autoReplyIn(message.text) ?? message.text };
    case 'system':
      return { type: 'system', content: message.text };
    case 'image':
      return { type: 'image', content: message.url };
    case 'card':
      return readCard(message);
    case 'unsupported':
      return { type: 'text', content: message.fallback ?? message.raw };
  }
}

/** An older service packs what it says by itself into the text once more. */
function autoReplyIn(text: string): string | null {
  // Ordinary text must come through untouched. '{"type":"-1","content":"您好"}' becomes 您好, but
  // '{"type":-2}' gives null here and is shown as it was written.
  const packed = decodePayload(text);
  return packed && int(packed.type) === AUTO_REPLY ? filled(packed.content) : null;
}

function readCard(message: ImProtocolCardMessage): ChatMessageContent {
  const { display } = message;
  const card = (type: ChatMessageContent['type'], json: JsonObject) => ({ type, content: encodeJson(json) });
  switch (message.cardType) {
    case 'product':
      return card('product', productIn(message.data, display));
    case 'order':
      return card('order', orderIn(message.data, display));
    case 'address':
      return card('address', addressIn(message.data, display));
    default:
      return { type: 'text', content: message.fallback ?? display.title };
  }
}

/**
 * The display's values come last and so replace those in the data.
 */
const productIn = (data: ImProductCardData, { title, image, description }: ImProtocolCardDisplay) =>
  withoutGaps({ ...data, prodName: title, pic: image, properties: description });

/**
 * Here the data comes first, and the display only fills what is missing.
 */
const addressIn = (data: ImAddressCardData, { title, subtitle, description }: ImProtocolCardDisplay) =>
  withoutGaps({ ...data, receiver: data.receiver ?? title, addr: data.addr ?? description ?? subtitle });

/** An older service tells amounts and counts in words only. */
function orderIn(data: ImOrderCardData, display: ImProtocolCardDisplay): JsonObject {
  const { title, image, description } = display;
  const said = (label: string) => display.fields.find((field) => field.label === label)?.value;
  // Each amount is looked for in the data, then in the labelled field; the total and the count
  // also in the description. `??` keeps a 0 from the data. In the description a sign is required,
  // so '共 3 件，实付 ￥9' gives 3 and 9.
  return withoutGaps({
    ...data,
    title,
    coverPic: image,
    actualTotal: data.actualTotal ?? moneyIn(said('金额')) ?? priceIn(description),
    totalCount: data.totalCount ?? numberIn(said('数量'), /(\d+)/) ?? numberIn(description, /共\s*(\d+)/),
    unitPrice: data.unitPrice ?? moneyIn(said('单价')),
  });
}

/** The amount after the sign. */
const priceIn = (words: string | null | undefined) => numberIn(words, /[￥¥]\s*(\d+(?:\.\d+)?)/);
/** In a field for money any number is one. */
const moneyIn = (words: string | undefined) => priceIn(words) ?? numberIn(words, /(\d+(?:\.\d+)?)/);

/**
 * The pattern must hold the number in its first group. No words or no match gives null, while '0'
 * gives 0, being a string that is not empty.
 */
function numberIn(words: string | null | undefined, pattern: RegExp): number | null {
  const found = words && pattern.exec(words)?.[1];
  return found ? Number(found) : null;
}

/**
 * Drops null and undefined at the top level only; 0, false and empty strings stay.
 */
const withoutGaps = (json: JsonObject): JsonObject =>
  Object.fromEntries(Object.entries(json).filter(([, value]) => value != null));
