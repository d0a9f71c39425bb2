import { type APIRequestContext, expect, type Page } from '@playwright/test';
import { test } from './phone.ts';

/** Each test has a phone of its own: what it does to the network concerns no other. */
async function openPhone(page: Page, request: APIRequestContext, device: string) {
  const api = (baseURL: string) => baseURL.replace(/\d+$/, (port) => String(Number(port) + 1));
  await page.goto(`/workshop/notices?device=${device}`);
  await expect(page.getByRole('heading', { name: '提示' })).toBeVisible();
  const origin = api(new URL(page.url()).origin);
  return {
    notice: page.locator('[aria-live=polite]'),
    ask: () => page.getByText('请求服务，最多等一秒').tap(),
    async network(state: string) {
      const answer = await request.put(`${origin}/dev/devices/${device}/network-state`, {
        data: `"${state}"`,
      });
      expect(answer.ok()).toBe(true);
    },
  };
}

for (const [state, words] of [
  ['deviceOffline', '当前无网络连接，请检查网络'],
  ['restricted', '已连接 Wi-Fi 但无法访问互联网'],
  ['serviceUnavailable', '当前网络不给力，正在重试…'],
  ['weakConnection', '当前网络不给力，正在重试…'],
] as const) {
  test(`${state} is told in its own words, closes the ways that need a network, and its end is told too`, async ({
    page,
    request,
  }) => {
    const { notice, ask, network } = await openPhone(page, request, `incident-${state.toLowerCase()}`);
    await network(state);
    await ask();
    await expect(notice).toHaveText(words);
    await page.getByText('打开需要网络的页面').tap();
    await page.waitForTimeout(500);
    await expect(page).toHaveURL(/notices/);
    await network('connected');
    await expect(notice).toHaveText('网络已恢复');
    await page.getByText('打开需要网络的页面').tap();
    await expect(page.getByText('商品详情')).toBeVisible();
  });
}

test('a network that comes and goes at random leaves the app usable', async ({ page, request }) => {
  const { notice, ask, network } = await openPhone(page, request, 'incident-random');
  const states = ['connected', 'deviceOffline', 'restricted', 'serviceUnavailable', 'weakConnection'];
  for (let step = 0, seed = 5; step < 20; step++) {
    seed = (seed * 16_807) % 2_147_483_647;
    await network(states[seed % states.length] as string);
    if (seed % 3 === 0) await ask();
    await page.waitForTimeout(seed % 2500);
    expect(await notice.locator('> *').count()).toBeLessThanOrEqual(1);
  }
  await network('connected');
  await expect(async () => {
    await page.getByText('打开需要网络的页面').tap({ timeout: 5000 });
    await expect(page.getByText('商品详情')).toBeVisible({ timeout: 5000 });
  }).toPass();
});
