/*
 * Holds the message codec to what it must read, write and refuse. Payloads are built as JSON text
 * by one helper and go through the public functions, so the tests see the same strings that travel
 * between apps. What can't be shown has to come back as an `unsupported` message instead of an
 * exception, and the list of conversations gets a short text or an empty one.
 */
import { expect, it, test } from 'vitest';
import { ImMessageProtocolCodec } from './im-message-protocol-codec';

const { parse, encode, sessionListSummary, unwrapSdkContentEnvelope } = ImMessageProtocolCodec;
const display = { layout: 'media', title: '围巾' };
/**
 * `more` lands beside `body`, at the top level, where fallback, scene and clientRef belong.
 */
const message = (type: string, body: unknown, more: object = {}) =>
  JSON.stringify({ v: 1, type, body, ...more });

test('a card comes back as it was written, and older apps see their decimal points', () => {
  const card = message(
    'card',
    {
      cardType: 'product',
      display: { ...display, badges: ['新品'], fields: [{ label: '尺码', value: 'L' }] },
      actions: [{ type: 'open_product', payload: { prodId: '9007199254740993' } }],
      data: { prodId: '9007199254740993', price: 12 },
    },
    { fallback: '围巾', scene: 'customer_service', clientRef: 'local 1' },
  );
  // The whole text is compared, so the order of the keys counts too. The reference is passed with
  // spaces around it and written without them.
  expect(encode(parse(card), ' local 1 ')).toBe(card.replace('"price":12', '"price":12.0'));
  expect(ImMessageProtocolCodec.clientReferenceFromRaw(card)).toBe('local 1');
  // Words that merely look like a price field must survive the rewriting of numbers untouched.
  const quoted = encode(parse(message('text', { text: '"price":12,' })));
  expect(JSON.parse(quoted).body.text).toBe('"price":12,');
});

// Names such as `toString` and `__proto__` exist on ordinary objects, so a bare lookup by type
// would find something there; they must count as unknown types all the same.
it.each([
  ['words', { v: 1, type: '', raw: 'words' }],
  ['[1]', { v: 1, type: '', raw: '[1]' }],
  ['{"v":2,"type":"text","body":{"text":"x"}}', { v: 2, type: 'text' }],
  ['{"type":"text","body":{}}', { v: 0, type: 'text' }],
  [message('audio', {}), { v: 1, type: 'audio' }],
  [message('text', []), { type: 'text', raw: message('text', []) }],
  [message('text', { text: ' ' }), { type: 'text', raw: '' }],
  [message('card', { cardType: 'short_drama', display, data: {} }), { type: 'short_drama', raw: '' }],
  [message('card', { cardType: 'product', display, data: { prodId: ' ' } }), { type: 'product', raw: '' }],
  [message('card', { cardType: 'toString', display, data: {} }), { raw: '' }],
  [message('valueOf', {}), { type: 'valueOf' }],
  [message('constructor', { kind: 'text', text: {} }), { type: 'constructor' }],
  [message('__proto__', {}), { type: '__proto__' }],
])('%s can’t be shown', (payload, expected) => {
  expect(parse(payload)).toMatchObject({ kind: 'unsupported', ...expected });
});

test('what a card opens is left out when it says not where', () => {
  const actions = [
    { type: 'open_live_room', payload: {} },
    { type: 'open_url' },
    { type: 'open_order', payload: { orderNumber: '' } },
    { type: 'open_map', payload: { latitude: '31.2', longitude: 121 } },
    { type: 'open_refund', payload: { refundSn: 5 } },
  ];
  // The link and the order lack a target and disappear, while a live room may stand without one.
  // The latitude turns from text into a number, and `refundSn` 5 comes out as `refundId` '5'.
  const card = parse(message('card', { cardType: 'address', display, data: {}, actions }));
  expect(card.kind === 'card' && card.actions).toEqual([
    { type: 'open_live_room', payload: {}, label: null },
    { type: 'open_map', payload: { latitude: 31.2, longitude: 121 }, label: null },
    { type: 'open_refund', payload: { refundId: '5' }, label: null },
  ]);
});

test('a list of conversations gets words, or none', () => {
  const wrap = (payload: unknown) => JSON.stringify({ content: payload });
  const text = message('text', { text: ' hi ' });
  const payloads = [
    wrap(wrap(text)),
    message('image', { url: 'u' }),
    message('file', {}, { fallback: '[文件]' }),
  ];
  // The first is wrapped twice and its words are trimmed; a card without content and foreign JSON
  // yield empty text, not their raw source.
  expect([...payloads, 'plain', message('card', {}), '{"a":1}'].map(sessionListSummary)).toEqual([
    'hi',
    '__mv_im_image__',
    '[文件]',
    'plain',
    '',
    '',
  ]);
  // Unwrapping stops after three layers: of four, one is left.
  expect(unwrapSdkContentEnvelope(wrap(wrap(wrap(wrap(text)))))).toBe(wrap(text));
});
