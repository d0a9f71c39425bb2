/*
 * Joins the auth feature to the app once this code has been fetched. What the HTTP client needs
 * goes to the repository and the controller, while the controller's state flows into the answer
 * that the app reads.
 */
import { authStepProvider } from '@/core/network/auth-step';
import type { AsyncValue } from '@/core/state/async-value';
import type { Ref } from '@/core/state/provider';
import { authRepositoryImplProvider } from '@/features/auth/data/auth-repository';
import { authProvider } from '@/features/auth/presentation/controllers/auth-controller';
import type { User } from '@/shared/domain/user';
import { currentUserIdProvider } from '@/shared/providers/current-user-id';

export { oneClickNumberProvider } from '@/features/auth/data/one-click-login-prewarm';
export { wechatAppAuthChannelServiceProvider } from '@/features/auth/data/wechat-app-auth-channel-service';
export { authProvider, authRepositoryImplProvider };

/** Lets the app know who is signed in, and the HTTP client what it needs of the session. */
export function followAuth(ref: Ref<AsyncValue<User | null>>): void {
  const { container } = ref;
  const auth = container.handle(authProvider);
  const repository = container.handle(authRepositoryImplProvider);
  // Gets functions instead of values, so that the switching flag and the user's id are read at the
  // moment of each call and not frozen here.
  container.handle(authStepProvider).bind({
    resolveActiveRefreshToken: () => repository.resolveActiveRefreshToken(),
    refreshCurrentDeviceSession: () => repository.refreshCurrentDeviceSession(),
    expireLocalSessionDueToAuthFailure: () => auth.expireLocalSessionDueToAuthFailure(),
    isAccountSwitching: () => auth.isAccountSwitching,
    currentUserId: () => container.read(currentUserIdProvider),
  });
  // Comes after the binding, so that the client can ask for the session before a user is
  // published; `immediate` passes on the state that is already there.
  ref.listen(authProvider, (state) => ref.set(state), { immediate: true });
}
