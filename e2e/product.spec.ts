/*
 * Takes one product through the shop on a phone, then shows the same product in states in which it
 * can't be bought as usual. Both tests get their product from the search answer. The first is a
 * chain: each step leaves the page, the favourite or the footprint as a later one needs it, and
 * requests are held back to look at the moment before their answer. The second rewrites the
 * product's answer on its way and opens the page anew after each edit, since an answer already
 * shown doesn't change.
 */
import { expect, type Page } from '@playwright/test';
import { drag } from './fingers.ts';
import { ownDevice, signIn, test } from './phone.ts';

/** A thing that is sold, has been filmed and reviewed. */
async function findProduct(page: Page, service: string): Promise<string> {
  // Searches the raw text for a prodId directly followed by a pic with "film" in its path, so the
  // shape of the answer around it doesn't matter.
  const found = await (await page.request.get(`${service}/search/page?current=1&size=252`)).text();
  const cards = found.match(/"prodId":\d+,"pic":"[^"]*film[^"]*"/g) ?? [];
  // The first run of digits in the match is the id: "prodId":42,"pic":"..." gives 42.
  return /\d+/.exec(cards[0] ?? '')?.[0] ?? '';
}

/** Changes what the service says of products from now on. */
async function change(page: Page, edit: (answer: string) => string): Promise<void> {
  // The former edit is taken off first, so edits replace each other. Each one starts from the
  // service's own answer, not from one already edited.
  await page.unroute(/prod\/prodInfo/);
  await page.route(/prod\/prodInfo/, async (route) => {
    const response = await route.fetch();
    // Status and headers stay those of the real response; only the body is exchanged.
    await route.fulfill({ response, body: edit(await response.text()) });
  });
}

/** Keeps calls from the service until the function that comes back is called. */
async function hold(page: Page, calls: RegExp): Promise<() => void> {
  // A promise runs its function at once, so this placeholder has already been replaced when goOn
  // is returned.
  let goOn = () => {};
  const word = new Promise<void>((done) => {
    goOn = done;
  });
  // The route stays after the release, but the promise is then settled and later calls pass
  // without waiting.
  await page.route(calls, async (route) => {
    await word;
    await route.continue();
  });
  return goOn;
}

test('a product is read from its film to its last picture, its coupon taken, itself kept and found again', async ({
  page,
  service,
}) => {
  const device = ownDevice('product');
  const id = await findProduct(page, service);
  await signIn(page, device, '13800138024', `/mall_shop/product/${id}`);
  const hand = await page.context().newCDPSession(page);
  const tab = (name: string) => page.getByRole('tab', { name });

  await test.step('the film plays while it can be seen', async () => {
    const film = page.locator('video');
    const isPaused = () => film.evaluate((video: HTMLVideoElement) => video.paused);
    await expect.poll(isPaused).toBe(false);
    // The finger moves 240 px to the left, which brings the second picture and takes the film out
    // of sight.
    await drag(hand, [300, 200], [60, 200]);
    await expect.poll(isPaused).toBe(true);
    await expect(page.getByText('2/')).toBeVisible();
  });

  await test.step('a tap on a tab ends at its section, and a picture there opens', async () => {
    await drag(hand, [200, 700], [200, 150]);
    await drag(hand, [200, 700], [200, 400]);
    await tab('详情').tap();
    const top = async (name: string) => (await page.getByText(name, { exact: true }).boundingBox())?.y ?? 0;
    // The page takes time to scroll, so the heading's place is polled until it is within 120 px of
    // the top.
    await expect.poll(() => top('商品详情')).toBeLessThan(120);
    await expect(tab('详情')).toHaveAttribute('aria-selected', 'true');
    await page.getByRole('button', { name: '查看图片' }).first().tap();
    await expect(page.getByText('1/5')).toBeVisible();
    await page.goBack();
    // Back to the top section, where the next step finds the coupons.
    await tab('商品').tap();
  });

  await test.step('a coupon is taken once', async () => {
    await page.getByText('领券').tap();
    await page.getByRole('button', { name: '立即领取' }).tap();
    await expect(page.getByText('领取成功')).toBeVisible();
    await page.getByText('领券').tap();
    // The heading is awaited first; otherwise the count of 0 below could be true merely because
    // the sheet isn't open yet.
    await expect(page.getByRole('heading', { name: '优惠券' })).toBeVisible();
    await expect(page.getByRole('button', { name: '立即领取' })).toHaveCount(0);
    await page.goBack();
  });

  await test.step('nothing is ordered while it goes into the cart', async () => {
    await page.getByText('已选').tap();
    const pay = page.getByRole('button', { name: /^立即支付 ¥/ });
    // Enabled at first, so that being disabled later can be put down to the held call.
    await expect(pay).toBeEnabled();
    // The hold has to be in place before the tap, or the call might be answered before the button
    // is looked at.
    const goOn = await hold(page, /changeItem/);
    await page.getByRole('button', { name: '加入购物车' }).last().tap();
    await expect(pay).toBeDisabled();
    // Nor can the sheet be left without a word of what has come of it.
    await page.goBack();
    await expect(pay).toBeDisabled();
    goOn();
    await expect(page.getByText('成功加入购物车')).toBeVisible();
  });

  await test.step('two taps on the star make one favourite', async () => {
    const star = page.getByRole('button', { name: '收藏' }).last();
    // The account may have kept the product in an earlier run, so the test starts from either
    // state. Two taps must act as one: false becomes true, and true becomes false, after which one
    // more tap makes it true. Both ways end with a favourite, which the next step needs.
    const wasKept = (await star.getAttribute('aria-pressed')) === 'true';
    await star.dblclick();
    await expect(star).toHaveAttribute('aria-pressed', String(!wasKept));
    if (wasKept) await star.tap();
    await expect(star).toHaveAttribute('aria-pressed', 'true');
  });

  // Read while the product is still open; the favourites and the footprints are searched for this
  // name.
  const name = await page.getByRole('heading', { level: 1 }).textContent();
  await test.step('it is among the favourites, until it is thrown out', async () => {
    await page.goto(`/mall_shop/product-collection?device=${device}`);
    const card = page.getByText(name ?? '').first();
    await expect(card).toBeVisible();
    await page.getByText('管理').tap();
    await card.tap();
    const goOn = await hold(page, /addOrCancel/);
    // The number in the name is the count of chosen products, so this button is found only while
    // exactly one is chosen.
    const remove = page.getByRole('button', { name: '删除(1)' });
    await remove.tap();
    // Whoever chose another now would lose it.
    const other = await page.getByRole('checkbox', { checked: false }).first().boundingBox();
    // Taps a bare point on the row, to the right of its checkbox. A locator's tap would first wait
    // until the element can take it, and here it may well be blocked. The button must still say 1
    // afterwards.
    await page.touchscreen.tap((other?.x ?? 0) + 100, (other?.y ?? 0) + 20);
    await expect(remove).toBeVisible();
    goOn();
    await expect(page.getByText('管理')).toBeVisible();
    await expect(page.getByRole('checkbox')).toHaveCount(0);
  });

  await test.step('and among the footprints, from where it opens again', async () => {
    // Nothing is prepared for this: the footprint comes from having opened the product earlier in
    // the test.
    await page.goto(`/mall_shop/footprints?device=${device}`);
    await expect(page.getByText('今天', { exact: true })).toBeVisible();
    await page
      .getByText(name ?? '')
      .first()
      .tap();
    await expect(page.getByRole('heading', { level: 1, name: name ?? '' })).toBeVisible();
  });
});

test('a product that can’t be had as it should says what is so', async ({ page, service }) => {
  const id = await findProduct(page, service);
  const device = ownDevice('odd-product');
  const open = () => page.goto(`/mall_shop/product/${id}?device=${device}`);

  await test.step('with a document that would take over the page', async () => {
    // Each script in here would leave its own number in `taken`, so a failure tells which one ran:
    // 1 the image, 2 the script, 3 the frame, 4 the link. The style would hide the page, and the
    // taps below would then find nothing to hit.
    const html = `<p>好看</p><img src=x onerror="window.taken = 1"><script>window.taken = 2</script>
      <iframe src="javascript:parent.taken = 3"></iframe><style>body { display: none }</style>
      <a href="javascript:window.taken = 4">点我</a><a href="mv://product/${id}?from=link">再看一个</a>`;
    // The pattern steps over escaped quotes to the true end of the content. The replacement is a
    // function, so a dollar sign in it would have no special meaning.
    await change(page, (answer) =>
      answer.replace(/"content":"(?:[^"\\]|\\.)*"/, () => `"content":${JSON.stringify(html)}`),
    );
    await open();
    await page.getByText('点我').tap();
    await page.getByText('再看一个').tap();
    await expect(page).toHaveURL(/from=link/);
    // Looked at only after both links were tapped, since the fourth number could come from nothing
    // but a tap.
    expect(await page.evaluate(() => (globalThis as { taken?: number }).taken)).toBeUndefined();
    expect(await page.locator('iframe').count()).toBe(0);
  });

  await test.step('sold out, off sale, without variants and pictures, or gone', async () => {
    // Replaces every stock in the answer, since one variant left with goods would keep the product
    // on sale.
    const soldOut = (answer: string) => answer.replace(/"stocks":\d+/g, '"stocks":0');
    await change(page, soldOut);
    await open();
    await expect(page.getByText('库存不足')).toBeVisible();
    await change(page, (answer) => answer.replace('"status":1', '"status":0'));
    await open();
    await expect(page.getByText('商品已下架')).toBeVisible();
    await page.getByRole('button', { name: '立即购买' }).tap();
    // The notice is there once from the start; trying to buy must bring it a second time.
    await expect(page.getByText('商品已下架')).toHaveCount(2);
    // Empties the variants, pictures, film and description but leaves their keys in place. In the
    // second pattern $1 puts back the key that was found, so "pic":"a.webp" becomes "pic":"".
    await change(page, (answer) =>
      answer
        .replace(/"skuList":\[.*?\}\]/, '"skuList":[]')
        .replace(/"(pic|imgs|video)":"[^"]*"/g, '"$1":""')
        .replace(/"content":"(?:[^"\\]|\\.)*"/, '"content":""'),
    );
    await open();
    await expect(page.getByText('暂无主图')).toBeVisible();
    await expect(page.getByText('已选')).toHaveCount(0);
    // From here on the service's own answers count again, this time for an id expected to have no
    // product on sale.
    await page.unroute(/prod\/prodInfo/);
    await page.goto(`/mall_shop/product/1?device=${device}`);
    await expect(page.getByText('商品已下架')).toBeVisible();
  });
});
