import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { type ImService, imServiceProvider } from '../im/im-service';
import {
  type OnlineBootstrapCoordinator,
  onlineBootstrapCoordinatorProvider,
} from './online-bootstrap-coordinator';

/**
 * Makes the host's SDKs ready, once in a run. Going live calls it too: after a failure, or a start without network,
 * that is the next try. That it ended doesn't mean that messaging works.
 */
export class AppBootstrap {
  private isInitialized = false;

  constructor(
    private readonly imService: Pick<ImService, 'ensureInitialized'>,
    private readonly coordinator: OnlineBootstrapCoordinator,
  ) {}

  async init(): Promise<void> {
    await this.coordinator.runTask('app-bootstrap', 'onlineCritical', () => this.initialize());
  }

  private async initialize(): Promise<void> {
    if (this.isInitialized) return;
    Log.i('[AppBootstrap] initializing SDKs');
    try {
      await this.imService.ensureInitialized();
      this.isInitialized = true;
      Log.i('[AppBootstrap] SDKs are ready');
    } catch (error) {
      Log.e('Failed to initialize SDKs', error);
    }
  }
}

export const appBootstrapProvider = provide(
  'appBootstrapProvider',
  (ref) => new AppBootstrap(ref.handle(imServiceProvider), ref.handle(onlineBootstrapCoordinatorProvider)),
  { keep: 'app' },
);
