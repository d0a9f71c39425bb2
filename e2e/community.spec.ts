/** Two people on one post: what one does, the other sees, and every place that counts agrees. */
import { expect, type Page } from '@playwright/test';
import { ownDevice, signIn, test, typePassword } from './phone.ts';

const cards = (page: Page) => page.getByRole('article');
/**
 * The labels of the like and comment chips in page order, such as 点赞 3 and 评论 5. Callers rely on
 * that order: the comments are the second. A chip without a number is left out.
 */
const counts = (page: Page) =>
  page
    .getByRole('button', { name: /^(点赞|评论) \d/ })
    .evaluateAll((chips) => chips.map((chip) => chip.getAttribute('aria-label')));

// Anna likes and writes, Ben replies, and Anna then takes back both, so the counts end where they
// began apart from what others do.
test('a like, a comment and its reply reach the other phone, and go as they came', async ({
  page: anna,
  anotherPhone,
}) => {
  await signIn(anna, ownDevice('anna'), '13800138001', '/mall');
  const card = cards(anna).first();
  const heart = card.getByRole('button', { name: /^赞/ });
  // The number in the label, or 0 when it shows none. Later checks are relative to it, so the post
  // may start with any count of likes.
  const liked = Number((await heart.getAttribute('aria-label'))?.match(/\d+/)?.[0] ?? 0);
  await heart.tap();
  await expect(heart).toHaveAttribute('aria-label', `赞 ${liked + 1}`);
  const readings: string[] = [];
  // Listens before the post is opened, so the first reading of its comments is caught too. More
  // than one would mean the page asks twice for the same list.
  anna.on('request', (sent) => void (sent.url().includes('/comment/page') && readings.push(sent.url())));
  await card.locator('img').first().tap();
  await expect(anna).toHaveURL(/post\/detail/);
  // The chips may show their numbers after the address has changed, so the labels are read again
  // until they agree.
  await expect.poll(() => counts(anna)).toContain(`点赞 ${liked + 1}`);
  expect(readings).toHaveLength(1);

  // The time makes the text different in each run, so earlier comments can't be mistaken for it.
  const words = `今天也很好 ${Date.now()}`;
  const composer = anna.getByRole('textbox');
  await anna.getByText('说点什么').tap();
  await composer.fill(words);
  // Over a weak line she goes on reading meanwhile, and finds her words when that has failed.
  await anna.route(
    '**/comment/publish',
    async (route) => {
      // The request is held while she taps elsewhere, which closes the composer. Only then does it
      // fail, so the draft has to outlive the composer that held it.
      await anna.mouse.click(180, 100);
      await expect(composer).toHaveCount(0);
      await route.abort();
    },
    { times: 1 },
  );
  await anna.getByRole('button', { name: '发送' }).tap();
  await expect(anna.getByText('网络请求失败')).toBeVisible();
  await anna.getByText('说点什么').tap();
  await expect(composer).toHaveValue(words);
  await anna.getByRole('button', { name: '发送' }).tap();
  await expect(anna.getByText(words)).toBeVisible();

  const ben = await anotherPhone();
  // Ben opens the same post by its path alone, without the query of Anna's address, which belongs
  // to her phone.
  await signIn(ben, ownDevice('ben'), '13800138002', new URL(anna.url()).pathname);
  await ben.getByText(words).tap();
  await ben.getByRole('textbox').fill('是啊');
  await ben.getByRole('button', { name: '发送' }).tap();
  await expect(ben.getByText('是啊')).toBeVisible();
  // The comment label as Ben sees it, with the comment and his reply counted. Anna must read the
  // very same text after loading again.
  const total = (await counts(ben))[1];

  await anna.reload();
  await expect.poll(() => counts(anna)).toEqual([`点赞 ${liked + 1}`, total]);
  // Held for 700 milliseconds, since deleting is offered on a long press and not on a tap.
  await anna.getByText(words).click({ delay: 700 });
  await anna.getByText('删除', { exact: true }).tap();
  await anna.getByText('确认', { exact: true }).tap();
  await expect(anna.getByText(words)).toBeHidden();
  await expect(anna.getByText('是啊')).toBeHidden();
  const before = Number(total?.match(/\d+/)?.[0]);
  // Deleting the comment takes its reply along, so the count falls by two: from 5 to 3, for
  // instance.
  await expect.poll(() => counts(anna)).toEqual([`点赞 ${liked + 1}`, `评论 ${before - 2}`]);
  // Takes back the like from the beginning, so the count returns to `liked`.
  await anna.getByRole('button', { name: /^点赞/ }).last().tap();
  await expect.poll(() => counts(anna)).toContain(`点赞 ${liked}`);
});

// Anna publishes and Ben follows; then a block, its end and a deletion are each looked for on
// Ben's phone without loading his page anew.
test('a post and a follow reach the other phone, and so do a block and the deletion', async ({
  page: anna,
  anotherPhone,
  request,
  service,
}) => {
  const device = ownDevice('author');
  const title = `周末的云 ${Date.now()}`;
  await signIn(anna, device, '13800138031', '/mall');
  await anna.getByRole('button', { name: '发动态' }).tap();
  await anna.getByText('从相册选择').tap();
  await anna.getByRole('checkbox', { name: '选择' }).first().tap();
  await anna.getByRole('button', { name: /^确认/ }).tap();
  await anna.getByPlaceholder('添加标题').fill(title);
  await anna.getByRole('button', { name: '发布' }).tap();
  await expect(cards(anna).filter({ hasText: title })).toBeVisible();

  const ben = await anotherPhone();
  const tab = (name: string) => ben.getByRole('tab', { name });
  /** In the feed that is open; the other one stands beside it. */
  const post = cards(ben).filter({ hasText: title }).and(ben.locator(':visible'));
  await signIn(ben, ownDevice('reader'), '13800138032', '/mall');
  await post.locator('img').first().tap();
  // Set up before the tap, so that a quick answer isn't missed. Its body is read below for Ben's
  // id, with or without quotes around the number.
  const followed = ben.waitForResponse(/follow\/operate/);
  await ben.getByRole('button', { name: '关注', exact: true }).tap();
  await expect(ben.getByRole('button', { name: '已关注' })).toBeVisible();
  const [, benId] = /"followerId":"?(\d+)/.exec(await (await followed).text()) ?? [];
  await ben.getByRole('button', { name: '返回' }).tap();
  await tab('关注').tap();
  await expect(post.last()).toBeInViewport();

  // The settings are opened by address with Ben's id, and with Anna's device so that she stays the
  // same phone.
  await anna.goto(`/private_chat/settings?target-user-id=${benId}&device=${device}`);
  const block = anna.getByRole('switch', { name: '加入黑名单' });
  await block.tap();
  await anna.getByRole('button', { name: '确认' }).tap();
  await expect(block).toHaveAttribute('aria-checked', 'true');
  // Ben taps the tab that he is already on, and the blocked author's post must leave his view.
  await tab('关注').tap();
  await expect(post.last()).not.toBeInViewport();
  // The block is lifted before Ben looks again, because the deletion below proves nothing unless
  // the post was visible to him first.
  await block.tap();
  await expect(block).toHaveAttribute('aria-checked', 'false');
  // The first tap changes to this tab, the second falls on the tab when it is already open.
  await tab('推荐').tap();
  await tab('推荐').tap();
  await expect(post.first()).toBeInViewport();

  await anna.goto(`/mall?device=${device}`);
  await cards(anna).filter({ hasText: title }).tap();
  await anna.getByRole('button', { name: '分享', exact: true }).tap();
  await anna.getByText('删除', { exact: true }).tap();
  // Slows only the next deletion by 1.5 seconds, which leaves time to go elsewhere before the
  // answer comes.
  await request.post(`${service}/dev/devices/${device}/faults`, {
    data: { path: '/p/community/post/delete', kind: 'slow', times: 1, oneIn: 1, ms: 1500 },
  });
  const deleted = anna.waitForResponse(/post\/delete/);
  await anna.getByText('确认', { exact: true }).tap();
  // Whoever goes on meanwhile stays where they are, and finds the post gone when they come back.
  await anna.getByRole('button', { name: '返回' }).locator('xpath=../following-sibling::*[1]').tap();
  await deleted;
  // Checked after the answer has come: a finished deletion must not pull her away from the page
  // she has gone to.
  await expect(anna).toHaveURL(/user-profile/);
  await anna.getByRole('button', { name: '返回' }).tap();
  await expect(anna).toHaveURL(/\/mall\?/);
  await expect(cards(anna).filter({ hasText: title })).toHaveCount(0);
  await tab('推荐').tap();
  await expect(post).toHaveCount(0);
});

test('a like that fails says so once; only an answer that nobody can read is a crash as well', async ({
  page,
}) => {
  // Collects errors that nobody caught in the page. They are compared at the end, when both
  // answers have been tried.
  const crashes: string[] = [];
  page.on('pageerror', ({ message }) => crashes.push(message));
  await signIn(page, ownDevice('refused'), '13800138004', '/mall');
  // Two cards, two answers. The first is a proper refusal whose own words are shown; the second is
  // an empty object, for which the app falls back on words of its own.
  for (const [at, json, words] of [
    [0, { code: 'A00500', msg: '点得太快了' }, '点得太快了'],
    [1, {}, '点赞失败，请稍后重试'],
  ] as const) {
    // The page and the service have different origins, so without this header the browser would
    // withhold the made-up answer from the app.
    const headers = { 'access-control-allow-origin': '*' };
    // Playwright asks the route added last first, so in the second round this one takes the place
    // of the first.
    await page.route('**/p/community/like/operate', (route) => route.fulfill({ json, headers }));
    const heart = cards(page).nth(at).getByRole('button', { name: /^赞/ });
    const before = String(await heart.getAttribute('aria-label'));
    await heart.tap();
    await expect(page.getByText(words)).toHaveCount(1);
    // The like is undone on failure: the label is back to what it was before the tap.
    await expect(heart).toHaveAttribute('aria-label', before);
  }
  // Exactly one entry, from the empty answer. The refusal with a code must not appear here.
  expect(crashes).toEqual([expect.stringContaining('Parsing error')]);
});

// Writing needs no account, adding a picture does. Signing in leads away from the draft and back
// to it.
test('a guest who comes by a link signs in to add a picture, and finds what they have written', async ({
  page,
}) => {
  await page.goto(`/mall/post/publish?device=${ownDevice('guest-writes')}`);
  await page.getByPlaceholder('分享此刻的想法').fill('桥上有雾');
  await page.getByRole('button', { name: '添加图片' }).tap();
  await page.getByRole('button', { name: '短信登录' }).tap();
  await typePassword(page, '13800138005');
  await page.getByRole('button', { name: '登录', exact: true }).tap();
  // The album opens by itself after the sign-in, with no second tap on the button for adding a
  // picture.
  await page.getByRole('checkbox', { name: '选择' }).first().tap();
  await page.getByRole('button', { name: /^确认/ }).tap();
  await expect(page.getByRole('button', { name: '移除图片' })).toBeVisible();
  // The text written as a guest must still be there beside the new picture.
  await expect(page.getByPlaceholder('分享此刻的想法')).toHaveValue('桥上有雾');
});
