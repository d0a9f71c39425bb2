/** Two people on one post: what one does, the other sees, and every place that counts agrees. */
import { expect, type Page } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

const cards = (page: Page) => page.getByRole('article');
const counts = (page: Page) =>
  page
    .getByRole('button', { name: /^(点赞|评论) \d/ })
    .evaluateAll((chips) => chips.map((chip) => chip.getAttribute('aria-label')));

test('a like, a comment and its reply reach the other phone, and go as they came', async ({
  page: anna,
  anotherPhone,
}) => {
  await signIn(anna, ownDevice('anna'), '13800138001', '/mall');
  const card = cards(anna).nth(3);
  const heart = card.getByRole('button', { name: /^赞/ });
  const liked = Number((await heart.getAttribute('aria-label'))?.match(/\d+/)?.[0] ?? 0);
  await heart.tap();
  await expect(heart).toHaveAttribute('aria-label', `赞 ${liked + 1}`);
  await card.locator('img').first().tap();
  await expect(anna).toHaveURL(/post\/detail/);
  await expect.poll(() => counts(anna)).toContain(`点赞 ${liked + 1}`);

  const words = `今天也很好 ${Date.now()}`;
  await anna.getByText('说点什么').tap();
  await anna.getByRole('textbox').fill(words);
  await anna.getByRole('button', { name: '发送' }).tap();
  await expect(anna.getByText(words)).toBeVisible();

  const ben = await anotherPhone();
  await signIn(ben, ownDevice('ben'), '13800138002', new URL(anna.url()).pathname);
  await ben.getByText(words).tap();
  await ben.getByRole('textbox').fill('是啊');
  await ben.getByRole('button', { name: '发送' }).tap();
  await expect(ben.getByText('是啊')).toBeVisible();
  const total = (await counts(ben))[1];

  await anna.reload();
  await expect.poll(() => counts(anna)).toEqual([`点赞 ${liked + 1}`, total]);
  await anna.getByText(words).click({ delay: 700 });
  await anna.getByText('删除', { exact: true }).tap();
  await anna.getByText('确认', { exact: true }).tap();
  await expect(anna.getByText(words)).toBeHidden();
  await expect(anna.getByText('是啊')).toBeHidden();
  const before = Number(total?.match(/\d+/)?.[0]);
  await expect.poll(() => counts(anna)).toEqual([`点赞 ${liked + 1}`, `评论 ${before - 2}`]);
  await anna.getByRole('button', { name: /^点赞/ }).last().tap();
  await expect.poll(() => counts(anna)).toContain(`点赞 ${liked}`);
});
