/**
 * An anchor's commands over the own broadcast, each safe to give again: the service knows a repeated one by its number,
 * which stays until the outcome is known, also over a restart of the app. What the service grants is kept on the device
 * before anybody hears of it.
 */
import { Generations } from '@/core/async/generations';
import { SerialQueue } from '@/core/async/serial-queue';
import { SingleFlight } from '@/core/async/single-flight';
import { Log } from '@/core/log/log';
import {
  type AnchorCurrentLiveResultV2,
  type CancelTakeoverResultV2,
  type ContinueLiveRecordResultV2,
  type ContinueLiveRecordV2,
  type LiveControlGrantV2,
  type LiveRecordRuntimeV2Api,
  type LiveRuntimeSnapshotV2,
  liveRecordRuntimeV2ApiProvider,
  type StartLiveRecordResultV2,
  type StartLiveRecordV2,
  type StopLiveRecordResultV2,
} from '@/core/network/api/live/live-record-runtime-v2-api';
import { ApiException } from '@/core/network/api-exception';
import { provide } from '@/core/state/provider';
import { secureStoreProvider } from '@/core/storage/secure-store';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import {
  isSameControl,
  type LiveCommand,
  type LiveControlContextV2,
  LiveRuntimeControlStoreV2,
} from './live-runtime-control-store-v2';

const INVALID_CONTROL = '1019011001';
const OUTDATED_PENDING_CONTROL = '1019011003';

/** What was answered to a number counts no more: nothing was granted, or the hold has gone since. */
class OutdatedAnswer extends Error {
  override readonly name = 'OutdatedAnswer';
}

type Test = () => boolean;
const always: Test = () => true;

export class LiveRecordRuntimeRepositoryV2Impl {
  /** A new one ends the right of all commands given so far to write anything. */
  private era = {};
  /** Only the newest look at the broadcast may change what the device believes to hold. */
  private readonly looks = new Generations();
  private readonly writes = new SerialQueue();
  private readonly outstanding = new Map<string, LiveCommand>();
  private readonly snapshots = new SingleFlight();
  /** The hold on a broadcast that was found to be over. The service still tells for it what that has come to. */
  private ended: LiveControlContextV2 | null = null;
  /** The last new broadcast that was asked for may run, though this device hasn't heard of it. */
  isStartUnanswered = false;

  constructor(
    private readonly api: LiveRecordRuntimeV2Api,
    private readonly store: LiveRuntimeControlStoreV2,
  ) {}

  // ── commands ──────────────────────────────────────────────────────────────────────────────────────────────────

  async start(ask: StartLiveRecordV2): Promise<StartLiveRecordResultV2> {
    const { roomId, title, coverUrl, category, sourceMode, restartCurrent } = ask;
    const named = { roomId, title, coverUrl, category, sourceMode, restartCurrent, ticketPriceTierId: null };
    const command = { command: 'start', subject: JSON.stringify(named) } as const;
    try {
      const result = await this.open(command, async (requestNo, isWanted) => {
        if (!isWanted()) throw new Error('本地控制已清理，取消旧开播命令');
        return this.api.start({ ...ask, requestNo });
      });
      this.isStartUnanswered = false;
      return result;
    } catch (error) {
      this.isStartUnanswered = !isDefinite(error);
      throw error;
    }
  }

  continueLive(ask: ContinueLiveRecordV2): Promise<ContinueLiveRecordResultV2> {
    const { liveRecordId, takeoverConfirmed, sourceMode } = ask;
    const command = takeoverConfirmed ? 'continue-takeover' : 'continue';
    const subject = JSON.stringify({ liveRecordId, takeoverConfirmed, sourceMode });
    return this.open({ command, subject }, async (requestNo, isWanted) => {
      const { pending, control } = await this.controlOf(liveRecordId);
      if (!isWanted()) throw new Error('本地控制已清理，取消旧续播命令');
      try {
        return await this.api.continueLive({ ...ask, requestNo, controlToken: control?.controlToken });
      } catch (error) {
        if (pending && codeOf(error) === OUTDATED_PENDING_CONTROL)
          await this.forgetPending(pending, isWanted);
        throw error;
      }
    });
  }

  /** Also of a broadcast that has ended by itself: then only its figures are had. */
  async stop(liveRecordId: string): Promise<StopLiveRecordResultV2> {
    const active = (await this.store.readActive()) ?? this.ended;
    if (active?.liveRecordId !== liveRecordId) throw invalidControl();
    const { controlToken } = active;
    return this.give({ command: 'stop', subject: liveRecordId }, async (requestNo) => {
      await this.store.markPendingStopRecordId(liveRecordId);
      try {
        const result = await this.api.stop({ liveRecordId, requestNo, controlToken });
        await this.write(always, () => this.store.clearAll());
        return result;
      } catch (error) {
        if (isDefinite(error)) await this.store.clearPendingStopRecordId();
        else Log.w('[LiveRuntimeV2] 下播结果未知，保留同一幂等号和控制上下文', error);
        throw error;
      }
    });
  }

  /** Takes back the wish to run the broadcast from this device. */
  async cancelTakeover(liveRecordId: string): Promise<CancelTakeoverResultV2> {
    const pending = await this.store.readPending();
    if (pending?.liveRecordId !== liveRecordId) throw invalidControl();
    const { controlToken, controlTokenId } = pending;
    // Each wish is taken back by itself: the answer to an earlier one would say nothing about this.
    const subject = `${liveRecordId}/${controlTokenId}`;
    return this.give({ command: 'cancel-takeover', subject }, async (requestNo) => {
      const result = await this.api.cancelTakeover({ liveRecordId, requestNo, controlToken });
      if (result.cancelled) await this.write(always, () => this.store.clearPending());
      else if (confirms(await this.api.getAnchorCurrent({ controlToken }), pending))
        await this.write(always, () => this.store.promotePending());
      else throw new TypeError('接管已生效，但主播私有快照尚未确认当前控制');
      return result;
    });
  }

  // ── looking ───────────────────────────────────────────────────────────────────────────────────────────────────

  /** The user's open broadcast, and whether this device holds it. */
  async getAnchorCurrent(): Promise<AnchorCurrentLiveResultV2> {
    const look = this.looks.next();
    const control = (await this.store.readPending()) ?? (await this.store.readActive());
    const result = await this.api.getAnchorCurrent({ controlToken: control?.controlToken });
    return this.reconcile(result, control, () => look.isCurrent);
  }

  /** The same, after the service has looked whether the picture arrives. */
  async requestMediaCheck(liveRecordId: string): Promise<AnchorCurrentLiveResultV2> {
    const look = this.looks.next();
    const { control } = await this.controlOf(liveRecordId);
    if (!control) throw invalidControl();
    const { controlToken } = control;
    const result = await this.api.requestMediaCheck({ liveRecordId, controlToken }).catch((error) => {
      if (![INVALID_CONTROL, OUTDATED_PENDING_CONTROL].includes(codeOf(error))) throw error;
      return this.api.getAnchorCurrent({ controlToken });
    });
    return this.reconcile(result, control, () => look.isCurrent);
  }

  /** As everybody sees it; null when the room has no open broadcast. */
  getRoomSnapshot(roomId: string): Promise<LiveRuntimeSnapshotV2 | null> {
    return this.snapshots.run(roomId, () => this.api.getRoomSnapshot({ roomId }));
  }

  // ── what the device holds ─────────────────────────────────────────────────────────────────────────────────────

  /** The last broadcast of this device that was over before it was stopped here; empty for none. */
  get endedRecordId(): string {
    return this.ended?.liveRecordId ?? '';
  }

  readActiveControl(): Promise<LiveControlContextV2 | null> {
    return this.store.readActive();
  }

  readPendingControl(): Promise<LiveControlContextV2 | null> {
    return this.store.readPending();
  }

  readPendingStopRecordId(): Promise<string | null> {
    return this.store.readPendingStopRecordId();
  }

  clearPendingStopRecordId(): Promise<void> {
    return this.store.clearPendingStopRecordId();
  }

  /** Commands that are under way change nothing on the device any more. */
  invalidateControlCommands(): void {
    this.era = {};
    this.looks.end();
  }

  /** The device lets go of the broadcast, which goes on without it. */
  async clearControl(): Promise<void> {
    this.invalidateControlCommands();
    try {
      await this.write(always, async () => {
        for (const [requestNo, command] of this.outstanding)
          await this.store.completeRequest(command, requestNo);
        this.outstanding.clear();
        await this.store.clearAll();
      });
    } finally {
      this.looks.end();
    }
  }

  // ── inside ────────────────────────────────────────────────────────────────────────────────────────────────────

  /** One after another; what is no longer wanted when its turn comes isn't done. */
  private write(isWanted: Test, change: () => Promise<void>): Promise<boolean> {
    return this.writes.add(async () => {
      if (!isWanted()) return false;
      await change();
      return true;
    });
  }

  /** Gives a command under its number, which is done with when the service has answered it, yes or no. */
  private async give<T>(
    command: LiveCommand,
    send: (requestNo: string, isWanted: Test, isOld: boolean) => Promise<T>,
  ): Promise<T> {
    const { era } = this;
    const isWanted = () => this.era === era;
    let requestNo = '';
    let isOld = false;
    const isNumbered = await this.write(isWanted, async () => {
      isOld = await this.store.hasRequestNo(command);
      requestNo = await this.store.obtainRequestNo(command);
      this.outstanding.set(requestNo, command);
    });
    if (!isNumbered) throw new Error('本地控制已清理，取消旧控制命令');
    try {
      const result = await send(requestNo, isWanted, isOld).catch((error) => {
        if (isDefinite(error) || !isWanted()) throw error;
        // Its answer may have got lost, and with it the hold on a broadcast or its figures.
        return send(requestNo, isWanted, isOld);
      });
      await this.complete(requestNo);
      return result;
    } catch (error) {
      if (isDefinite(error)) await this.complete(requestNo);
      throw error;
    }
  }

  private async complete(requestNo: string): Promise<void> {
    await this.write(always, async () => {
      const command = this.outstanding.get(requestNo);
      if (!command) return;
      await this.store.completeRequest(command, requestNo);
      this.outstanding.delete(requestNo);
    });
  }

  /** A command that may bring this device a hold on the broadcast. */
  private open<T extends { readonly controlGrant: LiveControlGrantV2 | null }>(
    command: LiveCommand,
    send: (requestNo: string, isWanted: Test) => Promise<T>,
  ): Promise<T> {
    this.looks.end();
    const { era } = this;
    const go = (mayBeOutdated: boolean) =>
      this.give(command, async (requestNo, isWanted, isOld) => {
        const result = await send(requestNo, isWanted);
        const { controlGrant } = result;
        // An attempt of last week, say. Since then the user may have been live in another way.
        if (mayBeOutdated && isOld && !(controlGrant && (await this.isHeld(controlGrant))))
          throw new OutdatedAnswer();
        if (controlGrant) await this.keep(controlGrant, isWanted);
        return result;
      });
    return go(true).catch((error) => {
      if (error instanceof OutdatedAnswer && this.era === era) return go(false);
      throw error;
    });
  }

  /** Whether the service still knows a hold that it has granted. */
  private async isHeld({ liveRecordId, controlToken }: LiveControlGrantV2): Promise<boolean> {
    const token = controlToken ?? (await this.controlOf(liveRecordId)).control?.controlToken;
    const { snapshot, controlStatus } = await this.api.getAnchorCurrent({ controlToken: token });
    return snapshot?.liveRecordId === liveRecordId && controlStatus !== 'NONE';
  }

  private async keep(grant: LiveControlGrantV2, isWanted: Test): Promise<void> {
    if (!isWanted()) return;
    this.looks.end();
    await this.write(isWanted, async () => {
      await this.store.saveGrant(grant);
      await this.dropOthers(grant);
      this.looks.end();
    });
  }

  /** An anchor has one broadcast: whatever is left of a former one goes, but only when the new hold is safe. */
  private async dropOthers({ liveRecordId }: LiveControlGrantV2): Promise<void> {
    const isOther = (id: string | null | undefined) => id != null && id !== liveRecordId;
    if (isOther((await this.store.readActive())?.liveRecordId)) await this.store.clearActive();
    if (isOther((await this.store.readPending())?.liveRecordId)) await this.store.clearPending();
    if (isOther(await this.store.readPendingStopRecordId())) await this.store.clearPendingStopRecordId();
  }

  private async controlOf(liveRecordId: string) {
    const isOfIt = (context: LiveControlContextV2 | null) =>
      context?.liveRecordId === liveRecordId ? context : null;
    const pending = isOfIt(await this.store.readPending());
    const active = isOfIt(await this.store.readActive());
    return { pending, control: pending ?? active };
  }

  private async forgetPending(outdated: LiveControlContextV2, isWanted: Test): Promise<boolean> {
    return this.write(isWanted, async () => {
      if (isSameControl(await this.store.readPending(), outdated)) await this.store.clearPending();
    });
  }

  /** Makes what the device believes to hold agree with what the service says. */
  private async reconcile(
    result: AnchorCurrentLiveResultV2,
    control: LiveControlContextV2 | null,
    isCurrent: Test,
  ): Promise<AnchorCurrentLiveResultV2> {
    const clearAll = () => this.write(isCurrent, () => this.store.clearAll());
    if (!result.snapshot) {
      if (control) this.ended = control;
      await clearAll();
      return result;
    }
    if (!control) return result;
    const isPending = control.controlStatus === 'PENDING';
    if (confirms(result, control)) {
      if (isPending) await this.write(isCurrent, () => this.store.promotePending());
      return result;
    }
    if (result.controlStatus !== 'NONE') return result;
    if (!isPending) {
      await clearAll();
      return result;
    }
    // The wish to take over came to nothing; the device may still have the hold that it had before.
    const isForgotten = await this.forgetPending(control, isCurrent);
    const active = await this.store.readActive();
    if (!isForgotten || active?.liveRecordId !== result.snapshot.liveRecordId) return result;
    const second = await this.api.getAnchorCurrent({ controlToken: active.controlToken });
    if (!confirms(second, active) && second.controlStatus === 'NONE') await clearAll();
    return second;
  }
}

const codeOf = (error: unknown): string => (error instanceof ApiException && error.code?.trim()) || '';

/** The service has said no. Whatever else fails may have been done all the same. */
const isDefinite = (error: unknown): boolean => codeOf(error) !== '' || error instanceof OutdatedAnswer;

const invalidControl = () => new ApiException('直播控制凭证无效', INVALID_CONTROL);

const confirms = (
  { snapshot, controlStatus, controlTokenId }: AnchorCurrentLiveResultV2,
  control: LiveControlContextV2,
): boolean =>
  controlStatus === 'ACTIVE' &&
  controlTokenId === control.controlTokenId &&
  snapshot?.liveRecordId === control.liveRecordId;

export const liveRecordRuntimeRepositoryV2Provider = provide(
  'liveRecordRuntimeRepositoryV2Provider',
  (ref) => {
    const userId = ref.container.read(currentUserIdProvider) ?? '';
    const store = new LiveRuntimeControlStoreV2(ref.handle(secureStoreProvider), userId);
    const repository = new LiveRecordRuntimeRepositoryV2Impl(
      ref.handle(liveRecordRuntimeV2ApiProvider),
      store,
    );
    ref.onDispose(() => repository.invalidateControlCommands());
    return repository;
  },
  { keep: 'account' },
);
