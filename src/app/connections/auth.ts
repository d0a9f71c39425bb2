/*
 * Answers who is signed in, and offers the auth feature's commands, without loading that feature
 * at the start. The state begins as loading and is then fed by the fetched code. The commands go
 * through `whenCalled`, which gets a function that fetches the code and picks the provider from
 * it. The sign-in state and the home pages build on these answers and not on the feature itself.
 */
import { AsyncValue } from '@/core/state/async-value';
import { type Container, type Override, override } from '@/core/state/container';
import type { Provider } from '@/core/state/provider';
import {
  authControllerProvider,
  authRepositoryProvider,
  authStateProvider,
} from '@/shared/auth/auth-answers';
import { wechatAppAuthServiceProvider } from '@/shared/auth/wechat-app-auth';
import { readUserHomePageProvider, signInStateProvider } from '@/shared/navigation/feature-answers';
import { oneClickLoginPrewarmProvider } from '@/shared/start-up/start-up-answers';
import { fetchAfterFirstPage } from '../after-first-page';
import { whenCalled } from '../when-called';

/**
 * A type alone is erased, so it doesn't pull the code into the start as a plain import would.
 */
type Code = typeof import('../auth-code');

const fetchCode = () => fetchAfterFirstPage(() => import('../auth-code'));

/** The start only asks who is signed in; the code that finds out comes while the first page is shown. */
const answeredBy =
  (choose: (code: Code) => Provider<never, object>) =>
  ({ container }: { readonly container: Container }) =>
    whenCalled<never>(async () => container.handle(choose(await fetchCode())));

/**
 * In the sign-in state a user counts before the status: with data it is 'signedIn' even while
 * loading. Without data, 'loading' stays apart and every other status means 'signedOut'.
 */
export const connections: readonly Override[] = [
  override(authStateProvider, (ref) => {
    void fetchCode().then((code) => code.followAuth(ref));
    // Null data would read as 'signedOut' before anybody has looked.
    return AsyncValue.loading();
  }),
  override(
    authControllerProvider,
    answeredBy((code) => code.authProvider as never),
  ),
  override(
    authRepositoryProvider,
    answeredBy((code) => code.authRepositoryImplProvider as never),
  ),
  override(
    wechatAppAuthServiceProvider,
    answeredBy((code) => code.wechatAppAuthChannelServiceProvider as never),
  ),
  override(
    oneClickLoginPrewarmProvider,
    answeredBy((code) => code.oneClickNumberProvider as never),
  ),
  override(signInStateProvider, (ref) =>
    ref.watch(authStateProvider, ({ status, data }) =>
      data ? 'signedIn' : status === 'loading' ? 'loading' : 'signedOut',
    ),
  ),
  override(
    readUserHomePageProvider,
    ({ container }) =>
      (userId) =>
        container.read(authRepositoryProvider).getUserHomePage(userId),
  ),
];
