import { AsyncValue } from '@/core/state/async-value';
import { AsyncController, provideController } from '@/core/state/provider';
import { appCacheRepositoryProvider } from '../../data/app-cache-repository';

const MB = 1_048_576;

/** How much the cache takes, in words. Measured whenever a page begins to show it. */
export class AppCacheController extends AsyncController<string> {
  protected override async load(): Promise<string> {
    const size = await this.ref.handle(appCacheRepositoryProvider).getCacheSize();
    return `${(Math.max(0, size) / MB).toFixed(2)}M`;
  }

  /** Fails when it couldn't be cleared; either way it is measured anew. */
  async clearCache(): Promise<void> {
    this.state = AsyncValue.loading();
    try {
      await this.ref.handle(appCacheRepositoryProvider).clearCache();
    } finally {
      this.state = AsyncValue.data(await this.load());
    }
  }
}

export const appCacheControllerProvider = provideController(
  'appCacheControllerProvider',
  () => new AppCacheController(),
);
