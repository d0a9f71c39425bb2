/*
 * Chooses by the sign-in state between the page's content, a loading view and an invitation to
 * sign in. Because the state is watched, the content replaces the invitation as soon as somebody
 * has signed in.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { EmptyView, type EmptyViewProps } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { AppRouteFacade } from '../navigation/app-route-facade';
import { signInStateProvider } from './sign-in-state';

export interface ForSignedInProps extends Pick<EmptyViewProps, 'picture'> {
  /** What signing in brings. */
  readonly invitation: string;
  readonly children: ReactNode;
}

/** The body of a page that belongs to an account. */
export function ForSignedIn({ invitation, children, ...look }: ForSignedInProps) {
  // Both hooks stand before the early returns, since React needs the same hooks in each render.
  const screen = useScreen();
  const state = useWatch(signInStateProvider);
  if (state === 'signedIn') return children;
  // Kept apart from the guest's case, so that a signed-in user isn't invited to sign in while
  // their state is still being found out.
  if (state === 'loading') return <MvStateView state="loading" message="" />;
  return (
    <EmptyView
      {...look}
      message={invitation}
      actionLabel={pick('登录', 'Login')}
      onAction={() => void AppRouteFacade.pushLogin(screen)}
    />
  );
}
