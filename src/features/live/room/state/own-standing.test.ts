/*
 * Follows an anchor's level from the login answer to the level that is displayed: the profile says
 * 3, the login says 5, and 5 has to win.
 */
import { expect, test } from 'vitest';
import { ImLoginDto } from '@/core/network/api/im/im-login-dto';
import { AsyncValue } from '@/core/state/async-value';
import { override } from '@/core/state/container';
import { displayAnchorLevelProvider } from '@/shared/account/anchor-level';
import { anna } from '@/shared/account/open-test-account';
import { authControllerProvider } from '@/shared/ports/auth';
import { openTestRooms } from './open-test-room';
import { ownStandingProvider } from './own-standing';
import { roomLoginProvider } from './room-login';

test('an anchor who has risen since their profile was read is shown with the new level', () => {
  const profile = AsyncValue.data({ ...anna, anchorLevel: 3 });
  const { container, enter } = openTestRooms([override(authControllerProvider, () => profile as never)]);
  // The role is read when the login arrives, and only an anchor's level is passed on, so the visit
  // must have begun as 'anchor' by then.
  enter('anchor');
  // Starts the listener that hands the login's level on.
  container.read(ownStandingProvider);
  container.handle(roomLoginProvider).take(ImLoginDto.fromJson({ anchorLevel: 5 }));
  expect(container.read(displayAnchorLevelProvider)).toBe(5);
});
