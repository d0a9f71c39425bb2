import { type Deferred, deferred } from '../async/deferred';

export type TransferStatus = 'pending' | 'running' | 'completed' | 'failed' | 'cancelled';

/** One download, for whoever watches it. Once it has ended nothing of it changes any more. */
export class TransferTask {
  status: TransferStatus = 'pending';
  /** From 0 to 1; never falls. */
  progress = 0;
  /** Why it has failed, in words for the user. */
  error: string | null = null;
  private readonly stop = new AbortController();
  private readonly end: Deferred<void> = deferred();
  private readonly listeners = new Set<(task: TransferTask) => void>();

  constructor(
    readonly url: string,
    readonly savePath: string,
  ) {}

  /** Settles when the download has ended, however it did. */
  get ended(): Promise<void> {
    return this.end.promise;
  }

  get hasEnded(): boolean {
    return this.status !== 'pending' && this.status !== 'running';
  }

  get signal(): AbortSignal {
    return this.stop.signal;
  }

  /** Tells each change until the answered function is called. */
  listen(tell: (task: TransferTask) => void): () => void {
    this.listeners.add(tell);
    return () => this.listeners.delete(tell);
  }

  /** What has come stays on the device, for the next download to go on from. */
  cancel(): void {
    this.finish('cancelled');
    this.stop.abort();
  }

  updateProgress(progress: number): void {
    if (progress < this.progress) return;
    this.change({ progress: Math.min(progress, 1), status: 'running' });
  }

  complete(): void {
    this.finish('completed', { progress: 1 });
  }

  fail(error: string): void {
    this.finish('failed', { error });
  }

  private finish(status: TransferStatus, rest: Partial<TransferTask> = {}): void {
    this.change({ ...rest, status });
    this.end.resolve();
  }

  private change(change: Partial<TransferTask>): void {
    if (this.hasEnded) return;
    Object.assign(this, change);
    for (const tell of [...this.listeners]) tell(this);
  }
}
