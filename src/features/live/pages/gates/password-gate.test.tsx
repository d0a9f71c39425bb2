// @vitest-environment happy-dom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import type { Entry } from '@/router/entry';
import { EntryContext } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { mountInTest } from '@/uikit/mount-in-test';
import { openTestRooms, testUserProvider } from '../../room/state/open-test-room';
import { PasswordGate } from './password-gate';

it('a guest who signs in for the password finds it typed, and nobody after them', async () => {
  // Ties the account to the test user, so that user.become below changes who is signed in for all
  // that reads the current user id.
  const { container, enter } = openTestRooms([
    override(currentUserIdProvider, (ref) => ref.watch(testUserProvider)),
  ]);
  const user = container.handle(testUserProvider);
  user.become(null);
  enter();
  const screen = { container, isShown: true, navigator: { subscribe: () => () => {} } };
  // A new key makes React mount the gate afresh. Its useState initialisers run again then, so
  // whatever the field shows after a redraw comes from the kept text and not from the old
  // component.
  const gate = (visit: string) => (
    <ContainerScope container={container}>
      <EntryContext value={{ screen } as unknown as Entry}>
        <PasswordGate key={visit} />
      </EntryContext>
    </ContainerScope>
  );
  const field = () => document.querySelector('input') as HTMLInputElement;
  const draw = mountInTest(gate('as a guest'));
  await act(async () => {
    // React remembers the last value set through the element itself. Calling the prototype's
    // setter goes around that, so the input event counts as a change and onChanged runs.
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(field(), '1234');
    field().dispatchEvent(new Event('input', { bubbles: true }));
  });
  // Signing in changes the user and enters again before the call resolves, so the confirmation
  // goes on as somebody else.
  vi.spyOn(AppRouteFacade, 'pushLogin').mockImplementation(async () => {
    user.become('ben');
    enter();
  });
  const buttons = [...document.querySelectorAll<HTMLElement>('button, [role=button]')];
  await act(async () => buttons.find(({ textContent }) => /确认|Confirm/.test(textContent))?.click());
  draw(gate('signed in'));
  expect(field().value).toBe('1234');
  // Entering once more without a login in between has to leave nothing of '1234'.
  enter();
  draw(gate('another time'));
  expect(field().value).toBe('');
});
