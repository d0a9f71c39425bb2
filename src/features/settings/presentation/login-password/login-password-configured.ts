/*
 * Keeps a yes or no for each user in the phone's storage and offers it as state. build reads it
 * for the current user, and markConfigured writes it and then updates the state.
 */
import { Controller, provideController } from '@/core/state/provider';
import { StorageService, storageServiceProvider } from '@/core/storage/storage-service';
import { currentUserIdProvider } from '@/shared/account/current-user-id';

/** Whether the signed-in user has set a login password on this phone. Nobody knows of other phones. */
export class LoginPasswordConfiguredNotifier extends Controller<boolean> {
  private userId: string | null = null;

  protected override build(): boolean {
    // Watched, so that another sign-in builds the state anew from that user's own key. The id is
    // kept for markConfigured.
    this.userId = this.ref.watch(currentUserIdProvider);
    const storage = this.ref.handle(storageServiceProvider);
    return this.userId
      ? (storage.getBool(StorageService.loginPasswordConfiguredKey(this.userId)) ?? false)
      : false;
  }

  async markConfigured(): Promise<void> {
    if (!this.userId) return;
    const storage = this.ref.container.handle(storageServiceProvider);
    // Stored first: if the write fails, the state doesn't claim what a restart would forget.
    await storage.setBool(StorageService.loginPasswordConfiguredKey(this.userId), true);
    this.state = true;
  }
}

export const loginPasswordConfiguredProvider = provideController(
  'loginPasswordConfiguredProvider',
  () => new LoginPasswordConfiguredNotifier(),
  { keep: 'app' },
);
