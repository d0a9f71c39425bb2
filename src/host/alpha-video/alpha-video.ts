import { WorkerCalls } from '@/core/async/worker-calls';
import type { VapPlaybackEventType } from '../channels/vap-player';
import type { AlphaVideoCall } from './alpha-video-worker';
import AlphaVideoWorker from './alpha-video-worker?worker';

const painter = new WorkerCalls<AlphaVideoCall>(() => new AlphaVideoWorker());
let count = 0;

export interface AlphaVideoOptions {
  readonly address: string;
  readonly loop: boolean;
  readonly mute: boolean;
  /** Where the view has another shape than the film. */
  readonly fit?: 'fill' | 'cover';
  readonly tell: (
    type: VapPlaybackEventType,
    failure?: { readonly code?: number; readonly message: string },
  ) => void;
}

/**
 * A film that is transparent, from its address to its end, in an element that it fills. A worker paints it, so that the
 * page is as quick as ever, and the film doesn't wait for the page.
 */
export class AlphaVideo {
  private readonly id = ++count;
  private readonly video = document.createElement('video');
  private readonly canvas = document.createElement('canvas');
  private hasStarted = false;
  private isPainting = false;

  constructor(
    view: HTMLElement,
    private readonly options: AlphaVideoOptions,
  ) {
    const { address, loop, mute, fit = 'fill', tell } = options;
    const { id, video, canvas: element } = this;
    Object.assign(element.style, { position: 'absolute', width: '100%', height: '100%', objectFit: fit });
    view.append(element);
    const canvas = element.transferControlToOffscreen();
    painter.call({ id, canvas }, [canvas]).catch(this.fail);

    Object.assign(video, { crossOrigin: 'anonymous', playsInline: true, loop, muted: mute });
    video.onloadedmetadata = () => tell('configReady');
    video.onended = () => tell('complete');
    video.onerror = () => tell('failed', video.error ?? undefined);
    video.requestVideoFrameCallback(this.paint);
    video.src = address;
    void this.start();
  }

  set isMuted(muted: boolean) {
    this.video.muted = muted;
  }

  set isHidden(hidden: boolean) {
    this.canvas.style.visibility = hidden ? 'hidden' : '';
  }

  async dispose(): Promise<void> {
    const { id, video } = this;
    video.onerror = null;
    video.pause();
    video.removeAttribute('src');
    video.load();
    this.canvas.remove();
    URL.revokeObjectURL(this.options.address);
    await painter.call({ id, isOver: true });
  }

  private async start(): Promise<void> {
    const { video } = this;
    try {
      await video.play();
    } catch (error) {
      const { name } = error as Error;
      // Before the first touch a browser plays no sound. The film is worth seeing without.
      if (name === 'NotAllowedError' && !video.muted) {
        video.muted = true;
        await this.start();
      } else if (name !== 'AbortError') this.fail(error as Error);
    }
  }

  /** Leaves out the frames that come while another is being painted. */
  private readonly paint = async () => {
    const { id, video, options } = this;
    video.requestVideoFrameCallback(this.paint);
    if (this.isPainting) return;
    this.isPainting = true;
    try {
      // A page that came over an insecure connection has no access to frames.
      const frame = 'VideoFrame' in globalThis ? new VideoFrame(video) : await createImageBitmap(video);
      await painter.call({ id, frame }, [frame]);
      if (!this.hasStarted) options.tell('started');
      this.hasStarted = true;
    } catch (error) {
      this.fail(error as Error);
    } finally {
      this.isPainting = false;
    }
  };

  private readonly fail = ({ message }: Error) => this.options.tell('failed', { message });
}
