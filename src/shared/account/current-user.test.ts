/*
 * Drives the providers of the signed-in user through a test account whose user can be changed
 * midway. The tests cover what stays while the record is read again, how the current user is
 * merged into the saved accounts, and when the social bindings are fetched anew.
 */
import { describe, expect, it, vi } from 'vitest';
import { AsyncValue } from '@/core/state/async-value';
import { override } from '@/core/state/container';
import { type AuthRepository, authRepositoryProvider } from '../ports/auth';
import {
  currentUserProfileProvider,
  currentUserSocialAccountBindingsProvider,
  hasCurrentUserProvider,
  savedAccountsProvider,
} from './current-user';
import { anna, openTestAccount } from './open-test-account';

/**
 * Differs from anna by id alone, so whatever changes between the two follows from the id.
 */
const ben = { ...anna, id: 'ben' };
const saved = (userId: string) => ({
  userId,
  nickName: null,
  avatarUrl: null,
  userNo: null,
  lastUsedAt: new Date(0),
});

/**
 * Holds only the methods that a test gives; calling another one throws, because the cast hides
 * that it is undefined.
 */
function repository(answers: Partial<AuthRepository>) {
  return [override(authRepositoryProvider, () => answers as AuthRepository)];
}

describe('The signed-in user', () => {
  it('stays while the record is read again, and for who waits it is settled only then', async () => {
    const { container, read, signIn } = openTestAccount(anna);
    const before = container.read(currentUserProfileProvider);
    read(AsyncValue.loading(anna));
    expect(before?.userId).toBe('anna');
    // The very same object, not just an equal one, so whoever watches the profile has no change to
    // react to.
    expect(container.read(currentUserProfileProvider)).toBe(before);
    const tell = vi.fn();
    void container.future(hasCurrentUserProvider).then(tell);
    // Promise callbacks run only once this code yields. Without the pause the next check would
    // pass even for a future that had already settled.
    await Promise.resolve();
    expect(tell).not.toHaveBeenCalled();
    signIn(null);
    await expect.poll(() => tell).toHaveBeenCalledWith(false);
  });

  // Each row holds the user, the stored ids and the expected ids. A user already stored keeps
  // their place, a missing one is put in front, and a guest adds nothing.
  it.each([
    [anna, ['ben', 'anna'], ['ben', 'anna']],
    [anna, ['ben'], ['anna', 'ben']],
    [anna, [], ['anna']],
    [null, ['ben'], ['ben']],
  ])('is among the saved accounts', async (user, stored, expected) => {
    const getSavedAccounts = async () => stored.map(saved);
    const { container } = openTestAccount(user, repository({ getSavedAccounts }));
    const accounts = await container.future(savedAccountsProvider);
    expect(accounts.map(({ userId }) => userId)).toEqual(expected);
  });

  it('has bindings of their own, which a guest hasn’t', async () => {
    const bound = { bound: true, nickName: 'A' };
    const getSocialAccountBindings = vi.fn(async () => ({ wechatApp: bound, appleApp: bound }));
    const { container, signIn } = openTestAccount(null, repository({ getSocialAccountBindings }));
    // Keeps the provider in use between the reads below, as an open page would, so that the
    // counted calls come from changes of account.
    container.listen(currentUserSocialAccountBindingsProvider, () => {});
    const bindings = () => container.future(currentUserSocialAccountBindingsProvider);
    expect((await bindings()).wechatApp.bound).toBe(false);
    signIn(anna);
    expect((await bindings()).wechatApp).toBe(bound);
    // The id stays the same, and the bindings depend on nothing else of the user, so the count
    // below is still one.
    signIn({ ...anna, level: 4 });
    await bindings();
    expect(getSocialAccountBindings).toHaveBeenCalledTimes(1);
    signIn(ben);
    // Checked before anything is awaited: ben must not see anna's bindings even while his own are
    // being read.
    expect(container.read(currentUserSocialAccountBindingsProvider).data).toBeUndefined();
    await bindings();
    expect(getSocialAccountBindings).toHaveBeenCalledTimes(2);
  });
});
