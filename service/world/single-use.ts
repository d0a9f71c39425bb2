import { randomUUID } from 'node:crypto';
import { clock } from '@/core/async/clock';

/** Tickets for things that are waited for: each can be taken once, and not after its time. */
export class SingleUse<T> {
  private readonly kept = new Map<string, { readonly value: T; readonly until: number }>();

  constructor(private readonly lifeMs: number) {}

  /** Answers the ticket, which is the given one or one that nobody can guess. */
  keep(value: T, ticket: string = randomUUID()): string {
    for (const [old, { until }] of this.kept) if (until <= clock.now()) this.kept.delete(old);
    this.kept.set(ticket, { value, until: clock.now() + this.lifeMs });
    return ticket;
  }

  take(ticket: string): T | null {
    const found = this.kept.get(ticket);
    this.kept.delete(ticket);
    return found && found.until > clock.now() ? found.value : null;
  }
}
