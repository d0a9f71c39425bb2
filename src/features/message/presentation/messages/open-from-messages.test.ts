/*
 * Checks the openers of the Messages tab on a test stack that starts at '/message', with a service
 * whose calls never settle. The openers aren't awaited, since they may not return while the opened
 * page is there. Instead clock.pass(0) lets the pending work run, and then the location or the
 * calls are looked at.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { appNotificationApiProvider } from '@/core/network/api/notification/app-notification-api';
import { type Override, override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { emptyOverview } from '@/shared/notifications/message-center-overview';
import { privateChatSessionsProvider } from '@/shared/ports/private-chat';
import type { PrivateChatSessionProfile } from '@/shared/private-chat/private-chat-session-profile';
import { openCategory, openChat, openInteraction } from './open-from-messages';

const clock = testClock();

/** The Messages tab of somebody whose service never answers. */
function open(userId: string | null, overrides: readonly Override[] = []) {
  // Stands in for whichever API method is read, so an opener that waited for the service before
  // pushing its page would never get there.
  const never = () => new Promise<never>(() => {});
  return openTestStack('/message', [
    override(currentUserIdProvider, () => userId),
    override(appNotificationApiProvider, () => new Proxy({}, { get: () => never }) as never),
    ...overrides,
  ]);
}

it('opens a list at once, however much there is to be marked, and without a line, too', async () => {
  const { stack, screen } = open('anna');
  void openInteraction(screen, 'LIKE');
  await clock.pass(0);
  expect(stack.location.text).toBe('/message/notifications/INTERACTION?interaction-type=LIKE');
  stack.pop();
  // Should there be no first card, nothing is opened and the last expectation fails, so the check
  // can't be skipped unnoticed.
  const [system] = emptyOverview.cards;
  if (system) void openCategory(screen, system);
  await clock.pass(0);
  expect(stack.location.text).toBe('/message/notifications/SYSTEM');
});

it('asks a guest to sign in', async () => {
  const { stack, screen } = open(null);
  void openInteraction(screen, 'FOLLOW');
  await clock.pass(0);
  expect(stack.location.path).toBe('/login');
});

it('takes nothing for read that has come in since the user went on from a chat to elsewhere', async () => {
  const clearSessionUnread = vi.fn(async () => true);
  const { stack, screen } = open('anna', [
    override(privateChatSessionsProvider, () => ({ clearSessionUnread }) as never),
  ]);
  void openChat(screen, { targetUserId: '2', channelId: '0_2' } as PrivateChatSessionProfile);
  await clock.pass(0);
  expect(stack.location.path).toBe('/private_chat');
  stack.go('/');
  await clock.pass(0);
  // The one call is from before the push. After go('/') the Messages screen isn't on top, so the
  // second clearing is left out; coming back to it would make two.
  expect(clearSessionUnread).toHaveBeenCalledTimes(1);
});
