/*
 * Switches the network state of one device at the service and checks what the app says and still
 * lets its user do. The first part goes through the incidents one by one, from trouble to
 * recovery, and the second jumps between them at random. Both end connected, with the page that
 * needs a network opening again.
 */
import { expect } from '@playwright/test';
import { ownDevice, test } from './phone.ts';

const INCIDENTS = [
  ['deviceOffline', '当前无网络连接，请检查网络'],
  ['restricted', '已连接 Wi-Fi 但无法访问互联网'],
  ['serviceUnavailable', '当前网络不给力，正在重试…'],
  ['weakConnection', '当前网络不给力，正在重试…'],
] as const;

test('each incident is told in its own words, closes the ways that need a network, and ends; many leave the app usable', async ({
  page,
  request,
  service,
}) => {
  const device = ownDevice('incidents');
  await page.goto(`/workshop/notices?device=${device}`);
  await expect(page.getByRole('heading', { name: '提示' })).toBeVisible();
  const notice = page.locator('[aria-live=polite]');
  const ask = () => page.getByText('请求服务，最多等一秒').tap();
  const away = page.getByText('打开需要网络的页面');
  const network = async (state: string) => {
    const at = `${service}/dev/devices/${device}/network-state`;
    // A switch that failed would look like an app that says nothing, so the answer is checked
    // here.
    expect((await request.put(at, { data: `"${state}"` })).ok()).toBe(true);
  };

  for (const [state, words] of INCIDENTS) {
    await test.step(state, async () => {
      await network(state);
      await ask();
      await expect(notice).toHaveText(words);
      await away.tap();
      // The address is right from the start, so without this wait the check would pass before a
      // wrongly opened page could show.
      await page.waitForTimeout(500);
      await expect(page).toHaveURL(/notices/);
      await network('connected');
      await expect(notice).toHaveText('网络已恢复');
      await away.tap();
      await expect(page.getByText('商品已下架')).toBeVisible();
      await page.goBack();
      // The word of recovery has to go first, or it would still stand there when the next incident
      // begins.
      await expect(notice).toBeEmpty();
    });
  }

  await test.step('one after another, at random', async () => {
    const states = ['connected', ...INCIDENTS.map(([state]) => state)];
    for (let step = 0, seed = 5; step < 20; step++) {
      // The seed decides everything: 5 becomes 84035, which picks `connected`, asks nothing and
      // waits 1535 ms.
      seed = (seed * 16_807) % 2_147_483_647;
      await network(states[seed % states.length] as string);
      if (seed % 3 === 0) await ask();
      await page.waitForTimeout(seed % 2500);
      expect(await notice.locator('> *').count()).toBeLessThanOrEqual(1);
    }
    await network('connected');
    await expect(async () => {
      // Tapped again only while the page hasn't opened, since afterwards the link lies beneath it.
      if (await page.getByText('商品已下架').isHidden()) await away.tap({ timeout: 5000 });
      await expect(page.getByText('商品已下架')).toBeVisible({ timeout: 5000 });
    }).toPass();
  });
});
