/** The service's older way to mute a viewer or to send them away: a command to everybody in the room that names one. */
import { isJsonObject } from '@/core/json/json-object';
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { ImCommand } from '@/shared/im/im-command';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { selfModerationSignal } from '../room/signals/self-moderation';
import { ownMuteProvider } from '../room/state/own-mute';

const LISTENER = 'live_room_commands';

/**
 * Listens for as long as the visit lasts. The listener's name is also the key by which it is taken
 * off again.
 */
export const roomCommandsProvider = provide(
  'roomCommands',
  (ref) => {
    const im = ref.handle(imServiceProvider);
    im.addCommandListener(LISTENER, (command) => obey(ref.container, command));
    ref.onDispose(() => im.removeCommandListener(LISTENER));
    return null;
  },
  { keep: 'visit' },
);

/** Whoever isn't named stays, so that one command never empties a room. */
function obey(container: Container, { cmd, param }: ImCommand): void {
  if (cmd !== 'USER_BANNED' && cmd !== 'USER_KICKED_OUT') return;
  if (!isAboutMe(container, param)) return Log.i(`[AudienceLivePage] 忽略无法确认目标用户的命令 cmd=${cmd}`);
  const type = cmd === 'USER_BANNED' ? 'muted' : 'kicked';
  if (type === 'muted') {
    const mute = container.handle(ownMuteProvider);
    mute.mute();
    // The reading isn't awaited, so the signal below goes out without waiting for the service's
    // answer.
    void mute.readAgain();
  }
  // shutOutProvider hears this: it shows its own words, as `notice` is null, and for `kicked` it
  // also leaves the room.
  container.handle(selfModerationSignal).post({ type, notice: null, reason: null });
}

const targetKeys = [
  'targetUserId',
  'target_user_id',
  'userId',
  'user_id',
  'profileId',
  'profile_id',
  'targetUid',
  'target_uid',
  'targetImUid',
  'target_im_uid',
  'uid',
];

/**
 * One match under any of the keys is enough. A parameter that isn't an object is itself taken as
 * the id.
 */
function isAboutMe(container: Container, param: unknown): boolean {
  const named = isJsonObject(param) ? targetKeys.map((key) => param[key]) : [param];
  const userId = container.read(currentUserIdProvider);
  const imUid = container.handle(imSessionCoordinatorProvider).currentUid;
  return named.some((value) => {
    const id = typeof value === 'string' || typeof value === 'number' ? String(value).trim() : '';
    // `dev_0_ben` ends in `_ben` and so names Ben; `reuben` doesn't. Empty text is refused first,
    // since missing keys come out as ''. Without the null check an id that ends in `_null` would
    // match while there is no user.
    return id !== '' && (id === userId || id === imUid || (userId !== null && id.endsWith(`_${userId}`)));
  });
}
