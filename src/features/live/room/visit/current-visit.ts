import { Controller, provideController } from '@/core/state/provider';
import type { Visit, VisitRole } from '../domain/visit';

let visits = 0;

/**
 * Who visits which room, or nobody. One visit at a time: a new one ends the last, and signing out ends it too. What is
 * provided with `keep: 'visit'` lives as long as this.
 */
export class CurrentVisit extends Controller<Visit | null> {
  private life = new AbortController();

  protected override build(): Visit | null {
    this.ref.onDispose(() => this.life.abort());
    return null;
  }

  /** Entries call `beginVisit`, which also starts what runs in every room. */
  begin(role: VisitRole, roomId: string): Visit {
    const life = new AbortController();
    const visit = { id: `visit-${++visits}`, role, roomId, signal: life.signal };
    this.become(visit, life);
    return visit;
  }

  /** Ends this visit and no newer one: a leave may take its time. Without one, whichever there is. */
  end(visit = this.state): void {
    if (visit && this.state === visit) this.become(null, new AbortController());
  }

  private become(visit: Visit | null, life: AbortController): void {
    this.life.abort();
    this.life = life;
    this.state = visit;
  }
}

export const currentVisitProvider = provideController('currentVisit', () => new CurrentVisit(), {
  keep: 'account',
});
