/** What lies over a page, in the hands of somebody who opens it, changes his mind, reads on and comes back. */
import { expect, type Page } from '@playwright/test';
import { test } from './phone.ts';

const opener = (page: Page, sample: string) =>
  page.locator('figure').filter({ has: page.getByText(sample, { exact: true }) });

async function open(page: Page, control: string, sample: string) {
  await page.goto(`/workshop/catalogue?control=${control}`);
  const figure = opener(page, sample);
  await figure.getByRole('button').tap();
  return { figure, overlay: page.getByRole('dialog') };
}

test('a sheet can be pulled away by its header, whatever its list does', async ({ page }) => {
  const { figure, overlay } = await open(page, 'MvBottomSheet', 'more than fits');
  const choice = overlay.getByRole('button', { name: '选项 1', exact: true });
  await expect.poll(async () => (await choice.boundingBox())?.y).toBeLessThan(60);
  const pull = async (from: number, way: number) => {
    await page.mouse.move(195, from);
    await page.mouse.down();
    await page.mouse.move(195, from + way, { steps: 4 });
    await page.waitForTimeout(150);
    await page.mouse.up();
  };
  await page.mouse.move(195, 400);
  await page.mouse.wheel(0, 500);
  await expect(choice).not.toBeInViewport();
  await pull(400, 200);
  await pull(20, 60);
  await expect(overlay).toBeVisible();
  await pull(20, 200);
  await expect(overlay).toHaveCount(0);
  await expect(figure).toContainText('nothing');
});

test('an impatient double tap opens a sheet, and leaves it open', async ({ page }) => {
  await page.goto('/workshop/catalogue?control=MvBottomSheet');
  await opener(page, 'more than fits').getByRole('button').dblclick();
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.waitForTimeout(500);
  await expect(page.getByRole('dialog')).toBeVisible();
});

test('what a dialog links to opens above it, and the dialog still waits for its answer', async ({ page }) => {
  const { figure, overlay } = await open(page, 'MvDialog', 'gradient, a message with a link');
  await overlay.getByRole('button', { name: '《用户协议》' }).tap();
  await expect(page.getByRole('heading', { name: 'MvTypography' })).toBeInViewport();
  await page.goBack();
  await overlay.getByRole('button', { name: '已阅读' }).tap();
  await expect(overlay).toHaveCount(0);
  await expect(figure).toContainText('已阅读');
});

test('a keyboard scrolls a text that has nothing to press', async ({ page }) => {
  const { overlay } = await open(page, 'MvModal', 'its own measures, and more than fits');
  await expect(overlay).toBeVisible();
  await page.keyboard.press('Tab');
  await page.keyboard.press('End');
  const text = overlay.locator('[tabindex="0"]');
  await expect.poll(() => text.evaluate(({ scrollTop }) => scrollTop)).toBeGreaterThan(0);
});

/** From now on the page's time passes only as a test lets it, however slow the machine is. */
async function stopTime(page: Page, control: string) {
  await page.clock.install();
  await page.goto(`/workshop/catalogue?control=${control}`);
  await expect(page.getByRole('article')).toBeVisible();
  await page.clock.pauseAt(Date.now() + 3_600_000);
  return (ms: number) => page.clock.runFor(ms);
}

test('nothing but its end closes what must not be interrupted', async ({ page }) => {
  const pass = await stopTime(page, 'MvLoading');
  await opener(page, 'for two seconds').getByRole('button').tap();
  await pass(500);
  const overlay = page.getByRole('dialog');
  await expect(overlay).toBeVisible();
  await page.goBack();
  await page.keyboard.press('Escape');
  await page.touchscreen.tap(20, 20);
  await pass(500);
  await expect(overlay).toBeVisible();
  await pass(2000);
  await expect(overlay).toHaveCount(0);
});

test('a toast stays while it is held, and the next one waits', async ({ page }) => {
  const pass = await stopTime(page, 'MvToast');
  await opener(page, 'info').getByRole('button').tap();
  await opener(page, 'success').getByRole('button').tap();
  await pass(500);
  const [first, second] = [page.getByText('已复制'), page.getByText('验证码发送成功')];
  await first.hover();
  await page.mouse.down();
  await pass(5000);
  await expect(first).toBeVisible();
  await expect(second).toHaveCount(0);
  await page.mouse.up();
  await pass(2500);
  await expect(second).toBeVisible();
  await expect(first).toHaveCount(0);
});

test('a toast keeps off the edges, however long a word it shows', async ({ page }) => {
  await open(page, 'MvToast', 'a long address');
  const { x = 0 } = (await page.getByText('https://').boundingBox()) ?? {};
  expect(x).toBeGreaterThanOrEqual(24);
});
