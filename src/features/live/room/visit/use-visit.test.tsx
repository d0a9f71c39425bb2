// @vitest-environment happy-dom

import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it } from 'vitest';
import { ContainerScope } from '@/core/state/react-binding';
import { coverOf } from '../domain/room-facts';
import type { Visit } from '../domain/visit';
import { liveRecord, openTestRooms } from '../state/open-test-room';
import { useRoom } from '../state/use-room';
import { VisitScope } from './use-visit';

/**
 * Counts the renders of `Page`, since equal text alone would not show a needless one.
 */
let drawn = 0;

function Page() {
  drawn++;
  // The selector builds a new object each time. `useInVisit` compares its content and hands back
  // the earlier one, or each change of the room would draw the page.
  const { stage, cover } = useRoom((room) => ({ stage: room.stage, cover: coverOf(room) }));
  return `${stage} ${cover}`;
}

it('draws what has changed of its own room, and stands still when the next visit begins', async () => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  const { container, enter, inside } = openTestRooms();
  const root = createRoot(document.body);
  const room = inside();
  await act(async () => {
    root.render(
      <ContainerScope container={container}>
        <VisitScope visit={room.state.visit as Visit}>
          <Page />
        </VisitScope>
      </ContainerScope>,
    );
  });
  expect(document.body.textContent).toBe('audienceWatching cover.webp');
  const before = drawn;
  // The title is not among the selected fields, so the count must stand still.
  await act(async () => room.takeRecord({ ...liveRecord, title: 'another' }));
  expect(drawn).toBe(before);
  await act(async () => room.takeRecord({ ...liveRecord, coverUrl: 'new.webp' }));
  expect(document.body.textContent).toBe('audienceWatching new.webp');

  await act(async () => {
    // The provider now holds room 8, but the scope still carries the visit to the first room. The
    // two differ, so the page keeps its last selection and the other cover stays out.
    enter('audience', '8').takeRecord({ ...liveRecord, coverUrl: 'other.webp' });
  });
  expect(document.body.textContent).toBe('audienceWatching new.webp');
  act(() => root.unmount());
});
