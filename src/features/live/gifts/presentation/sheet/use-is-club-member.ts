import { clubMembershipProvider } from '../../../room/state/club-membership';
import { roomLoginProvider } from '../../../room/state/room-login';
import { useInVisit, useVisit } from '../../../room/visit/use-visit';

/** Whether the viewer may give what only members of the host's fan club may. Who wears its badge is one. */
export function useIsClubMember(): boolean {
  const visit = useVisit();
  const wearsBadge = useInVisit(
    roomLoginProvider,
    (login) => login !== null && login.badgeClub === visit?.roomId && (login.clubLevel ?? 0) >= 1,
  );
  const isMember = useInVisit(clubMembershipProvider, (isActive) => isActive);
  return wearsBadge || isMember;
}
