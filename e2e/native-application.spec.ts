/** The app as phones run it: within a native application, with nothing but texts between the two. */
import { readdirSync } from 'node:fs';
import { expect } from '@playwright/test';
import { diamondsShown } from './gifts-shown.ts';
import { runNativeApplication } from './native-application.ts';
import { ownDevice, signIn, test } from './phone.ts';

const scripts = new URL(`../dist/${process.env.MORVANE_E2E_PORT ?? 5180}/assets/`, import.meta.url);

/** Runs in the page. Whatever would arrive on the other side as something else is an error of the page. */
function watchTexts(): void {
  const write = JSON.stringify;
  const survives = (value: unknown) =>
    value == null ||
    typeof value === 'string' ||
    typeof value === 'boolean' ||
    Number.isFinite(value) ||
    Array.isArray(value) ||
    Object.getPrototypeOf(value) === Object.prototype;
  JSON.stringify = (message, ...how: never[]) => {
    const isOnWire = ['answer', 'arguments'].some((name) => name in Object(message));
    if (isOnWire)
      write(message, function (this: Record<string, unknown>, name) {
        const value = this[name];
        // Bytes have a form of their own.
        if (value instanceof Uint8Array) return null;
        if (survives(value)) return value;
        reportError(new Error(`No text can say "${name}" of ${write(message, ...how)}`));
      });
    return write(message, ...how);
  };
}

test('in a native application somebody watches, pays, gives and goes back', async ({
  context,
  page,
  request,
  service,
}) => {
  const device = ownDevice('native');
  const button = (name: string | RegExp) => page.getByRole('button', { name });
  const errors: string[] = [];
  page.on('pageerror', ({ message }) => errors.push(message));
  await context.addInitScript(watchTexts);
  await context.addInitScript(runNativeApplication, {
    standIn: `/assets/${readdirSync(scripts).find((file) => /^stand-in-.*\.js$/.test(file))}`,
    replies: {
      // The app waits for them no longer than three seconds, and all else of the host may take longer to load.
      'morvane/preferences': { answer: { privacy_consent_accepted: 'true' } },
      // What it doesn't have, what fails, and what it answers in a shape of its own.
      'morvane.vap/player': { unsupported: true },
      'morvane/screen_awake': { error: { code: 'denied' } },
      'morvane/package_info': { answer: ['1.0'] },
    },
  });

  await test.step('the picture is seen to move beneath the page', async () => {
    const rooms: { id: string; kind: string }[] = await (await request.get(`${service}/dev/rooms`)).json();
    const id = rooms.filter(({ kind }) => kind === 'Free')[5]?.id;
    // Others would give, too.
    await request.put(`${service}/dev/rooms/${id}/activity`, { data: {} });
    await signIn(page, device, '13800138029', `/live/room/${id}`);
    await expect(button('送礼物')).toBeVisible();
    await expect(page.locator('body > [data-native-view] video')).toBeVisible();
    const look = () => page.screenshot({ clip: { x: 95, y: 200, width: 200, height: 300 } });
    const before = await look();
    await expect.poll(async () => before.equals(await look())).toBe(false);
  });

  await test.step('diamonds are paid for in another app', async () => {
    await button('送礼物').tap();
    // Until the service has said how many there are, it shows none.
    await expect.poll(() => diamondsShown(page)).toBeGreaterThan(0);
    const before = await diamondsShown(page);
    await button(/^余额/).tap();
    await page.getByRole('radio', { name: '3,520' }).tap();
    await button('支付328元').tap();
    await button('同意并充值').tap();
    await button('支付 ¥328.00').tap();
    await expect.poll(() => diamondsShown(page)).toBe(before + 3520);
  });

  await test.step('the page paints the film for which there is no player', async () => {
    await page.getByText('豪华', { exact: true }).tap();
    await button(/^粉红跑车/).tap();
    const give = page.getByRole('button', { name: /^粉红跑车/, pressed: true });
    // It takes the film's size with the first frame, and goes with the last one.
    const film = page.locator('canvas[width="540"]');
    // By a key: one more tap could be half of a double one, and count for nothing.
    await Promise.all([film.waitFor(), give.press('Enter')]);
  });

  await test.step('the back key closes the sheet, and then the room', async () => {
    const event = { channel: 'morvane/back_key', method: 'pressed' };
    const press = () => request.post(`${service}/dev/devices/${device}/events`, { data: event });
    await press();
    await expect(button(/^粉红跑车/)).toBeHidden();
    await press();
    await expect(page).not.toHaveURL(/live\/room/);
    await expect(page.locator('[data-native-view]')).toHaveCount(0);
  });
  expect(errors).toEqual([]);
});
