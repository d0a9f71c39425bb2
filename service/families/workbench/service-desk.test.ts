/*
 * Plays one conversation between a buyer and customer service against a running service. The buyer
 * asks, the desk answers over HTTP with an order card and with words, and the buyer's own app code
 * then has to show the unread message and the time of the reply. The steps build on each other, so
 * their order matters.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { FakeClock } from '@/core/async/fake-clock';
import type { RunningService } from '../../start-service';
import { startStillService } from '../../start-still-service';
import { liveTestApp, testApp } from '../../test-app';
import { orders } from '../../world/mall/orders';
import { CUSTOMER_SERVICE, conversations, textPayload } from '../../world/messaging/conversations';

let clock: FakeClock;
let service: RunningService;
beforeAll(async () => {
  ({ clock, service } = await startStillService());
});
afterAll(() => service.stop());

const at = (path: string) => `${service.addresses.api}/dev/service-desk${path}`;
const read = async (path: string) => (await fetch(at(path))).json();
const post = (path: string, body: object) => fetch(at(path), { method: 'POST', body: JSON.stringify(body) });

it('shows who waits, answers them with words and cards, and tells who has gone on', async () => {
  const { world } = service;
  const [order] = world.get(orders).everything();
  const buyer = order?.buyerId ?? '';
  const [{ im }, { notification }] = [liveTestApp(service, buyer), testApp(service, buyer)];
  world.get(conversations).say(buyer, CUSTOMER_SERVICE, textPayload('在吗', 'customer_service'));
  expect(await read('')).toMatchObject([{ buyer, isWaiting: true, last: { text: '在吗' } }]);

  expect((await post(`/${buyer}/order`, { number: order?.number })).status).toBe(200);
  expect((await post(`/${buyer}/text`, { text: '明天发货' })).status).toBe(200);
  // An unknown buyer is refused before anything is said, so this post adds nothing to the lists
  // read below.
  expect((await post('/nobody/text', { text: '?' })).status).toBe(404);
  // Both answers have set the time of the last reply. An equal time is enough, since the desk
  // calls somebody waiting only if the question is strictly later.
  expect(await read('')).toMatchObject([{ isWaiting: false }]);
  expect((await read(`/${buyer}`)).messages).toMatchObject([
    { isBuyer: true },
    { kind: 'order', isBuyer: false },
    { text: '明天发货' },
  ]);

  const card = async () =>
    (await notification.overview())?.categories.find(({ category }) => category === 'CUSTOMER_SERVICE');
  await clock.pass(3000);
  expect(await card()).toMatchObject({ unreadCount: 1, latestSummary: '明天发货' });
  // An existing channel is taken first, and one is created only if there is none.
  const channel = (await im.getShopChannelInfo()) ?? (await im.createChannel());
  expect(channel.imChannel).toMatchObject({
    sendAutoReply: 0,
    personReplyTime: expect.stringMatching(/^20/),
  });
  await im.setUnread({ channelId: channel.channelId ?? '', maxSeq: 99 });
  expect(await card()).toMatchObject({ unreadCount: 0 });
});
