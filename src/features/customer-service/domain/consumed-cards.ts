import { Controller, provideController } from '@/core/state/provider';

/** Cards that the user has sent or closed, as their JSON texts: they aren't offered again. */
class ConsumedCards extends Controller<ReadonlySet<string>> {
  protected build(): ReadonlySet<string> {
    return new Set();
  }

  add(card: string): void {
    this.update((cards) => new Set(cards).add(card));
  }
}

export const consumedCardsProvider = provideController('consumedCardsProvider', () => new ConsumedCards(), {
  keep: 'account',
});
