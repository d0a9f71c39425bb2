/*
 * Runs followMuteCommands against messaging that the test controls: each sign-in is a promise that
 * the test settles, and say delivers a command to whoever is registered. The tests place a
 * sign-out, a failure or a change of the user around that promise and then look at the listeners
 * and at the number of sign-ins.
 */
import { expect, test, vi } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { override } from '@/core/state/container';
import type { ImCommand } from '../im/im-command';
import { type IImSessionCoordinator, imSessionCoordinatorProvider } from '../im/im-session-coordinator';
import { ImSessionCredentials } from '../im/im-session-credentials';
import { followMuteCommands } from './follow-mute-commands';
import { anna, openTestAccount } from './open-test-account';

/** Messaging whose sign-ins end when a test says so. */
function open() {
  // One entry for each call of ensureUserSession, in order, so a second entry means a second try.
  const sessions: Deferred<ImSessionCredentials>[] = [];
  // Kept by key as the command listener is, so its size shows whether anybody is listening.
  const listeners = new Map<string, (command: ImCommand) => void>();
  const refreshUser = vi.fn(async () => {});
  const overrides = [
    override(imSessionCoordinatorProvider, () => {
      const coordinator: Partial<IImSessionCoordinator> = {
        ensureUserSession() {
          const session = deferred<ImSessionCredentials>();
          sessions.push(session);
          return session.promise;
        },
        addCommandListener: (key, hear) => listeners.set(key, hear),
        removeCommandListener: (key) => listeners.delete(key),
      };
      return coordinator as IImSessionCoordinator;
    }),
  ];
  const account = openTestAccount(anna, overrides, { refreshUser });
  // Follows the user who is already signed in at once, so the first session is there when open
  // returns.
  followMuteCommands(account.container);
  const say = (cmd: string) => {
    for (const hear of listeners.values()) hear({ cmd, param: null, fromUid: 'administrator' });
  };
  return { ...account, sessions, listeners, refreshUser, say };
}

/**
 * A timer fires after the promise callbacks that are already waiting, so the code behind a settled
 * session has run by then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

test('the service’s word has the user read again', async () => {
  const { sessions, refreshUser, say } = open();
  sessions[0]?.resolve(ImSessionCredentials.fromJson({}));
  await settle();
  // Another command goes first, while the count is still zero, to show that only the exact name
  // counts.
  say('userMuteRemoved');
  expect(refreshUser).not.toHaveBeenCalled();
  say('userMuteChanged');
  expect(refreshUser).toHaveBeenCalledOnce();
});

test('a sign-out during messaging’s sign-in leaves nobody listening', async () => {
  const { sessions, listeners, signIn } = open();
  // Ends the generation while the session is still pending, so its late success returns before a
  // listener is added.
  signIn(null);
  sessions[0]?.resolve(ImSessionCredentials.fromJson({}));
  await settle();
  expect(listeners.size).toBe(0);
});

test('after a failure the next news of the user is the next try', async () => {
  const { sessions, listeners, signIn } = open();
  sessions[0]?.reject(new Error('offline'));
  await settle();
  // The failure left nobody marked as listened for, so a mere change of level starts a second
  // sign-in.
  signIn({ ...anna, level: 4 });
  sessions[1]?.resolve(ImSessionCredentials.fromJson({}));
  await settle();
  expect(listeners.size).toBe(1);
  signIn({ ...anna, level: 5 });
  // Now the listener stands for anna, and further news of her returns early instead of signing in
  // a third time.
  expect(sessions).toHaveLength(2);
});
