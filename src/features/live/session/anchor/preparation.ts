import { SerialQueue } from '@/core/async/serial-queue';
import { withTimeOut } from '@/core/async/time-out';
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { LiveTypeOptionDto } from '@/core/network/api/live/live-api';
import type { LiveBanPromptDto, LiveRoomInfo } from '@/core/network/api/live/live-user-living-room-data';
import { Controller, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { liveRecordRuntimeRepositoryV2Provider } from '../../room/data/live-record-runtime-repository-v2';
import { liveRepositoryProvider } from '../../room/data/live-repository';
import { roomProvider } from '../../room/state/room';
import { liveRoomEncryptRepositoryProvider } from '../../tickets/data/live-room-encrypt-repository';
import {
  fourDigitPassword,
  type LiveEncryptSettingDraft,
  unlocked,
} from '../../tickets/domain/live-encrypt-setting-draft';
import { anchorRoomConfigProvider } from './anchor-room-config';
import { ownBroadcastProvider } from './own-broadcast';

const CERTIFIED = 1;
const MOST_CONFIG_MS = 5000;

export interface Preparation {
  readonly coverUrl: string | null;
  /** The type that the anchor has chosen; null for that of the last broadcast. */
  readonly category: number | null;
  readonly types: readonly LiveTypeOptionDto[];
  readonly areTypesLoading: boolean;
  /** Only some anchors may lock their rooms. */
  readonly mayLock: boolean;
  readonly lock: LiveEncryptSettingDraft;
  /** The service has the password already. */
  readonly isLocked: boolean;
}

/** What the anchor sets before the broadcast begins, first of all as it was the last time. */
export class LivePreparation extends Controller<Preparation> {
  readonly title = new TextEditingController();
  private readonly room = this.ref.handle(roomProvider);
  private readonly live = this.ref.handle(liveRepositoryProvider);
  private readonly locks = this.ref.handle(liveRoomEncryptRepositoryProvider);
  private readonly broadcasts = this.ref.handle(liveRecordRuntimeRepositoryV2Provider);
  private loading: Promise<void> | null = null;
  /** The anchor may be faster than the service. */
  private isLockChosen = false;
  /** The service must end up with what was chosen last, however quickly that came. */
  private readonly lockChanges = new SerialQueue();

  protected override build(): Preparation {
    this.ref.onDispose(() => this.unlockUnused());
    return {
      coverUrl: null,
      category: null,
      types: [],
      areTypesLoading: false,
      mayLock: false,
      lock: unlocked,
      isLocked: false,
    };
  }

  /** Ends when the anchor can go on from what was there before. */
  load(): Promise<void> {
    this.loading ??= this.loadAll();
    return this.loading;
  }

  private async loadAll(): Promise<void> {
    const [own] = await Promise.all([
      this.readOwnRoom(),
      this.loadTypes(),
      this.loadPermission(),
      this.ref.handle(ownBroadcastProvider).readAgain(),
      // What the phone keeps counts without a line, too: the next change would store everything else as it is by then.
      this.restoreConfig(null),
    ]);
    if (!own) {
      // Nobody answered, perhaps: the next start asks again.
      this.loading = null;
      return;
    }
    if (!this.title.text.trim()) this.title.text = own.name?.trim() ?? '';
    this.patch({ coverUrl: this.state.coverUrl ?? (own.coverImg?.trim() || null) });
    await Promise.all([this.readLock(), own.config?.trim() && this.restoreConfig(own.config)]);
  }

  /** Whatever the camera's effects do, the anchor can begin. */
  private async restoreConfig(raw: string | null): Promise<void> {
    const config = this.ref.handle(anchorRoomConfigProvider);
    await withTimeOut(config.applyFromRaw(raw), MOST_CONFIG_MS).catch((error) =>
      Log.w('[LiveAnchorRoomConfig] 房间配置未及时恢复', error),
    );
  }

  /** The anchor's own room as it is now; null when there is none, or when it can't be read. */
  async readOwnRoom(): Promise<LiveRoomInfo | null> {
    const { visit } = this.room.state;
    const own = await this.live.getCurrentLiveRoomInfo().catch(() => null);
    if (own?.userId && own.userId !== visit?.roomId) {
      Log.w('[LiveController] 丢弃与当前账号归属不符的主播房间资料');
      return null;
    }
    const { roomId } = own ?? {};
    if (!roomId || !this.room.isCurrent) return null;
    this.room.change('own room read', { ownRoom: own });
    return own;
  }

  get isBanned(): boolean {
    return Boolean(this.room.state.ownRoom?.banPromptDto);
  }

  /** Why the anchor may not be live just now. What was known stays when nobody answers. */
  async readBan(): Promise<LiveBanPromptDto | null> {
    await this.readOwnRoom();
    return this.room.state.ownRoom?.banPromptDto ?? null;
  }

  async loadTypes(): Promise<void> {
    if (this.state.areTypesLoading) return;
    this.patch({ areTypesLoading: true });
    const types = await this.live.getLiveTypeOptions().catch(() => this.state.types);
    this.patch({ types, areTypesLoading: false });
  }

  changeCover(coverUrl: string): void {
    this.patch({ coverUrl });
  }

  changeCategory(category: number): void {
    this.patch({ category });
  }

  /** A whole password counts at once; taken back, it is gone only when the service says so. */
  async changeLock(lock: LiveEncryptSettingDraft): Promise<void> {
    if (!this.state.mayLock) return;
    this.isLockChosen = true;
    if (!lock.enabled) return this.unlock();
    this.patch({ lock });
    if (fourDigitPassword(lock)) await this.applyLock();
  }

  /** Locks the room as the anchor has set it. */
  applyLock(): Promise<void> {
    return this.lockChanges.add(async () => {
      const roomId = this.room.state.ownRoom?.roomId;
      const password = fourDigitPassword(this.state.lock);
      if (!roomId || !this.state.mayLock || !password) return;
      await this.locks.config({ roomId, encryptEnabled: true, password });
      this.patch({ isLocked: true });
    });
  }

  private async unlock(): Promise<void> {
    try {
      await this.lockChanges.add(async () => {
        const roomId = this.room.state.ownRoom?.roomId;
        if (roomId && this.state.isLocked) await this.locks.config({ roomId, encryptEnabled: false });
        this.patch({ lock: unlocked, isLocked: false });
      });
    } catch (error) {
      const words = pick(
        '关闭直播间加密失败，请稍后重试',
        'Failed to turn the room password off. Please try again.',
      );
      // Without the error: a bad line alone is never told, and the switch would just stay on.
      Log.w('[LiveController] 关闭直播间加密失败', error);
      this.ref.container.handle(globalErrorProvider).reportError(words);
    }
  }

  private async loadPermission(): Promise<void> {
    try {
      const { authStatus } = await this.live.checkAuthStatus();
      const mayLock = authStatus === CERTIFIED && (await this.locks.getPermission()).hasEncryptPermission;
      this.patch({ mayLock });
    } catch (error) {
      Log.w('[LiveController] loadEncryptFeaturePermission 失败，隐藏加密入口', error);
    }
  }

  private async readLock(): Promise<void> {
    const roomId = this.room.state.ownRoom?.roomId;
    if (!this.state.mayLock || !roomId) return;
    try {
      const { encryptEnabled, passwordMasked, passwordVersion } = await this.locks.getStatus(roomId);
      this.patch({ isLocked: encryptEnabled });
      if (!encryptEnabled || this.isLockChosen) return;
      const known = { maskedPassword: passwordMasked, passwordVersion };
      this.patch({ lock: { ...this.state.lock, ...known, enabled: true } });
    } catch (error) {
      Log.w(`[LiveController] 同步加密状态失败 roomId=${roomId}`, error);
    }
  }

  /** Whoever goes without having been live leaves no locked room behind. */
  private unlockUnused(): void {
    const { locks, room, lockChanges, broadcasts } = this;
    const { visit, ownRoom, record } = room.state;
    const isLocked = this.state.isLocked || lockChanges.size > 0;
    const roomId = ownRoom?.roomId;
    // Nobody can do it for an anchor who has signed out.
    const isSignedIn = this.ref.container.read(currentUserIdProvider) === visit?.roomId;
    if (!isLocked || record || !roomId || !isSignedIn) return;
    const unlock = async () => {
      // Another phone may have gone live since, and its viewers came by the password.
      if (!(await broadcasts.getRoomSnapshot(roomId))) await locks.config({ roomId, encryptEnabled: false });
    };
    lockChanges
      .add(unlock)
      .catch((error) => Log.w(`[LiveController] 预开播退出时撤销服务端加密失败 roomId=${roomId}`, error));
  }
}

export const livePreparationProvider = provideController('livePreparation', () => new LivePreparation(), {
  keep: 'visit',
});
