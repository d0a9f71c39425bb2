/** Signing in on real pages against the real service, with everything that can come in between. */
import {
  type APIRequestContext,
  type BrowserContext,
  expect,
  test as firstStart,
  type Page,
} from '@playwright/test';
import { codeSentTo, signIn, solveCaptcha, test, typePassword } from './phone.ts';

/** An account of the service's world, by the last digit of its number. */
const mobileOf = (account: number) => `1380013800${account}`;
const ACCOUNT = '/workshop/account';

/** A device of the test's own. `ACCOUNT` is the page that says who is signed in there. */
function takeDevice(page: Page, request: APIRequestContext, service: string, device: string) {
  // Locators are looked up anew at each use, so these can be made before the page is open and
  // outlive reloads.
  const who = page.getByTestId('who');
  const row = (name: string) => page.getByText(name, { exact: true });
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const onService = `${service}/dev/devices/${device}`;

  return {
    page,
    who,
    row,
    button,
    open: () => page.goto(`${ACCOUNT}?device=${device}`),
    signIn: (account: number) => signIn(page, device, mobileOf(account), ACCOUNT),
    async nameOf(account: number): Promise<string> {
      const known: { mobile: string; name: string }[] = await (
        await request.get(`${service}/dev/accounts`)
      ).json();
      return known.find(({ mobile }) => mobile === mobileOf(account))?.name as string;
    },
    async network(state: string) {
      const answer = await request.put(`${onService}/network-state`, { data: JSON.stringify(state) });
      expect(answer.ok()).toBe(true);
    },
    async runOut(what: 'access' | 'refresh') {
      // Checked here, because a session that hadn't run out would let the steps that follow pass
      // or fail for the wrong reason.
      expect((await request.post(`${onService}/sessions/expire`, { data: { what } })).ok()).toBe(true);
    },
    /** Has a message sent to the number that has been typed, and types its code. */
    async answerCode(mobile: string): Promise<string> {
      // The captcha stands between the button and the message, so the code can only be fetched
      // after it. It is returned so that the caller can add it to the secrets.
      await button('获取验证码').tap();
      await solveCaptcha(page, service, device);
      const code = await codeSentTo(page, service, mobile);
      await page.getByPlaceholder('请输入验证码').fill(code);
      return code;
    },
  };
}

type Device = ReturnType<typeof takeDevice>;

/** Collects every token that the service gives out to a page, and all that the page's console and address say. */
function eavesdrop(...contexts: BrowserContext[]) {
  const secrets = new Set<string>();
  const overheard: string[] = [];
  // Only what happens from now on is heard, so this has to be called before the pages open.
  for (const context of contexts) {
    context.on('console', (message) => overheard.push(message.text()));
    context.on('request', (sent) => overheard.push(sent.url()));
    context.on('response', async (answer) => {
      if (answer.request().resourceType() !== 'fetch') return;
      // The body can't be read any more if the page has gone on meanwhile; such an answer counts
      // as empty.
      const text = await answer.text().catch(() => '');
      for (const [, token] of text.matchAll(/"(?:access|refresh)Token":"([^"]+)"/g))
        secrets.add(token as string);
    });
  }
  return {
    secrets,
    /** Those that can be read from outside. */
    async leaked({ page }: Device): Promise<string[]> {
      const readable = [...overheard, await page.evaluate(readEverything)].join('\n');
      // A secret may be a short run of digits, and those turn up by chance inside longer numbers.
      // The lookarounds count `123456` only where no digit touches it, so `91234567` is no leak.
      return [...secrets].filter((secret) => new RegExp(`(?<!\\d)${secret}(?!\\d)`).test(readable));
    },
  };
}

/** What any script on the page could read. */
async function readEverything(): Promise<string> {
  // Playwright sends this function to the page as text, so it can use what the browser offers but
  // nothing else from this module.
  const found: unknown[] = [
    location.href,
    history.state,
    document.cookie,
    { ...localStorage },
    { ...sessionStorage },
  ];
  for (const { name } of await indexedDB.databases()) {
    const database = await new Promise<IDBDatabase>((resolve) => {
      const opening = indexedDB.open(name as string);
      opening.onsuccess = () => resolve(opening.result);
    });
    for (const store of database.objectStoreNames) {
      found.push(
        await new Promise((resolve) => {
          const reading = database.transaction(store).objectStore(store).getAll();
          reading.onsuccess = () => resolve(reading.result);
        }),
      );
    }
    // A connection left open would hold up a later upgrade or deletion of the database by the app.
    database.close();
  }
  // JSON turns an `ArrayBuffer` into `{}` and a typed array into a list of numbers, and a token
  // kept as bytes would go unseen. Decoded as text, it can be found.
  const text = (_: string, value: unknown) =>
    value instanceof ArrayBuffer || ArrayBuffer.isView(value) ? new TextDecoder().decode(value) : value;
  return JSON.stringify(found, text);
}

// This one uses Playwright's plain `test` instead of the one from `phone.ts`. It goes through a
// refusal first, after which the notice has to be there again, and then through a yes that must
// outlast a reload.
firstStart('nothing begins without the user’s yes', async ({ page }) => {
  await page.goto('/?device=first-start');
  const notice = page.getByRole('dialog', { name: '隐私声明' });
  await notice.getByText('《隐私政策》').first().tap();
  await expect(page.getByRole('heading', { name: '墨凡隐私政策' })).toBeVisible();
  await page.getByRole('button', { name: '返回' }).tap();
  await notice.getByText('不同意', { exact: true }).tap();
  await page.getByText('应用已关闭，轻触重新打开').tap();

  await notice.getByRole('button', { name: '同意并进入应用' }).tap();
  await expect(notice).toBeHidden();
  await expect(page.getByText(/^跳过/)).toBeVisible();
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
  await page.reload();
  await expect(page.getByText(/^跳过/)).toBeVisible();
  await expect(notice).toBeHidden();
});

test('two phones, every way in, and the way out', async ({ page, anotherPhone, request, service }) => {
  const otherPage = await anotherPhone();
  const { secrets, leaked } = eavesdrop(page.context(), otherPage.context());
  const one = takeDevice(page, request, service, 'way-one');
  // Nobody has ever signed in there, nor with such a number.
  const unused = String(Date.now()).slice(-8);
  // The last eight digits of the millisecond clock make an eleven-digit number with 199 in front.
  // They repeat after 100,000,000 ms, about 28 hours.
  const other = takeDevice(otherPage, request, service, `way-${unused}`);
  await Promise.all([one.open(), other.open()]);
  await expect(one.who).toHaveText('游客');

  await test.step('with one tap, though they leave the page and come back before the answer', async () => {
    const tapOnce = one.button('本机号码一键登录');
    // The handler holds the login request while the user leaves the page and returns, and only
    // then lets it continue. The answer therefore meets a second login page, which has to close as
    // well. With `times: 1` later requests pass untouched.
    await one.page.route(
      '**/oneClickLogin*',
      async (route) => {
        await one.page.goBack();
        await expect(tapOnce).toHaveCount(0);
        await one.row('登录').tap();
        await expect(tapOnce).toBeVisible();
        await route.continue();
      },
      { times: 1 },
    );
    await one.row('登录').tap();
    await tapOnce.tap();
    await one.row('同意并登录').tap();
    await expect(one.who).toHaveText(await one.nameOf(0));
    await expect(tapOnce).toHaveCount(0);
    await expect(other.who).toHaveText('游客');
  });
  await test.step('with a message', async () => {
    await one.row('登录').tap();
    await one.button('短信登录').tap();
    await one.page.getByPlaceholder('请输入手机号').fill(mobileOf(1));
    secrets.add(await one.answerCode(mobileOf(1)));
    await one.page.getByRole('checkbox').tap();
    await one.button('登录').tap();
    await expect(one.who).toHaveText(await one.nameOf(1));
  });
  await test.step('with WeChat, which asks for a number the first time', async () => {
    const throughWechat = async () => {
      await other.row('登录').tap();
      await other.page.getByRole('checkbox').tap();
      await other.button('微信登录').tap();
      await other.row('允许').tap();
    };
    await throughWechat();
    await expect(other.page.getByRole('heading', { name: '绑定手机号' })).toBeVisible();
    await other.page.getByPlaceholder('请输入手机号').fill(`199${unused}`);
    secrets.add(await other.answerCode(`199${unused}`));
    await other.page.getByRole('checkbox').tap();
    await other.button('验证并绑定').tap();
    await expect(other.who).not.toHaveText('游客');
    // The service names the new account, so the name is read from the page. The second time no
    // number is asked for, and the same name shows that WeChat led to the same account.
    const newcomer = await other.who.innerText();

    await other.row('退出登录').tap();
    await expect(other.who).toHaveText('游客');
    await throughWechat();
    await expect(other.who).toHaveText(newcomer);
  });
  await test.step('with a password', async () => {
    // For account 3 this is `138003`. The whole number `13800138003` may be stored without
    // counting as a leak, since a digit stands right before those six.
    secrets.add(mobileOf(3).slice(-6));
    await other.signIn(3);
    await expect(other.who).toHaveText(await other.nameOf(3));
  });
  await test.step('back to an earlier account, also after a reload', async () => {
    await one.page.reload();
    await expect(one.who).toHaveText(await one.nameOf(1));
    await one.row(`切换到 ${await one.nameOf(0)}`).tap();
    await expect(one.who).toHaveText(await one.nameOf(0));
    await expect(other.who).toHaveText(await other.nameOf(3));
  });
  await test.step('a session that can’t go on leads to the login page', async () => {
    // Waiting starts before the session ends, because the notice may come and go quickly. The tap
    // below may fail, but the notice has to appear.
    const told = one.page.getByText('登录已过期').waitFor();
    await one.runOut('refresh');
    // What the app asks by itself may find out first, and the page is gone.
    const tap = one.row('同时发送 50 个请求').tap({ timeout: 5000 });
    await Promise.all([told, tap.catch(() => {})]);
    await expect(one.button('本机号码一键登录')).toBeVisible();
  });
  // Without this an eavesdropper that caught nothing would pass the next check, as no secrets
  // means no leaks.
  expect(secrets.size).toBeGreaterThan(10);
  expect([...(await leaked(one)), ...(await leaked(other))]).toEqual([]);
});

test('a sign-in that breaks off leaves nothing behind, and the next one works', async ({
  page,
  context,
  request,
  service,
}) => {
  const phone = takeDevice(page, request, service, 'broken-off');
  const begin = async () => {
    await phone.page.goto(`/login/sms?device=broken-off&redirect-to=${ACCOUNT}`);
    await typePassword(phone.page, mobileOf(5));
  };
  // A handler that does nothing leaves the request without an answer, so the sign-in stops
  // halfway, after the tap and before the user is known. Opening the account page then has to show
  // a guest.
  await context.route('**/p/user/userInfo*', () => {}, { times: 1 });
  await begin();
  const asked = phone.page.waitForRequest('**/p/user/userInfo*');
  await phone.button('登录').tap();
  await asked;
  await phone.open();
  await expect(phone.who).toHaveText('游客');

  await begin();
  // The form stays open through the failure: after the message is confirmed and the network is
  // back, the same button works without typing anything again.
  await phone.network('deviceOffline');
  await phone.button('登录').tap();
  await phone.button('确定').tap();
  await phone.network('connected');
  await phone.button('登录').tap();
  await expect(phone.who).toHaveText(await phone.nameOf(5));
});

test('two tabs of one phone are always the same user, and renew a token once for fifty requests', async ({
  page,
  context,
  request,
  service,
}) => {
  const first = takeDevice(page, request, service, 'tabs');
  const second = takeDevice(await context.newPage(), request, service, 'tabs');
  const done = '50 个请求都成功了，来自 1 个账号';
  // The second tab opens as a guest before anybody signs in, and is never reloaded, so the name
  // can only reach it from the first tab. As the newer page it is in front, hence `bringToFront`.
  await second.open();
  await page.bringToFront();
  await first.signIn(3);
  await expect(second.who).toHaveText(await first.nameOf(3));

  await first.runOut('access');
  let renewals = 0;
  // Listens on the context and so hears both tabs. Fifty requests meet the expired token together,
  // and one renewal has to serve them all.
  context.on('request', (sent) => {
    if (sent.url().endsWith('/device-sessions/refresh')) renewals++;
  });
  await first.row('同时发送 50 个请求').tap();
  await expect(first.page.getByText(done)).toBeVisible();
  expect(renewals).toBe(1);

  await first.runOut('access');
  const tabs = [first, second];
  // Now both tabs run into the expired token at once, a hundred requests in all. What counts here
  // is that each succeeds for one account; the renewals aren't compared again.
  await Promise.all(tabs.map(({ row }) => row('同时发送 50 个请求').tap()));
  for (const { page } of tabs) await expect(page.getByText(done)).toBeVisible();

  await second.page.bringToFront();
  await second.row('退出登录').tap();
  await expect(first.who).toHaveText('游客');
});
