/**
 * Chinese, as an input method writes it: letters first, then the characters that the user picks for them. No letter
 * may be lost or doubled on the way, whatever limit or filter the field has and whatever else writes into it.
 */
import { type CDPSession, expect, type Locator, type Page } from '@playwright/test';
import { test } from './phone.ts';

let method: CDPSession;

/** Writes each text in the place of the one before, and leaves the last unfinished. */
async function compose(...texts: string[]) {
  for (const text of texts)
    await method.send('Input.imeSetComposition', {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    });
}

/** The user picks this for what was composed. */
const pick = (text: string) => method.send('Input.insertText', { text });

const sample = (page: Page, name: string): Locator =>
  page.locator('figure').filter({ has: page.locator('figcaption', { hasText: new RegExp(`^${name}$`) }) });

test('what is composed arrives whole, once, and where it belongs', async ({ page }) => {
  method = await page.context().newCDPSession(page);
  await page.goto('/workshop/catalogue?control=MvInput');

  await test.step('a limit waits for the characters, and then cuts only what is new', async () => {
    const limited = sample(page, 'at most 5');
    const field = limited.locator('input');
    await field.click();
    await compose('n', 'ni', 'nihao');
    await pick('你好');
    await compose('s', 'shi', 'shij', 'shijie');
    await expect(field).toHaveValue('你好shijie');
    await expect(limited).toContainText('5/5');
    await pick('世界');
    await expect(field).toHaveValue('你好世界');
    await expect(limited).toContainText('4/5');

    // An emoji that doesn't fit whole isn't cut in two.
    await pick('😀');
    await expect(field).toHaveValue('你好世界');
    await field.press('ArrowLeft');
    await compose('zhong', 'zhongguo');
    await pick('中国');
    await expect(field).toHaveValue('你好世中界');
    await field.pressSequentially('x');
    await field.press('Backspace');
    await expect(field).toHaveValue('你好世界');
  });

  await test.step('a filter waits too, and leaves no letter behind', async () => {
    const field = sample(page, 'digits only').locator('input');
    await field.click();
    await field.pressSequentially('13a8');
    await compose('l', 'ling');
    await expect(field).toHaveValue('138ling');
    await pick('零0');
    await compose('yi');
    await compose('');
    await expect(field).toHaveValue('1380');
  });

  await test.step('what code writes into a composition comes after it, once', async () => {
    const chat = sample(page, 'a chat bar with emojis');
    const field = chat.locator('textarea');
    await field.click();
    await pick('早上好');
    await compose('y', 'ya');
    await chat.getByRole('button', { name: '表情' }).click();
    await expect(field).toBeFocused();
    await expect(field).toHaveAttribute('inputmode', 'none');
    await compose('b', 'ba');
    await chat.getByRole('button', { name: '👍' }).click();
    await expect(field).toHaveValue('早上好yaba👍');
    // Between the emojis.
    await chat.locator('figcaption').click();
    await expect(field).toBeFocused();
    await compose('wan');
    await pick('晚安');
    await expect(field).toHaveValue('早上好yaba👍晚安');

    await compose('z', 'zai');
    await chat.getByRole('button', { name: '发送' }).click();
    await expect(field).toHaveValue('');
    await compose('zaij');
    await pick('再见');
    await expect(field).toHaveValue('再见');
  });

  await test.step('the key that picks a word submits nothing', async () => {
    const field = sample(page, 'a search bar').locator('input');
    await field.click();
    await compose('xie');
    const enter = { type: 'rawKeyDown', key: 'Enter', code: 'Enter' } as const;
    await method.send('Input.dispatchKeyEvent', { ...enter, windowsVirtualKeyCode: 229 });
    await expect(field).toBeFocused();
    await pick('鞋');
    await field.press('Enter');
    await expect(field).not.toBeFocused();
    await expect(field).toHaveValue('鞋');
  });
});
