/** What others do reaches whom it concerns, and what the service says can do no harm. */
import { expect } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

// Two people on three phones: Anna's phone and the tablet share one account, and Ben has another.
test('an answer slides in, is counted, and leads to its comment; read on one phone is read on the other', async ({
  page: anna,
  anotherPhone,
}) => {
  await signIn(anna, ownDevice('told'), '13800138061', '/mall');
  await anna.getByRole('article').nth(2).tap();
  await expect(anna).toHaveURL(/post\/detail/);
  // The path alone goes on to Ben. The query can name a device, and his phone has its own.
  const place = new URL(anna.url()).pathname;
  // The time makes both texts new in each run, so a comment left by an earlier run can't be taken
  // for them.
  const [words, answer] = [`哪里拍的 ${Date.now()}`, `在湖边 ${Date.now()}`];
  await anna.getByText('说点什么').tap();
  await anna.getByRole('textbox').fill(words);
  await anna.getByRole('button', { name: '发送' }).tap();
  await expect(anna.getByText(words)).toBeVisible();

  const tablet = await anotherPhone();
  // The tablet is on its messages before Ben answers, so the count has to reach a page that is
  // already open.
  await signIn(tablet, ownDevice('tablet'), '13800138061', '/message');
  const ben = await anotherPhone();
  await signIn(ben, ownDevice('teller'), '13800138062', place);
  await ben.getByText(words).tap();
  await ben.getByRole('textbox').fill(answer);
  await ben.getByRole('button', { name: '发送' }).tap();

  // An empty count leaves `^\s*收到评论$`, which a button with a number before the words doesn't
  // match. So `comments('')` means that nothing is unread, and `comments('1')` that one answer is.
  const comments = (count: string) =>
    tablet.getByRole('button', { name: new RegExp(`^${count}\\s*收到评论$`) });
  await expect(comments('1')).toBeVisible();
  await anna.getByText(/回复了你的评论$/).tap();
  await expect(anna).toHaveURL(/comment-id=\d+/);
  await expect(anna.getByText(answer).last()).toBeVisible();
  // Nobody has touched the tablet yet: reading on Anna's phone is what clears its count.
  await expect(comments('')).toBeVisible();
  await comments('').tap();
  await expect(tablet.getByText(answer)).toBeVisible();
});

test('what the service says runs nothing and leads nowhere', async ({ page, service }) => {
  const device = ownDevice('announced');
  await signIn(page, device, '13800138063', '/message');
  // Either part would set the title to 1 if it ran, the image by failing to load and the link by
  // being tapped. That is why the title is compared below.
  const evil = '<img/src=x/onerror=document.title=1><a href="&#106;avascript:document.title=1">这里</a>';
  // The payload starts with a slash as a path of the app does, but a browser reads two slashes as
  // the start of another host.
  await page.request.post(`${service}/dev/devices/${device}/notifications`, {
    data: {
      title: '活动通知',
      summary: '点开看看',
      content: `<p>请看${evil}</p><a href="https://elsewhere.example/">那里</a>`,
      jumpType: 'APP_ROUTE',
      jumpPayload: '//elsewhere.example/',
    },
  });
  await page.getByRole('button', { name: /系统消息.*点开看看/ }).tap();
  await page
    .getByRole('button', { name: /活动通知/ })
    .first()
    .tap();
  await expect(page.getByText('相关内容暂无法直接跳转')).toBeVisible();
  const before = [page.url(), await page.title()];
  // One link carries a script and the other an outside address. Both texts must still be there to
  // tap, and neither tap may change address or title.
  for (const link of ['这里', '那里']) await page.getByText(link).tap();
  await expect(page.getByRole('button', { name: '查看相关内容' })).toHaveCount(0);
  expect([page.url(), await page.title()]).toEqual(before);
});

test('a notice that leads to a tab asks before it takes a half-written post away', async ({
  page,
  service,
}) => {
  const device = ownDevice('writer');
  await signIn(page, device, '13800138064', '/mall/post/write-thought');
  const text = page.getByRole('textbox');
  await text.fill('写到一半');
  /** A notice goes by itself after some seconds, which a busy machine may need for a tap. */
  const follow = (title: string) =>
    expect(async () => {
      // Sending belongs to the attempt that is repeated, so a notice that went before the tap is
      // followed by a fresh one.
      await page.request.post(`${service}/dev/devices/${device}/notifications`, {
        data: { title, summary: '去看看', content: '', jumpType: 'APP_ROUTE', jumpPayload: '/mall' },
      });
      await page.getByText(title).tap({ timeout: 10_000 });
    }).toPass();
  const question = page.getByRole('dialog').filter({ hasText: '放弃这次编辑' });

  await follow('广场上新');
  await question.getByRole('button', { name: '取消' }).tap();
  await expect(question).toHaveCount(0);
  await expect(text).toHaveValue('写到一半');

  // Another title than before, so that the tap can't land on what is left of the first notice.
  await follow('广场又上新');
  await question.getByRole('button', { name: '放弃', exact: true }).tap();
  await expect(page).toHaveURL(/\/mall\?device=/);
  await expect(text).toHaveCount(0);
});
