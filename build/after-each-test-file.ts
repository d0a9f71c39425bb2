import { afterAll, vi } from 'vitest';

/** The next file has the same worker and the same window: what this one has asked for, drawn or pressed ends with it. */
afterAll(async () => {
  await vi.dynamicImportSettled();
  globalThis.document?.body.replaceChildren();
  globalThis.window?.dispatchEvent(new Event('pointercancel'));
});
