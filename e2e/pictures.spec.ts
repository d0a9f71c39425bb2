/*
 * Judges live video, sound and an encrypted film by what really comes out of them. Two phones,
 * each in a browser context of its own, meet under one name: one sends, and the other's picture
 * and sound are sampled inside its page until they pass a limit. The sound can be measured only
 * because openPhone puts a meter in front of the loudspeaker before the page loads. Small window,
 * cut line and reloaded sender are then judged by how many different pictures are seen.
 */
import { type Browser, expect, type Page } from '@playwright/test';
import { hurryThroughStart, ownDevice, test } from './phone.ts';

async function openPhone(browser: Browser, device: string, location: string): Promise<Page> {
  const context = await browser.newContext();
  await hurryThroughStart(context);
  // Whatever reaches the loudspeaker is measured on its way.
  await context.addInitScript(() => {
    const connect = AudioNode.prototype.connect as (to: AudioNode) => AudioNode;
    AudioNode.prototype.connect = function (this: AudioNode, to: AudioNode) {
      if (to instanceof AudioDestinationNode) {
        // The meter is a side branch: the node is connected to it and then to the loudspeaker as
        // before, so the sound itself doesn't change. The newest connection's meter replaces the
        // one kept on globalThis.
        const meter = to.context.createAnalyser();
        Object.assign(globalThis, { meter });
        connect.call(this, meter);
      }
      return connect.call(this, to);
    } as AudioNode['connect'];
  });
  const page = await context.newPage();
  await page.goto(`${location}?device=${device}`);
  return page;
}

/** How many different pictures are seen within half a second. */
const picturesSeen = (page: Page) =>
  page.evaluate(async () => {
    const video = document.querySelector<HTMLVideoElement>('[data-native-view] video:last-child');
    const context = new OffscreenCanvas(24, 24).getContext('2d', { willReadFrequently: true });
    const seen = new Set<string>();
    // Ten looks, 50 ms apart, each shrunk to 24 by 24 pixels and kept as text in a set. A moving
    // picture gives several entries, a frozen one gives 1, and a missing video gives 0.
    for (let look = 0; video && context && look < 10; look++) {
      context.drawImage(video, 0, 0, 24, 24);
      seen.add(context.getImageData(0, 0, 24, 24).data.join());
      await new Promise((resolve) => setTimeout(resolve, 50));
    }
    return seen.size;
  });

const loudness = (page: Page) =>
  page.evaluate(async () => {
    const { meter } = globalThis as unknown as { meter?: AnalyserNode };
    // Without a meter the array is empty and the answer stays 0, so polling can simply go on until
    // sound is connected.
    const samples = new Float32Array(meter?.fftSize ?? 0);
    let loudest = 0;
    // Twelve looks, 100 ms apart, cover a little over a second, so a short pause in the sound
    // doesn't count as silence.
    for (let look = 0; look < 12; look++) {
      meter?.getFloatTimeDomainData(samples);
      loudest = Math.max(loudest, ...samples);
      await new Promise((resolve) => setTimeout(resolve, 100));
    }
    return loudest;
  });

test('a phone sees and hears what another one sends, also after its line was cut', async ({
  browser,
  baseURL,
  service,
}) => {
  // The name carries the repeat index as well, so repeated runs don't meet in one broadcast.
  const [a, b, name] = [ownDevice('sender'), ownDevice('watcher'), ownDevice('trial')];
  const sender = await openPhone(browser, a, `${baseURL}/workshop/live-media/${name}`);
  await sender.getByText('开播', { exact: true }).tap();
  await expect(sender.getByText(/^connected/)).toBeVisible();

  const watcher = await openPhone(browser, b, `${baseURL}/workshop/live-media/${name}`);
  await watcher.getByText('观看', { exact: true }).tap();
  await expect.poll(() => picturesSeen(watcher)).toBeGreaterThan(2);
  await expect.poll(() => loudness(watcher)).toBeGreaterThan(0.02);

  await watcher.getByText('小窗', { exact: true }).tap();
  // Leaving the small window fails while there is none, so the test waits until it is really open.
  await watcher.waitForFunction(() => document.pictureInPictureElement);
  await watcher.evaluate(() => document.exitPictureInPicture());
  await expect.poll(() => picturesSeen(watcher)).toBeGreaterThan(2);

  const cut = (isCut: boolean | null) =>
    watcher.request.put(`${service}/dev/devices/${b}/switches/media.is-cut`, {
      data: JSON.stringify(isCut),
    });
  await cut(true);
  // Exactly 1 means that the last picture stays and stands still; 0 would mean that the video has
  // gone.
  await expect.poll(() => picturesSeen(watcher)).toBe(1);
  await cut(null);
  await expect.poll(() => picturesSeen(watcher)).toBeGreaterThan(2);

  // Only the sender starts again. Nobody touches the watcher, whose picture has to come back by
  // itself.
  await sender.reload();
  await sender.getByText('开播', { exact: true }).tap();
  await expect.poll(() => picturesSeen(watcher)).toBeGreaterThan(2);
});

test('an encrypted film plays in the size that is chosen, from where it is wanted', async ({ page }) => {
  await page.goto(`/workshop/films?device=${ownDevice('films')}`);
  // Home lies beneath, with sections of its own. The sizes come later, to each film in its own time.
  const film = page.locator('section').filter({ hasText: '+10 s' }).first();
  const height = () =>
    film
      .locator('video')
      .last()
      .evaluate((video: HTMLVideoElement) => video.videoHeight);
  await film.getByText('360P', { exact: true }).tap();
  // The size called 360P is expected to be 640 high, so the label's number isn't the height.
  await expect.poll(height).toBe(640);
  await film.getByText('+10 s').tap();
  // Accepts a position from 10 to 29 seconds: "12 / 60 s" passes, "9 / 60 s" doesn't.
  await expect(film.getByText(/^[12]\d \/ \d+ s/)).toBeVisible();
});
