import { pick } from '@/core/l10n/pick';
import type { FanClubClubRankItem } from '../../domain/fan-club-club-rank-item';

export const memberCountText = ({ memberCount }: FanClubClubRankItem) =>
  pick(`团成员${memberCount}人`, `${memberCount} members`);
