/*
 * Fills the shared header from the broadcaster's own profile instead of from the room's host. The
 * action is the entry to their own club, with a level taken from the club's panel or from the room
 * login. Closing asks through confirmEndLive rather than leaving the page directly, as this ends
 * the broadcast for everybody.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { fanClubLiveRoomPanelProvider } from '@/shared/fan-club/fan-club-live-room-panel';
import { openClubSheetSignal } from '../../../room/signals/open-club-sheet';
import { roomLoginProvider } from '../../../room/state/room-login';
import { useInVisit } from '../../../room/visit/use-visit';
import { confirmEndLive } from '../../anchor/confirm-end-live';
import { showLiveOnlineAudienceSheet } from '../../sheets/audience/show-live-online-audience-sheet';
import { showLiveRoomAnchorAvatarSheet } from '../../sheets/user-card/show-live-online-avatar-sheet';
import { resolveLiveHeaderAnchorClubLevel } from './club-levels';
import { FanClubEntry } from './fan-club-entry';
import { LiveRoomCommonHeader } from './live-room-common-header';
import { NAMELESS } from './live-room-header';

/** The header over an anchor's own running broadcast. */
export function LiveStreamingHeader() {
  const screen = useScreen();
  const profile = useWatch(currentUserProfileProvider);
  return (
    <LiveRoomCommonHeader
      hostName={profile?.nickName?.trim() || NAMELESS}
      hostAvatarUrl={profile?.avatarUrl}
      action={profile && <OwnClub anchorId={profile.userId} />}
      onHostTap={() => void showLiveRoomAnchorAvatarSheet(screen)}
      onViewersTap={() => void showLiveOnlineAudienceSheet(screen)}
      closeLabel={pick('结束直播', 'End live')}
      onClose={() => void confirmEndLive(screen)}
    />
  );
}

/**
 * Two levels go into the resolver: the one in the club's panel, and the one that came with the
 * room login, which is there for when the panel has none. `invites` is left off, so without a
 * level the sign has no plus: nobody is asked to join their own club. A tap posts the same signal
 * as the viewer's entry does.
 */
function OwnClub({ anchorId }: { readonly anchorId: string }) {
  const screen = useScreen();
  const container = useContainer();
  const { data: panel } = useWatch(fanClubLiveRoomPanelProvider(anchorId));
  const atLogin = useInVisit(roomLoginProvider, (login) => login?.clubLevel);
  return (
    <FanClubEntry
      level={resolveLiveHeaderAnchorClubLevel(panel?.overview?.currentLevel, atLogin)}
      onTap={() => container.handle(openClubSheetSignal).post(screen)}
    />
  );
}
