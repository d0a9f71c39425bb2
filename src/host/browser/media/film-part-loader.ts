/*
 * Hands requests for film parts to one shared worker and turns its news into the callbacks that
 * hls.js expects. A load registers a listener under the loader's number and then sends the order;
 * news with that number moves the statistics on, until the part or a refusal ends the load.
 * Removing the listener marks that end, so later news finds nobody.
 */
import { BaseLoader, type FragmentLoaderContext } from 'hls.js/light';
import type { PartNews, PartOrder } from './film-part-worker';
import FilmPartWorker from './film-part-worker?worker';

let worker: Worker | null = null;
let count = 0;
const listeners = new Map<number, (news: PartNews) => void>();

function openWorker(): Worker {
  const opened = new FilmPartWorker();
  opened.onmessage = ({ data: news }: MessageEvent<PartNews>) => listeners.get(news.id)?.(news);
  // Its code couldn't be had, say. Whoever tries again gets another one.
  opened.onerror = () => {
    opened.terminate();
    worker = null;
    // Goes through a copy: each listener removes itself on hearing this, and one added meanwhile
    // by a new attempt would otherwise be refused too.
    for (const [id, hear] of [...listeners]) hear({ id, refused: 0 });
  };
  return opened;
}

function order(order: PartOrder): void {
  worker ??= openWorker();
  worker.postMessage(order);
}

/** How the library gets a film's parts: by a worker, and not by the page's own thread, as its own loaders do. */
export class FilmPartLoader extends BaseLoader {
  declare context: FragmentLoaderContext | null;
  private readonly id = ++count;

  protected loadInternal(): void {
    const { id, context, config } = this;
    if (!context || !config) return;
    listeners.set(id, (news) => this.hear(news));
    order({ id, address: context.url, referrer: location.href });
    this.allow(config.loadPolicy.maxTimeToFirstByteMs);
  }

  protected abortInternal(): void {
    clearTimeout(this.requestTimeout);
    // Without a listener the part has come, was refused or was never ordered, so the worker has
    // nothing to stop.
    if (!listeners.delete(this.id)) return;
    this.stats.aborted = true;
    order({ id: this.id, isOver: true });
  }

  protected resetInternalLoader(): void {}

  protected getNetworkDetails(): null {
    return null;
  }

  getCacheAge(): null {
    return null;
  }

  getResponseHeader(): null {
    return null;
  }

  private hear(news: PartNews): void {
    const { stats, context, config, callbacks } = this;
    if (!context || !config || !callbacks) return;
    const { loading } = stats;
    const now = performance.now();
    if ('loaded' in news) {
      // The first news ends the wait for a first byte. The limit for the whole load counts from
      // its start: of 20000 ms, 19700 are left if news comes after 300.
      if (loading.first === 0) this.allow(config.loadPolicy.maxLoadTimeMs - (now - loading.start));
      loading.first ||= now;
      stats.loaded = news.loaded;
      stats.total = news.total;
      return;
    }
    clearTimeout(this.requestTimeout);
    listeners.delete(this.id);
    if ('refused' in news)
      return callbacks.onError({ code: news.refused, text: 'The part is refused' }, context, null, stats);
    const { part } = news;
    loading.first ||= now;
    loading.end = now;
    stats.loaded = part.byteLength;
    stats.total = part.byteLength;
    callbacks.onProgress?.(stats, context, part, null);
    callbacks.onSuccess({ url: context.url, data: part, code: 200 }, stats, context, null);
  }

  /** So much time until something comes. */
  private allow(ms: number): void {
    clearTimeout(this.requestTimeout);
    this.requestTimeout = setTimeout(() => this.loadtimeout(), ms) as unknown as number;
  }
}
