import { clock } from '@/core/async/clock';
import type { LiveRuntimeSnapshotV2 } from '@/core/network/api/live/live-record-runtime-v2-api';
import type { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { Controller, provideController } from '@/core/state/provider';
import { causesOfOwnReading, causesOfReading } from '../domain/record-reading';
import { type Brings, type Cause, roomAfter } from '../domain/room-causes';
import { type RoomState, roomAtStart } from '../domain/room-state';
import { accessOfInfo } from '../domain/viewer-access';
import { currentVisitProvider } from '../visit/current-visit';

/**
 * The room of the running visit. Take the object before the first wait and keep it: once its visit is over it changes
 * nothing. Asked for again after a wait, it may be the next visit's room.
 */
export class Room extends Controller<RoomState> {
  protected override build(): RoomState {
    return roomAtStart(this.ref.container.read(currentVisitProvider));
  }

  /** False once the visit is over. */
  get isCurrent(): boolean {
    return this.ref.isCurrent;
  }

  /** The one way to write: says what has happened, and what that brings along. */
  change<C extends Cause>(cause: C, ...[brought]: keyof Brings[C] extends never ? [] : [Brings[C]]): void {
    this.update((now) => roomAfter(now, cause, (brought ?? {}) as Brings[C], clock.now()));
  }

  takeInfo(info: LiveRoomNewInfoVO): void {
    this.change('info read', { info, access: accessOfInfo(info) });
  }

  /**
   * Takes in the service's word on the broadcast; null for none that is open. Listeners hear of it once. `created`: this
   * device has just opened it.
   */
  takeRecord(reply: LiveRuntimeSnapshotV2 | null, created = false): void {
    const isOwn = this.state.visit?.role === 'anchor';
    const causes = isOwn
      ? causesOfOwnReading(this.state, reply, created)
      : causesOfReading(this.state, reply);
    this.update((before) =>
      causes.reduce((now, [cause, brought]) => roomAfter(now, cause, brought as never, clock.now()), before),
    );
  }
}

export const roomProvider = provideController('room', () => new Room(), { keep: 'visit' });
