/** What the room is told of the host's fan club goes at once into what is known of it, without asking the service. */
import { useEffect, useRef } from 'react';
import { provide } from '@/core/state/provider';
import { useContainer } from '@/core/state/react-binding';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { fanClubHomeProvider } from '@/shared/fan-club/fan-club-home';
import { fanClubLiveRoomPanelProvider } from '@/shared/fan-club/fan-club-live-room-panel';
import type { ImLiveRoomSystemNoticeEnvelope as Notice } from '@/shared/im/live-room/im-live-room-message-envelope';
import { clubNewsOf, clubNoticeLook } from '../../../chat/domain/club-notices';
import { anchorIdOf } from '../../../room/domain/room-facts';
import { heardClubNewsProvider } from '../../../room/signals/heard-club-news';
import { roomProvider } from '../../../room/state/room';

/**
 * Its value is null; it exists for the listener it sets up, which goes when the provider is
 * disposed of.
 */
export const clubNewsProvider = provide(
  'clubNews',
  (ref) => {
    const { container } = ref;
    const hear = (notice: Notice) => {
      // Looked up for each notice, so the news goes to the host of that moment.
      const anchorId = anchorIdOf(container.read(roomProvider)) ?? '';
      const home = fanClubHomeProvider(anchorId);
      const panel = fanClubLiveRoomPanelProvider(anchorId);
      const news = clubNewsOf(notice);
      if (news === 'club') {
        const level = clubNoticeLook(news, notice, '').clubLevelUpStyle?.level ?? 0;
        // Handling a provider that doesn't exist yet would create it, so only what is there
        // already is told.
        if (container.exists(home)) container.handle(home).applyClubLevelFromIm(level);
        if (container.exists(panel)) container.handle(panel).applyClubLevelFromIm(level);
      }
      // The room hears of other members' levels too, but the home holds the user's own.
      const isMine = notice.upgradedUserId === container.read(currentUserIdProvider);
      if (news === 'intimacy' && isMine && container.exists(home))
        container.handle(home).applyMemberLevelFromIm(notice.intimacyLevel ?? 0, notice.intimacyLevelIconUrl);
    };
    ref.onDispose(ref.handle(heardClubNewsProvider).listen(hear));
    return null;
  },
  { keep: 'visit' },
);

/** For sheets that show members and their number: somebody has joined. */
export function useJoins(tell: () => void): void {
  const container = useContainer();
  // Callers may pass a new function at each render. The ref lets the one subscription call the
  // newest, so it neither works with old values nor has to subscribe again.
  const newest = useRef(tell);
  newest.current = tell;
  useEffect(
    () =>
      container
        .handle(heardClubNewsProvider)
        .listen((notice) => clubNewsOf(notice) === 'join' && newest.current()),
    [container],
  );
}
