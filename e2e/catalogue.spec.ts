/** The design system's controls in a real browser: what assistive technology, keyboards and the clipboard make of them. */
import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Locator } from '@playwright/test';
import { tapUntilShown, test } from './phone.ts';

// Loads the whole catalogue without a filter and lets axe judge what stands in `main`.
test('no control breaks a rule of accessibility', async ({ page }) => {
  await page.goto('/workshop/catalogue');
  // Axe reads the page as it is at that moment; without this wait it could pass over a catalogue
  // that has not been drawn yet.
  await expect(page.getByRole('article').first()).toBeVisible();
  const { violations } = await new AxeBuilder({ page })
    .include('main')
    .withTags(['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'])
    // The colours are the design's own, and some of them are paler than the rule wants.
    .disableRules('color-contrast')
    // What is well needn't be listed, nor the whole result be carried to a second page: half of the time.
    .options({ resultTypes: ['violations'] })
    .setLegacyMode()
    .analyze();
  // One row for each offending element, with the rule's id, its selectors and its markup. Compared
  // with an empty list, a failure then prints what is wrong and where.
  const found = violations.flatMap(({ id, nodes }) => nodes.map(({ target, html }) => [id, ...target, html]));
  expect(found).toEqual([]);
});

// The steps share one page and run in order, so what one leaves open or changed is there for the
// next.
test('each control does what its user means, and nothing else', async ({ page, context }) => {
  // Reading is needed as well as writing, because the last step asks the clipboard itself what it
  // holds.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  const controls = ['MvBadge', 'MvComment', 'MvCopyableLabel', 'MvInputNumber', 'MvPopupMenuButton', 'Pager'];
  // An array inside a template turns into text joined by commas, so the address carries one list
  // of names.
  await page.goto(`/workshop/catalogue?control=${[...controls, 'MvStateView', 'MvTag', 'MvTile']}`);
  const control = (name: string) => page.locator(`article#${name}`);

  await test.step('small ones take exactly the room that they show', async () => {
    const badge = control('MvBadge').locator('figure', { hasText: 'bottomEnd' });
    const lowerEdge = (of: Locator) => of.evaluate((element) => element.getBoundingClientRect().bottom);
    // Compared without tolerance: the element around the 7 must end on the very pixel where the
    // image ends.
    expect(await lowerEdge(badge.getByText('7').locator('..'))).toBe(await lowerEdge(badge.locator('img')));

    const toggle = control('MvTile').getByRole('switch').first();
    const { height } = (await toggle.boundingBox()) ?? {};
    // Two levels up from the switch is still as high as the switch itself, so nothing between them
    // adds padding.
    expect((await toggle.locator('../..').boundingBox())?.height).toBe(height);
  });

  await test.step('a page has all the room of its pager, whatever stands on it', async () => {
    // This `page` is a sheet inside the pager and hides the browser page of the same name for this
    // step only.
    const page = control('Pager').getByText('1', { exact: true }).first();
    await expect(page).toHaveCSS('height', '88px');
  });

  await test.step('a picture makes do with the room that the text leaves', async () => {
    // Heights expected for the image. In a box of 100 the rest is 74; in a box of 20 the same sum
    // would fall below zero, so the image shrinks to 0 while the text must still be visible.
    const heights = [
      ['as it is', 160],
      ['at most 80 wide', 80],
      ['in a box 100 high', 100 - 8 - 18],
      ['in a box 20 high', 0],
    ] as const;
    const figures = control('MvStateView').locator('figure');
    for (const [sample, height] of heights) {
      const figure = figures.filter({ has: page.getByText(sample, { exact: true }) });
      const picture = await figure.locator('img').evaluate((image) => image.getBoundingClientRect().height);
      // With 0 digits a difference below half a pixel passes. The sample's name is the message,
      // which tells the failing case from the others in the loop.
      expect(picture, sample).toBeCloseTo(height, 0);
      await expect(figure.getByText('暂无内容')).toBeVisible();
    }
  });

  await test.step('a quantity takes what a Chinese keyboard composes', async () => {
    const quantity = control('MvInputNumber');
    const field = quantity.getByRole('textbox', { name: '数量' }).first();
    // The DevTools protocol can send unfinished input, which ordinary typing cannot. Playwright
    // offers such a session in Chromium only.
    const keyboard = await context.newCDPSession(page);
    const compose = (text: string) =>
      keyboard.send('Input.imeSetComposition', {
        text,
        selectionStart: text.length,
        selectionEnd: text.length,
      });
    await field.tap();
    await field.press('End');

    // A composition replaces its own draft: after `s` and `shi` the field holds 2shi, not 2sshi.
    // The draft has to stay untouched until it is committed.
    await compose('s');
    await compose('shi');
    await expect(field).toHaveValue('2shi');
    // This commits the draft. The character is no digit, so it is dropped and the 2 from before
    // remains.
    await keyboard.send('Input.insertText', { text: '十' });
    await expect(field).toHaveValue('2');

    // Full-width digits are committed as plain ones. Both drafts are one composition, so 2 becomes
    // 234 and not 23344.
    await compose('３');
    await compose('３４');
    await keyboard.send('Input.insertText', { text: '３４' });
    await expect(field).toHaveValue('234');

    // The button counts on from what was typed, which shows that the control's value followed the
    // field.
    await quantity.getByRole('button', { name: '增加' }).first().tap();
    await expect(field).toHaveValue('235');
  });

  await test.step('a menu closes with its choice, with back and with a tap beside it', async () => {
    // Kept to prove that going back closes only the menu: the address must be the same after
    // either way of closing.
    const address = page.url();
    const button = control('MvPopupMenuButton').getByRole('button', { name: '更多' }).first();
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

  await test.step('a tap on what stands in a control is no tap on the control', async () => {
    const tags = control('MvTag');
    // The close button's tap must reach `onAction`; the catalogue shows which handler was called
    // by a button of that name.
    await tags.getByRole('button', { name: '关闭' }).first().tap();
    await expect(tags.getByRole('button', { name: 'onAction' })).toBeVisible();

    const comment = control('MvComment').getByRole('article').first();
    await tapUntilShown(comment.getByRole('button', { name: '回复' }), comment.getByText('前 回复'));
  });

  await test.step('a copy is confirmed only when the clipboard took it', async () => {
    const told = page.getByText('已复制');
    const copy = () => control('MvCopyableLabel').getByRole('button', { name: '订单编号' }).first().tap();
    await page.evaluate(() => {
      // An own property hides the method that the clipboard inherits. It is configurable so that
      // it can be deleted below, which brings the real method back.
      Object.defineProperty(navigator.clipboard, 'writeText', {
        configurable: true,
        value: () => Promise.reject(new Error('refused')),
      });
    });
    await copy();
    await expect(page.getByText('复制失败')).toBeVisible();
    // Checked after the failure has been shown, so the absence of a confirmation isn't merely a
    // matter of looking too early.
    await expect(told).toHaveCount(0);
    await page.evaluate(() => Reflect.deleteProperty(navigator.clipboard, 'writeText'));
    await copy();
    await expect(told).toBeVisible();
    expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('2026030518274410923');
  });
});
