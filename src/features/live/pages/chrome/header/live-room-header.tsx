/*
 * Fills the shared header with the host of the room that is being watched. It compares the host's
 * id with the current user's, and from that one answer decides both whether HostAction appears and
 * whether a tap on the host opens the user card. Closing leaves the room at once, without a
 * question, and the disclaimer badge is drawn next to the header.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { useRoom } from '../../../room/state/use-room';
import { leaveRoomPage } from '../../../session/leave-room';
import { showLiveOnlineAudienceSheet } from '../../sheets/audience/show-live-online-audience-sheet';
import { showLiveRoomAnchorAvatarSheet } from '../../sheets/user-card/show-live-online-avatar-sheet';
import { LiveContentDisclaimerBadge } from '../disclaimer/live-content-disclaimer-badge';
import { HostAction } from './host-action';
import { LiveRoomCommonHeader } from './live-room-common-header';

/** For somebody without a name. */
export const NAMELESS = '6';

/** The header that a viewer sees. Whoever looks at their own room can do nothing about its host. */
export function LiveRoomHeader() {
  const screen = useScreen();
  // Trimmed like the host's id below, because stray spaces in one of them would make the user's
  // own room look like somebody else's.
  const userId = useWatch(currentUserIdProvider)?.trim();
  const host = useRoom(({ info }) => info?.anchorUser ?? null);
  const anchorId = host?.userId?.trim();
  // A room whose host isn't known yet counts as not somebody else's, so there is nothing to follow
  // or open. With a known host and no current user it is true.
  const isOthers = Boolean(anchorId) && anchorId !== userId;
  return (
    <>
      <LiveRoomCommonHeader
        hostName={host?.nickName?.trim() || NAMELESS}
        hostAvatarUrl={host?.pic}
        action={anchorId && isOthers && <HostAction anchorId={anchorId} />}
        onHostTap={isOthers ? () => void showLiveRoomAnchorAvatarSheet(screen) : undefined}
        onViewersTap={() => void showLiveOnlineAudienceSheet(screen)}
        closeLabel={pick('离开直播间', 'Leave live room')}
        onClose={() => leaveRoomPage(screen)}
      />
      <LiveContentDisclaimerBadge />
    </>
  );
}
