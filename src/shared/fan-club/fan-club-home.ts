import type { FanClubHomeDto } from '@/core/network/api/fan-club/fan-club-dto';
import { provideControllerFamily } from '@/core/state/provider';
import { CLUB_GRACE_MS, ClubReading } from './club-reading';
import { fanClubRepositoryProvider } from './fan-club-repository';

export class FanClubHome extends ClubReading<FanClubHomeDto | null> {
  protected override async ask(how: { readonly silent: boolean }): Promise<FanClubHomeDto | null> {
    if (!(Number(this.anchorId) >= 1)) return null;
    return this.ref.container.handle(fanClubRepositoryProvider).getHome(this.anchorId, how);
  }

  /** The user has risen in the club. */
  applyMemberLevelFromIm(level: number, badgeUrl: string | null): void {
    if (level < 1) return;
    this.hear((home) => ({
      ...home,
      isMember: true,
      memberLevel: level,
      intimacyLevel: level,
      intimacyLevelIconUrl: badgeUrl?.trim() || home.intimacyLevelIconUrl,
    }));
  }

  /** The club itself has. */
  applyClubLevelFromIm(clubLevel: number): void {
    if (clubLevel >= 1) this.hear((home) => ({ ...home, clubLevel }));
  }
}

/** An anchor's club as the user sees it, with where they stand in it. Null for an anchor without one. */
export const fanClubHomeProvider = provideControllerFamily(
  'fanClubHomeProvider',
  (anchorId: string) => new FanClubHome(anchorId),
  { grace: CLUB_GRACE_MS },
);
