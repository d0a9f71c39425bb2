import { clubMembershipProvider } from '../../../room/state/club-membership';
import { ownStandingProvider } from '../../../room/state/own-standing';
import { roomLoginProvider } from '../../../room/state/room-login';
import { useInVisit, useVisit } from '../../../room/visit/use-visit';

/** Whether the viewer may give what only members of the host's fan club may. Who wears its badge is one. */
export function useIsClubMember(): boolean {
  const visit = useVisit();
  const hadBadge = useInVisit(
    roomLoginProvider,
    (login) => login !== null && login.badgeClub === visit?.roomId && (login.clubLevel ?? 0) >= 1,
  );
  // It goes when the membership ends.
  const wearsBadge = useInVisit(ownStandingProvider, ({ clubTag }) => clubTag !== null);
  const isMember = useInVisit(clubMembershipProvider, (isActive) => isActive);
  return (hadBadge && wearsBadge) || isMember;
}
