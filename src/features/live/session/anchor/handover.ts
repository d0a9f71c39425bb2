/*
 * Serves both ends of a handover with one object. On the new phone, a connected push or a ready
 * message line leads to `announce`, which looks up the previous hold and gives
 * `LiveControlHandoverDelivery` a signal for it. On the old phone, `hear` passes signals through
 * the same delivery to `obey`, which raises `handedOver` in the room and starts `watch`. That flag
 * stands until the room's state drops it after a reading or `end` takes it down, and the room's
 * current state is consulted before each signal is sent or obeyed.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import type { LiveRuntimeSnapshotV2 } from '@/core/network/api/live/live-record-runtime-v2-api';
import { provide } from '@/core/state/provider';
import { type ImService, imServiceProvider } from '@/shared/im/im-service';
import {
  type ImLiveControlHandoverCoordinator,
  liveControlHandoverCoordinatorProvider,
} from '@/shared/im/live-room/im-live-control-handover-coordinator';
import type { ImLiveControlHandoverSignal } from '@/shared/im/live-room/im-live-control-handover-signal';
import { watchPendingBroadcast } from '../../chat/room-channel/watch-pending-broadcast';
import {
  type LiveRecordRuntimeRepositoryV2Impl,
  liveRecordRuntimeRepositoryV2Provider,
} from '../../room/data/live-record-runtime-repository-v2';
import { channelIdOf } from '../../room/domain/room-facts';
import { type Room, roomProvider } from '../../room/state/room';
import { LiveControlHandoverDelivery } from './handover-delivery';
import { type OwnBroadcast, ownBroadcastProvider } from './own-broadcast';

/** When the old phone asks whether the new one has the broadcast, if it hears nothing. */
const CHECKS_MS = [2000, 10_000, 30_000];

type Signal = ImLiveControlHandoverSignal;

/**
 * A running broadcast changes phones. The new one says when its pictures arrive; the old one then leaves the room, but
 * sends on until the service has changed over, so that viewers miss nothing.
 */
export class Handover {
  private readonly delivery: LiveControlHandoverDelivery;
  /** The hold under which this phone's push is connected. */
  private connectedTokenId: string | null = null;
  /**
   * Does nothing until `watch` replaces it, so `end` and `dispose` may call it at any time.
   */
  private stopWatching: Cancel = () => {};

  constructor(
    private readonly room: Room,
    private readonly own: OwnBroadcast,
    private readonly repository: LiveRecordRuntimeRepositoryV2Impl,
    private readonly coordinator: ImLiveControlHandoverCoordinator,
    private readonly im: ImService,
  ) {
    // Asked by the delivery before each attempt, and also handed to the coordinator with the
    // signal.
    const canSend = (signal: Signal) => this.canSend(signal);
    this.delivery = new LiveControlHandoverDelivery({
      canSend,
      send: (signal) =>
        signal.kind === 'revoked'
          ? coordinator.sendRevoked(signal, () => canSend(signal))
          : coordinator.sendPushReady(signal, () => canSend(signal)),
      isForMe: (signal) => this.isForMe(signal),
      onReceived: (signal) => this.obey(signal),
    });
  }

  hear(signal: Signal): void {
    this.delivery.receive(signal);
  }

  pushIs(isConnected: boolean): void {
    // Remembers the token and not just a yes: if the control changes later, the old connection
    // doesn't vouch for the new hold.
    this.connectedTokenId = isConnected ? (this.room.state.control?.tokenId ?? null) : null;
    void this.announce();
  }

  /** Tells the phone that had the broadcast before. Does nothing where there is none, or nothing to tell yet. */
  async announce(): Promise<void> {
    const { entered, record, control } = this.room.state;
    if (!entered || !record || !control?.tokenId || control.status === 'NONE' || !this.coordinator.isReady)
      return;
    const isObs = record.sourceMode === 'OBS';
    // A phone must have its push connected under the very token it holds now. An encoder has no
    // push here, so an active control is enough.
    if (isObs ? control.status !== 'ACTIVE' : this.connectedTokenId !== control.tokenId) return;
    try {
      const isActive = control.status === 'ACTIVE';
      const held = await (isActive
        ? this.repository.readActiveControl()
        : this.repository.readPendingControl());
      const previous = held?.previousControlTokenId?.trim();
      // What was read must belong to the hold in the room, or it names the wrong predecessor.
      // Without a predecessor, or with this hold itself as such, there is nobody to tell.
      if (held?.controlTokenId !== control.tokenId || !previous || previous === control.tokenId) return;
      const { roomId, liveRecordId } = record;
      // The event id is made of record and token alone: record r1 and token t2 give
      // `push-ready:r1:t2` each time. Calling `announce` again therefore yields an equal signal,
      // which the delivery ignores while it is the current one.
      this.delivery.notify({
        kind: isObs ? 'revoked' : 'pushReady',
        roomId,
        liveRecordId,
        eventId: `${isObs ? 'handover' : 'push-ready'}:${liveRecordId}:${control.tokenId}`,
        sourceControlTokenId: control.tokenId,
        targetControlTokenId: previous,
      });
    } catch (error) {
      // Nothing is retried here: the next change of the push or return of the message connection
      // calls `announce` again.
      Log.w('[LiveController] 读取接管通知目标失败，保留恢复边沿补发', error);
    }
  }

  /** The anchor wants to begin something here: the other phone has to do without this one's pictures. */
  async letGo(): Promise<void> {
    if (!this.room.state.handedOver) return;
    await this.repository
      .clearControl()
      .catch((error) => Log.w('[LiveController] 清理旧设备本地控制凭据失败', error));
    // Reached also when clearing failed, so the old push doesn't outlast the anchor's wish.
    this.end();
  }

  dispose(): void {
    this.delivery.cancelOutgoing();
    this.stopWatching();
  }

  private canSend({ kind, sourceControlTokenId: source, ...signal }: Signal): boolean {
    const { entered, record, control } = this.room.state;
    const isMine =
      this.room.isCurrent &&
      entered &&
      record?.liveRecordId === signal.liveRecordId &&
      control?.tokenId === source;
    // A `revoked` needs an active control; a `pushReady` may go out while it is still pending, but
    // only with the push connected under that token.
    if (kind === 'revoked') return isMine && control.status === 'ACTIVE';
    return isMine && control.status !== 'NONE' && this.connectedTokenId === source;
  }

  private isForMe({
    liveRecordId,
    sourceControlTokenId: source,
    targetControlTokenId: target,
  }: Signal): boolean {
    const { record, control } = this.room.state;
    // Only the phone that still holds the target token obeys, so a signal about an earlier hold or
    // another broadcast is dropped.
    return record?.liveRecordId === liveRecordId && control?.tokenId === target && source !== target;
  }

  private obey({ kind }: Signal): void {
    const { entered, handedOver, record } = this.room.state;
    // An encoder needs no phone: only the service's word counts.
    if (kind === 'revoked') return void this.own.readAgain();
    // A handover already under way must not start a second watch, whose cancels would replace
    // those of the first.
    if (!entered || handedOver || !record) return;
    this.repository.invalidateControlCommands();
    this.own.overtake();
    // Taken before the changes below, so that the watch doesn't depend on what they leave in the
    // state.
    const channelId = channelIdOf(this.room.state);
    // Must come before `preempted`: `AnchorCamera` stops the push once the room is neither on air
    // nor handed over, and in the other order viewers could lose the picture in between.
    this.room.change('control handed over', { handedOver: true });
    this.room.change('preempted');
    Log.i('[LiveControlHandover] SDK 就绪通知已退页，旧媒体后台承接');
    this.watch(channelId, record);
  }

  private watch(channelId: string | null, { roomId, liveRecordId }: LiveRuntimeSnapshotV2): void {
    // The service's answer reaches the room through `own`; once the flag is down there, the
    // remaining checks and the deadline are dropped.
    const check = async () => {
      await this.own.readAgain();
      if (!this.room.state.handedOver) this.stopWatching();
    };
    // Checks fall 2, 10 and 30 seconds after the signal, and the deadline below 5 seconds after
    // the last, at 35.
    const cancels = CHECKS_MS.map((ms) => clock.after(ms, () => void check()));
    // Whoever announced itself may have given up: no camera sends on unseen.
    cancels.push(clock.after((CHECKS_MS.at(-1) ?? 0) + 5000, () => this.end()));
    if (channelId)
      cancels.push(watchPendingBroadcast(this.im, { roomId, channelId, liveRecordId }, () => void check()));
    // Emptying the list while cancelling makes a second call harmless.
    this.stopWatching = () => {
      for (const cancel of cancels.splice(0)) cancel();
    };
  }

  private end(): void {
    this.stopWatching();
    // The flag may already be down by the service's word; then `offer` must not follow.
    if (!this.room.state.handedOver) return;
    // With the flag down and the stage off air, `AnchorCamera` stops the push that went on for the
    // viewers.
    this.room.change('control handed over', { handedOver: false });
    this.own.offer();
  }
}

export const handoverProvider = provide(
  'handover',
  (ref) => {
    const coordinator = ref.handle(liveControlHandoverCoordinatorProvider);
    const handover = new Handover(
      ref.handle(roomProvider),
      ref.handle(ownBroadcastProvider),
      ref.handle(liveRecordRuntimeRepositoryV2Provider),
      coordinator,
      ref.handle(imServiceProvider),
    );
    // What `listen` returns is run when the visit ends, so no signal reaches a handover that is
    // disposed of.
    ref.onDispose(coordinator.listen((signal) => handover.hear(signal)));
    ref.onDispose(() => handover.dispose());
    return handover;
  },
  { keep: 'visit' },
);
