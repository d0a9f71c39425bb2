import { Log } from '@/core/log/log';

/** One listener for each key, told in the order in which the keys came. One that fails keeps nobody else from hearing. */
export class KeyedListeners<Told extends readonly unknown[]> {
  private readonly all = new Map<string, (...told: Told) => void>();

  add(key: string, hear: (...told: Told) => void): void {
    const name = key.trim();
    if (name) this.all.set(name, hear);
  }

  remove(key: string): void {
    this.all.delete(key.trim());
  }

  get isEmpty(): boolean {
    return this.all.size === 0;
  }

  /** Who comes or goes meanwhile does so for the next time. */
  tell(...told: Told): void {
    for (const [key, hear] of [...this.all]) {
      try {
        hear(...told);
      } catch (error) {
        Log.e(`[TencentImService] listener failed key=${key}`, error);
      }
    }
  }
}
