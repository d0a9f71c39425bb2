import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { roomProvider } from '../../room/state/room';
import { liveRoomEncryptRepositoryProvider } from '../../tickets/data/live-room-encrypt-repository';
import { displayFourDigitPassword } from '../../tickets/domain/ticket-texts';
import { viewerEntryProvider } from './viewer-entry';

/** `unsettled`: nobody has looked at it. */
export type PasswordOutcome = 'right' | 'wrong' | 'unsettled';

/** Enters a locked room. The user has heard why not. */
export async function givePassword(screen: ScreenContext, typed: string): Promise<PasswordOutcome> {
  const { container } = screen;
  const room = container.handle(roomProvider);
  const entry = container.handle(viewerEntryProvider);
  const roomId = room.state.visit?.roomId ?? '';
  const say = (zh: string, en: string) => container.handle(globalErrorProvider).reportError(pick(zh, en));

  const password = displayFourDigitPassword(typed);
  if (!password) {
    say('请输入四位数字密码', 'Enter a 4-digit password');
    return 'unsettled';
  }
  // With an account the room is visited anew, and asks for the password again.
  if (!container.read(currentUserIdProvider)) {
    await AppRouteFacade.pushLogin(screen);
    return 'unsettled';
  }
  try {
    await container.handle(liveRoomEncryptRepositoryProvider).verify({ roomId, password });
  } catch (error) {
    Log.w(`[LiveController] 观众验密失败 roomId=${roomId}`, error);
    // The repository has told of a lost line.
    if (error instanceof NetworkException) return 'unsettled';
    if (room.isCurrent) {
      const hasGuessedTooOften = error instanceof ApiException && error.code === '429';
      if (hasGuessedTooOften) container.handle(globalErrorProvider).reportError(error.message);
      else say('密码错误', 'Incorrect password');
    }
    return 'wrong';
  }
  if (room.isCurrent) await entry.passwordGiven(screen);
  return 'right';
}
