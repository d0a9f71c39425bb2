// @vitest-environment happy-dom

import { expect, it } from 'vitest';
import { FanClubTierDto } from '@/core/network/api/fan-club/fan-club-dto';
import { override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { EntryContext } from '@/router/use-screen';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { mountInTest } from '@/uikit/mount-in-test';
import { fanClubJoinActionControllerProvider } from './fan-club-join-action';
import { showLiveFanClubRenewSheet } from './live-fan-club-renew-sheet';

// The overridden controller state says that a payment runs, though nobody has pressed confirm in
// this sheet. So the button can be disabled only through the shared state, not through the sheet's
// own busy flag.
it('who opens another club’s sheet while one is still being paid for sees that it has to wait', () => {
  const { stack, screen } = openTestStack('/mine/fan-clubs', [
    override(fanClubJoinActionControllerProvider, () => true as never),
  ]);
  const tiers = [FanClubTierDto.fromJson({ id: 1 })];
  // Not awaited: the answer comes when the sheet closes, and nothing here closes it. The sheet's
  // entry is then taken from the stack and drawn by hand below.
  void showLiveFanClubRenewSheet(screen, { tiers, onConfirm: async () => true });
  const sheet = stack.view.top;
  mountInTest(
    <ContainerScope container={screen.container}>
      <EntryContext value={sheet}>{sheet?.draw?.()}</EntryContext>
    </ContainerScope>,
  );
  expect(document.querySelector('[aria-disabled=true]')?.textContent).toBe('Confirm');
});
