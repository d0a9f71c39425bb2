import { Generations } from '@/core/async/generations';
import { SingleFlight } from '@/core/async/single-flight';
import { Log } from '@/core/log/log';
import type { FanClubMemberItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { AsyncValue } from '@/core/state/async-value';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/providers/current-user-id';
import { CLUB_GRACE_MS } from './club-reading';
import { fanClubRepositoryProvider } from './fan-club-repository';

const IN_PAGE = 20;

export interface FanClubMembersState {
  readonly members: readonly FanClubMemberItemDto[];
  /** A further page or a search is on its way. */
  readonly isLoadingMore: boolean;
  readonly hasMore: boolean;
  readonly page: number;
  /** What was searched for; null for everybody. */
  readonly keyword: string | null;
}

type Asked = Pick<FanClubMembersState, 'page' | 'keyword'> & { readonly silent?: boolean };

const firstPage: Asked = { page: 1, keyword: null };

/** The members of one anchor's club, page by page. Of several lists that are asked for, the one of the last request counts. */
export class FanClubMembersController extends Controller<AsyncValue<FanClubMembersState>> {
  private readonly requests = new Generations();
  private readonly refreshes = new SingleFlight();

  constructor(private readonly anchorId: string) {
    super();
  }

  protected override build(): AsyncValue<FanClubMembersState> {
    this.ref.watch(currentUserIdProvider);
    return AsyncValue.loading();
  }

  protected override start(): void {
    // The state says it.
    this.read(firstPage).catch(() => {});
  }

  /** Fails when the page can't be had, and can be asked again. */
  async loadMore(): Promise<void> {
    const { data } = this.state;
    if (data?.hasMore && !data.isLoadingMore) await this.read({ page: data.page + 1, keyword: data.keyword });
  }

  /** Those of before stay until the others are found. An empty keyword finds everybody. */
  search(keyword: string): Promise<void> {
    return this.read({ page: 1, keyword: keyword || null });
  }

  /** Everybody, from the first page on. Never fails. */
  refreshSilently(): Promise<void> {
    return this.refreshes.run('refresh', () =>
      this.read({ ...firstPage, silent: true }).catch((error) =>
        Log.w(`[FanClubMembersController] 静默刷新 /members 失败 anchorId=${this.anchorId}`, error),
      ),
    );
  }

  private async read({ page, keyword, silent = false }: Asked): Promise<void> {
    const request = this.requests.next();
    const { anchorId } = this;
    if (!silent)
      this.update(({ data }) =>
        data ? AsyncValue.data({ ...data, isLoadingMore: true }) : AsyncValue.loading(),
      );
    try {
      const found = await this.ref.container
        .handle(fanClubRepositoryProvider)
        .getMembers({ anchorId, pageNum: page, keyword }, { silent });
      if (!request.isCurrent) return;
      const records = found?.records ?? [];
      const before = page > 1 ? (this.state.data?.members ?? []) : [];
      this.state = AsyncValue.data({
        members: [...before, ...records],
        isLoadingMore: false,
        hasMore: records.length >= IN_PAGE,
        page,
        keyword,
      });
    } catch (error) {
      if (!request.isCurrent) return;
      this.update(({ data }) =>
        data ? AsyncValue.data({ ...data, isLoadingMore: false }) : AsyncValue.error(error),
      );
      throw error;
    }
  }
}

export const fanClubMembersControllerProvider = provideControllerFamily(
  'fanClubMembersControllerProvider',
  (anchorId: string) => new FanClubMembersController(anchorId),
  { grace: CLUB_GRACE_MS },
);
