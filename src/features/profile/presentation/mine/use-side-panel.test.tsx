// @vitest-environment happy-dom

import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { userApiProvider } from '@/core/network/api/user/user-api';
import { Container, override } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { ContainerScope, useWatch } from '@/core/state/react-binding';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { mineUserRightsProvider } from '@/shared/account/mine-user-rights';
import type { MvDrawerInteractiveController } from '@/uikit/feedback/drawer/mv-drawer-interactive-controller';
import { mountInTest } from '@/uikit/mount-in-test';
import { useSidePanel } from './use-side-panel';

const clock = testClock();
/**
 * Set by Page whenever it renders, so that the test can drive the panel from outside React.
 */
let panel: MvDrawerInteractiveController;

/**
 * Plays the page and the content of its panel at once, since no main shell is mounted here that
 * would show the latter.
 */
function Page() {
  panel = useSidePanel();
  // The panel's own content does so.
  useWatch(mineUserRightsProvider);
  return null;
}

it('offers what somebody may do who has signed in from the open panel', async () => {
  let signIn!: (id: string) => void;
  // The one source of the account: id and profile both watch it, so a single signIn changes them
  // together. signIn gets its value only when this provider is built, so the page has to be
  // mounted before it is called.
  const user = provide<string | null>('user', (ref) => {
    signIn = (id) => ref.set(id);
    return null;
  });
  const getUserRight = vi.fn().mockResolvedValue({ isPartner: true });
  const container = new Container({
    account: currentUserIdProvider,
    overrides: [
      override(currentUserIdProvider, (ref) => ref.watch(user)),
      override(currentUserProfileProvider, (ref) => (ref.watch(user) ? {} : null) as never),
      override(userApiProvider, () => ({ getUserRight }) as never),
    ],
  });
  mountInTest(
    <ContainerScope container={container}>
      <Page />
    </ContainerScope>,
  );
  // Attached by hand, as no drawer is rendered that could do it.
  panel.attach({ placement: 'right', extent: () => 300, onOpened: () => {} });
  void panel.open();
  // The time passes before the sign-in, so that the id changes with the panel already open.
  await clock.pass(500);

  // The id goes from null to 'anna' without the panel being opened again. The async act lets the
  // work that this sets off settle before the rights are read.
  await act(async () => signIn('anna'));
  expect(container.read(mineUserRightsProvider).isPartner).toBe(true);
});
