/*
 * Sends one command through the listener that roomCommandsProvider registers, and counts what
 * arrives on selfModerationSignal. Ben's account id is `ben` and his messaging id `u_ben`; a
 * parameter that names someone else, or nobody, must leave the signal empty.
 */
import { expect, it } from 'vitest';
import { override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { ImCommand } from '@/shared/im/im-command';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { selfModerationSignal } from '../room/signals/self-moderation';
import { openTestRooms } from '../room/state/open-test-room';
import { roomCommandsProvider } from './room-commands';

// `dev_0_ben` counts because it ends in `_ben`.
it.each([
  [{ userId: 'ben' }, 1],
  [{ target_uid: 'dev_0_ben' }, 1],
  ['ben', 1],
  [{ userId: 'anna' }, 0],
  [{ userId: '' }, 0],
  [{}, 0],
  [null, 0],
])('a command that sends %j away sends Ben away %i times', (param, times) => {
  // Does nothing until the provider registers its own listener, so the provider has to be read
  // before `tell` is called.
  let tell = (_: ImCommand) => {};
  const im = {
    addCommandListener: (_: string, hear: typeof tell) => {
      tell = hear;
    },
    removeCommandListener: () => {},
  };
  const { container, inside } = openTestRooms([
    override(currentUserIdProvider, () => 'ben'),
    override(imServiceProvider, () => im as never),
    override(imSessionCoordinatorProvider, () => ({ currentUid: 'u_ben' }) as never),
  ]);
  inside();
  container.read(roomCommandsProvider);
  tell({ cmd: 'USER_KICKED_OUT', param, fromUid: 'administrator' });
  expect(container.read(selfModerationSignal)).toHaveLength(times);
});
