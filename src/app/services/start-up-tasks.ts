import { connectivityServiceProvider, isConnected } from '@/core/network/connectivity-service';
import type { PageStack } from '@/router/page-stack';
import { onlineBootstrapCoordinatorProvider } from '@/shared/start-up/online-bootstrap-coordinator';
import { onReturn } from '../start/run-services';

/** Runs what the start had to put off, whenever it may have become possible. */
export function start({ container }: PageStack): void {
  const retry = () => void container.handle(onlineBootstrapCoordinatorProvider).retryDeferredTasks();
  container.listen(connectivityServiceProvider, (kinds) => kinds && isConnected(kinds) && retry(), {
    immediate: true,
  });
  onReturn(container, retry);
}
