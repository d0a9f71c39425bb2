import { type Cancel, clock } from '@/core/async/clock';
import { freshReadings } from '@/core/async/fresh-readings';
import { Log } from '@/core/log/log';
import type { LivePunishStatusVo } from '@/core/network/api/live/live-audience-dto';
import { Controller, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { liveRepositoryProvider } from '../data/live-repository';
import { isSessionMuteFromPunishStatus, resolveMutedUntilFromPunishStatus } from '../domain/live-moderation';
import { kickedExitSignal } from '../signals/kicked-exit';
import { roomProvider } from './room';

/** Null for who may talk. `until`: in milliseconds since the epoch, null for as long as the broadcast lasts. */
export type OwnMuteState = { readonly until: number | null } | null;

/**
 * Whether the user may talk in this room. A message says that something has changed, and counts at once; what the service
 * answers when it is asked then takes its place, whichever of the two it is.
 */
export class OwnMute extends Controller<OwnMuteState> {
  private cancelEnd: Cancel = () => {};

  protected override build(): OwnMuteState {
    this.ref.onDispose(() => this.cancelEnd());
    return null;
  }

  protected override start(): void {
    // The room's own description says that somebody is muted, but not until when.
    this.ref.listen(
      roomProvider,
      ({ info }, before) => {
        const access = info?.viewerAccess;
        if (!access || info === before?.info) return;
        if (!access.banned && !access.timeBanned) return this.lift();
        if (!this.state) this.mute();
        void this.readAgain();
      },
      { immediate: true },
    );
  }

  mute(until: number | null = null): void {
    this.cancelEnd();
    if (until !== null) this.cancelEnd = clock.after(until - clock.now(), () => this.lift());
    this.state = { until };
  }

  lift(): void {
    this.cancelEnd();
    if (this.state !== null) this.state = null;
  }

  /** For whoever wants to say something. Without an end it may be over unheard: the next try then goes through. */
  hinders(): boolean {
    if (this.state?.until === null) void this.readAgain();
    return this.state !== null;
  }

  /** Asks the service; nothing changes when it can't be asked. */
  readonly readAgain = freshReadings(async () => {
    const { container } = this.ref;
    const roomId = container.read(roomProvider).visit?.roomId;
    const targetUserId = container.read(currentUserIdProvider);
    if (!roomId || !targetUserId) {
      Log.w(`[LiveAudiencePunishPrefetch] 跳过处罚查询 roomId=${roomId} targetUserId=${targetUserId}`);
      return false;
    }
    const status = await container.handle(liveRepositoryProvider).getPunishStatus({ roomId, targetUserId });
    if (!status || !this.ref.isCurrent) return false;
    this.take(status);
    return true;
  });

  private take(status: LivePunishStatusVo): void {
    if (status.kickedOut || status.black) return this.ref.container.handle(kickedExitSignal).post();
    // Other decisions have an end, too.
    const isMuted = status.banned || status.timeBanned;
    const until = resolveMutedUntilFromPunishStatus(status);
    if (isMuted && (until !== null || isSessionMuteFromPunishStatus(status))) this.mute(until);
    else this.lift();
  }
}

export const ownMuteProvider = provideController('ownMute', () => new OwnMute(), { keep: 'visit' });
