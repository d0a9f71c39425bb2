/*
 * Turns the payload of a chat message into a typed `ImProtocolMessage`, and such a message back
 * into JSON text. On the way in, `parse` decodes the payload, checks version, body and type, and
 * hands the body to the matching entry of `readers`; what no reader takes ends as `unsupported`.
 * On the way out, `encode` takes type and body from `bodyOf`, leaves out empty fields and mends
 * the numbers in the finished text. Lists of conversations go through `sessionListSummary`, which
 * takes off SDK envelopes before it parses.
 */
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { filled, int, intOrNull, trimmed } from '@/core/json/record';
import { decodePayload } from '../decode-payload';
import { readCard } from './im-protocol-card';
import { type ImProtocolMessage, imProtocolScenes } from './im-protocol-message';

/** What a list of conversations shows for a picture, before it is put into words. */
export const IMAGE_SUMMARY = '__mv_im_image__';

/**
 * Bounds the loop over nested envelopes: of four, three are taken off and the fourth is returned
 * as it is.
 */
const MOST_WRAPPINGS = 3;
/**
 * A type in this list is turned away before `readers` is asked, so a new reader for one of them
 * works only once its name is gone from here.
 */
const UNSHOWN_TYPES = ['audio', 'video', 'location', 'user_card', 'file', 'custom'];

/** Reads what a chat's message says, and writes it. Reading never fails: what can't be read is unsupported. */
export const ImMessageProtocolCodec = {
  parse(payload: unknown): ImProtocolMessage {
    // `raw` has to be a string, and `JSON.stringify(undefined)` is none, hence the null.
    const raw = typeof payload === 'string' ? payload : JSON.stringify(payload ?? null);
    const sent = decodePayload(payload);
    // Plain words end here too: "hello" comes back with `raw` "hello", which `sessionListSummary`
    // then shows.
    if (!sent) return { kind: 'unsupported', v: 1, type: '', raw, fallback: null, scene: null };
    const scene = imProtocolScenes.find((known) => known === trimmed(sent.scene)) ?? null;
    const base = { fallback: filled(sent.fallback), scene };
    const [v, type] = [int(sent.v), trimmed(sent.type)];
    // A known type with a `v` of 2 is unsupported as well, because its body may mean something
    // else.
    const isShown = v === 1 && isJsonObject(sent.body) && !UNSHOWN_TYPES.includes(type);
    // Anybody may send any word, also one that every object knows.
    const read = isShown && Object.hasOwn(readers, type) ? readers[type] : undefined;
    if (!read) return { kind: 'unsupported', v, type, raw, ...base };
    // The cast holds because `read` is only set once `isShown` has found the body to be an object.
    const body = sent.body as JsonObject;
    // An unreadable card goes by its own kind: with a `cardType` of "coupon" the result's type is
    // "coupon", not "card".
    const unreadable = type === 'card' ? trimmed(body.cardType) || type : type;
    return read(body, base) ?? { kind: 'unsupported', v, type: unreadable, raw: '', ...base };
  },

  /** The sender knows their message again by `clientRef`. */
  encode(message: ImProtocolMessage, clientRef: string | null = null): string {
    const { type, body } = bodyOf(message);
    const fallback = message.fallback ?? (message.kind === 'card' ? message.display.title : null);
    const rest = written({ fallback, scene: message.scene, clientRef: clientRef?.trim() });
    // An unsupported message keeps the version it came with; everything else is written as version
    // 1.
    const v = message.kind === 'unsupported' ? message.v : 1;
    // `JSON.stringify` writes 12.0 as 12, so the point can only be added afterwards: `"price":12`
    // becomes `"price":12.0`, and 12.5 stays.
    return withReals(JSON.stringify({ v, type, body, ...rest }));
  },

  /** An SDK may have put the message into the "content" of another one. */
  unwrapSdkContentEnvelope(payload: unknown): unknown {
    let inner = payload;
    for (let depth = 0; depth < MOST_WRAPPINGS; depth++) {
      const object = decodePayload(inner);
      // A whole message ends the search, even if it has a "content" of its own.
      if (!object || ('v' in object && 'type' in object && 'body' in object)) break;
      if (object.content == null) break;
      inner = object.content;
    }
    return inner;
  },

  /** One line for a list of conversations; empty where there are no words. */
  sessionListSummary(payload: unknown): string {
    const inner = ImMessageProtocolCodec.unwrapSdkContentEnvelope(payload);
    const message = ImMessageProtocolCodec.parse(inner);
    switch (message.kind) {
      case 'text':
      case 'system':
        return message.text;
      case 'image':
        return IMAGE_SUMMARY;
      case 'card':
        return '';
      case 'unsupported':
        // Text that begins with a brace is JSON and not for people to read, so it gives an empty
        // line.
        return message.fallback ?? (message.raw.trim().startsWith('{') ? '' : message.raw.trim());
    }
  },

  clientReferenceFromRaw: (payload: unknown): string | null => filled(decodePayload(payload)?.clientRef),
};

type Base = Pick<ImProtocolMessage, 'fallback' | 'scene'>;

/**
 * A reader answers null when the body lacks what its type can't do without; `parse` turns that
 * into `unsupported`.
 */
const readers: Readonly<Record<string, (body: JsonObject, base: Base) => ImProtocolMessage | null>> = {
  text(body, base) {
    const text = trimmed(body.text);
    const format = trimmed(body.format) === 'markdown' ? 'markdown' : 'plain';
    return text ? { kind: 'text', text, format, ...base } : null;
  },
  image(body, base) {
    const url = trimmed(body.url);
    if (!url) return null;
    return {
      kind: 'image',
      url,
      thumbUrl: filled(body.thumbUrl),
      mime: filled(body.mime),
      size: intOrNull(body.size),
      width: intOrNull(body.width),
      height: intOrNull(body.height),
      ...base,
    };
  },
  card(body, base) {
    const card = readCard(body);
    return card && { kind: 'card', ...card, ...base };
  },
  system(body, base) {
    // The fallback steps in only where `text` is missing or null; a blank text makes the message
    // unreadable.
    const text = trimmed(body.text ?? base.fallback);
    return text ? { kind: 'system', text, ...base } : null;
  },
};

function bodyOf(message: ImProtocolMessage): { type: string; body: object } {
  switch (message.kind) {
    case 'text': {
      const { text, format } = message;
      // "plain" is left out because the reader takes a missing format for plain.
      return { type: 'text', body: written({ text, format: format === 'plain' ? null : format }) };
    }
    case 'image': {
      const { url, thumbUrl, mime, size, width, height } = message;
      return { type: 'image', body: written({ url, thumbUrl, mime, size, width, height }) };
    }
    case 'system':
      return { type: 'system', body: { text: message.text } };
    case 'card': {
      const { cardType, display, data } = message;
      const actions = message.actions.map(({ type, label, payload }) =>
        written({ type, label, payload: written(payload) }),
      );
      const body = { cardType, display: written({ ...display }), actions, data: written(data) };
      return { type: 'card', body: written(body) };
    }
    case 'unsupported':
      return { type: message.type, body: {} };
  }
}

/** Without what says nothing. */
const written = (fields: object): object =>
  Object.fromEntries(
    Object.entries(fields).filter(([, value]) => {
      // Empty lists go, but 0 and false stay, since they do say something.
      if (Array.isArray(value)) return value.length > 0;
      return value != null && value !== '';
    }),
  );

/** These are written with a decimal point, which older apps want to see. Inside a text every quote has a backslash. */
const withReals = (json: string): string =>
  json.replace(
    /(?<!\\)"(?:price|unitPrice|actualTotal|refundAmount|latitude|longitude)":-?\d+(?=[,}])/g,
    '$&.0',
  );
