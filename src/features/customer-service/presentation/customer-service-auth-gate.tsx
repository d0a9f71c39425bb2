import { type ReactNode, useEffect } from 'react';
import { useWatch } from '@/core/state/react-binding';
import { useCovered, useScreen } from '@/router/use-screen';
import { hasCurrentUserProvider } from '@/shared/account/current-user';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import styles from './customer-service-auth-gate.module.css';

/** Shows a page to a signed-in user alone. Who is signed out while it is open finds the login page in its place. */
export function CustomerServiceAuthGate({ children }: { readonly children: ReactNode }) {
  const screen = useScreen();
  const { data: isSignedIn } = useWatch(hasCurrentUserProvider);
  const isCovered = useCovered();
  useEffect(() => {
    if (isSignedIn === false && !isCovered)
      AppRouteFacade.replaceWithLogin(screen, screen.location ?? undefined);
  }, [isSignedIn, isCovered, screen]);
  if (isSignedIn) return children;
  const waiting = (
    <div className={styles.waiting}>
      <MvLoadingIndicator />
    </div>
  );
  return <MvAppScaffold body={isSignedIn === false ? null : waiting} />;
}
