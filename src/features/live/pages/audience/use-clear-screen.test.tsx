// @vitest-environment happy-dom

import { act, useRef } from 'react';
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { ContainerScope } from '@/core/state/react-binding';
import { mountInTest } from '@/uikit/mount-in-test';
import { openTestRooms } from '../../room/state/open-test-room';
import { restOf, timeTo, useClearScreen } from './use-clear-screen';

const clock = testClock();

it.each([
  [183, 79, 0],
  [188, 0, 375],
  [10, 80, 375],
  [370, -80, 0],
])('lets go at %i with %i pixels a second for %i', (offset, speed, rest) => {
  // At a width of 375 the half is 187.5: 183 at 79 pixels a second is too slow for a throw and
  // falls back, 188 stays out, while at 80 the direction alone decides.
  expect(restOf(offset, speed, 375)).toBe(rest);
});

it('comes to rest in a time that can be seen and needn’t be waited for', () => {
  // At rest the pace is 480, so 375 pixels take 375000 / 960 = 391 ms; the other two would take
  // 0.2 and 2344 ms and are held to 80 and 520.
  expect([timeTo(375, 0), timeTo(1, 3000), timeTo(375, 80)]).toEqual([391, 80, 520]);
});

function Stack() {
  const stack = useRef<HTMLDivElement>(null);
  const { isCleared, exit } = useClearScreen(stack);
  return (
    <div ref={stack} id="stack">
      {isCleared && <button type="button" onClick={exit} />}
    </div>
  );
}

it('comes back also when the button is tapped twice', async () => {
  // No layout happens here, so without this the width would be 0 and clearing would have nowhere
  // to go.
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(375);
  const { container, inside } = openTestRooms();
  inside();
  mountInTest(
    <ContainerScope container={container}>
      <Stack />
    </ContainerScope>,
  );
  const stack = document.getElementById('stack') as HTMLElement;
  const point = (type: string, x: number) =>
    stack.dispatchEvent(new PointerEvent(type, { clientX: x, pointerId: 1, isPrimary: true }));
  const pass = (ms: number) => act(() => clock.pass(ms));
  point('pointerdown', 0);
  for (const x of [20, 300]) point('pointermove', x);
  point('pointerup', 300);
  await pass(1000);
  await act(async () => stack.querySelector('button')?.click());
  // The way back takes 391 ms, so the second touch lands while it is still running.
  await pass(100);
  point('pointerdown', 350);
  point('pointerup', 350);
  await pass(1000);
  expect(stack.style.getPropertyValue('--aside')).toBe('0px');
});
