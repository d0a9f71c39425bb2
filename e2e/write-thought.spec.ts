/**
 * A text that becomes picture cards, written in Chinese over as many cards as there may be, while the service's news
 * break off, fall silent and the answers that count are lost: nothing typed is lost, and one post comes of it.
 */
import { type APIRequestContext, type CDPSession, expect, type Locator, type Page } from '@playwright/test';
import { drag } from './fingers.ts';
import { ownDevice, signIn, test } from './phone.ts';

/** Twelve on the first card; each further one begins with the line break that didn't fit before. */
const LINES_OF_17_CARDS = 12 + 16 * 11;
const LONG_PHRASE = 'jintiandetianqizhenhaowomenyiqiquhaibian';
let hand: CDPSession;

async function open(page: Page, name: string): Promise<string> {
  const device = ownDevice(name);
  hand = await page.context().newCDPSession(page);
  await signIn(page, device, '13800138001', '/mall');
  await page.getByRole('button', { name: '发动态' }).tap();
  await page.getByText('写文字').tap();
  await page.getByPlaceholder('写下你的观点').tap();
  return device;
}

/** As an input method writes it: letters first, then the characters for them. */
async function compose(letters: string, characters: string): Promise<void> {
  await hand.send('Input.imeSetComposition', {
    text: letters,
    selectionStart: letters.length,
    selectionEnd: letters.length,
  });
  await hand.send('Input.insertText', { text: characters });
}

const next = (page: Page) => page.getByRole('button', { name: '下一步' }).last();
const shown = (page: Page) => page.getByPlaceholder('写下你的观点');
const fontOf = (text: Locator) => text.evaluate((element) => getComputedStyle(element).font);
const bare = (text: string) => text.replaceAll('\n', '');

test('a text flows over eighteen cards while an input method composes', async ({ page }) => {
  await open(page, 'thought');
  const lines = Array.from({ length: LINES_OF_17_CARDS }, (_, at) => String.fromCodePoint(0x4e00 + at));
  await hand.send('Input.insertText', { text: lines.join('\n') });
  await expect(page.getByText('17/17')).toBeVisible();
  // One after another, without waiting for the page that turns in between. The first one's letters don't fit on the card.
  await Promise.all([compose(LONG_PHRASE, '\n好'), compose('ma', '吗'), compose('hao', '好')]);
  await expect(page.getByText('18/18')).toBeVisible();
  await expect(shown(page)).toBeFocused();
  await expect(shown(page)).toHaveValue(/好吗好$/);

  // In the middle of a full card, with full ones behind.
  await drag(hand, [60, 300], [330, 300]);
  await expect(page.getByText('17/18')).toBeVisible();
  // A card holds what it seems to hold.
  expect(await fontOf(shown(page))).toBe(await fontOf(page.getByText('好吗好').first()));
  const card = await shown(page).inputValue();
  await shown(page).evaluate((field: HTMLTextAreaElement) => field.setSelectionRange(2, 2));
  await compose('zhong', '中');
  await expect(shown(page)).toHaveValue(`${card.slice(0, 2)}中${card.slice(2)}`);

  const sent = page.waitForRequest((request) => /generations$/.test(request.url()));
  await next(page).tap();
  const { text } = (await sent).postDataJSON();
  const written = `${lines.join('')}好吗好`;
  const at = written.indexOf(bare(card.slice(0, 2))) + bare(card.slice(0, 2)).length;
  expect(bare(text)).toBe(`${written.slice(0, at)}中${written.slice(at)}`);
});

test('a stream that dies and falls silent, a confirmation and a post without an answer, end in one post', async ({
  page,
  request,
  service,
}) => {
  const hears = (events: string) => setWay(request, service, 'events', events);
  await setWay(request, service, 'slowness', 5);
  await hears('dying');
  const device = await open(page, 'lossy-thought');
  const title = `海边 ${Date.now()}`;
  await compose('hai', '今天的海很安静');
  await request.post(`${service}/dev/devices/${device}/faults`, {
    data: { path: '*/generations', kind: 'slow', times: 1, oneIn: 1, ms: 1000 },
  });
  const begun = page.waitForResponse(/generations$/);
  await next(page).tap();
  // Whoever asks to leave meanwhile isn't called away from the question.
  await page.getByRole('button', { name: '返回' }).last().tap();
  await begun;
  await expect(page.getByText('放弃这次编辑')).toBeVisible();
  await page.getByText('取消', { exact: true }).tap();
  await next(page).tap();
  await expect(page.getByText('网络较弱，正在恢复生成进度')).toBeVisible();
  await hears('silent');
  await page.getByText('星夜').tap();

  const loseAnswer = (path: string) =>
    request.post(`${service}/dev/devices/${device}/faults`, {
      data: { path, kind: 'lost', times: 1, oneIn: 1, ms: 0 },
    });
  await loseAnswer('/p/community/text-image/*/confirm');
  const keys: string[] = [];
  page.on('request', (call) => {
    if (call.url().endsWith('/confirm')) keys.push(call.postDataJSON().idempotencyKey);
  });
  await next(page).tap();
  await expect.poll(() => keys.length).toBe(1);
  await expect(next(page)).toBeEnabled();
  await next(page).tap();
  await page.getByPlaceholder('添加标题').fill(title);
  expect(new Set(keys).size).toBe(1);
  await loseAnswer('/p/community/post/publish');
  await page.getByRole('button', { name: '发布' }).tap();
  await expect(page.getByText('发布成功')).toBeVisible();
  await expect(page.getByRole('article').filter({ hasText: title })).toHaveCount(1);
  await setWay(request, service, 'slowness', 1);
  await hears('steady');
});

async function setWay(
  request: APIRequestContext,
  service: string,
  way: string,
  value: unknown,
): Promise<void> {
  const answer = await request.put(`${service}/dev/text-images/${way}`, { data: JSON.stringify(value) });
  expect(answer.ok()).toBe(true);
}
