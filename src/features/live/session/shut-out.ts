/** What happens to a viewer whom the room doesn't want any more, or no longer lets talk. Holds in the small window, too. */
import { globalErrorProvider } from '@/core/errors/global-error';
import { isJsonObject } from '@/core/json/json-object';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import type { ImCommand } from '@/shared/im/im-command';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { currentUserIdProvider } from '@/shared/providers/current-user-id';
import { AudienceAnchorBannedRoute } from '@/shared/routes/live-routes';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import type { RoomState } from '../room/domain/room-state';
import { kickedExitSignal } from '../room/signals/kicked-exit';
import { hear } from '../room/signals/room-signal';
import { type SelfModeration, selfModerationSignal } from '../room/signals/self-moderation';
import { ownMuteProvider } from '../room/state/own-mute';
import { roomProvider } from '../room/state/room';
import { isTicketSettingsKick } from '../tickets/domain/ticket-texts';
import { readRoomAgain } from './entry/ticket-news';
import { leaveRoom, roomPageProvider } from './leave-room';

const LISTENER = 'live_room_orders';

export const shutOutProvider = provide(
  'shutOut',
  (ref) => {
    const { container } = ref;
    const im = ref.handle(imServiceProvider);
    im.addCommandListener(LISTENER, (command) => obey(container, command));
    ref.onDispose(() => im.removeCommandListener(LISTENER));
    ref.onDispose(hear(container, selfModerationSignal, (decision) => follow(container, decision)));
    // The service has refused the entry or a call.
    const refuse = () => {
      leaveRoom(container);
      const words = pick(
        '您已被踢出直播间，无法进入直播间',
        'You were removed from this live room and can’t enter it',
      );
      container.handle(globalErrorProvider).reportError(words);
    };
    ref.onDispose(hear(container, kickedExitSignal, refuse));
    // The news may have been missed: then only the picture ends, and the room itself says why.
    const room = ref.handle(roomProvider);
    ref.listen(roomProvider, ({ stage, isOver }, before) => {
      if (stage === 'audienceClosed' && before?.stage !== stage && !isOver)
        void readRoomAgain(container, room);
    });
    const isShutOut = ({ access }: RoomState) => access.shutOut;
    const leave = (isOut: boolean) => isOut && container.handle(kickedExitSignal).post();
    ref.onDispose(container.listen(roomProvider, isShutOut, leave));
    return null;
  },
  { keep: 'visit' },
);

function follow(container: Container, { type, notice, reason }: SelfModeration): void {
  const say = (zh: string, en: string) => MvToast.show(null, notice?.trim() || pick(zh, en));
  switch (type) {
    case 'muted':
      return say('您已被禁言', 'You have been muted');
    case 'unmuted':
      return say('您的直播间限制已解除', 'Your live room restrictions have been lifted');
    case 'supervisorGranted':
      return MvToast.show(null, pick('你已被设为房管', 'You have been set as a moderator'));
    case 'supervisorRevoked':
      return say('已移除房管', 'Moderator removed');
    case 'kicked':
      leaveRoom(container);
      if (isTicketSettingsKick(reason ?? ''))
        return say(
          '门票设置已更新，请退出后重新进入直播间',
          'Ticket settings updated. Please leave and re-enter the live room.',
        );
      return say('您当前已被踢出直播间', 'You have been removed from the room');
    case 'anchorBanned':
      return showBan(container);
  }
}

function showBan(container: Container): void {
  const page = container.read(roomPageProvider);
  if (!page?.isShown) return leaveRoom(container);
  page.closeAbove();
  page.navigator.replace(AudienceAnchorBannedRoute.at());
}

/** The older way to say the same. Whoever isn't named stays, so that one command never empties a room. */
function obey(container: Container, { cmd, param }: ImCommand): void {
  if (cmd !== 'USER_BANNED' && cmd !== 'USER_KICKED_OUT') return;
  if (cmd === 'USER_BANNED') void container.handle(ownMuteProvider).readAgain();
  if (!isAboutMe(container, param)) return Log.i(`[AudienceLivePage] 忽略无法确认目标用户的命令 cmd=${cmd}`);
  const type = cmd === 'USER_BANNED' ? 'muted' : 'kicked';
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

function isAboutMe(container: Container, param: unknown): boolean {
  const named = isJsonObject(param) ? targetKeys.map((key) => param[key]) : [param];
  const userId = container.read(currentUserIdProvider);
  const imUid = container.handle(imSessionCoordinatorProvider).currentUid;
  return named.some((value) => {
    const id = typeof value === 'string' || typeof value === 'number' ? String(value).trim() : '';
    return id !== '' && (id === userId || id === imUid || (userId !== null && id.endsWith(`_${userId}`)));
  });
}
