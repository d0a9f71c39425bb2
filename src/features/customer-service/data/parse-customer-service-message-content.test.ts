/*
 * Pins down how payloads become a type and a content, first for each kind of message, then for the
 * amounts and counts of an order card.
 */
import { expect, test } from 'vitest';
import { parseCustomerServiceMessageContent } from './parse-customer-service-message-content';

const json = JSON.stringify;
/**
 * `more` goes beside the body, not into it; that is where a fallback belongs.
 */
const message = (type: string, body: object, more = {}) => json({ v: 1, type, body, ...more });
const card = (cardType: string, data: object, display: object) =>
  message('card', { cardType, data, display });

// Each row is a name, the payload, and the type and content expected from it.
test.each([
  ['words', 'hello', 'text', 'hello'],
  ['a message in another one', json({ content: message('text', { text: 'hi' }) }), 'text', 'hi'],
  [
    'an automatic reply of old',
    message('text', { text: json({ type: '-1', content: '您好' }) }),
    'text',
    '您好',
  ],
  ['other JSON that somebody writes', message('text', { text: '{"type":-2}' }), 'text', '{"type":-2}'],
  ['a notice', message('system', { text: '客服已接入' }), 'system', '客服已接入'],
  ['a picture', message('image', { url: 'a.png' }), 'image', 'a.png'],
  ['a refund', card('refund', { refundSn: 1 }, { title: '退款' }), 'text', '退款'],
  ['something new', message('hologram', {}, { fallback: '请升级' }), 'text', '请升级'],
])('%s', (_, payload, type, content) => {
  expect(parseCustomerServiceMessageContent({ payload })).toEqual({ type, content });
});

/**
 * Decodes the content again, since a card's content is itself JSON.
 */
const orderOf = (data: object, display: object) =>
  JSON.parse(
    parseCustomerServiceMessageContent({ payload: card('order', { orderNumber: '7', ...data }, display) })
      .content,
  );

test('an order tells its amounts in numbers, in fields, or in words', () => {
  const fields = [
    { label: '金额', value: '￥12.5' },
    { label: '数量', value: '3 件' },
  ];
  // The 8 in the data beats the 12.5 in the field, while the missing count is taken from '3 件'.
  expect(orderOf({ actualTotal: 8 }, { title: 't', fields })).toMatchObject({
    actualTotal: 8,
    totalCount: 3,
  });
  expect(orderOf({}, { title: 't', fields })).toMatchObject({ actualTotal: 12.5 });
  expect(orderOf({}, { title: 't', description: '共 3 件，实付 ￥9' })).toMatchObject({
    totalCount: 3,
    actualTotal: 9,
  });
  // A number with neither a currency sign nor 共 before it is no amount and no count.
  expect(orderOf({}, { title: 't', description: '尾号 1234' })).toEqual({ orderNumber: '7', title: 't' });
});
