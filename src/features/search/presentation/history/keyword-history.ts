/*
 * Holds two separate keyword lists, for the general search and for the mall, with the same rules
 * but another limit and storage. The base class trims, removes doubles and cuts, then sets the
 * state before it starts the save. Storage is read when the state is built; edits work from the
 * state.
 */
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { searchHistoryRepositoryProvider } from '../../data/search-history-repository';

/** What has been searched for, the newest first, each once. */
export abstract class KeywordHistory extends Controller<readonly string[]> {
  protected abstract readonly most: number;
  protected abstract read(): readonly string[];
  protected abstract save(keywords: readonly string[]): Promise<unknown>;

  protected override build(): readonly string[] {
    return this.read();
  }

  add(keyword: string): void {
    const word = keyword.trim();
    // Blank input changes nothing. A repeated word moves to the front, and the cut comes last, so
    // the oldest one falls off.
    if (word) this.change([word, ...this.without(word)].slice(0, this.most));
  }

  remove(keyword: string): void {
    // Compares exactly, without trimming.
    this.change(this.without(keyword));
  }

  clear(): void {
    this.change([]);
  }

  private without(keyword: string): readonly string[] {
    return this.state.filter((one) => one !== keyword);
  }

  private change(keywords: readonly string[]): void {
    this.state = keywords;
    void this.save(keywords);
  }
}

class GeneralHistory extends KeywordHistory {
  protected override readonly most = 20;
  /**
   * An arrow function looks up the repository when called, not while the object is being
   * constructed.
   */
  protected override read = () => this.repository.getSearchHistory();
  protected override save = (keywords: readonly string[]) => this.repository.saveSearchHistory(keywords);

  private get repository() {
    return this.ref.handle(searchHistoryRepositoryProvider);
  }
}

const MALL = 'mall_home_search_history_v1';

class MallHistory extends KeywordHistory {
  protected override readonly most = 10;
  protected override read = () => this.storage.getStringList(MALL) ?? [];
  /**
   * A failed write is logged and goes no further; the state keeps the new words.
   */
  protected override save = (keywords: readonly string[]) =>
    this.storage.setStringList(MALL, keywords).catch((error) => Log.e('保存商城搜索历史失败', error));

  private get storage() {
    return this.ref.handle(storageServiceProvider);
  }
}

export const searchKeywordsProvider = provideController('searchKeywords', () => new GeneralHistory());
export const mallSearchKeywordsProvider = provideController('mallSearchKeywords', () => new MallHistory());
