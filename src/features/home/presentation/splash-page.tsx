import { useEffect } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { useScreen } from '@/router/use-screen';
import { HomeRoute, SplashRoute } from '@/shared/routes/home-routes';
import styles from './splash-page.module.css';

/** The first page of every run. It has nothing to wait for yet, so it leads home as soon as it has been seen. */
export function SplashPage() {
  const { navigator } = useScreen();
  useEffect(
    () =>
      afterFrame(() => {
        if (navigator.location.path === SplashRoute.pattern) navigator.go(HomeRoute.to({}));
      }),
    [navigator],
  );
  return <div className={styles.page} />;
}
