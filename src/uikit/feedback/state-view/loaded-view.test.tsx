// @vitest-environment happy-dom

import { act } from 'react';
import { expect, it } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { Container } from '@/core/state/container';
import { provideAsync } from '@/core/state/provider';
import { ContainerScope } from '@/core/state/react-binding';
import { mountInTest } from '../../mount-in-test';
import { LoadedView } from './loaded-view';

it('waits, says what failed, tries again, and keeps what it has while that is read anew', async () => {
  // One entry for each time the provider is read, left open until the test settles it.
  const answers: Deferred<string | null>[] = [];
  const words = provideAsync('words', () => {
    const answer = deferred<string | null>();
    answers.push(answer);
    return answer.promise;
  });
  const container = new Container();
  mountInTest(
    <ContainerScope container={container}>
      <LoadedView provider={words} failedMessage="No words" loading="…" none="Nothing">
        {(text) => text}
      </LoadedView>
    </ContainerScope>,
  );
  const shown = () => document.body.textContent;
  // Settles the newest read, inside act so that the view has rendered the outcome before the next
  // check.
  const settle = (how: (answer: Deferred<string | null>) => void) =>
    act(async () => how(answers.at(-1) as Deferred<string | null>));

  expect(shown()).toBe('…');
  await settle((answer) => answer.reject(new Error('offline')));
  // Only contained, since the view also shows a control for trying again, which is pressed next.
  expect(shown()).toContain('No words');

  await act(async () => document.querySelector<HTMLElement>('[role=button]')?.click());
  // After a failure there is no value to keep, so the new read shows the loading text again.
  expect(shown()).toBe('…');
  await settle((answer) => answer.resolve(null));
  // Null is a successful answer that means there is nothing, and is not taken for a failure or for
  // waiting.
  expect(shown()).toBe('Nothing');

  act(() => container.invalidate(words));
  await settle((answer) => answer.resolve('Hello'));
  act(() => container.invalidate(words));
  // The third answer has arrived and the fourth is still open: the old text stays in place of the
  // loading text.
  expect(shown()).toBe('Hello');
  await settle((answer) => answer.reject(new Error('offline')));
  // Even a failed new read leaves the earlier value standing; the failure message is for when
  // there is none.
  expect(shown()).toBe('Hello');
});
