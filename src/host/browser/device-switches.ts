import { deferred } from '@/core/async/deferred';

/**
 * What a person has set for this device in the workbench, by name (`payment.answer`). Nothing set means the default
 * of whoever asks, so everything works without a workbench. So does null, and a value of another kind than a default
 * that isn't null.
 */
export class DeviceSwitches {
  private readonly values = new Map<string, unknown>();
  private readonly listeners = new Map<string, Set<() => void>>();
  private unconfirmed = new Set<string>();
  private readonly known = deferred<void>();

  /** Ends once the switches have come, or can't. For answers that are asked for so early that they'd miss them. */
  readonly settled = this.known.promise;

  get<T>(name: string, fallback: T): T {
    const value = this.values.get(name);
    const fits = value != null && (fallback === null || typeof value === typeof fallback);
    return fits ? (value as T) : fallback;
  }

  /** Tells each change until the answered function is called. */
  listen<T>(name: string, fallback: T, tell: (value: T) => void): () => void {
    const hear = () => tell(this.get(name, fallback));
    const hearing = this.listeners.get(name) ?? new Set();
    this.listeners.set(name, hearing.add(hear));
    return () => hearing.delete(hear);
  }

  set(name: string, value: unknown): void {
    this.unconfirmed.delete(name);
    if (Object.is(this.values.get(name), value)) return;
    this.values.set(name, value);
    this.tell(name);
  }

  /** All switches are about to be set again. Until `endRefresh` the old ones hold. */
  beginRefresh(): void {
    this.unconfirmed = new Set(this.values.keys());
  }

  /** Switches that weren't set again go back to their defaults. */
  endRefresh(): void {
    for (const name of this.unconfirmed) {
      this.values.delete(name);
      this.tell(name);
    }
    this.unconfirmed.clear();
    this.known.resolve();
  }

  private tell(name: string): void {
    for (const hear of [...(this.listeners.get(name) ?? [])]) hear();
  }
}
