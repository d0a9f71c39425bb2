import { useEffect, useState } from 'react';
import { useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { RoomAhead } from '@/shared/routes/live-routes';
import type { Visit } from '../../room/domain/visit';
import { VisitScope } from '../../room/visit/use-visit';
import { showRoom } from '../../session/show-room';
import { LiveCoverBackdrop } from '../scene-parts/live-cover-backdrop';
import { useRoomScreen } from '../scene-parts/use-room-screen';
import { AudienceScene } from './audience-scene';
import { RoomPicture } from './room-picture';
import { ScreenProtection } from './screen-protection';

/** A live room as a viewer sees it, from the cover on. */
export function AudienceLivePage({ params: { roomId }, extra }: PageProps<{ roomId: string }, RoomAhead>) {
  useRoomScreen();
  const visit = useShownRoom(roomId);
  if (!visit) return <LiveCoverBackdrop url={extra?.coverUrl} />;
  return (
    <VisitScope key={visit.id} visit={visit}>
      <RoomPicture coverUrl={extra?.coverUrl} />
      <AudienceScene />
      <ScreenProtection />
    </VisitScope>
  );
}

/** The visit that this page shows. Whoever signs in or out on the way begins a new one. */
function useShownRoom(roomId: string): Visit | null {
  const screen = useScreen();
  const userId = useWatch(currentUserIdProvider);
  const [visit, setVisit] = useState<Visit | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a visit ends with its account.
  useEffect(() => {
    if (!screen.isShown) return;
    const { visit, letGo } = showRoom(screen, roomId);
    setVisit(visit);
    return letGo;
  }, [screen, roomId, userId]);
  return visit;
}
