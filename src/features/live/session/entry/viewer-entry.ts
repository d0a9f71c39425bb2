import { Generations } from '@/core/async/generations';
import { Log } from '@/core/log/log';
import type { LiveRuntimeSnapshotV2 } from '@/core/network/api/live/live-record-runtime-v2-api';
import type { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { ApiException } from '@/core/network/api-exception';
import { LiveBusinessErrorCodes } from '@/core/network/live-business-error-codes';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Controller, provideController } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { OutdoorStatementGate } from '@/shared/agreements/outdoor-statement-gate';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { liveRecordRuntimeRepositoryV2Provider } from '../../room/data/live-record-runtime-repository-v2';
import { liveRepositoryProvider } from '../../room/data/live-repository';
import { categoryOf } from '../../room/domain/room-facts';
import { kickedExitSignal } from '../../room/signals/kicked-exit';
import { roomProvider } from '../../room/state/room';
import { leaveRoomPage, roomPageProvider } from '../leave-room';
import { entitlementOf } from './entitlement';
import { greetMonthly } from './monthly-greeting';
import { recordPermissionProvider } from './record-permission';

interface Found {
  readonly info: LiveRoomNewInfoVO;
  /** Null when the room has no open broadcast. */
  readonly record: LiveRuntimeSnapshotV2 | null;
}

/** `unreachable`: the room couldn't be read, and is tried again when the viewer wants it or the network is back. */
export type EntryState = 'entering' | 'unreachable' | 'decided';

/**
 * What stands between the tap on a room and its picture. The room's stage says how it ended; whoever has bought a ticket or
 * given the password enters once more, so that nobody slips past one of the other checks.
 */
export class ViewerEntry extends Controller<EntryState> {
  private readonly runs = new Generations();
  private readonly room = this.ref.handle(roomProvider);
  private isPasswordGiven = false;

  protected override build(): EntryState {
    return 'entering';
  }

  protected override start(): void {
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      if (this.state === 'unreachable') void this.enterAgain();
    });
  }

  /** `screen`: the room's page, over which questions open. */
  async enter(screen: ScreenContext): Promise<void> {
    const { room } = this;
    const run = this.runs.next();
    const isWanted = () => run.isCurrent && room.isCurrent && screen.isShown;
    this.state = 'entering';
    room.change('entering');
    await this.check(screen, isWanted);
    if (isWanted() && this.state === 'entering') this.state = 'decided';
  }

  /** Something has changed while the viewer waited before a gate. */
  async enterAgain(): Promise<void> {
    const page = this.ref.container.read(roomPageProvider);
    if (page) await this.enter(page);
  }

  async passwordGiven(screen: ScreenContext): Promise<void> {
    this.isPasswordGiven = true;
    await this.enter(screen);
  }

  /** In this order, since each check may ask the viewer for something. */
  private async check(screen: ScreenContext, isWanted: () => boolean): Promise<void> {
    const { room } = this;
    const { container } = screen;
    const mayRecord = container.future(recordPermissionProvider);
    const found = await this.read(isWanted);
    if (!found || !isWanted()) return;

    const { info, record } = found;
    // Whoever isn't wanted here is led away as soon as that is known (`shut-out.ts`).
    room.takeInfo(info);
    if (!isWanted()) return;
    room.takeRecord(record);
    if (!record || record.liveState === 'ENDED') return room.change('broadcast over');

    if (this.owesPassword(info)) {
      room.change('password wanted');
      // With another account the room is visited anew.
      if (container.read(currentUserIdProvider) === null) await AppRouteFacade.pushLogin(screen);
      return;
    }
    // The screen has to be protected before there is anything to record.
    await mayRecord;
    if (!isWanted()) return;
    if (record.liveState === 'PREPARING') return room.change('host not ready');

    const mayGoOn = await OutdoorStatementGate.ensureAccepted(screen, categoryOf(room.state), {
      requireLogin: false,
    });
    if (!isWanted()) return;
    if (!mayGoOn) return leaveRoomPage(screen);

    if (!entitlementOf(container, room.state).isAdmitted) return room.change('ticket wanted');
    room.change('admitted');
    greetMonthly(screen, room);
  }

  /** All at once. Null when the answer has been dealt with. */
  private async read(isWanted: () => boolean): Promise<Found | null> {
    const { container } = this.ref;
    const roomId = this.room.state.visit?.roomId ?? '';
    try {
      const [info, record] = await Promise.all([
        container.handle(liveRepositoryProvider).getRoomInfo({ roomId }),
        container.handle(liveRecordRuntimeRepositoryV2Provider).getRoomSnapshot(roomId),
      ]);
      return { info, record };
    } catch (error) {
      if (isWanted()) this.takeRefusal(error);
      return null;
    }
  }

  private takeRefusal(error: unknown): void {
    if (error instanceof ApiException) {
      if (LiveBusinessErrorCodes.isEncryptPasswordRequired(error)) return this.room.change('password wanted');
      if (LiveBusinessErrorCodes.isKickedFromRoom(error))
        return this.ref.container.handle(kickedExitSignal).post();
      return this.room.change('refused');
    }
    Log.e('[LiveController] loadAudienceRoomInfo failed', error);
    this.state = 'unreachable';
  }

  private owesPassword({ userPermission }: LiveRoomNewInfoVO): boolean {
    if (this.isPasswordGiven || !userPermission) return false;
    return userPermission.encryptRequired && !userPermission.hasEncryptPermission;
  }
}

export const viewerEntryProvider = provideController('viewerEntry', () => new ViewerEntry(), {
  keep: 'visit',
});
