import { Controller, provideController } from '@/core/state/provider';

export class ClubMembership extends Controller<boolean> {
  protected override build(): boolean {
    return false;
  }

  /** For clubs alone. */
  become(isActive: boolean): void {
    this.state = isActive;
  }
}

/** Whether the viewer is a member of the host's fan club whose time hasn't run out, as the club's own page says. */
export const clubMembershipProvider = provideController('clubMembership', () => new ClubMembership(), {
  keep: 'visit',
});
