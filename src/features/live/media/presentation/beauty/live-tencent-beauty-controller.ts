import { type Cancel, clock } from '@/core/async/clock';
import { SingleFlight } from '@/core/async/single-flight';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import {
  type LiveBeautyDeviceProfile,
  supportsEffect,
} from '@/shared/media/beauty/live-beauty-device-profile';
import {
  isFilter,
  type LiveBeautyEffectGroup,
  type LiveBeautyEffectId,
} from '@/shared/media/live/live-beauty-effect-id';
import type { LiveMediaResult } from '@/shared/media/live/live-media-result';
import { liveServiceProvider } from '@/shared/media/live/live-service';
import {
  type BeautyValues,
  clampBeautyValue,
  groupOfEffect,
  type LiveTencentBeautyCategory,
  liveTencentBeautyCategories,
  liveTencentBeautyCategoriesForDevice,
  liveTencentBeautyDefaultValues,
  liveTencentBeautyItemOf,
} from '../../domain/live-tencent-beauty-catalogue';

/** A slider tells every movement; the engine hears of an item when it has rested so long. */
const REST_MS = 160;

export interface LiveTencentBeautyState {
  /** The catalogue as far as this phone can do it. */
  readonly categories: readonly LiveTencentBeautyCategory[];
  readonly values: BeautyValues;
  readonly selectedGroup: LiveBeautyEffectGroup;
  /** The item that was chosen or changed last. */
  readonly selectedEffectId: LiveBeautyEffectId | null;
  /** The one filter that is applied. */
  readonly selectedFilterId: LiveBeautyEffectId;
  readonly failedFilterIds: ReadonlySet<LiveBeautyEffectId>;
  readonly preparing: boolean;
  readonly ready: boolean;
  readonly enabled: boolean;
  readonly busy: boolean;
  readonly errorMessage: string | null;
  readonly deviceProfile: LiveBeautyDeviceProfile | null;
  /** When the anchor changed anything last; 0 for never. */
  readonly updatedAtMs: number;
  /** The items that the anchor has set by hand. */
  readonly touchedIds: ReadonlySet<LiveBeautyEffectId>;
  /** How strong the last filter was, for the next one. */
  readonly lastFilterValue: number;
}

/** What is kept of it in the anchor's room settings. */
export interface PersistedBeauty {
  readonly enabled: boolean;
  readonly selectedEffectId: LiveBeautyEffectId | null;
  readonly selectedFilterId: LiveBeautyEffectId;
  readonly selectedGroup: LiveBeautyEffectGroup | null;
  readonly touchedIds: readonly LiveBeautyEffectId[];
  readonly values: BeautyValues;
  readonly updatedAtMs: number;
}

const heavyOnWeakPhones = ['beautyBlack', 'denoise'] as const;

/** An anchor's beauty settings, across all their rooms, and their way to the engine. */
export class LiveTencentBeautyController extends Controller<LiveTencentBeautyState> {
  /** What the engine hasn't heard yet, by item. */
  private readonly pending = new Map<LiveBeautyEffectId, Cancel>();
  private readonly switching = new SingleFlight();

  protected override build(): LiveTencentBeautyState {
    this.ref.onDispose(() => this.cancelPending());
    return {
      categories: liveTencentBeautyCategories,
      values: liveTencentBeautyDefaultValues(),
      selectedGroup: 'skinBeauty',
      selectedEffectId: null,
      selectedFilterId: 'filterNone',
      failedFilterIds: new Set(),
      preparing: true,
      ready: false,
      enabled: false,
      busy: false,
      errorMessage: null,
      deviceProfile: null,
      updatedAtMs: 0,
      touchedIds: new Set(),
      lastFilterValue: 0,
    };
  }

  /** Gets the engine ready. Once it is, the settings are only given to it again. */
  async prepare(): Promise<void> {
    if (this.state.ready) return this.reapplyAfterPreviewReady();
    this.patch({ errorMessage: null, preparing: true });
    const { ready, deviceProfile } = await this.service.prepareAnchorTencentEffectBeautyPipeline();
    Log.i(`[LiveTencentBeautyController] 面板预热结束 ok=${ready}`);
    this.patch({
      values: sanitize(this.state.values, deviceProfile),
      categories: liveTencentBeautyCategoriesForDevice(deviceProfile),
      deviceProfile,
      ready,
      preparing: false,
      errorMessage: ready
        ? null
        : pick('美颜资源未就绪，请稍后重试', 'Beauty isn’t ready yet. Please try again.'),
    });
    await this.reapplyAfterPreviewReady();
  }

  /** The camera has been opened again, and its engine knows nothing. */
  async reapplyAfterPreviewReady(): Promise<void> {
    if (this.state.enabled && this.state.ready) await this.setEnabled(true);
    else Log.i('[LiveTencentBeautyController] 美颜未开启或未就绪，跳过重新下发');
  }

  async setEnabled(enabled: boolean, { touchUpdatedAt = true } = {}): Promise<void> {
    Log.i(`[LiveTencentBeautyController] 切换美颜开关 enabled=${enabled}`);
    if (!enabled) this.cancelPending();
    const isSet = await this.run(
      () => this.service.setAnchorBeautyProcessingEnabled(enabled),
      pick('美颜开关设置失败', 'Beauty could not be switched'),
    );
    if (!isSet) return;
    this.patch({ enabled, ...(touchUpdatedAt && { updatedAtMs: clock.now() }) });
    if (enabled) await this.applyAll((value) => value !== 0);
  }

  /** The engine hears of it when the slider rests. */
  changeValue(id: LiveBeautyEffectId, wanted: number): void {
    if (!this.isSupported(id))
      return Log.w(`[LiveTencentBeautyController] 当前设备不支持该美颜操作 id=${id} level=${this.level}`);
    const value = clampBeautyValue(id, wanted);
    this.note(id, value);
    this.pending.get(id)?.();
    this.pending.set(
      id,
      clock.after(REST_MS, () => {
        this.pending.delete(id);
        void this.applyEffect(id, value);
      }),
    );
  }

  selectFilter(id: LiveBeautyEffectId): void {
    if (!isFilter(id) || id === 'filterNone')
      return Log.w(`[LiveTencentBeautyController] selectFilter 收到非滤镜 id=${id}`);
    if (!this.isSupported(id))
      return Log.w(`[LiveTencentBeautyController] 当前设备不支持该滤镜 id=${id} level=${this.level}`);
    const value = clampBeautyValue(id, this.resolveFilterSelectValue(id));
    for (const other of [...this.pending.keys()]) if (isFilter(other)) this.cancelPending(other);
    this.note(id, value);
    void this.applyEffect(id, value);
  }

  /** As strong as it was set; else as the filter before it. */
  resolveFilterSelectValue(id: LiveBeautyEffectId): number {
    const { touchedIds, values, lastFilterValue, selectedFilterId } = this.state;
    if (touchedIds.has(id)) return values[id] ?? 0;
    const before = selectedFilterId === id ? 0 : values[selectedFilterId];
    return lastFilterValue || before || (liveTencentBeautyItemOf(id)?.range.defaultValue ?? 0);
  }

  selectEffect(id: LiveBeautyEffectId): void {
    this.patch({ selectedEffectId: id === 'filterNone' ? null : id });
  }

  selectGroup(selectedGroup: LiveBeautyEffectGroup, { clearSelectedEffect = true } = {}): void {
    this.patch({ selectedGroup, ...(clearSelectedEffect && { selectedEffectId: null }) });
  }

  async clearFilter(): Promise<void> {
    for (const id of [...this.pending.keys()]) if (isFilter(id)) this.cancelPending(id);
    if (this.state.enabled) await this.applyEffect('filterNone', 0);
    this.reset('filter');
    this.patch({ selectedFilterId: 'filterNone', selectedEffectId: null, lastFilterValue: 0 });
  }

  async resetCurrentGroup(): Promise<void> {
    const { selectedGroup, enabled } = this.state;
    if (selectedGroup === 'filter') return this.clearFilter();
    const ids = this.reset(selectedGroup);
    if (!enabled) return;
    for (const id of ids) await this.applyEffect(id, this.state.values[id] ?? 0);
  }

  /** Takes over what the anchor has set before, perhaps on another phone. */
  async restorePersistedConfig(kept: PersistedBeauty): Promise<void> {
    const { deviceProfile, updatedAtMs, selectedGroup, ready } = this.state;
    const merged = { ...liveTencentBeautyDefaultValues(), ...kept.values };
    const values = deviceProfile ? sanitize(merged, deviceProfile) : merged;
    const selectedFilterId = this.isSupported(kept.selectedFilterId) ? kept.selectedFilterId : 'filterNone';
    const strongest = Math.max(
      0,
      ...Object.entries(values).map(([id, value]) => (isFilter(id as LiveBeautyEffectId) ? value : 0)),
    );
    this.patch({
      values,
      selectedFilterId,
      touchedIds: new Set(kept.touchedIds),
      enabled: kept.enabled,
      selectedEffectId: kept.selectedEffectId,
      selectedGroup: kept.selectedGroup ?? groupOfEffect(kept.selectedEffectId) ?? selectedGroup,
      lastFilterValue: values[selectedFilterId] || strongest,
      updatedAtMs: kept.updatedAtMs || updatedAtMs,
      errorMessage: null,
    });
    if (!ready) return Log.i('[LiveTencentBeautyController] 美颜未就绪，配置稍后下发');
    await this.setEnabled(kept.enabled, { touchUpdatedAt: false });
    // Items that stand at 0 now may have been higher in the engine.
    if (kept.enabled) await this.applyAll((value, id) => value === 0 && !isFilter(id));
  }

  private get service() {
    return this.ref.handle(liveServiceProvider);
  }

  private get level() {
    return this.state.deviceProfile?.rawLevel ?? 'unknown';
  }

  private isSupported(id: LiveBeautyEffectId): boolean {
    const { deviceProfile } = this.state;
    return !deviceProfile || supportsEffect(deviceProfile, id);
  }

  /** The anchor has set it by hand. */
  private note(id: LiveBeautyEffectId, value: number): void {
    this.update((state) => ({
      ...state,
      values: { ...state.values, [id]: value },
      touchedIds: new Set([...state.touchedIds, id]),
      selectedEffectId: id === 'filterNone' ? null : id,
      ...(isFilter(id) && { selectedFilterId: id, lastFilterValue: value || state.lastFilterValue }),
      updatedAtMs: clock.now(),
      errorMessage: null,
    }));
  }

  /** Puts a group's items back and answers which they are. */
  private reset(group: LiveBeautyEffectGroup): readonly LiveBeautyEffectId[] {
    const ids =
      this.state.categories.find((category) => category.group === group)?.items.map(({ id }) => id) ?? [];
    for (const id of ids) this.cancelPending(id);
    const zeros = Object.fromEntries(ids.map((id) => [id, 0]));
    this.update((state) => ({
      ...state,
      values: { ...state.values, ...zeros },
      touchedIds: new Set([...state.touchedIds].filter((id) => !ids.includes(id))),
      updatedAtMs: clock.now(),
    }));
    return ids;
  }

  private cancelPending(only?: LiveBeautyEffectId): void {
    for (const [id, cancel] of [...this.pending]) {
      if (only && id !== only) continue;
      cancel();
      this.pending.delete(id);
    }
  }

  /**
   * One after the other, in the catalogue's order; of the filters only the chosen one. Each as it stands when its turn comes:
   * the anchor may go on setting meanwhile.
   */
  private async applyAll(isWanted: (value: number, id: LiveBeautyEffectId) => boolean): Promise<void> {
    for (const id of Object.keys(this.state.values) as LiveBeautyEffectId[]) {
      const { enabled, values, selectedFilterId } = this.state;
      // Else the next item would switch beauty on again.
      if (!enabled) return;
      const value = values[id] ?? 0;
      const isOther = id === 'filterNone' || (isFilter(id) && id !== selectedFilterId);
      if (!isOther && isWanted(value, id)) await this.applyEffect(id, value);
    }
  }

  /** A change made while beauty is off switches it on, with all that the anchor sees set. */
  private async applyEffect(id: LiveBeautyEffectId, value: number): Promise<void> {
    if (!this.isSupported(id))
      return Log.w(`[LiveTencentBeautyController] 忽略当前设备不支持的美颜效果 id=${id}`);
    Log.i(`[LiveTencentBeautyController] 下发美颜效果 id=${id} value=${value}`);
    if (!this.state.enabled) {
      await this.switching.run('on', () => this.setEnabled(true, { touchUpdatedAt: false }));
      if (!this.state.enabled || value !== 0) return;
    }
    const isSet = await this.run(
      () => this.service.setAnchorBeautyEffectValue(id, value),
      pick('美颜参数设置失败', 'The effect could not be set'),
    );
    if (!isSet && isFilter(id)) this.patch({ failedFilterIds: new Set([...this.state.failedFilterIds, id]) });
  }

  private async run(call: () => Promise<LiveMediaResult>, fallback: string): Promise<boolean> {
    this.patch({ errorMessage: null, busy: true });
    const { success, message } = await call();
    this.patch({ busy: false, errorMessage: success ? null : (message ?? fallback) });
    return success;
  }
}

function sanitize(values: BeautyValues, { deviceClass }: LiveBeautyDeviceProfile): BeautyValues {
  if (deviceClass === 'high') return values;
  return { ...values, ...Object.fromEntries(heavyOnWeakPhones.map((id) => [id, 0])) };
}

export const liveTencentBeautyControllerProvider = provideController(
  'liveTencentBeautyControllerProvider',
  () => new LiveTencentBeautyController(),
  { keep: 'account' },
);
