// @vitest-environment happy-dom

import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { EntryContext } from '@/router/use-screen';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { OtherRoomButton } from './other-room-button';

// The button starts at nine seconds. Three pass, a sheet holds the count at six through twenty
// more, and after it closes the rest runs out.
it('leaves by itself, but never from under a sheet in which the viewer may be writing', async () => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  const clock = FakeClock.install();
  const { stack, screen: page } = openTestStack('/live/room/1');
  const root = createRoot(document.createElement('div'));
  const pass = async (seconds: number) => {
    // The next one-second timer is set after React has drawn the last change, so each second needs
    // its own act instead of one long leap.
    for (let second = 0; second < seconds; second++) await act(() => clock.pass(1000));
  };
  await act(async () =>
    root.render(
      <EntryContext value={stack.view.top}>
        <OtherRoomButton />
      </EntryContext>,
    ),
  );
  await pass(3);
  await act(async () => void page.open({ draw: () => null, enterMs: 0, exitMs: 0 }));
  await pass(20);
  expect(page.isShown).toBe(true);
  await act(async () => stack.view.top?.screen.close());
  // Six seconds would do, since the count goes on from where it stopped rather than starting again
  // at nine.
  await pass(8);
  expect(page.isShown).toBe(false);
  await act(async () => root.unmount());
  clock.restore();
});
