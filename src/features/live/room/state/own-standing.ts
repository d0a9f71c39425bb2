import { Controller, provideController } from '@/core/state/provider';
import { runtimeSyncedAnchorLevelProvider } from '@/shared/account/anchor-level';
import { isSupervisor } from '../data/im-repository';
import { LiveChatFanClubTagInfo } from '../domain/live-chat-fan-club-tag-info';
import { roomProvider } from './room';
import { roomLoginProvider } from './room-login';

/** How the user appears among the people of this room: as they were let in, and as messages have told it since. */
export interface OwnStanding {
  readonly clubTag: LiveChatFanClubTagInfo | null;
  readonly badgeUrl: string | null;
  /** Ahead of the profile's level, or null. */
  readonly level: number | null;
  /** Whether the user keeps order here. */
  readonly isSupervisor: boolean;
}

/** What is left out stays as it is. */
interface ClubNews {
  readonly clubName?: string | null;
  readonly clubLevel?: number | null;
  readonly themeColor?: string | null;
  readonly badgeUrl?: string | null;
}

export class OwnStandingController extends Controller<OwnStanding> {
  protected override build(): OwnStanding {
    return { clubTag: null, badgeUrl: null, level: null, isSupervisor: false };
  }

  protected override start(): void {
    this.ref.listen(
      roomLoginProvider,
      (login) => {
        if (!login) return;
        this.update(({ level }) => ({
          level,
          clubTag: LiveChatFanClubTagInfo.fromRegisterOrLogin(login),
          badgeUrl: login.badgeUrl?.trim() || null,
          isSupervisor: isSupervisor(login),
        }));
        // The profile may be older.
        const isAnchor = this.ref.container.read(roomProvider).visit?.role === 'anchor';
        if (isAnchor)
          this.ref.container.handle(runtimeSyncedAnchorLevelProvider).apply(login.anchorLevel ?? -1);
      },
      { immediate: true },
    );
  }

  /** After a join, a renewal or a new level in the club. */
  wearClub({ clubName, clubLevel, themeColor, badgeUrl }: ClubNews): void {
    this.update((now) => ({
      ...now,
      badgeUrl: badgeUrl?.trim() || now.badgeUrl,
      clubTag:
        LiveChatFanClubTagInfo.of({
          clubName: clubName?.trim() || now.clubTag?.clubName,
          clubLevel: clubLevel && clubLevel > 0 ? clubLevel : now.clubTag?.clubLevel,
          themeColor: themeColor?.trim() || now.clubTag?.themeColor,
        }) ?? now.clubTag,
    }));
  }

  leaveClub(): void {
    this.patch({ clubTag: null, badgeUrl: null });
  }

  /** A level never falls. */
  riseTo(level: number): void {
    if (level > (this.state.level ?? 0)) this.patch({ level });
  }

  keepOrder(isSupervisor: boolean): void {
    this.patch({ isSupervisor });
  }
}

export const ownStandingProvider = provideController('ownStanding', () => new OwnStandingController(), {
  keep: 'visit',
});
