import type { ReactNode } from 'react';
import { useScreen } from '@/router/use-screen';
import type { FanClubClubRankItem } from '@/shared/fan-club/fan-club-club-rank-item';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';

export interface ClubTapSurfaceProps {
  readonly club: FanClubClubRankItem;
  readonly className: string | undefined;
  readonly children: ReactNode;
}

/** A tap opens the profile of the club's anchor, if it is known who that is. */
export function ClubTapSurface({ club: { profileId }, ...box }: ClubTapSurfaceProps) {
  const screen = useScreen();
  const open = profileId === null ? undefined : () => AppRouteFacade.pushUserProfile(screen, profileId);
  return <MvTapSurface {...box} onTap={open} />;
}
