/** What lies over a page, in the hands of somebody who opens it, changes his mind, reads on and comes back. */
import { expect, type Page } from '@playwright/test';
import { test } from './phone.ts';

/**
 * Finds a sample by its control's id and its exact caption. The figure holds the button that opens
 * the overlay, and for some samples also the answer that came back.
 */
const opener = (page: Page, control: string, sample: string) =>
  page.locator(`article#${control} figure`).filter({ has: page.getByText(sample, { exact: true }) });

test('what lies over a page goes when its user wants it to, and not before', async ({ page }) => {
  await page.goto('/workshop/catalogue?control=MvBottomSheet,MvDialog,MvModal,MvToast');
  const overlay = page.getByRole('dialog');

  await test.step('a sheet can be pulled away by its header, whatever its list does', async () => {
    const figure = opener(page, 'MvBottomSheet', 'more than fits');
    await figure.getByRole('button').tap();
    const choice = overlay.getByRole('button', { name: '选项 1', exact: true });
    // The choice is this high up only when the sheet has come up, so the pulls below don't meet it
    // halfway.
    await expect.poll(async () => (await choice.boundingBox())?.y).toBeLessThan(60);
    // Drags from the height `from` by `way` pixels. The rest before letting go leaves the mouse
    // without speed, so the distance counts and not a fling.
    const pull = async (from: number, way: number) => {
      await page.mouse.move(195, from);
      await page.mouse.down();
      await page.mouse.move(195, from + way, { steps: 4 });
      await page.waitForTimeout(150);
      await page.mouse.up();
    };
    // The list is scrolled first, because a pull on it must then move the list and not the sheet.
    await page.mouse.move(195, 400);
    await page.mouse.wheel(0, 500);
    await expect(choice).not.toBeInViewport();
    await pull(400, 200);
    // Starts at the header, but 60 pixels are too few to close the sheet. The same pull over 200
    // does it.
    await pull(20, 60);
    await expect(overlay).toBeVisible();
    await pull(20, 200);
    await expect(overlay).toHaveCount(0);
    await expect(figure).toContainText('nothing');
  });

  await test.step('an impatient double tap opens a sheet, and leaves it open', async () => {
    await opener(page, 'MvBottomSheet', 'more than fits').getByRole('button').dblclick();
    await expect(overlay).toBeVisible();
    // The second tap may fall on the sheet that is just coming. Half a second lets a wrong closing
    // show itself.
    await page.waitForTimeout(500);
    await expect(overlay).toBeVisible();
    await page.goBack();
    await expect(overlay).toHaveCount(0);
  });

  await test.step('what a dialog links to opens above it, and the dialog still waits for its answer', async () => {
    const figure = opener(page, 'MvDialog', 'gradient, a message with a link');
    await figure.getByRole('button').tap();
    await overlay.getByRole('button', { name: '《用户协议》' }).tap();
    await expect(page.getByRole('heading', { name: 'MvTypography' })).toBeInViewport();
    await page.goBack();
    // The link has opened a page and back has closed it, and the dialog must still take an answer
    // and hand it to the figure that asked.
    await overlay.getByRole('button', { name: '已阅读' }).tap();
    await expect(overlay).toHaveCount(0);
    await expect(figure).toContainText('已阅读');
  });

  await test.step('a keyboard scrolls a text that has nothing to press', async () => {
    await opener(page, 'MvModal', 'its own measures, and more than fits').getByRole('button').tap();
    await expect(overlay).toBeVisible();
    // With no button to take the focus, the text itself has to be reachable by Tab, or End would
    // scroll nothing.
    await page.keyboard.press('Tab');
    await page.keyboard.press('End');
    const text = overlay.locator('[tabindex="0"]');
    await expect.poll(() => text.evaluate(({ scrollTop }) => scrollTop)).toBeGreaterThan(0);
    await page.goBack();
    await expect(overlay).toHaveCount(0);
  });

  await test.step('a toast keeps off the edges, however long a word it shows', async () => {
    await opener(page, 'MvToast', 'a long address').getByRole('button').tap();
    // Should the toast have no box, `x` falls back to 0 and the check fails.
    const { x = 0 } = (await page.getByText('https://').boundingBox()) ?? {};
    expect(x).toBeGreaterThanOrEqual(24);
  });
});

test('what has its time keeps to it, and nothing else closes it', async ({ page }) => {
  // The page's time passes only as the test lets it, however slow the machine is.
  await page.clock.install();
  await page.goto('/workshop/catalogue?control=MvLoading,MvToast');
  await expect(page.getByRole('article').first()).toBeVisible();
  // Paused only after the page is there, as from here on its timers run when `pass` is called and
  // not by themselves. The hour ahead keeps the moment from lying in the page's past, to which the
  // clock can't return.
  await page.clock.pauseAt(Date.now() + 3_600_000);
  const pass = (ms: number) => page.clock.runFor(ms);

  await test.step('what must not be interrupted', async () => {
    await opener(page, 'MvLoading', 'for two seconds').getByRole('button').tap();
    await pass(500);
    const overlay = page.getByRole('dialog');
    await expect(overlay).toBeVisible();
    await page.goBack();
    await page.keyboard.press('Escape');
    await page.touchscreen.tap(20, 20);
    // One second of the two has passed now, so whatever is closed here was closed by back, Escape
    // or the tap. The next two seconds go beyond the end.
    await pass(500);
    await expect(overlay).toBeVisible();
    await pass(2000);
    await expect(overlay).toHaveCount(0);
  });

  await test.step('a toast stays while it is held, and the next one waits', async () => {
    await opener(page, 'MvToast', 'info').getByRole('button').tap();
    await opener(page, 'MvToast', 'success').getByRole('button').tap();
    await pass(500);
    const [first, second] = [page.getByText('已复制'), page.getByText('验证码发送成功')];
    await first.hover();
    await page.mouse.down();
    // Twice as long as the 2500 ms that are enough after the release, so it is the hold that keeps
    // the first toast there and the second one waiting.
    await pass(5000);
    await expect(first).toBeVisible();
    await expect(second).toHaveCount(0);
    await page.mouse.up();
    await pass(2500);
    await expect(second).toBeVisible();
    await expect(first).toHaveCount(0);
  });
});
