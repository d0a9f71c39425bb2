/**
 * Playwright's `test` for everything but the app's first seconds: its pages have agreed to the privacy notice already,
 * and skip the splash as soon as they may.
 */
import { type BrowserContext, test as base, expect, type Locator, type Page } from '@playwright/test';

interface Phones {
  readonly service: string;
  readonly anotherPhone: () => Promise<Page>;
}

export const test = base.extend<Phones>({
  context: async ({ context }, use) => {
    await hurryThroughStart(context);
    await use(context);
  },
  /** Where the local service answers: one port above the app's. */
  service: async ({ baseURL }, use) => {
    const { protocol, hostname, port } = new URL(baseURL ?? '');
    await use(`${protocol}//${hostname}:${Number(port) + 1}`);
  },
  /**
   * A page in a window of its own. Of two pages in one window the hinder one gets three frames a second: its pictures
   * stand still, and a tap takes seconds.
   */
  anotherPhone: async ({ browser }, use) => {
    const windows: BrowserContext[] = [];
    await use(async () => {
      const window = await browser.newContext();
      windows.push(window);
      await hurryThroughStart(window);
      return window.newPage();
    });
    await Promise.all(windows.map((window) => window.close()));
  },
});

export async function hurryThroughStart(context: BrowserContext): Promise<void> {
  await context.addInitScript(() => {
    // A page without an address has no storage either.
    if (origin === 'null') return;
    const device = new URLSearchParams(location.search).get('device') ?? 'a';
    const remember = (key: string, value: unknown) =>
      localStorage.setItem(`morvane.${device}.preferences.${key}`, JSON.stringify(value));
    remember('privacy_consent_accepted', true);
    // The daily word about youth mode has been said.
    remember('youth_mode_prompt_last_shown_date', new Date().toLocaleDateString('sv'));
    new MutationObserver((_, watching) => {
      const skip = [...document.querySelectorAll('button')].find((button) =>
        /^(跳过|Skip)/.test(button.textContent),
      );
      if (!skip) return;
      watching.disconnect();
      skip.click();
    }).observe(document, { childList: true, subtree: true });
  });
}

/** A device that no other test uses, nor this one when it is run again. */
export const ownDevice = (name: string) => `${name}-${test.info().repeatEachIndex}`;

/**
 * Signs in on a device with one of the service's accounts, and goes on to a location. That is one start of the app:
 * name the place where the test begins, in place of opening it afterwards. Whoever goes into a live room needs an account
 * that no other test takes there: who is muted or kicked on one phone is so on all of theirs.
 */
export async function signIn(page: Page, device: string, mobile: string, location: string): Promise<void> {
  await page.goto(`/login/sms?device=${device}&redirect-to=${encodeURIComponent(location)}`);
  await typePassword(page, mobile);
  await page.getByRole('button', { name: '登录', exact: true }).tap();
  await expect(page).toHaveURL(new RegExp(location));
  // On a slow machine the login page, with its fields, is still there when the address has changed.
  await expect(page.locator('[data-location^="/login"]')).toHaveCount(0);
}

/** Signs somebody in as well, and answers who they are and how to ask the service on their behalf. */
export async function signInToAsk(
  page: Page,
  service: string,
  device: string,
  mobile: string,
  location: string,
) {
  const reading = page.waitForResponse(/\/p\/user\/userInfo/);
  await signIn(page, device, mobile, location);
  const user = await reading;
  const { authorization = '' } = await user.request().allHeaders();
  const headers: Record<string, string> = { authorization };
  const ask = async (method: 'get' | 'post', path: string, data: object = {}) => {
    const answer = await page.request[method](service + path, {
      headers,
      ...(method === 'post' && { data }),
    });
    const text = await answer.text();
    expect(answer.ok() && !text.includes('"success":false'), text).toBe(true);
    return text ? JSON.parse(text)?.data : null;
  };
  return { userId: (await user.json()).data.userId as string, headers, ask };
}

/** Fills in the login page for one of the service's accounts. */
export async function typePassword(page: Page, mobile: string): Promise<void> {
  await page.getByRole('tab', { name: '密码登录' }).tap();
  await page.getByPlaceholder('请输入手机号').fill(mobile);
  await page.getByPlaceholder('请输入密码').fill(mobile.slice(-6));
  await page.getByRole('checkbox').tap();
}

/** Ends when the viewer whose phone goes into a live room can be heard there, and hears it. Ask before they go. */
export const greeted = (page: Page) => page.waitForResponse(/sendLevelEntryNotice/);

/** Another application opens a link in this one while it runs: the way to another page without a new start. */
export async function followLink(page: Page, service: string, device: string, link: string): Promise<void> {
  const event = { channel: 'morvane/navigation_deep_link', method: 'onLink', arguments: link };
  const reply = await page.request.post(`${service}/dev/devices/${device}/events`, { data: event });
  expect(reply.ok()).toBe(true);
}

/** These requests wait from now on, until the answered function is called. */
export async function holdBack(page: Page, requests: RegExp): Promise<() => void> {
  let letThrough = () => {};
  const held = new Promise<void>((resolve) => {
    letThrough = resolve;
  });
  await page.route(requests, async (route) => {
    await held;
    await route.continue();
  });
  return letThrough;
}

/** Drags the piece into its gap, which the service tells whoever tests. */
export async function solveCaptcha(page: Page, service: string, device: string): Promise<void> {
  const dialog = page.getByRole('dialog').filter({ has: page.locator('img') });
  const knob = dialog.getByRole('slider');
  await dialog.locator('img').first().waitFor();
  const gap = await (await page.request.get(`${service}/dev/devices/${device}/captcha-gap`)).json();
  const { x = 0, y = 0, width = 0 } = (await knob.boundingBox()) ?? {};
  const track = await knob.evaluate((element) => element.parentElement?.clientWidth ?? 0);
  await page.mouse.move(x + width / 2, y + width / 2);
  await page.mouse.down();
  // The drag begins after these.
  await page.mouse.move(x + width / 2 + 10, y + width / 2);
  await page.mouse.move(x + width / 2 + 10 + (gap * track) / 310, y + width / 2, { steps: 5 });
  await page.mouse.up();
  await expect(knob).toBeHidden();
}

/** The code in the newest message to this number, once there is one. */
export async function codeSentTo(page: Page, service: string, mobile: string): Promise<string> {
  const find = async () => {
    const outbox: { mobile: string; text: string }[] = await (
      await page.request.get(`${service}/dev/sms`)
    ).json();
    return /\d{6}/.exec(outbox.find((sms) => sms.mobile === mobile)?.text ?? '')?.[0];
  };
  await expect.poll(find).toBeDefined();
  return (await find()) as string;
}

/** For what comes under the finger that has just tapped: right after that tap, one more is half of a double tap and counts for nothing. */
export async function tapUntilShown(target: Locator, shown: Locator): Promise<void> {
  await expect(async () => {
    if (!(await shown.isVisible())) await target.tap({ timeout: 2000 });
    await expect(shown).toBeVisible({ timeout: 3000 });
  }).toPass();
}
