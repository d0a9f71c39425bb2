/*
 * Shows holders of a monthly pass a toast, either a moment after they were admitted or at once
 * when they have just bought the pass.
 */
import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import type { Room } from '../../room/state/room';

const GREETING_MS = 800;

/** Whoever comes in with a monthly pass is greeted when the room has opened. */
export function greetMonthly(screen: ScreenContext, room: Room): void {
  // The pass is checked now and the room after 800 ms, so nobody is greeted in a room already
  // left.
  if (room.state.access.monthly) clock.after(GREETING_MS, () => room.isCurrent && welcomeMonthly(screen));
}

export function welcomeMonthly(screen: ScreenContext): void {
  MvToast.show(
    screen,
    pick('恭喜您成为尊贵的月票用户', 'Congratulations on becoming a monthly pass holder'),
    {
      dedupeKey: 'live-monthly-user-tip',
      replace: true,
    },
  );
}
