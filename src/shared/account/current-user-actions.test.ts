/*
 * Runs the account actions against a fake repository and WeChat service that record the name of
 * each call. The tests then compare that list, which shows how far an action got before it failed
 * or stopped, and `reasonOf` turns its outcome into text.
 */
import { describe, expect, it, vi } from 'vitest';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { override } from '@/core/state/container';
import { type AuthRepository, authRepositoryProvider, wechatAppAuthServiceProvider } from '../ports/auth';
import { currentUserSocialAccountBindingsProvider } from './current-user';
import { currentUserActionsProvider } from './current-user-actions';
import { anna, openTestAccount } from './open-test-account';
import { WechatAppAuthException } from './wechat-app-auth';

/** What the actions have asked for, in order; `failures` says what of it fails. */
function open(user: typeof anna | null, failures: Record<string, Error> = {}) {
  const calls: string[] = [];
  const answer = (name: string) => async () => {
    calls.push(name);
    // The name is recorded before the failure is thrown, so a failing step still appears in
    // `calls`.
    if (failures[name]) throw failures[name];
    return null;
  };
  // Whatever method is asked for exists and answers null. `getCurrentUser` therefore finds nobody,
  // which the guest test relies on.
  const answering = new Proxy({}, { get: (_, name: string) => answer(name) });
  const overrides = [
    override(authRepositoryProvider, () => answering as AuthRepository),
    override(wechatAppAuthServiceProvider, () => ({ authorize: answer('authorize') as never })),
  ];
  // The reload goes through the controller rather than the repository, so it is passed in
  // separately to land in the same list.
  const { container, signIn } = openTestAccount(user, overrides, {
    reload: async () => void (await answer('reload')()),
  });
  return { container, actions: container.handle(currentUserActionsProvider), calls, signIn };
}

const reasonOf = (work: Promise<unknown>) =>
  work.then(
    () => 'done',
    (error) => `${error.reason ?? error.name} ${error.message}`,
  );

describe('Binding WeChat', () => {
  it('reads the user again when the service has taken it', async () => {
    const { actions, calls } = open(anna);
    await actions.bindWechatApp();
    expect(calls).toEqual(['authorize', 'bindWechatApp', 'getCurrentUser', 'reload']);
  });

  // Only the code `A04002` becomes `boundByOther`; another `ApiException` passes through unchanged
  // and is told by its name. The failing step must be the last call, so nothing is refreshed after
  // it.
  it.each<[string, Error, string]>([
    ['authorize', new WechatAppAuthException('cancelled', '已取消'), 'cancelled 已取消'],
    ['bindWechatApp', new ApiException('已被绑定', 'A04002'), 'boundByOther 已被绑定'],
    ['bindWechatApp', new ApiException('稍后再试', '500'), 'ApiException 稍后再试'],
  ])('that fails with %s says why', async (step, error, reason) => {
    const { actions, calls } = open(anna, { [step]: error });
    expect(await reasonOf(actions.bindWechatApp())).toBe(reason);
    expect(calls.at(-1)).toBe(step);
  });
});

it('What is bound is read again after a failure, too, since only the answer may have got lost', async () => {
  const failures = { unbindWechatApp: new NetworkException('no answer') };
  const { actions, calls, container } = open(anna, failures);
  // With a listener the bindings are read once at the start, and again when `changeBinding`
  // invalidates them. The second read may come after the rejection, hence the poll.
  container.listen(currentUserSocialAccountBindingsProvider, () => {});
  await expect(actions.unbindWechatApp()).rejects.toThrow('no answer');
  const read = 'getSocialAccountBindings';
  await expect.poll(() => calls).toEqual([read, 'unbindWechatApp', read]);
});

it('Whoever has signed in meanwhile gets no WeChat identity of another, and stays signed in', async () => {
  const { actions, calls, signIn } = open(anna);
  // Both actions note anna as the owner before their first await, so the sign-in below falls in
  // the middle of them. Binding then stops after `authorize`, and the password change ends without
  // `passwordLogin`.
  const works = [actions.bindWechatApp(), actions.updatePassword('flag', '13800138000', 'secret')];
  signIn({ ...anna, id: 'ben' });
  expect(await Promise.all(works.map(reasonOf))).toEqual(['cancelled 账号已切换', 'done']);
  expect(new Set(calls)).toEqual(new Set(['authorize', 'updatePassword']));
});

it('A guest binds and unbinds nothing', async () => {
  const { actions, calls } = open(null);
  const { bindWechatApp, unbindWechatApp, bindAppleApp, unbindAppleApp } = actions;
  for (const action of [bindWechatApp, unbindWechatApp, bindAppleApp, unbindAppleApp]) {
    // Taken off the object, the methods have lost their `this`, so `call` gives it back.
    expect(await reasonOf(action.call(actions))).toMatch(/^notLoggedIn 请先登录后再/);
  }
  // Each action asks the repository for a user once, as no profile is loaded, and goes no further.
  expect(new Set(calls)).toEqual(new Set(['getCurrentUser']));
});

it('A changed password counts, also when signing in with it fails', async () => {
  const error = vi.spyOn(console, 'error').mockReturnValue();
  const { actions, calls } = open(anna, { passwordLogin: new Error('offline') });
  await actions.updatePassword('flag', '13800138000', 'secret');
  // The failed login is logged and swallowed: the action still resolves, but `reload` is skipped.
  expect(calls).toEqual(['updatePassword', 'passwordLogin']);
  expect(JSON.stringify(error.mock.calls)).not.toContain('secret');
});
