/**
 * The viewer's badge of the host's fan club, and what they may give as its member: both come and go with the membership, however it
 * ends.
 */
import { clock } from '@/core/async/clock';
import type { FanClubHomeDto } from '@/core/network/api/fan-club/fan-club-dto';
import { provide } from '@/core/state/provider';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';
import { fanClubHomeProvider } from '@/shared/fan-club/fan-club-home';
import { isActiveMemberForGiftUnlock } from '@/shared/fan-club/fan-club-membership';
import { bookedMembershipProvider } from '@/shared/fan-club/membership/booked-membership';
import { anchorIdOf } from '../../../room/domain/room-facts';
import { clubMembershipProvider } from '../../../room/state/club-membership';
import { ownStandingProvider } from '../../../room/state/own-standing';
import { roomProvider } from '../../../room/state/room';
import { roomLoginProvider } from '../../../room/state/room-login';

/**
 * Gives null because it works only through what it writes: the badge in ownStandingProvider and
 * the open gifts in clubMembershipProvider. It lasts as long as the visit.
 */
export const viewersMembershipProvider = provide(
  'viewersMembership',
  (ref) => {
    const { container } = ref;
    const standing = ref.handle(ownStandingProvider);
    const membership = ref.handle(clubMembershipProvider);
    // Does nothing until a timer is set, so it can be called at any time. The disposer calls it
    // through a function of its own and so stops the latest timer, not this first one.
    let forgetEnd = () => {};
    ref.onDispose(() => forgetEnd());

    // Runs for each loaded state of the club's page and once more when the membership's time is
    // up.
    const take = (home: FanClubHomeDto | null) => {
      // The former end must go first, or it would later apply an outdated page over a renewed
      // membership.
      forgetEnd();
      const isActive = home !== null && isActiveMemberForGiftUnlock(home);
      membership.become(isActive);
      if (!isActive) return standing.leaveClub();
      const { info } = container.read(roomProvider);
      standing.wearClub({
        clubName: home.clubName?.trim() || info?.clubName,
        clubLevel: home.memberLevel,
        badgeUrl: home.intimacyLevelIconUrl,
        themeColor: info?.themeColor,
      });
      const end = parseBackendDateTime(home.memberExpireTime);
      // One millisecond after the end, so that the same page, judged again, is no longer active.
      // Without a readable end no timer is set.
      if (end) forgetEnd = clock.after(end.getTime() + 1 - clock.now(), () => take(home));
    };

    // At once: what the user has said already shows it too.
    ref.onDispose(
      ref.handle(bookedMembershipProvider).listen(({ anchorId, memberLevel, themeColor }) => {
        const room = container.read(roomProvider);
        // An anchor wears no badge here, and a booking in another anchor's club doesn't concern
        // this room. The gifts aren't opened here but by take, once the page says so.
        if (room.visit?.role !== 'audience' || anchorIdOf(room) !== anchorId) return;
        const clubName = container.peek(fanClubHomeProvider(anchorId))?.data?.clubName?.trim();
        standing.wearClub({
          clubName: clubName || room.info?.clubName,
          clubLevel: memberLevel,
          themeColor: room.info?.themeColor?.trim() || themeColor,
        });
      }),
    );

    // A later change of login only reads the page again. A second listener would apply each state
    // twice.
    let isFollowed = false;
    ref.listen(
      roomLoginProvider,
      (login) => {
        const anchorId = login && anchorIdOf(container.read(roomProvider));
        if (!anchorId) return;
        const home = fanClubHomeProvider(anchorId);
        if (isFollowed) return void container.handle(home).refreshSilently();
        isFollowed = true;
        // Undefined means not loaded yet and changes nothing, while null means that there is no
        // club and takes the badge off.
        ref.listen(home, ({ data }) => data !== undefined && take(data), { immediate: true });
      },
      { immediate: true },
    );
    return null;
  },
  { keep: 'visit' },
);
