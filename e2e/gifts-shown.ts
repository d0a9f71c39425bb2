/** What a phone tells its user of gifts. */
import type { Page } from '@playwright/test';

/** How many the chat says that have been given. */
export async function givenInChat(page: Page, gift: string): Promise<number> {
  const lines = await page
    .getByRole('log')
    .getByText(new RegExp(`送出.*${gift}`))
    .allTextContents();
  return lines.reduce((sum, line) => sum + Number(/X(\d+)$/.exec(line)?.[1] ?? 1), 0);
}

/** In the gift sheet. */
export async function diamondsShown(page: Page): Promise<number> {
  const label = await page.getByRole('button', { name: /^余额/ }).getAttribute('aria-label');
  return Number(/\d+/.exec(label ?? '')?.[0]);
}
