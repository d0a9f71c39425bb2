import { useEffect } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import type { Container } from '@/core/state/container';
import { useScreen } from '@/router/use-screen';
import { HomeRoute, SplashRoute } from '@/shared/routes/home-routes';
import styles from './splash-page.module.css';

/** The first page of every run. It has nothing to wait for yet, so it leads home as soon as it has been seen. */
export function SplashPage() {
  const { navigator, container } = useScreen();
  useEffect(() => {
    void startUp(container);
    return afterFrame(() => {
      if (navigator.location.path === SplashRoute.pattern) navigator.go(HomeRoute.to({}));
    });
  }, [navigator, container]);
  return <div className={styles.page} />;
}

/** What the splash only sets going is fetched once the splash is there. */
async function startUp(container: Container): Promise<void> {
  const [{ startupInitializationProvider }, { hasCurrentUserProvider }] = await Promise.all([
    import('@/shared/start-up/startup-initialization'),
    import('@/shared/providers/current-user'),
  ]);
  await container.read(startupInitializationProvider).start(container.future(hasCurrentUserProvider));
}
