/**
 * The viewer holds the combo button for a minute while one request in five fails, one in ten is answered late, and the
 * network goes twice: what the service has booked, what both phones have shown, and the diamonds on both sides. Fails
 * when they differ.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { isDeepStrictEqual } from 'node:util';
import { chromium } from '@playwright/test';
import { diamondsShown, givenInChat } from '../e2e/gifts-shown.ts';
import { signIn } from '../e2e/phone.ts';
import { sentGifts } from '../service/world/live/gifts.ts';
import { ledger } from '../service/world/money/ledger.ts';
import { openPhone, prepareToMeasure } from './open-phone.ts';

const HOLD_MS = 60_000;
const AWAY_MS = 5000;
const DEVICE = 'gift-bad-network';
const GIFT = '小心心';
/** Longer than the app waits for an answer. */
const TOO_LATE_MS = 17_000;

const fault = (kind: string, oneIn: number, ms = 0) => ({
  kind,
  path: '/p/gift/send',
  server: 'api',
  ms,
  oneIn,
});
/** Half of what fails is booked all the same, and so is what is answered when nobody waits for it any more. */
const faults = [fault('slow', 15, 4000), fault('slow', 30, TOO_LATE_MS), fault('503', 10), fault('lost', 9)];

const phone = await openPhone();
const { page, service } = phone;
const { api } = service.addresses;
const rooms: { id: string; kind: string }[] = await (await page.request.get(`${api}/dev/rooms`)).json();
const room = `/live/room/${rooms.find(({ kind }) => kind === 'Free')?.id}`;
const set = (what: string, data: unknown) =>
  page.request.put(`${api}/dev/devices/${DEVICE}/${what}`, { data });

const elsewhere = await chromium.launch({
  executablePath: process.env.MORVANE_CHROMIUM ?? '/usr/bin/chromium',
});
const context = await elsewhere.newContext({ baseURL: phone.url, hasTouch: true, locale: 'zh-CN' });
await prepareToMeasure(context);
const other = await context.newPage();
await signIn(other, `${DEVICE}-other`, '13800138001', room);
await other.getByRole('log').waitFor();

await signIn(page, DEVICE, '13800138000', room);
await page.getByRole('button', { name: '送礼物' }).tap();
const gift = page.getByRole('button', { name: new RegExp(`^${GIFT}`) });
const combo = page.getByRole('button', { name: '连击' });
const before = { gifts: service.world.get(sentGifts).length, diamonds: await diamondsShown(page) };

await set('faults', faults);
const end = performance.now() + HOLD_MS;
const goesTwice = loseNetwork(HOLD_MS / 5).then(() => loseNetwork(HOLD_MS / 3));
while (performance.now() < end) {
  // Where everything had to be taken back, the gift stands in the button's place again.
  if (!(await combo.isVisible())) {
    await page.mouse.up();
    await gift.tap();
    await combo.hover();
    await page.mouse.down();
  }
  await wait(50);
}
await page.mouse.up();
await goesTwice;

const { requests, booked, others, spent, gone } = await settled();
// The chat stands still while the gift sheet hides it.
await page.mouse.click(100, 100);
await combo.or(gift).waitFor({ state: 'detached' });
await wait(1000);
const own = await givenInChat(page, GIFT);
console.log(
  `${booked} gifts booked in ${requests} requests; shown: ${own} on the own phone, ${others} on the other one; diamonds: ${spent} spent, ${gone} gone from the own phone`,
);
if (booked === 0 || others !== booked || own > booked || gone !== spent) process.exitCode = 1;
await elsewhere.close();
await phone.close();

async function loseNetwork(after: number): Promise<void> {
  await wait(after);
  await set('network-state', 'deviceOffline');
  await wait(AWAY_MS);
  await set('network-state', 'connected');
  await set('faults', faults);
}

/** What everybody knows once nothing has changed for longer than any answer takes. */
async function settled() {
  for (let last = await known(), since = performance.now(); ; await wait(500)) {
    const now = await known();
    if (!isDeepStrictEqual(now, last)) [last, since] = [now, performance.now()];
    else if (performance.now() - since > TOO_LATE_MS + 3000) return now;
  }
}

async function known() {
  const { world } = service;
  const sent = world.get(sentGifts).slice(before.gifts);
  const senderId = sent[0]?.senderId ?? '';
  const wallet = world.get(ledger).balanceOf({ personId: senderId, type: 'WALLET', asset: 'DIAMOND' });
  return {
    requests: sent.length,
    booked: sent.reduce((sum, { count }) => sum + count, 0),
    others: await givenInChat(other, GIFT),
    spent: before.diamonds - wallet,
    gone: before.diamonds - (await diamondsShown(page)),
  };
}
