import { Log } from '@/core/log/log';
import type { AlphaVideo } from '@/host/alpha-video/alpha-video';
import { filesChannel } from '@/host/channels/files';
import { type VapPlaybackEventType, vapPlayerChannel } from '@/host/channels/vap-player';
import { vapVisualHideChannel } from '@/host/channels/vap-visual-hide';
import type { HostBridge } from '@/host/host-bridge';
import { HostUnsupportedError } from '@/host/host-errors';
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

interface Heard {
  readonly type: VapPlaybackEventType;
  readonly code: number | null;
  readonly message: string | null;
}

/** Plays one film: with a player of the host's, or in the page where the host has none. */
export class MvVapEffectPlaybackAdapter {
  private viewId: number | null = null;
  private painted: AlphaVideo | null = null;
  private isOver = false;
  private hideVisual = false;
  private mute = false;
  /** Null where the host has no player. */
  private readonly created: Promise<number | null>;
  private readonly stopHearing: () => void;

  /** `view`: the element where the film is to be seen. */
  constructor(
    private readonly bridge: HostBridge,
    private readonly view: HTMLElement,
    private readonly tell: (event: MvVapEffectPlaybackEvent) => void,
  ) {
    this.stopHearing = bridge.listen(vapPlayerChannel, 'playback', (event) => {
      if (event.viewId === this.viewId) this.hear(event);
    });
    this.created = bridge.invoke(vapPlayerChannel, 'create').then(
      (viewId) => {
        this.viewId = viewId;
        view.dataset.hostView = String(viewId);
        return viewId;
      },
      (error) => {
        if (error instanceof HostUnsupportedError) return null;
        throw error;
      },
    );
    // Whoever plays or disposes hears of it.
    this.created.catch(() => {});
  }

  async play(source: MvVapEffectSource, playback: MvVapEffectPlayback): Promise<void> {
    const { hideVisual, ...how } = playback;
    this.hideVisual = hideVisual;
    this.mute = how.mute;
    const options: Record<string, string> = hideVisual ? { mv_hide_visual: '1' } : {};
    const viewId = await this.created;
    if (viewId === null) return this.paint(source, how.loop);
    await this.bridge.invoke(vapPlayerChannel, 'play', { viewId, ...source, ...how, options });
    // What was said while the film was on its way to the player may have met nothing there.
    if (this.mute !== how.mute) await this.setMute(this.mute);
    await this.setHideVisual(this.hideVisual);
  }

  async setMute(mute: boolean): Promise<void> {
    this.mute = mute;
    const viewId = await this.created;
    if (viewId !== null) await this.bridge.invoke(vapPlayerChannel, 'setMute', { viewId, mute });
    else if (this.painted) this.painted.isMuted = mute;
  }

  /** Never fails: a film that can't be hidden is still a film. */
  async setHideVisual(hide: boolean): Promise<void> {
    const { viewId } = this;
    this.hideVisual = hide;
    if (this.painted) this.painted.isHidden = hide;
    if (viewId === null) return;
    try {
      await this.bridge.invoke(vapVisualHideChannel, 'setHideVisual', [viewId, hide]);
    } catch (error) {
      Log.w(`[MvVapEffectPlaybackAdapter] setHideVisual 失败 viewId=${viewId} hide=${hide}`, error);
    }
  }

  /** Ends when nobody reads the film any more. */
  async dispose(): Promise<void> {
    this.isOver = true;
    this.stopHearing();
    const viewId = await this.created;
    if (viewId !== null) await this.bridge.invoke(vapPlayerChannel, 'dispose', { viewId });
    else await this.painted?.dispose();
  }

  private async paint({ type, value }: MvVapEffectSource, loop: boolean): Promise<void> {
    const { AlphaVideo } = await import('@/host/alpha-video/alpha-video');
    const file = () => this.bridge.invoke(filesChannel, 'address', { path: value });
    const address = type === 'network' ? value : type === 'file' ? await file() : `/${value}`;
    if (!address) throw new Error('The film is not on the device');
    if (this.isOver) return URL.revokeObjectURL(address);
    this.painted = new AlphaVideo(this.view, {
      address,
      loop,
      mute: this.mute,
      tell: (type, failure) =>
        this.hear({ type, code: failure?.code ?? null, message: failure?.message ?? null }),
    });
    this.painted.isHidden = this.hideVisual;
  }

  private hear({ type, code, message }: Heard): void {
    // Only now is the film's own view sure to be there.
    if (type === 'configReady' || type === 'started') void this.setHideVisual(this.hideVisual);
    const meaning = meanings[type];
    if (meaning) this.tell({ type: meaning });
    if (type === 'failed') this.tell({ type, errorCode: code, message });
  }
}
