/*
 * Lets the wrapped page through once the switch is known to be on, and otherwise shows a spinner,
 * an error that can be retried, or a notice in its place. Retrying invalidates the provider
 * watched here, so its new answer redraws the gate. Whether anybody is signed in isn't asked.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { privateChatUiEnabledProvider } from '../data/private-chat-switch';
import styles from './private-chat-switch-gate.module.css';

/** Shows a page only where private chat is switched on. A link may lead here before that is known. */
export function PrivateChatSwitchGate({ children }: { readonly children: ReactNode }) {
  const container = useContainer();
  const { status, data: isEnabled } = useWatch(privateChatUiEnabledProvider);
  if (isEnabled) return children;
  // Reached with false or undefined, so the status has to tell waiting and failure apart from a
  // plain no.
  const body =
    status === 'loading' ? (
      <div className={styles.loading}>
        <MvLoadingIndicator />
      </div>
    ) : status === 'error' ? (
      <MvStateView
        state="error"
        message={pick('暂时无法打开私聊', 'Chats can’t be opened right now')}
        onAction={() => container.invalidate(privateChatUiEnabledProvider)}
      />
    ) : (
      <MvStateView state="empty" message={pick('私聊功能暂未开放', 'Chats are not available yet')} />
    );
  return <MvAppScaffold body={body} />;
}
