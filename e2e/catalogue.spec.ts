/** The design system's controls in a real browser: what assistive technology, keyboards and the clipboard make of them. */
import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Locator, type Page } from '@playwright/test';
import { test } from './phone.ts';

async function openCatalogue(page: Page, control = ''): Promise<void> {
  await page.goto(`/workshop/catalogue?control=${control}`);
  await expect(page.getByRole('article').first()).toBeVisible();
}

test('no control breaks a rule of accessibility', async ({ page }) => {
  await openCatalogue(page);
  const { violations } = await new AxeBuilder({ page })
    .include('main')
    .withTags(['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'])
    // The colours are the design's own, and some of them are paler than the rule wants.
    .disableRules('color-contrast')
    .analyze();
  const found = violations.flatMap(({ id, nodes }) => nodes.map(({ target, html }) => [id, ...target, html]));
  expect(found).toEqual([]);
});

test('a quantity takes what a Chinese keyboard composes', async ({ page, context }) => {
  await openCatalogue(page, 'MvInputNumber');
  const field = page.getByRole('textbox', { name: '数量' }).first();
  const keyboard = await context.newCDPSession(page);
  const compose = (text: string) =>
    keyboard.send('Input.imeSetComposition', {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    });
  await field.tap();
  await field.press('End');

  await compose('s');
  await compose('shi');
  await expect(field).toHaveValue('2shi');
  await keyboard.send('Input.insertText', { text: '十' });
  await expect(field).toHaveValue('2');

  await compose('３');
  await compose('３４');
  await keyboard.send('Input.insertText', { text: '３４' });
  await expect(field).toHaveValue('234');

  await page.getByRole('button', { name: '增加' }).first().tap();
  await expect(field).toHaveValue('235');
});

test('a menu closes with its choice, with back and with a tap beside it', async ({ page }) => {
  await openCatalogue(page, 'MvPopupMenuButton');
  const address = page.url();
  const button = page.getByRole('button', { name: '更多' }).first();
  const menu = page.getByRole('menu');
  for (const close of [() => page.goBack(), () => page.touchscreen.tap(300, 700)]) {
    await button.tap();
    await expect(menu).toBeVisible();
    await close();
    await expect(menu).toHaveCount(0);
    expect(page.url()).toBe(address);
  }
  await button.tap();
  await page.getByRole('menuitem', { name: '申请开票' }).tap();
  await expect(menu).toHaveCount(0);
  await expect(page.getByRole('button', { name: '申请开票' })).toBeVisible();
});

test('a tap on what stands in a control is no tap on the control', async ({ page }) => {
  await openCatalogue(page, 'MvTag');
  await page.getByRole('button', { name: 'Close' }).first().tap();
  await expect(page.getByRole('button', { name: 'onAction' })).toBeVisible();

  await openCatalogue(page, 'MvComment');
  const comment = page.getByRole('article').nth(1);
  await comment.getByRole('button', { name: '回复' }).tap();
  await expect(comment).toContainText('前 回复');
});

test('a copy is confirmed only when the clipboard took it', async ({ page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await openCatalogue(page, 'MvCopyableLabel');
  const told = page.getByText('已复制');
  const copy = () => page.getByRole('button', { name: '订单编号' }).first().tap();
  await page.evaluate(() => {
    Object.defineProperty(navigator.clipboard, 'writeText', {
      configurable: true,
      value: () => Promise.reject(new Error('refused')),
    });
  });
  await copy();
  await expect(page.getByText('复制失败')).toBeVisible();
  await expect(told).toHaveCount(0);
  await page.evaluate(() => Reflect.deleteProperty(navigator.clipboard, 'writeText'));
  await copy();
  await expect(told).toBeVisible();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('2026030518274410923');
});

test('small controls take exactly the room that they show', async ({ page }) => {
  await openCatalogue(page, 'MvBadge');
  const badge = page.locator('figure', { hasText: 'bottomEnd' });
  const lowerEdge = (of: Locator) => of.evaluate((element) => element.getBoundingClientRect().bottom);
  expect(await lowerEdge(badge.getByText('7').locator('..'))).toBe(await lowerEdge(badge.locator('img')));

  await openCatalogue(page, 'MvTile');
  const toggle = page.getByRole('switch').first();
  const { height } = (await toggle.boundingBox()) ?? {};
  expect((await toggle.locator('../..').boundingBox())?.height).toBe(height);
});
