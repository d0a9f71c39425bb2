/** What happens to a viewer whom the room doesn't want any more, or no longer lets talk. Holds in the small window, too. */
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { AudienceAnchorBannedRoute } from '@/shared/routes/live-routes';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { accessOfInfo } from '../room/domain/viewer-access';
import { kickedExitSignal } from '../room/signals/kicked-exit';
import { hear } from '../room/signals/room-signal';
import { type SelfModeration, selfModerationSignal } from '../room/signals/self-moderation';
import { type InfoRefresh, infoRefreshProvider } from '../room/state/info-refresh';
import { type Room, roomProvider } from '../room/state/room';
import { isTicketSettingsKick } from '../tickets/domain/ticket-texts';
import { viewerEntryProvider } from './entry/viewer-entry';
import { leaveRoom, roomPageProvider } from './leave-room';

export const shutOutProvider = provide(
  'shutOut',
  (ref) => {
    const { container } = ref;
    const room = ref.handle(roomProvider);
    const roomInfo = ref.handle(infoRefreshProvider);
    ref.onDispose(hear(container, selfModerationSignal, (decision) => follow(container, decision)));
    ref.onDispose(hear(container, kickedExitSignal, () => leaveRefused(container)));
    ref.listen(roomProvider, ({ stage, isOver, access }, before) => {
      if (access.shutOut && !before?.access.shutOut) return leaveRefused(container);
      const isClosedToMe = stage === 'audienceClosed' && before?.stage !== stage && !isOver;
      if (isClosedToMe) void learnWhy(container, room, roomInfo);
    });
    return null;
  },
  { keep: 'visit' },
);

/** The news may have been missed: then only the picture ends, and the room itself says why. A small window has closed by then. */
async function learnWhy(container: Container, room: Room, roomInfo: InfoRefresh): Promise<void> {
  const { monthly: hadPass } = room.state.access;
  const info = await roomInfo.readAgain();
  if (!info) return;
  const access = accessOfInfo(info);
  if (!room.isCurrent) return access.shutOut ? sayRefused(container) : undefined;
  // A pass has run out. Its owner can buy a ticket, or may have got in otherwise.
  if (hadPass && !access.monthly) await container.handle(viewerEntryProvider).enterAgain();
}

/** The service lets the viewer in no more, nor does it answer their calls. */
function leaveRefused(container: Container): void {
  leaveRoom(container);
  sayRefused(container);
}

function sayRefused(container: Container): void {
  const words = pick(
    '您已被踢出直播间，无法进入直播间',
    'You were removed from this live room and can’t enter it',
  );
  container.handle(globalErrorProvider).reportError(words);
}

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
  // Whoever leaves doesn't hear any more that the broadcast has ended.
  container.handle(roomProvider).change('broadcast over');
  const page = container.read(roomPageProvider);
  if (!page?.isShown) return leaveRoom(container);
  page.closeAbove();
  page.navigator.replace(AudienceAnchorBannedRoute.at());
}
