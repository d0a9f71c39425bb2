// @vitest-environment happy-dom

import { act, useState } from 'react';
import { expect, it } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { mountInTest } from '@/uikit/mount-in-test';
import { useWantedSwitch } from './use-wanted-switch';

const clock = testClock();

/**
 * Holds changes rather than renders: a value equal to the last one isn't added again.
 */
const drawn: boolean[] = [];
let isTaken = true;

function Switch() {
  const [isOn, setOn] = useState(false);
  const [isShownOn, set] = useWantedSwitch(isOn, async (isWanted) => {
    await sleep(5);
    if (isTaken) setOn(isWanted);
    // The page hears of it first, and is drawn in between.
    await sleep(5);
  });
  if (drawn.at(-1) !== isShownOn) drawn.push(isShownOn);
  return <button type="button" onClick={() => void set(!isOn)} />;
}

it('shows at once what is wanted, and wavers only when it is refused', async () => {
  mountInTest(<Switch />);
  const tapTwice = async () => {
    // The second tap falls while the first change is still waiting, and is ignored. The four steps
    // of 5 ms then outlast the two sleeps, 10 ms together.
    for (const _ of 'ab') await act(async () => document.querySelector('button')?.click());
    // React draws at the end of each act.
    for (const _ of 'abcd') await act(() => clock.pass(5));
  };
  await tapTwice();
  expect(drawn).toEqual([false, true]);
  isTaken = false;
  await tapTwice();
  // The refused change adds two entries: false as soon as it is wanted, then true again once the
  // wait ends and `isOn` has stayed as it was.
  expect(drawn).toEqual([false, true, false, true]);
});
