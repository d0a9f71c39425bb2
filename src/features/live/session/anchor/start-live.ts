import { clock } from '@/core/async/clock';
import { sleep } from '@/core/async/sleep';
import { globalErrorProvider } from '@/core/errors/global-error';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type {
  LiveControlGrantV2,
  LiveRecordSourceModeV2,
  LiveRuntimeSnapshotV2,
} from '@/core/network/api/live/live-record-runtime-v2-api';
import { Controller, provideController } from '@/core/state/provider';
import { appBootstrapProvider } from '@/shared/start-up/app-bootstrap';
import { liveEngineSessionProvider } from '../../media/presentation/anchor/live-engine-session';
import { liveRecordRuntimeRepositoryV2Provider } from '../../room/data/live-record-runtime-repository-v2';
import { roomProvider } from '../../room/state/room';
import { fourDigitPassword } from '../../tickets/domain/live-encrypt-setting-draft';
import { anchorCameraProvider } from './anchor-camera';
import { liveObsPrepublishControllerProvider } from './encoder';
import { ownBroadcastProvider } from './own-broadcast';
import { livePreparationProvider } from './preparation';
import { type BrokenOff, type Step, takeSteps } from './take-steps';

const COUNTDOWN_MS = 3000;
const PUSH_AGAIN_MS = 2000;

/** What the anchor has decided: a new broadcast, a new one in the open one's place, or to go on with the open one. */
export type StartIntent = 'new' | 'restart' | 'takeOver' | 'continueLive';

/** `askAgain`: things stand otherwise than the anchor was told, so that the decision doesn't count. */
export type StartOutcome = 'begun' | 'brokenOff' | 'askAgain';

export interface LiveStartState {
  /** Also while a start that was stopped is still being cleared away. */
  readonly isStarting: boolean;
  readonly countdownEndsAt: number | null;
}

class AskAgain extends Error {}

/** Its message is for the anchor. */
class CannotStart extends Error {}

/** A broadcast that this phone may run. */
interface Opened {
  readonly record: LiveRuntimeSnapshotV2;
  readonly grant: LiveControlGrantV2;
}

/** The way from the anchor's tap to the first picture. One at a time; whatever breaks it off, nothing of it stays. */
export class LiveStart extends Controller<LiveStartState> {
  private readonly room = this.ref.handle(roomProvider);
  private readonly preparation = this.ref.handle(livePreparationProvider);
  private readonly encoder = this.ref.handle(liveObsPrepublishControllerProvider);
  private readonly ownBroadcast = this.ref.handle(ownBroadcastProvider);
  private readonly repository = this.ref.handle(liveRecordRuntimeRepositoryV2Provider);
  private life = new AbortController();
  private running: Promise<StartOutcome> | null = null;
  private opened: Opened | null = null;
  private isNew = false;
  /** Nobody has asked for it, and nobody is told when it fails. */
  private isQuiet = false;

  protected override build(): LiveStartState {
    this.ref.onDispose(() => this.life.abort());
    return { isStarting: false, countdownEndsAt: null };
  }

  protected override start(): void {
    this.ref.listen(roomProvider, ({ record, stage }) => {
      const { opened } = this;
      if (!opened || !this.state.isStarting) return;
      if (stage !== 'anchorPreempted' && record?.liveRecordId === opened.record.liveRecordId) return;
      // It is over, or another device's: there is nothing to go on with, nor to take back.
      this.opened = null;
      this.life.abort(new Error('The broadcast is gone'));
    });
  }

  begin(intent: StartIntent, category: number | null = null): Promise<StartOutcome> {
    return this.go(intent, category, false);
  }

  /**
   * Goes on with the open broadcast without a question: the app is in front again, or the line is back. Answers whether
   * it has come to a push.
   */
  async goOn(): Promise<boolean> {
    return (await this.go('continueLive', null, true)) === 'begun';
  }

  /** Waits until nothing of a start that was stopped is left. */
  async cleared(): Promise<void> {
    await this.running;
  }

  private async go(intent: StartIntent, category: number | null, isQuiet: boolean): Promise<StartOutcome> {
    if (this.state.isStarting || !this.room.isCurrent) return 'brokenOff';
    this.isQuiet = isQuiet;
    this.running = this.run(intent, category);
    return this.running;
  }

  private async run(intent: StartIntent, category: number | null): Promise<StartOutcome> {
    const source = this.encoder.state.mode === 'obs' ? 'OBS' : 'MOBILE_SDK';
    this.isNew = intent === 'new' || intent === 'restart';
    const { mayLock, lock } = this.preparation.state;
    if (this.isNew && mayLock && lock.enabled && !fourDigitPassword(lock)) {
      this.say(pick('请先设置四位直播间密码', 'Please set a 4-digit room password first'));
      return 'brokenOff';
    }

    this.life = new AbortController();
    this.opened = null;
    this.encoder.publishFailed(null);
    this.state = { isStarting: true, countdownEndsAt: null };
    try {
      const isBegun = await takeSteps(this.stepsOf(intent, category, source), () => this.isWanted);
      return isBegun ? 'begun' : 'brokenOff';
    } catch (error) {
      return await this.explain(error);
    } finally {
      this.state = { isStarting: false, countdownEndsAt: null };
    }
  }

  /** The anchor has thought better of it. Answers whether that was all: a broadcast that ran before still runs. */
  stop(): boolean {
    if (!this.state.isStarting) return false;
    this.life.abort(new Error('The start was stopped'));
    if (!this.isNew) return false;
    this.room.change('countdown stopped');
    this.state = { isStarting: true, countdownEndsAt: null };
    return true;
  }

  private stepsOf(intent: StartIntent, category: number | null, source: LiveRecordSourceModeV2): Step[] {
    const isMobile = source === 'MOBILE_SDK';
    const countsDown = this.isNew && isMobile;
    const steps: (Step | false)[] = [
      countsDown && this.countDown(),
      { name: 'app', take: () => this.ref.handle(appBootstrapProvider).init() },
      this.isNew ? this.create(intent, category, source) : this.takeUp(intent, source),
      // A start that failed here has left an open broadcast without its password.
      (this.isNew || !this.preparation.state.isLocked) && {
        name: 'password',
        take: () => this.preparation.applyLock(),
      },
      isMobile
        ? { name: 'camera', take: () => this.openCamera() }
        : { name: 'encoder', take: () => this.tellEncoder() },
      this.enter(),
      countsDown && { name: 'countdown’s end', take: () => this.awaitCountdown() },
      isMobile && { name: 'push', take: () => this.push() },
    ];
    return steps.filter((step) => step !== false);
  }

  /** The anchor sees the room at once, and its first seconds hide what has to be asked. */
  private countDown(): Step {
    return {
      name: 'countdown',
      take: () => {
        this.room.change('countdown begun');
        this.state = { isStarting: true, countdownEndsAt: clock.now() + COUNTDOWN_MS };
      },
      undo: () => this.room.change('countdown stopped'),
    };
  }

  private create(intent: StartIntent, chosen: number | null, sourceMode: LiveRecordSourceModeV2): Step {
    return {
      name: 'new broadcast',
      take: async () => {
        const own = await this.preparation.readOwnRoom();
        if (!own?.roomId) {
          Log.w('[LiveController] 开播中止：未取得当前账号的主播房间');
          throw new Error('The anchor has no room');
        }
        if (!this.isWanted) return;
        const { activeRecord, controlGrant, resultType } = await this.repository.start({
          roomId: own.roomId,
          title: this.preparation.title.text.trim() || (own.name?.trim() ?? ''),
          coverUrl: this.preparation.state.coverUrl?.trim() || (own.coverImg?.trim() ?? ''),
          category: chosen ?? own.category ?? 0,
          sourceMode,
          restartCurrent: intent === 'restart',
        });
        if (resultType !== 'CREATED') throw new AskAgain();
        this.take(activeRecord, controlGrant, true);
      },
      undo: (why) => this.giveUp(why),
    };
  }

  private takeUp(intent: StartIntent, sourceMode: LiveRecordSourceModeV2): Step {
    const takeoverConfirmed = intent === 'takeOver';
    return {
      name: 'open broadcast',
      take: async () => {
        if (!this.room.state.record) await this.ownBroadcast.readAgain();
        const { record } = this.room.state;
        if (!record) throw new AskAgain();
        if (record.sourceMode !== sourceMode)
          throw new CannotStart(
            sourceMode === 'OBS'
              ? pick(
                  '当前未结束直播不是 OBS 来源，不能同场切换',
                  'Your open live stream doesn’t come from OBS, so OBS can’t continue it.',
                )
              : pick(
                  '当前未结束直播为 OBS 来源，不能切换为手机续播',
                  'Your open live stream comes from OBS, so this phone can’t continue it.',
                ),
          );
        const { liveRecordId } = record;
        const answer = await this.repository.continueLive({ liveRecordId, sourceMode, takeoverConfirmed });
        if (answer.resultType === 'TAKEOVER_CONFIRMATION_REQUIRED') {
          const { control } = this.room.state;
          this.room.change('control read', { control, takeoverWanted: true });
          throw new AskAgain();
        }
        this.take(answer.activeRecord, answer.controlGrant, false);
        // Whoever goes on doesn't want the end any more that couldn't be told to the service.
        await this.repository.clearPendingStopRecordId();
      },
      // What has run before goes on, wherever it ran.
      undo: async () => {
        if (this.opened?.grant.controlStatus === 'PENDING')
          await this.repository.cancelTakeover(this.opened.record.liveRecordId);
      },
    };
  }

  private take(record: LiveRuntimeSnapshotV2, grant: LiveControlGrantV2 | null, isCreated: boolean): void {
    if (!grant) throw this.missingCredential(record.sourceMode);
    this.opened = { record, grant };
    this.ownBroadcast.overtake();
    this.room.takeRecord(record, isCreated);
    const { controlStatus: status, controlTokenId: tokenId } = grant;
    this.room.change('control read', { control: { status, tokenId }, takeoverWanted: false });
  }

  /** A broadcast that nobody has seen is ended when it isn't wanted; after a failure the anchor may still go on with it. */
  private async giveUp(why: BrokenOff): Promise<void> {
    if (why !== 'stopped' || !this.opened) return;
    const { liveRecordId } = this.opened.record;
    await this.repository.stop(liveRecordId);
    this.ownBroadcast.overtake();
    if (this.room.state.record?.liveRecordId === liveRecordId) this.room.takeRecord(null);
  }

  private async openCamera(): Promise<void> {
    if (!(await this.ref.handle(anchorCameraProvider).open())) throw new Error('主播预览初始化失败');
  }

  private enter(): Step {
    const { entered } = this.room.state;
    return {
      name: 'room',
      take: () => this.room.change('room entered'),
      // Who was in there before has only lost the picture.
      undo: () => this.room.change(entered ? 'push lost' : 'countdown stopped'),
    };
  }

  private async awaitCountdown(): Promise<void> {
    const left = (this.state.countdownEndsAt ?? 0) - clock.now();
    if (left > 0) await sleep(left, this.life.signal);
    this.state = { isStarting: true, countdownEndsAt: null };
  }

  /** A push that doesn't come up is no end: the room stands, and it is tried again (`follow-broadcast.ts`). */
  private async push(): Promise<void> {
    const url = this.opened?.grant.mobilePublishCredential?.pushUrl.trim();
    if (!url) throw this.missingCredential('MOBILE_SDK');
    const engine = this.ref.handle(liveEngineSessionProvider);
    let result = await engine.startVideoBroadcast(url);
    if (!result.success && this.isWanted) {
      await sleep(PUSH_AGAIN_MS, this.life.signal);
      result = await engine.startVideoBroadcast(url);
    }
    if (!this.isWanted) return;
    this.room.change(result.success ? 'push up' : 'push lost');
    if (!result.success)
      this.say(result.message ?? pick('推流启动失败，请重试', 'The stream could not start. Try again.'));
  }

  private tellEncoder(): void {
    const { grant } = this.opened as Opened;
    const credential = grant.obsPublishCredential;
    const isUsable = grant.controlStatus === 'ACTIVE' && credential?.serverUrl.trim();
    if (!isUsable || !credential?.streamKey.trim()) throw this.missingCredential('OBS');
    this.encoder.takeCredentials(credential);
  }

  private missingCredential(source: LiveRecordSourceModeV2): Error {
    if (source === 'MOBILE_SDK') return new TypeError('手机推流凭据不完整');
    return new CannotStart(pick('OBS 推流凭据不完整', 'The stream information for OBS is incomplete.'));
  }

  private async explain(error: unknown): Promise<StartOutcome> {
    if (!this.room.isCurrent) return 'brokenOff';
    const isQuestion = error instanceof AskAgain;
    if (!isQuestion) {
      Log.e('[LiveController] Runtime v2 开播失败', error);
      if (this.encoder.state.mode === 'obs') this.encoder.publishFailed(error);
      const words =
        error instanceof CannotStart
          ? error.message
          : pick('开播失败，请稍后重试', 'Failed to start the live stream. Please try again shortly.');
      // Without the error: a bad line alone is never told, and the countdown would just be gone.
      this.say(userWordsOf(error) ?? words);
    }
    if (!(await this.ownBroadcast.readAgain())) this.ownBroadcast.offer();
    return isQuestion ? 'askAgain' : 'brokenOff';
  }

  private say(words: string): void {
    if (this.isQuiet) return;
    this.ref.handle(globalErrorProvider).reportError(words);
  }

  private get isWanted(): boolean {
    return this.room.isCurrent && !this.life.signal.aborted;
  }
}

export const liveStartProvider = provideController('liveStart', () => new LiveStart(), { keep: 'visit' });
