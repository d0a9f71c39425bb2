import { afterAll, vi } from 'vitest';
import { setLanguage } from '@/core/l10n/pick';

/** The next file has the same worker and the same window: what this one has asked for, said, drawn or pressed ends with it. */
afterAll(async () => {
  await vi.dynamicImportSettled();
  vi.unstubAllGlobals();
  setLanguage('en');
  globalThis.document?.body.replaceChildren();
  globalThis.window?.dispatchEvent(new Event('pointercancel'));
});
