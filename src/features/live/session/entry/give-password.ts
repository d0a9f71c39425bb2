import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { NetworkException } from '@/core/network/network-exception';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { roomProvider } from '../../room/state/room';
import { liveRoomEncryptRepositoryProvider } from '../../tickets/data/live-room-encrypt-repository';
import { displayFourDigitPassword } from '../../tickets/domain/ticket-texts';
import { viewerEntryProvider } from './viewer-entry';

/** Enters a locked room. Answers whether the password was right; the user has heard why not. */
export async function givePassword(screen: ScreenContext, typed: string): Promise<boolean> {
  const { container } = screen;
  const room = container.handle(roomProvider);
  const entry = container.handle(viewerEntryProvider);
  const roomId = room.state.visit?.roomId ?? '';
  const say = (zh: string, en: string) => container.handle(globalErrorProvider).reportError(pick(zh, en));

  const password = displayFourDigitPassword(typed);
  if (!password) {
    say('请输入四位数字密码', 'Enter a 4-digit password');
    return false;
  }
  // With an account the room is visited anew, and asks for the password again.
  if (!container.read(currentUserIdProvider)) {
    await AppRouteFacade.pushLogin(screen);
    return false;
  }
  try {
    await container.handle(liveRoomEncryptRepositoryProvider).verify({ roomId, password });
  } catch (error) {
    Log.w(`[LiveController] 观众验密失败 roomId=${roomId}`, error);
    // The repository has told of a lost line.
    if (room.isCurrent && !(error instanceof NetworkException)) say('密码错误', 'Incorrect password');
    return false;
  }
  if (room.isCurrent) await entry.passwordGiven(screen);
  return true;
}
