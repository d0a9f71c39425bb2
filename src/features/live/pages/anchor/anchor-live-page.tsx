import { useEffect, useState } from 'react';
import { useWatch } from '@/core/state/react-binding';
import { useCovered, useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { authControllerProvider } from '@/shared/ports/auth';
import { LiveHomeRoute } from '@/shared/routes/live-routes';
import type { Visit } from '../../room/domain/visit';
import { VisitScope } from '../../room/visit/use-visit';
import { showOwnRoom } from '../../session/anchor/show-own-room';
import { LiveCoverBackdrop } from '../scene-parts/live-cover-backdrop';
import { useRoomScreen } from '../scene-parts/use-room-screen';
import { AnchorScene } from './anchor-scene';
import { OwnPicture } from './own-picture';

/** An anchor's own room: from what is set before, through the broadcast, to what came of it. */
export function AnchorLivePage() {
  useRoomScreen();
  const visit = useOwnRoom();
  if (!visit) return <LiveCoverBackdrop url={null} />;
  return (
    <VisitScope key={visit.id} visit={visit}>
      <OwnPicture />
      <AnchorScene />
    </VisitScope>
  );
}

/** Whoever signs in has a room of their own. Who is signed out while it is open finds the login page in its place. */
function useOwnRoom(): Visit | null {
  const screen = useScreen();
  const userId = useWatch(currentUserIdProvider);
  const isUnknown = useWatch(authControllerProvider, ({ status, data }) => status === 'loading' && !data);
  const isCovered = useCovered();
  const [visit, setVisit] = useState<Visit | null>(null);
  useEffect(() => {
    if (!userId || !screen.isShown) return;
    const { visit, letGo } = showOwnRoom(screen, userId);
    setVisit(visit);
    return letGo;
  }, [screen, userId]);
  useEffect(() => {
    // Who is signed in may still be read from the phone; and it is the highest page that is replaced.
    if (userId || isUnknown || isCovered || !screen.isShown) return;
    AppRouteFacade.replaceWithLogin(screen, LiveHomeRoute.at());
  }, [screen, userId, isUnknown, isCovered]);
  return visit;
}
