/*
 * Checks when mute commands are listened to and whose are obeyed. `open` signs in a test account,
 * replaces messaging and the auth controller with recording substitutes, and starts
 * `followMuteCommands`. Each test then settles messaging's sign-ins by hand, changes the user or
 * says commands, and looks at what was recorded.
 */
import { expect, test, vi } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { override } from '@/core/state/container';
import { type AuthController, authControllerProvider } from '../auth/auth-answers';
import { anna, openTestAccount } from '../auth/open-test-account';
import {
  type ImCommand,
  imSessionCoordinatorProvider,
  isTrustedServerUidProvider,
} from '../im/im-session-coordinator';
import { followMuteCommands } from './follow-mute-commands';

/** Messaging whose sign-ins end when a test says so. */
function open() {
  // One entry for each sign-in asked of messaging, in order, so a test can end the first while
  // later ones are open.
  const sessions: Deferred<void>[] = [];
  const listeners = new Map<string, (command: ImCommand) => void>();
  const refreshUser = vi.fn(async () => {});
  const account = openTestAccount(anna, [
    override(authControllerProvider, () => ({ refreshUser }) as unknown as AuthController),
    override(isTrustedServerUidProvider, () => (id) => id === 'SYSTEM'),
    override(imSessionCoordinatorProvider, () => ({
      ensureUserSession() {
        const session = deferred<void>();
        sessions.push(session);
        return session.promise;
      },
      logoutUserSession: async () => {},
      addCommandListener: (key, hear) => listeners.set(key, hear),
      removeCommandListener: (key) => listeners.delete(key),
    })),
  ]);
  followMuteCommands(account.container);
  const say = (name: string, senderId: string | null) => {
    for (const hear of listeners.values()) hear({ name, senderId });
  };
  return { ...account, sessions, listeners, refreshUser, say };
}

/**
 * A timer fires only after the promise callbacks already queued, so what follows a settled sign-in
 * has run by then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

test('only the service’s own word has the user read again', async () => {
  const { sessions, refreshUser, say } = open();
  sessions[0]?.resolve();
  await settle();
  say('userMuteChanged', 'mallory');
  say('userMuteRemoved', 'SYSTEM');
  expect(refreshUser).not.toHaveBeenCalled();
  // Spaces around the name don't matter, and a command without a sender counts as the service's
  // own.
  say(' userMuteChanged ', 'SYSTEM');
  say('userMuteChanged', null);
  expect(refreshUser.mock.calls).toEqual([[true], [true]]);
});

test('a sign-out during messaging’s sign-in leaves nobody listening', async () => {
  const { sessions, listeners, signIn } = open();
  // The user is gone before the first sign-in ends, so its late success must not add a listener.
  signIn(null);
  sessions[0]?.resolve();
  await settle();
  expect(listeners.size).toBe(0);
});

test('after a failure the next news of the user is the next try', async () => {
  const { sessions, listeners, signIn } = open();
  sessions[0]?.reject(new Error('offline'));
  await settle();
  // The changed level is news of the same user, and it has to start the second sign-in.
  signIn({ ...anna, level: 4 });
  sessions[1]?.resolve();
  await settle();
  expect(listeners.size).toBe(1);
  signIn({ ...anna, level: 5 });
  // Once listening, further news of that user starts no third sign-in.
  expect(sessions).toHaveLength(2);
});
