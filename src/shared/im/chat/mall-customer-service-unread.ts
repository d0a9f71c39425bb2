/*
 * Keeps the unread count of the conversation with customer service. It begins at 0, is read once
 * at the start and again whenever the list of conversations is refreshed. A change of user builds
 * it anew.
 */
import { freshReadings } from '@/core/async/fresh-readings';
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '../../account/current-user-id';
import { ImChannelType } from '../im-channel-type';
import { imServiceProvider } from '../im-service';

const KEY = 'mall_customer_service_unread';

/** How many messages of customer service the user hasn't read. */
export class MallCustomerServiceUnreadNotifier extends Controller<number> {
  protected build(): number {
    // Another user begins with none.
    this.ref.watch(currentUserIdProvider);
    const im = this.ref.handle(imServiceProvider);
    im.addOnConversationListRefreshListener(KEY, () => void this.refresh());
    // Without this, a notifier that is gone would still be told of refreshes.
    this.ref.onDispose(() => im.removeOnConversationListRefreshListener(KEY));
    return 0;
  }

  protected override start(): void {
    void this.refresh();
  }

  /** After the user has read them. Never fails. */
  readonly refresh = freshReadings(async () => {
    try {
      const im = this.ref.handle(imServiceProvider);
      const found = await im.getConversation('customer_service', ImChannelType.customerService);
      // The user may have changed during the wait, and an old answer must not land in the new
      // count. No conversation means 0.
      if (this.ref.isCurrent) this.state = found?.unreadCount ?? 0;
    } catch (error) {
      // The last count stays as it was.
      Log.e('[MallCustomerServiceUnread] 刷新失败', error);
    }
  });
}

export const mallCustomerServiceUnreadProvider = provideController(
  'mallCustomerServiceUnreadProvider',
  () => new MallCustomerServiceUnreadNotifier(),
);
