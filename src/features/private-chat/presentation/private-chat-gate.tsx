/*
 * Lets the wrapped page through once the switch and the sign-in are both known to be on, and until
 * then fills the scaffold with the reason it can't. Both are watched, so the page replaces the
 * notice by itself when the missing one turns true. A failed reading of the switch can be repeated
 * from here, and who is signed out is led to the login.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { hasCurrentUserProvider } from '@/shared/account/current-user';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { privateChatUiEnabledProvider } from '../data/private-chat-switch';
import styles from './private-chat-gate.module.css';

/**
 * Shows a page only where private chat is switched on, and to nobody who isn't signed in. A link may lead here before
 * either is known.
 */
export function PrivateChatGate({ children }: { readonly children: ReactNode }) {
  const screen = useScreen();
  const container = useContainer();
  const { data: isSignedIn } = useWatch(hasCurrentUserProvider);
  const { status, data: isEnabled } = useWatch(privateChatUiEnabledProvider);
  if (isEnabled && isSignedIn) return children;
  // The order decides which reason wins: with the switch off, a signed-out user reads that chats
  // aren't available and isn't asked to sign in for nothing. Only an explicit false counts as an
  // answer, so undefined falls through to the spinner.
  const body =
    isEnabled === false ? (
      <EmptyView message={pick('私聊功能暂未开放', 'Chats are not available yet')} />
    ) : status === 'error' ? (
      <MvStateView
        state="error"
        message={pick('暂时无法打开私聊', 'Chats can’t be opened right now')}
        onAction={() => container.invalidate(privateChatUiEnabledProvider)}
      />
    ) : isSignedIn === false ? (
      <EmptyView
        message={pick('登录后查看消息', 'Sign in to see your messages')}
        actionLabel={pick('登录', 'Login')}
        onAction={() => void AppRouteFacade.pushLogin(screen)}
      />
    ) : (
      <div className={styles.loading}>
        <MvLoadingIndicator />
      </div>
    );
  return <MvAppScaffold body={body} />;
}
