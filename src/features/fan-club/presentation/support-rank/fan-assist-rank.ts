import type { FanClubRankItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { type ListPage, PagedList } from '@/core/state/paged-list';
import { provideControllerFamily } from '@/core/state/provider';
import { fanClubRepositoryProvider } from '@/shared/fan-club/fan-club-repository';

export const periods = ['daily', 'weekly', 'monthly'] as const;
export type FanAssistRankPeriod = (typeof periods)[number];

interface Ask {
  readonly anchorId: string;
  readonly period: FanAssistRankPeriod;
}

const IN_PAGE = 20;
/** Whoever comes back soon finds the rows as they were left, and newer ones behind them. */
const GRACE_MS = 10 * 60_000;

/** Who has supported an anchor most in a day, a week or a month. Each has a list of its own. */
class FanAssistRank extends PagedList<FanClubRankItemDto> {
  protected override readonly failure = '粉丝助力榜加载失败';

  constructor(private readonly ask: Ask) {
    super();
  }

  protected override async readPage(pageNum: number): Promise<ListPage<FanClubRankItemDto>> {
    const { anchorId, period } = this.ask;
    if (!(Number(anchorId) >= 1)) return { items: [], hasMore: false };
    const silent = this.state.status === 'ready';
    const asked = { anchorId, pageNum, periodType: periods.indexOf(period) + 1 };
    const rank = await this.ref.handle(fanClubRepositoryProvider).queryRank(asked, { silent });
    const items = rank?.records ?? [];
    return { items, hasMore: items.length >= IN_PAGE };
  }

  protected override keyOf = ({ userId }: FanClubRankItemDto) => userId;
}

export const fanAssistRankProvider = provideControllerFamily(
  'fanAssistRankProvider',
  (ask: Ask) => new FanAssistRank(ask),
  { key: ({ anchorId, period }) => `${anchorId} ${period}`, grace: GRACE_MS },
);
