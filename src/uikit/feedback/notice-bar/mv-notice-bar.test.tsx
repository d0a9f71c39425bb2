// @vitest-environment happy-dom

import { beforeEach, expect, it } from 'vitest';
import { mountInTest } from '@/uikit/mount-in-test';
import { MvNoticeBar } from './mv-notice-bar';

/**
 * The handlers write their names here, so a test sees both which of them ran and in what order.
 */
let told: string[];
const tell = (what: string) => () => void told.push(what);

beforeEach(() => {
  document.body.replaceChildren();
  told = [];
});

/** Taps the message, then each control on the bar. */
function tapAll(label: string): void {
  // Action and close handler are both given each time, so the label alone decides which the bar
  // offers.
  const action = { label, onPressed: tell('action') };
  mountInTest(<MvNoticeBar variant="info" message="hello" action={action} onClose={tell('close')} />);
  // Only the innermost div holds exactly this text; its click has to bubble up to the bar.
  const message = [...document.querySelectorAll('div')].find((element) => element.innerHTML === 'hello');
  message?.click();
  told.push('|');
  for (const control of document.querySelectorAll<HTMLElement>('[role="button"]')) control.click();
}

it('is one target for its action, and cannot be closed then', () => {
  tapAll('Retry');
  // The last tap adds 'action' once, though the button lies inside a bar with the same handler.
  expect(told).toEqual(['action', '|', 'action']);
});

it('can be closed when its action has no label', () => {
  tapAll('   ');
  // Blanks are trimmed to nothing, so the message is no target and the close control is back.
  expect(told).toEqual(['|', 'close']);
});
