// @vitest-environment happy-dom

import { act } from 'react';
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { ContainerScope } from '@/core/state/react-binding';
import type { Entry } from '@/router/entry';
import { EntryContext } from '@/router/use-screen';
import { mountInTest } from '@/uikit/mount-in-test';
import { openTestCommunity } from '../open-test-community';
import { CommunityFollowAction } from './community-follow-action';

const clock = testClock();

it('Whoever taps twice to follow somebody follows them', async () => {
  const { container, community } = openTestCommunity();
  const screen = { container, isShown: true, navigator: { subscribe: () => () => {} } };
  mountInTest(
    <ContainerScope container={container}>
      <EntryContext value={{ screen } as unknown as Entry}>
        <CommunityFollowAction authorId="author0" />
      </EntryContext>
    </ContainerScope>,
  );
  const pass = (ms: number) => act(() => clock.pass(ms));
  const tap = async () => {
    await act(async () => document.querySelector<HTMLElement>('button, [role=button]')?.click());
    await pass(100);
  };
  await pass(10);
  await tap();
  // This tap comes at most 100 ms after the first one was answered. The button ignores taps for
  // 400 ms from then on, so nothing is sent; if it counted, it would unfollow again and leave the
  // set empty.
  await tap();
  expect(community.follows.size).toBe(1);
  // With 500 ms more the 400 ms pause is over, so the next tap is taken for a wish of its own. It
  // unfollows without a question in between, because `confirmUnfollow` is left out here.
  await pass(500);
  await tap();
  expect(community.follows.size).toBe(0);
});
