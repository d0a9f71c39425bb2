import { expect } from '@playwright/test';
import { followLink, test } from './phone.ts';

test('links from outside lead into the app, at its start and while it runs', async ({ page, service }) => {
  const device = 'links-outside';
  const arrive = (link: string) => followLink(page, service, device, link);
  await page.goto(`/?device=${device}&link=${encodeURIComponent('mv://live/room/7?from=push')}`);
  await expect(page).toHaveURL(/\/live\/room\/7\?from=push/);

  await arrive('https://localhost/share/product/12');
  await expect(page).toHaveURL(/\/mall_shop\/product\/12/);
  await arrive('https://elsewhere.example/share/product/13');
  await arrive('javascript:document.title="taken"');
  await arrive('mv://user/10001');
  await expect(page).toHaveURL(/\/user-profile\?user-id=10001/);
  await expect(page).toHaveTitle('墨凡');
  await page.goBack();
  await expect(page).toHaveURL(/\/\?device=/);
});

test('web pages open inside the app, get no further than their frame, and what is shared opens again', async ({
  page,
}) => {
  await page.goto('/workshop/links');
  const web = page.frameLocator('iframe');

  await page.getByText('网页', { exact: true }).tap();
  // The test tool sees whether a link moves in its frame, and not that the frame itself still comes in.
  await page.locator('iframe').click({ trial: true });
  // A tap made by the test tool lands beside where it should in a sandboxed frame.
  await web.getByRole('link', { name: '查看活动规则' }).click();
  await expect(web.getByRole('heading')).toHaveText('活动规则');
  await page.getByRole('button', { name: '后退' }).tap();
  await expect(web.getByRole('heading')).toHaveText('春日好物节');
  await page.getByRole('button', { name: '关闭' }).tap();

  await expect(page).toHaveURL(/\/workshop\/links/);
  await page.getByText('文档', { exact: true }).tap();
  await expect(web.getByText('够得着')).toHaveText('够得着：什么都没有');
  await page.getByRole('button', { name: '关闭' }).tap();

  await page.getByText('分享', { exact: true }).tap();
  await page.getByRole('button', { name: '微信好友' }).tap();
  const shared = await page.getByText('https://localhost/share/').textContent();
  const { pathname, search } = new URL(shared as string);
  await page.goto(pathname + search);
  await expect(page).toHaveURL(/\/live\/room\/1\?from=share/);
});
