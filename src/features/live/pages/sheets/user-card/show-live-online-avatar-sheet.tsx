import { provide } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { normalizeLiveModerationUserId } from '../../../room/domain/live-moderation';
import { openUserCardSignal } from '../../../room/signals/open-user-card';
import { hear } from '../../../room/signals/room-signal';
import { onlineAudienceProvider } from '../../../room/state/online-audience';
import { roomProvider } from '../../../room/state/room';
import { personOfAnchor, personOfProfile, type RoomPerson } from '../room-person';
import { LiveOnlineAvatar } from './live-online-avatar';

/** Shows somebody of the room over its page. */
export async function showLiveOnlineAvatarSheet(page: ScreenContext, person: RoomPerson): Promise<void> {
  await openSheet(page, { label: person.nickName ?? '', children: <LiveOnlineAvatar person={person} /> });
}

/** The same for the room's host; an anchor is known by their own profile. */
export async function showLiveRoomAnchorAvatarSheet(page: ScreenContext): Promise<void> {
  const { container } = page;
  const room = container.read(roomProvider);
  const profile = room.visit?.role === 'anchor' ? container.read(currentUserProfileProvider) : null;
  const host = profile ? personOfProfile(profile) : personOfAnchor(room);
  if (host) await showLiveOnlineAvatarSheet(page, host);
}

/** Whoever is tapped in the room's chat; the list of viewers may know more of them than their words told. */
export const userCardOpenerProvider = provide(
  'userCardOpener',
  (ref) => {
    const { container } = ref;
    ref.onDispose(
      hear(container, openUserCardSignal, ({ screen, userId, nickName, level }) => {
        const known = container.handle(onlineAudienceProvider).find(userId);
        const said: RoomPerson = {
          userId: normalizeLiveModerationUserId(userId),
          nickName,
          pic: null,
          gender: 0,
          level,
          prettyNo: '',
        };
        if (screen.isShown) void showLiveOnlineAvatarSheet(screen, known ?? said);
      }),
    );
    return null;
  },
  { keep: 'visit' },
);
