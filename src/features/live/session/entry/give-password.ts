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

/** Enters a locked room. Answers what is wrong with the password, to be said at its field; whatever else failed has been told. */
export async function givePassword(screen: ScreenContext, typed: string): Promise<string | null> {
  const { container } = screen;
  const room = container.handle(roomProvider);
  const entry = container.handle(viewerEntryProvider);
  const roomId = room.state.visit?.roomId ?? '';

  const password = displayFourDigitPassword(typed);
  if (!password) return pick('请输入四位数字密码', 'Enter a 4-digit password');
  // With an account the room is visited anew, where the password is waiting.
  if (!container.read(currentUserIdProvider)) {
    await AppRouteFacade.pushLogin(screen);
    return null;
  }
  try {
    await container.handle(liveRoomEncryptRepositoryProvider).verify({ roomId, password });
  } catch (error) {
    Log.w(`[LiveController] 观众验密失败 roomId=${roomId}`, error);
    // The repository has told of a lost line.
    if (error instanceof NetworkException) return null;
    const hasGuessedTooOften = error instanceof ApiException && error.code === '429';
    return hasGuessedTooOften ? error.message : pick('密码错误', 'Incorrect password');
  }
  if (room.isCurrent) await entry.passwordGiven(screen);
  return null;
}
