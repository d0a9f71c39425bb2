import { type FamilyBoundAnchorDto, familyApiProvider } from '@/core/network/api/anchor/family-api';
import { ServiceCalls } from '@/core/network/service-calls';
import { type ListPage, PagedList } from '@/core/state/paged-list';
import { provideController } from '@/core/state/provider';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';

/** An anchor of the clan that the user leads. */
export interface ClanBoundAnchor {
  readonly userId: string;
  readonly name: string;
  readonly avatarUrl: string;
  /** 1 for men, 2 for women, 0 for who doesn't say. */
  readonly gender: number;
  readonly level: number | null;
  readonly levelIcon: string | null;
  readonly boundAt: Date | null;
}

const genders: Readonly<Record<string, number>> = { '1': 1, M: 1, '0': 2, F: 2 };

const anchorOf = (said: FamilyBoundAnchorDto): ClanBoundAnchor => ({
  userId: (said.anchorUserId ?? said.anchorNo)?.trim() ?? '',
  name: said.anchorName?.trim() || '--',
  avatarUrl: said.anchorPic?.trim() ?? '',
  gender: genders[said.sex?.trim() ?? ''] ?? 0,
  level: said.level,
  levelIcon: said.levelIcon?.trim() || null,
  boundAt: parseBackendDateTime(said.bindTime),
});

const FULL_PAGE = 20;

/** It stays while the user is elsewhere, and each visit reads it anew. */
class ClanBoundAnchors extends PagedList<ClanBoundAnchor> {
  protected override readonly failure = '[ClanBoundAnchors] 加载 /family/anchor/page 失败';
  protected override keyOf = ({ userId }: ClanBoundAnchor) => userId;
  private readonly calls = new ServiceCalls(this.ref);
  private total = 0;

  /** Of all, as the service counts them. */
  get count(): number {
    return this.total || this.state.items.length;
  }

  protected override async readPage(asked: number): Promise<ListPage<ClanBoundAnchor>> {
    // The list says by itself what can't be had.
    const { records, total, size, current } = await this.calls.make({ name: '获取绑定主播' }, () =>
      this.ref.container.read(familyApiProvider).getBoundAnchorPage({ current: asked }),
    );
    this.total = total;
    const bound = records.filter(({ status }) => status !== false).map(anchorOf);
    const items = bound.filter(({ userId }) => userId);
    const full = size || FULL_PAGE;
    return { items, hasMore: total < 1 ? items.length >= full : full * current < total };
  }
}

export const clanBoundAnchorsProvider = provideController(
  'clanBoundAnchorsProvider',
  () => new ClanBoundAnchors(),
  { keep: 'account' },
);
