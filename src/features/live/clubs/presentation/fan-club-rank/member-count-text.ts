/*
 * Words the number of members; only the English text has a singular.
 */
import { pick } from '@/core/l10n/pick';
import type { FanClubClubRankItem } from '@/shared/fan-club/fan-club-club-rank-item';

export const memberCountText = ({ memberCount }: FanClubClubRankItem) =>
  pick(`团成员${memberCount}人`, memberCount === 1 ? '1 member' : `${memberCount} members`);
