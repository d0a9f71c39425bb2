import type { FanClubClubRankItemDto } from '@/core/network/api/fan-club/fan-club-dto';

/** A fan club among all of the platform. */
export interface FanClubClubRankItem {
  /** 0 for a club without one. */
  readonly rank: number;
  /** The anchor's name stands in for a club without one. */
  readonly displayClubName: string;
  readonly anchorAvatarUrl: string;
  readonly memberCount: number;
  /** What the members have done for the club, shown as its intimacy. */
  readonly totalGrowthValue: number;
  /** The signed-in user's own. */
  readonly isCurrentClub: boolean;
  /** Whose profile a tap opens; null when nobody is known. */
  readonly profileId: string | null;
}

export const FanClubClubRankItem = {
  of: (dto: FanClubClubRankItemDto): FanClubClubRankItem => ({
    rank: dto.rank ?? 0,
    displayClubName: dto.clubName?.trim() || dto.anchorNickName?.trim() || '',
    anchorAvatarUrl: dto.anchorHeadUrl ?? '',
    memberCount: dto.memberCount ?? 0,
    totalGrowthValue: dto.totalGrowthValue ?? 0,
    isCurrentClub: dto.isCurrentClub,
    profileId: [dto.anchorUserId, dto.roomId].find((id) => Number(id) >= 1) ?? null,
  }),
};
