import { Log } from '@/core/log/log';
import { type VapPlaybackEventType, vapPlayerChannel } from '@/host/channels/vap-player';
import { vapVisualHideChannel } from '@/host/channels/vap-visual-hide';
import type { HostBridge } from '@/host/host-bridge';
import type { MvVapEffectSource } from './mv-vap-effect-source';

export type MvVapEffectPlaybackEvent =
  | { readonly type: 'started' | 'completed' | 'canceled' }
  | { readonly type: 'failed'; readonly errorCode: number | null; readonly message: string | null };

/** How the film is fitted into its view. */
export type MvVapEffectContentMode = 'scaleToFill';

export interface MvVapEffectPlayback {
  readonly contentMode: MvVapEffectContentMode;
  readonly hideVisual: boolean;
  readonly loop: boolean;
  readonly mute: boolean;
}

const meanings: Partial<Record<VapPlaybackEventType, 'started' | 'completed' | 'canceled'>> = {
  started: 'started',
  complete: 'completed',
  stopped: 'canceled',
  destroyed: 'canceled',
};

/** One of the host's players, for one film. */
export class MvVapEffectPlaybackAdapter {
  private viewId: number | null = null;
  private hideVisual = false;
  private mute = false;
  private readonly created: Promise<number>;
  private readonly stopHearing: () => void;

  /** `view`: the element where the film is to be seen. */
  constructor(
    private readonly bridge: HostBridge,
    view: HTMLElement,
    tell: (event: MvVapEffectPlaybackEvent) => void,
  ) {
    this.stopHearing = bridge.listen(vapPlayerChannel, 'playback', (event) => {
      if (event.viewId !== this.viewId) return;
      // Only now is the film's own view sure to be there.
      if (event.type === 'configReady' || event.type === 'started') void this.setHideVisual(this.hideVisual);
      const type = meanings[event.type];
      if (type) tell({ type });
      if (event.type === 'failed') tell({ type: 'failed', errorCode: event.code, message: event.message });
    });
    this.created = bridge.invoke(vapPlayerChannel, 'create').then((viewId) => {
      this.viewId = viewId;
      view.dataset.hostView = String(viewId);
      return viewId;
    });
    // Whoever plays or disposes hears of it.
    this.created.catch(() => {});
  }

  async play(source: MvVapEffectSource, playback: MvVapEffectPlayback): Promise<void> {
    const { hideVisual, ...how } = playback;
    this.hideVisual = hideVisual;
    this.mute = how.mute;
    const options: Record<string, string> = hideVisual ? { mv_hide_visual: '1' } : {};
    const viewId = await this.created;
    await this.bridge.invoke(vapPlayerChannel, 'play', { viewId, ...source, ...how, options });
    // What was said while the film was on its way to the player may have met nothing there.
    if (this.mute !== how.mute) await this.setMute(this.mute);
    await this.setHideVisual(this.hideVisual);
  }

  async setMute(mute: boolean): Promise<void> {
    this.mute = mute;
    await this.bridge.invoke(vapPlayerChannel, 'setMute', { viewId: await this.created, mute });
  }

  /** Never fails: a film that can't be hidden is still a film. */
  async setHideVisual(hide: boolean): Promise<void> {
    const { viewId } = this;
    this.hideVisual = hide;
    if (viewId === null) return;
    try {
      await this.bridge.invoke(vapVisualHideChannel, 'setHideVisual', [viewId, hide]);
    } catch (error) {
      Log.w(`[MvVapEffectPlaybackAdapter] setHideVisual 失败 viewId=${viewId} hide=${hide}`, error);
    }
  }

  /** Ends when nobody reads the film any more. */
  async dispose(): Promise<void> {
    this.stopHearing();
    await this.bridge.invoke(vapPlayerChannel, 'dispose', { viewId: await this.created });
  }
}
