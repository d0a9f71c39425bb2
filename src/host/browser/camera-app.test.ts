// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { openCameraApp } from './camera-app';

it('keeps its keys from the page beneath, also when the button that was pressed has gone', async () => {
  const hear = vi.fn();
  document.addEventListener('keydown', hear);
  const photo = openCameraApp({ tell() {}, takeBackKey: () => () => {} }, Promise.resolve(new Image()));
  for (const name of ['.shutter', 'button:last-child']) {
    await vi.waitFor(() => expect(document.querySelector(name)).not.toBeNull());
    // The key goes to whatever has the focus. In the second round the pressed shutter is gone; had
    // the focus fallen back to the body, the document would hear the key.
    document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
    const button = document.querySelector<HTMLElement>(name);
    button?.focus();
    button?.click();
    // The shutter is a last button too, so the screen gets a turn to put up the next ones.
    await Promise.resolve();
  }
  await photo;
  expect(hear).not.toHaveBeenCalled();
});
