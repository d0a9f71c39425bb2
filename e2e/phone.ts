/**
 * Playwright's `test` for everything but the app's first seconds: its pages have agreed to the privacy notice already,
 * and skip the splash as soon as they may.
 */
import { type BrowserContext, test as base } from '@playwright/test';

export const test = base.extend({
  context: async ({ context }, use) => {
    await hurryThroughStart(context);
    await use(context);
  },
});

export async function hurryThroughStart(context: BrowserContext): Promise<void> {
  await context.addInitScript(() => {
    // A page without an address has no storage either.
    if (origin === 'null') return;
    const device = new URLSearchParams(location.search).get('device') ?? 'a';
    localStorage.setItem(`morvane.${device}.preferences.privacy_consent_accepted`, 'true');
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
