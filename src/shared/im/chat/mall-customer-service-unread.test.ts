/*
 * Checks the unread count of customer service against a messaging service made up here: it is read
 * at the start, and falls to 0 once the user signs out.
 */
import { expect, test } from 'vitest';
import { Container, override } from '@/core/state/container';
import { Controller, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '../../account/current-user-id';
import { imServiceProvider } from '../im-service';
import { mallCustomerServiceUnreadProvider } from './mall-customer-service-unread';

/**
 * Stands in for the signed-in user, so that the test can change who that is.
 */
class User extends Controller<string | null> {
  protected build(): string | null {
    return 'anna';
  }
  signOut(): void {
    this.state = null;
  }
}
const userProvider = provideController('userProvider', () => new User(), { keep: 'app' });

test('what somebody hasn’t read goes with them', async () => {
  let unread = 3;
  const im = {
    addOnConversationListRefreshListener() {},
    removeOnConversationListRefreshListener() {},
    // Reads `unread` at each call, and answers null at 0 to cover a missing conversation.
    getConversation: async () => (unread > 0 ? { unreadCount: unread } : null),
  };
  const container = new Container({
    overrides: [
      override(imServiceProvider, () => im as never),
      override(currentUserIdProvider, (ref) => ref.watch(userProvider)),
    ],
  });
  const shown: number[] = [];
  container.listen(mallCustomerServiceUnreadProvider, (count) => shown.push(count), { immediate: true });
  // The count begins at 0, so only the 3 proves that a reading arrived before the sign-out.
  await expect.poll(() => shown.at(-1)).toBe(3);
  unread = 0;
  container.handle(userProvider).signOut();
  await expect.poll(() => shown.at(-1)).toBe(0);
  container.dispose();
});
