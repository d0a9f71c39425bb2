/** What goes on behind the splash. Its code comes once the splash is there. */
import { fetchSurely } from '@/core/async/fetch-surely';
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { onlineBootstrapCoordinatorProvider } from '@/shared/start-up/online-bootstrap-coordinator';
import { startupInitializationProvider } from '@/shared/start-up/startup-initialization';
import { homeRepositoryProvider } from '../../data/home-repository';
import { type SplashAdvertisement, splashAdvertisementOf } from '../../domain/splash-advertisement';

const NETWORK_WAIT_MS = 500;

/** The service's own. The last one that the device knows only stands in when the service can't be asked in time. */
export async function findAdvertisement(container: Container): Promise<SplashAdvertisement | null> {
  const home = container.read(homeRepositoryProvider);
  const cached = home.getCachedSplashAdvertisement();
  const image = await withTimeOut(home.refreshSplashAdvertisement(), NETWORK_WAIT_MS).catch((error) => {
    Log.w('开屏广告读取失败，降级本地开屏', error);
    return cached;
  });
  return image && splashAdvertisementOf(image);
}

/** `hasJustAgreed`: what has waited for the user's consent goes ahead. */
export async function prepareApp(
  container: Container,
  isSignedIn: Promise<boolean>,
  hasJustAgreed: boolean,
): Promise<void> {
  fetchSurely(() => import('../recommend/warm-home'))
    .then(({ warmHome }) => warmHome(container, isSignedIn))
    .catch((error) => Log.w('[Splash] the home page comes without its content', error));
  const startup = container.read(startupInitializationProvider);
  if (hasJustAgreed) {
    startup.suppressDeferredUpdateCheckUntilAfterSplash();
    void container.read(onlineBootstrapCoordinatorProvider).retryDeferredTasks();
  }
  await startup.start(isSignedIn);
}
