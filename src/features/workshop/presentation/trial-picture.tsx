/** A picture that plays as a broadcast does: a clock that moves, in the host's view, kept outside all pages. */
import { nextFrame } from '@/core/async/after-frame';
import { type Cancel, clock } from '@/core/async/clock';
import { Controller, provideController } from '@/core/state/provider';
import { NativeView } from '@/shared/media/native-view';
import { type Surface, surfacesProvider } from '@/shared/media/surfaces/surfaces';

/**
 * Its state is null at first and becomes the surface a frame after the start. Once the surface's
 * native view exists, it reports its id, by which its element is found and the clock started in
 * it. Losing the view stops the clock; disposing of the provider closes the surface.
 */
class TrialPicture extends Controller<Surface | null> {
  private stop = () => {};

  protected override build(): null {
    return null;
  }

  protected override start(): void {
    // Whoever asks first is being drawn just now.
    void nextFrame().then(() => this.ref.isCurrent && this.open());
  }

  /**
   * Called only if the provider is still current after that frame; otherwise a surface would be
   * opened that no disposal closes.
   */
  private open(): void {
    const surfaces = this.ref.handle(surfacesProvider);
    const show = (viewId: number) => {
      this.stop = paintClock(document.querySelector(`[data-native-view="${viewId}"]`) as HTMLElement);
    };
    // The arrow around stop reads the field at disposal. Handing over this.stop itself would pass
    // on whatever function it held when the view was rendered.
    const picture = surfaces.open(() => (
      <NativeView type="v2_live_view_factory" onCreated={show} onDisposed={() => this.stop()} />
    ));
    this.ref.onDispose(() => surfaces.close(picture));
    this.state = picture;
  }
}

export const trialPictureProvider = provideController('trialPicture', () => new TrialPicture(), {
  grace: 1000,
});

/**
 * Paints on a canvas that isn't in the page, and plays its stream in a video appended to the view.
 * The function returned ends the painting.
 */
function paintClock(view: HTMLElement): () => void {
  const canvas = Object.assign(document.createElement('canvas'), { width: 360, height: 640 });
  const paint = canvas.getContext('2d') as CanvasRenderingContext2D;
  const start = performance.now();
  // Replaced in each round, so the returned function has to read it when called in order to hit
  // the timer then waiting.
  let cancel: Cancel = () => {};
  const draw = () => {
    const seconds = (performance.now() - start) / 1000;
    paint.fillStyle = '#2b1a4d';
    paint.fillRect(0, 0, 360, 640);
    paint.fillStyle = '#ff8fb1';
    paint.beginPath();
    // A dot of radius 40 goes round (180, 320) at 2 radians a second, one turn in about 3.14
    // seconds. At 0 seconds it is at (300, 320).
    paint.arc(180 + 120 * Math.cos(seconds * 2), 320 + 120 * Math.sin(seconds * 2), 40, 0, Math.PI * 2);
    paint.fill();
    paint.fillStyle = '#fff';
    paint.font = '48px monospace';
    paint.fillText(seconds.toFixed(2), 110, 335);
    // Waiting 40 ms between rounds gives at most about 25 pictures a second.
    cancel = clock.after(40, draw);
  };
  draw();
  const video = document.createElement('video');
  video.srcObject = canvas.captureStream();
  // Browsers commonly refuse to start a video with sound before the user has touched the page.
  video.muted = true;
  video.style.cssText = 'width:100%;height:100%;object-fit:cover';
  view.append(video);
  void video.play();
  return () => cancel();
}
