import { type Cancel, clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import type { LiveTicketFreeGrantBatchResDto } from '@/core/network/api/live/live-ticket-dto';
import { Page } from '@/core/network/page';
import { Controller, provideController } from '@/core/state/provider';
import { liveTicketRepositoryProvider } from '../../data/live-ticket-repository';
import {
  candidateItem,
  freeUserItem,
  hasFurther,
  isSamePerson,
  type LiveStreamingPaidSettingsUserItem,
} from '../../domain/ticket-person';
import { PeopleList } from '../people/people-list';

/** Where the candidates come from: who follows the anchor, or who has spent something on them. */
export type CandidateSource = 'FAN' | 'CONSUME';
export const candidateSources: readonly CandidateSource[] = ['FAN', 'CONSUME'];

/** `unready`: nobody knows for how long yet. `busy`: something else is under way, and this came to nothing. */
export type FreeEntryOutcome = 'done' | 'unready' | 'failed' | 'busy';

type Item = LiveStreamingPaidSettingsUserItem;

const TYPING_MS = 300;
const FOR_EVER = '0';
const MOST_PAGES = 50;
const IN_PAGE = 50;
const IN_LARGE_PAGE = 100;

/** Who isn't let in for nothing yet. */
class Candidates extends PeopleList {
  protected override readonly failure = '加载免票候选人失败';
  source: CandidateSource = 'FAN';

  /** Those of the other list go at once, since nobody should take them for people of this one. */
  changeSource(source: CandidateSource): void {
    this.source = source;
    this.patch({ status: 'loading', items: [], hasMore: false });
    void this.load();
  }

  protected override async read(current: number) {
    const ask = { current, candidateType: this.source, keyword: this.query };
    return Page.convert(
      await this.ref.handle(liveTicketRepositoryProvider).listFreeUserCandidates(ask),
      candidateItem,
    );
  }
}

class FreeUsers extends PeopleList {
  protected override readonly failure = '加载已免票用户失败';

  protected override async read(current: number) {
    const ask = { current, size: IN_PAGE, keyword: this.query };
    return Page.convert(await this.ref.handle(liveTicketRepositoryProvider).listFreeUsers(ask), freeUserItem);
  }
}

const own = { of: 'account' } as const;

export const candidatesProvider = provideController('freeEntryCandidates', () => new Candidates(), own);
export const freeUsersProvider = provideController('freeUsers', () => new FreeUsers(), own);

/** Whom the anchor lets in without a ticket, and where those come from who could be. One change at a time. */
export class FreeEntryUsers extends Controller<CandidateSource> {
  private durationId: string | null = null;
  private isBusy = false;
  private stopTyping: Cancel = () => {};
  private readonly candidates = this.ref.handle(candidatesProvider);
  private readonly freeUsers = this.ref.handle(freeUsersProvider);

  protected override build(): CandidateSource {
    this.ref.onDispose(() => this.stopTyping());
    return this.candidates.source;
  }

  protected override start(): void {
    void this.readDuration();
  }

  get candidateQuery(): string {
    return this.candidates.query;
  }

  changeSource(source: CandidateSource): void {
    if (source === this.state) return;
    this.state = source;
    this.candidates.changeSource(source);
  }

  /** Looks when the anchor has stopped typing. */
  search(list: 'candidates' | 'freeUsers', text: string, afterMs = TYPING_MS): void {
    this[list].lookFor(text.trim());
    this.stopTyping();
    this.stopTyping = clock.after(afterMs, () => void this[list].load());
  }

  /** All of them, whatever was searched for before. */
  showFreeUsers(): void {
    this.freeUsers.query = '';
    void this.freeUsers.load();
  }

  /** The list of candidates is read anew, since those who are taken off it are candidates again. */
  leaveFreeUsers(): void {
    this.freeUsers.query = '';
    void this.refreshBoth();
  }

  async grant(person: Item): Promise<FreeEntryOutcome> {
    if (this.freeUsers.state.items.some((one) => isSamePerson(one, person))) return 'done';
    if (!person.userId) {
      Log.w('[PaidSettings] 选择免票用户失败：候选人缺少 userId');
      return 'failed';
    }
    return this.letIn(`设置免票用户失败 userId=${person.userId}`, async (freeDurationOptionId) => {
      await this.tickets.saveFreeUser({ userId: person.userId, freeDurationOptionId });
      await this.freeUsers.load();
      this.candidates.keepOnly((one) => !isSamePerson(one, person));
    });
  }

  /** Everybody whom the list of candidates would show to its end. */
  grantAll(): Promise<FreeEntryOutcome> {
    return this.letIn('一键免票失败', async (freeDurationOptionId) => {
      const ask = { candidateType: this.state, keyword: this.candidates.query };
      const reply = await this.tickets.batchSaveFreeUsers({ freeDurationOptionId, ...ask });
      await this.freeUsers.load();
      const skipped = skippedIn(reply);
      this.candidates.keepOnly(({ userId }) => skipped.has(userId));
    });
  }

  async grantMany(people: readonly Item[]): Promise<FreeEntryOutcome> {
    const userIds = people.map(({ userId }) => userId).filter(Boolean);
    if (userIds.length === 0) return 'done';
    return this.letIn('批量免票失败', async (freeDurationOptionId) => {
      const skipped = skippedIn(await this.tickets.batchSaveFreeUsers({ freeDurationOptionId, userIds }));
      await this.freeUsers.load();
      this.candidates.keepOnly(({ userId }) => !userIds.includes(userId) || skipped.has(userId));
    });
  }

  async remove({ userId }: Item): Promise<FreeEntryOutcome> {
    if (!userId) return 'failed';
    return this.alone(`移除免票用户失败 userId=${userId}`, async () => {
      await this.tickets.removeFreeUsers({ userIds: [userId] });
      await this.refreshBoth();
    });
  }

  /** All of them, also those whom the search doesn't show. */
  removeAll(): Promise<FreeEntryOutcome> {
    return this.alone('清空免票用户失败', async () => {
      const userIds = await this.everyFreeUser();
      if (userIds.length === 0 || !this.ref.isCurrent) return;
      await this.tickets.removeFreeUsers({ userIds });
      await this.refreshBoth();
    });
  }

  private async everyFreeUser(): Promise<readonly string[]> {
    const ids = new Set<string>();
    for (let current = 1; current <= MOST_PAGES && this.ref.isCurrent; current++) {
      const page = await this.tickets.listFreeUsers({ current, size: IN_LARGE_PAGE });
      for (const { userId } of page.records) if (userId.trim()) ids.add(userId.trim());
      if (!hasFurther(page, current, IN_LARGE_PAGE)) break;
    }
    return [...ids];
  }

  /** Whoever is told to try again must be able to, so the durations are asked for once more when they are missing. */
  private async letIn(
    failure: string,
    work: (durationId: string) => Promise<void>,
  ): Promise<FreeEntryOutcome> {
    const { durationId } = this;
    if (durationId) return this.alone(failure, () => work(durationId));
    Log.w('[PaidSettings] 选择免票用户失败：免票时长选项未就绪');
    void this.readDuration();
    return 'unready';
  }

  private async alone(failure: string, work: () => Promise<void>): Promise<FreeEntryOutcome> {
    if (this.isBusy) return 'busy';
    this.isBusy = true;
    try {
      await work();
      return 'done';
    } catch (error) {
      Log.e(`[PaidSettings] ${failure}`, error);
      return 'failed';
    } finally {
      this.isBusy = false;
    }
  }

  private async readDuration(): Promise<void> {
    try {
      const options = await this.tickets.listFreeDurationOptions();
      const option = options.find(({ dictCode }) => dictCode.trim() === FOR_EVER) ?? options[0];
      this.durationId = option?.id.trim() || null;
    } catch (error) {
      Log.e('[PaidSettings] 加载免票时长选项失败', error);
    }
  }

  private async refreshBoth(): Promise<void> {
    await Promise.all([this.freeUsers.load(), this.candidates.load()]);
  }

  private get tickets() {
    return this.ref.handle(liveTicketRepositoryProvider);
  }
}

const skippedIn = ({ skipped }: LiveTicketFreeGrantBatchResDto): ReadonlySet<string> =>
  new Set(skipped.map(({ userId }) => userId.trim()).filter(Boolean));

export const freeEntryUsersProvider = provideController('freeEntryUsers', () => new FreeEntryUsers(), own);
