// @vitest-environment happy-dom

import { act, useRef } from 'react';
import { expect, test, vi } from 'vitest';
import { Container, override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { mutedProfileIdsProvider } from '@/shared/account/muted-profile-ids';
import { mountInTest } from '@/uikit/mount-in-test';
import { type ChatMessage, chatMessage } from '../domain/chat-message';
import { useReadingBack } from './use-reading-back';

const container = new Container({ overrides: [override(mutedProfileIdsProvider, () => new Set<string>())] });
/**
 * The time is part of the id, so own(1) is the same line in each drawing.
 */
const own = (createdAt: number) =>
  chatMessage({ id: `own ${createdAt}`, createdAt, text: 'hello', isSelf: true });

function Scroller({ lines }: { readonly lines: readonly ChatMessage[] }) {
  const scroller = useRef<HTMLDivElement>(null);
  useReadingBack(scroller, lines, 10);
  return <div ref={scroller} id="scroller" />;
}

test('whoever reads back is taken to what they have just said, and stays when it couldn’t be sent', () => {
  const chat = (...lines: readonly ChatMessage[]) => (
    <ContainerScope container={container}>
      <Scroller lines={lines} />
    </ContainerScope>
  );
  const draw = mountInTest(chat(own(1)));
  const scroller = document.getElementById('scroller') as HTMLElement;
  // Replaced by a spy, so the page never really moves and the hook goes on taking the user as
  // reading back.
  const scrollTo = vi.spyOn(scroller, 'scrollTo').mockReturnValue();
  // The newest line is at 0 and older ones lie at negative values, so -200 counts as away from the
  // end.
  Object.defineProperty(scroller, 'scrollTop', { value: -200 });
  act(() => void scroller.dispatchEvent(new Event('scroll')));
  // The newest own line goes from 1 to 2, which calls for one scroll.
  draw(chat(own(2), own(1)));
  expect(scrollTo).toHaveBeenCalledOnce();
  // Back at 1, which is below the 2 already seen, so no second scroll follows.
  draw(chat(own(1)));
  expect(scrollTo).toHaveBeenCalledOnce();
});
