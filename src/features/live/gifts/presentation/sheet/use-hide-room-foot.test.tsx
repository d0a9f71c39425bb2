// @vitest-environment happy-dom
import { act } from 'react';
import { expect, it } from 'vitest';
import { AnimatedValue } from '@/core/motion/animated-value';
import { ContainerScope } from '@/core/state/react-binding';
import type { Entry } from '@/router/entry';
import { EntryContext } from '@/router/use-screen';
import { mountInTest } from '@/uikit/mount-in-test';
import { openTestRooms } from '../../../room/state/open-test-room';
import { roomFootProvider } from '../../../room/state/room-foot';
import { useHideRoomFoot } from './use-hide-room-foot';

function Sheet() {
  useHideRoomFoot();
  return null;
}

it("hides the room's foot only while it has arrived, also when it is taken away at once", () => {
  const { container, inside } = openTestRooms();
  inside();
  const progress = new AnimatedValue(0);
  // isLeaving stays false throughout, so whatever changes in the loop comes from progress alone.
  const entry = { progress, isLeaving: false } as Entry;
  const sheet = (isThere: boolean) => (
    <ContainerScope container={container}>
      <EntryContext value={entry}>{isThere && <Sheet />}</EntryContext>
    </ContainerScope>
  );
  const draw = mountInTest(sheet(true));
  // Just a progress of exactly 1 hides the foot: 0.9 shows it again. The last 1 leaves it hidden,
  // which the removal below needs as its start.
  const hidden = [0.5, 1, 0.9, 1].map((way) => {
    act(() => progress.set(way));
    return container.read(roomFootProvider).isHidden;
  });
  expect(hidden).toEqual([false, true, false, true]);
  // The sheet is unmounted with progress still at 1, so no movement reports a way out, and it is
  // the effect's cleanup that has to show the foot again.
  draw(sheet(false));
  expect(container.read(roomFootProvider).isHidden).toBe(false);
});
