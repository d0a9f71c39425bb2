/** The gallery under real fingers: it opens from a thumbnail, and comes to rest whatever interrupts a gesture. */
import { type CDPSession, expect, type Page } from '@playwright/test';
import { type Point, touch } from './fingers.ts';
import { test } from './phone.ts';

/**
 * Four times as wide as high, since 3376 / 844 = 4. It opens at the full height of the screen;
 * shown whole, it is 390 wide.
 */
const PANORAMA = { x: 0, y: 0, width: 3376, height: 844 };
const dialog = (page: Page) => page.getByRole('dialog', { name: '查看图片' });
const thumbnail = (page: Page, at: number) => page.locator('[data-flight*="blob:"]').nth(at);
/** While its picture is in the gallery, a thumbnail is empty. */
const expectEmpty = (page: Page, at: number, isEmpty: boolean) =>
  expect(thumbnail(page, at)).toHaveCSS('opacity', isEmpty ? '0' : '1');

/**
 * Opens the first picture and returns only when it lies still at its full height, so that later
 * touches don't meet the flight from the thumbnail.
 */
async function openPanorama(page: Page): Promise<void> {
  await thumbnail(page, 0).tap();
  await expect.poll(() => pictureAtRest(page)).toEqual(PANORAMA);
}

/** Where the picture in the middle of the screen lies, once nothing moves. */
async function pictureAtRest(page: Page) {
  const measure = () =>
    dialog(page)
      .locator('img')
      .evaluateAll((pictures) => {
        // Neighbouring pictures are in the page too. The one meant is that whose parent spans the
        // middle: on a screen 390 wide, it begins left of 195 and ends right of it.
        const isShown = (picture: Element) => {
          const page = picture.parentElement?.getBoundingClientRect();
          return page && page.left < innerWidth / 2 && page.right > innerWidth / 2;
        };
        // With no picture in the middle, the empty rectangle gives four zeros. Callers that poll
        // then simply try again.
        const { x, y, width, height } = pictures.find(isShown)?.getBoundingClientRect() ?? new DOMRect();
        return { x: Math.round(x), y: Math.round(y), width: Math.round(width), height: Math.round(height) };
      });
  // The loop has no condition of its own. It ends when two measurements 80 milliseconds apart
  // agree, rounded to whole pixels.
  for (let before = await measure(); ; ) {
    await page.waitForTimeout(80);
    const now = await measure();
    if (JSON.stringify(now) === JSON.stringify(before)) return now;
    before = now;
  }
}

/** Several fingers at once, a step in each event; they stay where they are. */
async function drag(hand: CDPSession, from: readonly Point[], to: readonly Point[]): Promise<void> {
  // Unlike the drag for one finger, this one never lifts anything. The caller decides whether the
  // touch ends, is cancelled or gets another finger.
  await touch(hand, 'touchStart', ...from);
  for (let step = 1; step <= 5; step++) {
    // A finger going from 300 to 60 is at 252 after the first of five steps, as 300 - 240 * 0.2 =
    // 252.
    const part = step / 5;
    const between = from.map(([x, y], at): Point => {
      // A finger without a destination stays where it started.
      const [toX, toY] = to[at] ?? [x, y];
      return [x + (toX - x) * part, y + (toY - y) * part];
    });
    await touch(hand, 'touchMove', ...between);
  }
}

test('the gallery follows fingers, and comes to rest', async ({ page }) => {
  await page.goto('/workshop/gallery');
  const hand = await page.context().newCDPSession(page);

  await test.step('a picture opens from its thumbnail, turns and goes back to the one that is shown', async () => {
    await openPanorama(page);
    await expectEmpty(page, 0, true);
    // Enter switches from the full height to the whole picture. Only then does a sideways drag
    // turn to the next one rather than move along the panorama.
    await page.keyboard.press('Enter');
    await expect.poll(() => pictureAtRest(page)).toMatchObject({ width: 390 });

    await drag(hand, [[300, 400]], [[80, 410]]);
    // No points are passed, so every finger is lifted.
    await touch(hand, 'touchEnd');
    await expect(dialog(page).getByText('2/4')).toBeVisible();
    await expect.poll(() => pictureAtRest(page)).toMatchObject({ x: 0, y: 0, width: 390 });
    // The gallery has moved on, so the first thumbnail is filled again and the second one is
    // empty: going back must fly to that one.
    await expectEmpty(page, 0, false);
    await expectEmpty(page, 1, true);

    await page.goBack();
    await expect(dialog(page)).toHaveCount(0);
    await expectEmpty(page, 1, false);

    await thumbnail(page, 1).press('Enter');
    await expectEmpty(page, 1, true);
    await page.keyboard.press('Escape');
    // Closing by keyboard returns the focus to the thumbnail that opened the gallery.
    await expect(thumbnail(page, 1)).toBeFocused();
  });

  await test.step('a gesture that is interrupted leaves nothing half-way', async () => {
    await openPanorama(page);
    await page.keyboard.press('Enter');
    await expect.poll(() => pictureAtRest(page)).toMatchObject({ width: 390 });
    // The place that every interrupted gesture below has to come back to.
    const whole = await pictureAtRest(page);

    // Once 240 pixels sideways, which would turn the page, and once 220 down.
    for (const to of [
      [60, 400],
      [300, 620],
    ] as const) {
      await drag(hand, [[300, 400]], [to]);
      await touch(hand, 'touchCancel');
      await expect.poll(() => pictureAtRest(page)).toEqual(whole);

      await drag(hand, [[300, 400]], [to]);
      // A second finger joins in the middle of the drag. Fingers are numbered by their place in
      // the list, so the first has to be named again in front to stay finger 0.
      await touch(hand, 'touchStart', to, [100, 700]);
      await touch(hand, 'touchEnd', to);
      await touch(hand, 'touchEnd');
      await expect.poll(() => pictureAtRest(page)).toEqual(whole);
    }
    // Back in place isn't enough: the gallery must also still be at the first picture.
    await expect(dialog(page).getByText('1/4')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(dialog(page)).toHaveCount(0);
  });

  await test.step('two fingers zoom, one throws, and a tap closes', async () => {
    await openPanorama(page);
    // The distance between the fingers grows from about 98 to about 295 pixels, threefold, around
    // the same middle at 195, 420. Three times 3376 would be 10128, so the 6000 asked for below
    // leaves room for a limit to the zoom.
    const [together, apart] = [
      [
        [150, 400],
        [240, 440],
      ],
      [
        [60, 360],
        [330, 480],
      ],
    ] as const;
    // Fingers count only once the gallery has wholly arrived.
    await expect(async () => {
      await drag(hand, together, apart);
      await touch(hand, 'touchEnd');
      expect((await pictureAtRest(page)).width).toBeGreaterThan(6000);
    }).toPass();
    const zoomed = await pictureAtRest(page);
    // The finger goes 200 to the left, and the picture must end more than 150 further left than it
    // lay.
    await drag(hand, [[300, 400]], [[100, 400]]);
    await touch(hand, 'touchEnd');
    expect((await pictureAtRest(page)).x).toBeLessThan(zoomed.x - 150);
    await page.touchscreen.tap(200, 400);
    await expect(dialog(page)).toHaveCount(0);
  });
});
