import type { FanClubMemberItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { type ListPage, PagedList, type PagedListState } from '@/core/state/paged-list';
import { provideControllerFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '../account/current-user-id';
import { CLUB_GRACE_MS } from './club-reading';
import { fanClubRepositoryProvider } from './fan-club-repository';

const IN_PAGE = 20;

/** The members of one anchor's club, page by page. */
export class FanClubMembersController extends PagedList<FanClubMemberItemDto> {
  protected override readonly failure = '真爱团成员加载失败';
  /** What was searched for; null for everybody. */
  keyword: string | null = null;
  private isSilent = false;

  constructor(private readonly anchorId: string) {
    super();
  }

  protected override build(): PagedListState<FanClubMemberItemDto> {
    this.ref.watch(currentUserIdProvider);
    return super.build();
  }

  /** An empty keyword finds everybody. */
  async search(keyword: string): Promise<void> {
    this.startAfresh(keyword || null);
    await this.load();
  }

  /** Everybody, from the first page on. Never fails, and the user hears of nothing. */
  async refreshSilently(): Promise<void> {
    if (this.keyword) this.startAfresh(null);
    this.isSilent = true;
    await this.load().finally(() => {
      this.isSilent = false;
    });
  }

  /** Those of before go at once: nobody should take them for what was found, or who was found for everybody. */
  private startAfresh(keyword: string | null): void {
    this.keyword = keyword;
    this.state = { status: 'loading', items: [], page: 0, hasMore: false, isLoadingMore: false };
  }

  protected override async readPage(pageNum: number): Promise<ListPage<FanClubMemberItemDto>> {
    const { anchorId, keyword, isSilent: silent } = this;
    const repository = this.ref.container.handle(fanClubRepositoryProvider);
    const found = await repository.getMembers({ anchorId, pageNum, keyword }, { silent });
    const items = found?.records ?? [];
    return { items, hasMore: items.length >= IN_PAGE };
  }
}

export const fanClubMembersControllerProvider = provideControllerFamily(
  'fanClubMembersControllerProvider',
  (anchorId: string) => new FanClubMembersController(anchorId),
  { grace: CLUB_GRACE_MS },
);
