/*
 * Checks what the app does with documents from the server and with an update that can't be
 * declined. Each test takes a phone with a device name of its own, whose switches are set through
 * the development service, so that one test doesn't change the state of another. What must not
 * happen is collected by listeners in arrays, which have to be empty at the end.
 */
import { type APIRequestContext, expect, type Page } from '@playwright/test';
import { ownDevice, test } from './phone.ts';

/** A phone of the test's own. */
function openPhone(page: Page, request: APIRequestContext, service: string, name: string) {
  const device = ownDevice(name);
  return {
    // The device joins whatever query there is: '/mine' becomes '/mine?device=…', while the
    // address of the rich text, which has a '?' already, gets '&device=…'.
    open: (location: string) => page.goto(`${location}${location.includes('?') ? '&' : '?'}device=${device}`),
    async set(name: string, value: string) {
      // The body is JSON, so the word forced travels with its quotation marks.
      const answer = await request.put(`${service}/dev/devices/${device}/switches/${name}`, {
        data: JSON.stringify(value),
      });
      expect(answer.ok()).toBe(true);
    },
  };
}

test('an agreement is read over the dialog that asks for it, and the dialog still answers', async ({
  page,
  request,
  service,
}) => {
  const phone = openPhone(page, request, service, 'agreements');
  // The styles that an agreement brings along are no fault to be logged.
  const complaints: string[] = [];
  // Listening starts before the page opens, or complaints made while it loads would be missed.
  page.on('console', (line) => line.text().includes('Security Policy') && complaints.push(line.text()));
  await phone.open('/workshop/agreements');
  await page.getByRole('button', { name: '充值' }).tap();
  const dialog = page.getByRole('dialog', { name: '充值协议和安全提示' });
  // Both documents are opened in turn from the same dialog, which has to be there again after each
  // of them.
  for (const [name, words] of [
    ['《充值协议》', '钻石不是货币'],
    ['《充值安全提示》', '只在应用内充值'],
  ] as const) {
    await dialog.getByRole('link', { name }).tap();
    await expect(page.getByText(words)).toBeVisible();
    await page.getByRole('button', { name: '返回' }).last().tap();
    await expect(page.getByText(words)).toBeHidden();
    await expect(dialog).toBeVisible();
  }
  await dialog.getByText('同意并充值').tap();
  await expect(dialog).toBeHidden();
  // The button shows what the dialog answered, so the agreement has reached the code that asked.
  await expect(page.getByRole('button', { name: '充值 true' })).toBeVisible();
  expect(complaints).toEqual([]);
});

test('a hostile document is nothing but text', async ({ page, request, service }) => {
  const phone = openPhone(page, request, service, 'hostile');
  const strangers: string[] = [];
  // Set up before the page opens, because a picture or a style would be fetched while the text is
  // being laid out.
  page.on('request', (sent) => sent.url().includes('evil') && strangers.push(sent.url()));
  await phone.open('/sys/rich-text?title=文档&config-key=TAMPERED_CONFIG');
  const text = page.getByText('没有闭合的标签');
  await expect(text).toBeVisible();
  const departures: string[] = [];
  // Set up only now, since opening the page is a navigation itself and would already fill the
  // list.
  page.on('framenavigated', (frame) => departures.push(frame.url()));
  for (const link of ['点此领奖', '或者点这里', '或者这里', '或者重来']) await page.getByText(link).tap();
  await page.getByAltText('领奖入口').tap();
  // A navigation may start a little after the tap. Without this pause, the empty list would only
  // show that nothing happened at once.
  await page.waitForTimeout(300);
  expect(departures).toEqual([]);
  // A script in the document that ran would have left this global behind.
  expect(await page.evaluate(() => (globalThis as { stolen?: string }).stolen)).toBeUndefined();
  expect(strangers).toEqual([]);
  // The search stays within this page's own layer, because the app around it rightly has scripts,
  // styles and its root element.
  const document = page.locator('[data-location^="/sys/rich-text"]');
  await expect(document.locator('script, style, iframe, form, input, svg, #app, .mv-frame')).toHaveCount(0);
  // What wanted to lie over the page has become a line of it.
  const block = await page.getByText('盖住整个页面的一块').boundingBox();
  // A block without a box gives undefined here, which fails as well, so the text has to be shown
  // and not just be absent.
  expect(block?.height).toBeLessThan(40);
  await page.getByRole('button', { name: '返回' }).tap();
  await expect(text).toBeHidden();
});

test('there is no way around a forced update, only through it', async ({ page, request, service }) => {
  const phone = openPhone(page, request, service, 'forced-update');
  // The switch comes first, so that the very first page of the app already meets the forced
  // update.
  await phone.set('update.offer', 'forced');
  await phone.open('/mine');
  const install = page.getByRole('button', { name: '安装并打开' });
  await install.waitFor();
  await page.getByRole('button', { name: '取消' }).tap();
  await expect(page.getByRole('button', { name: '返回' })).toBeHidden();
  // Starting again at another address must end at the update too, not in the mall.
  await phone.open('/mall');
  await expect(page.getByText('最新版本')).toBeVisible();
  await expect(page).toHaveURL(/\/app\/update/);
  await install.tap();
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
});
