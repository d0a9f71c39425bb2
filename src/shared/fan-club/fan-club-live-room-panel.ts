import { Deadline } from '@/core/async/deadline';
import type { FanClubLiveRoomPanelDto } from '@/core/network/api/fan-club/fan-club-dto';
import { provideControllerFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '../account/current-user-id';
import { CLUB_GRACE_MS, ClubReading } from './club-reading';
import { fanClubRepositoryProvider } from './fan-club-repository';

const FRESH_MS = 5000;

export class FanClubLiveRoomPanelQuery extends ClubReading<FanClubLiveRoomPanelDto | null> {
  private freshness = Deadline.at(0);

  protected override async ask(how: { readonly silent: boolean }): Promise<FanClubLiveRoomPanelDto | null> {
    const { anchorId } = this;
    const { container } = this.ref;
    // A page of the last user's may still show it when somebody else signs in.
    if (!(Number(anchorId) >= 1) || anchorId !== container.read(currentUserIdProvider)) return null;
    const panel = await container.handle(fanClubRepositoryProvider).getLiveRoomPanel({ anchorId }, how);
    this.freshness = Deadline.in(FRESH_MS);
    return panel;
  }

  /** Unforced, a panel of the last five seconds is new enough, and so is an answer on its way. */
  override async refreshSilently({ force = false } = {}): Promise<void> {
    const { status, data } = this.state;
    const isFresh = status === 'loading' || (data && !this.freshness.isOver);
    if (force || !isFresh) await super.refreshSilently();
  }

  /** The club has risen. */
  applyClubLevelFromIm(currentLevel: number): void {
    if (currentLevel < 1) return;
    this.hear((panel) => ({ ...panel, overview: panel.overview && { ...panel.overview, currentLevel } }));
  }
}

/** An anchor's own club as they see it while they are live. */
export const fanClubLiveRoomPanelProvider = provideControllerFamily(
  'fanClubLiveRoomPanelProvider',
  (anchorId: string) => new FanClubLiveRoomPanelQuery(anchorId),
  { grace: CLUB_GRACE_MS },
);
